#include "engine/assets/Prefs.h"

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"

namespace engine {
namespace {

std::string prefsFile() {
    return files().writable() + "prefs";
}

}  // namespace

bool Prefs::truth(std::string_view key, bool unlessStored) {
    const Value stored = DictFile::read(prefsFile())[key];
    return stored.empty() ? unlessStored : stored.truth();
}

void Prefs::set(std::string_view key, bool value) {
    Value prefs = DictFile::read(prefsFile());
    prefs.at(key) = value;
    DictFile::write(prefsFile(), prefs);
}

}  // namespace engine
