/*
 * Keeps all entries in one stored dictionary, which is read from disk again on each call.
 */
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

std::int64_t Prefs::number(std::string_view key) {
    return DictFile::read(prefsFile())[key].integer();
}

void Prefs::set(std::string_view key, const Value& value) {
    // The others are read first because the write replaces the whole file.
    Value prefs = DictFile::read(prefsFile());
    prefs.at(key) = value;
    DictFile::write(prefsFile(), prefs);
}

}  // namespace engine
