/*
 * Holds the last game in memory for the account that is logged in. Read and Save start with
 * forgetOtherAccount, so that another account's values are gone before path() is built from the
 * new number.
 */
#include "hall/core/reconnect/MixGameRecon.h"

#include <fstream>
#include <sstream>
#include <utility>

#include "base/WholeFile.h"

namespace SorvGame {

void CMixGameRecon::end() {
    Save();
}

void CMixGameRecon::Read() {
    forgetOtherAccount();
    std::ifstream file(path(), std::ios::binary);
    // Without a file only the scene and the status go; the server, rooms and table in memory stay.
    if (!file) {
        last_.scene = 0;
        last_.status = 0;
    }
    // What the file lacks stays as it is.
    file >> last_.status >> last_.scene >> last_.server >> last_.sceneRoom >> last_.realRoom >> last_.table;
}

void CMixGameRecon::Save() {
    forgetOtherAccount();
    std::ostringstream lines;
    if (account_ != 0)
        lines << last_.status << '\n'
              << last_.scene << '\n'
              << last_.server << '\n'
              << last_.sceneRoom << '\n'
              << last_.realRoom << '\n'
              << last_.table << '\n';
    base::replaceFile(path(), lines.str());
}

void CMixGameRecon::SetGameStatus(std::int16_t status) {
    last_.status = status;
    Save();
}

void CMixGameRecon::Reset() {
    last_.scene = 0;
    SetGameStatus(0);
}

void CMixGameRecon::forgetOtherAccount() {
    const std::uint32_t before = std::exchange(account_, GetUin());
    // From 0 to an account nothing is dropped: what was set before the login stays.
    if (before != 0 && before != account_) last_ = {};
}

}  // namespace SorvGame
