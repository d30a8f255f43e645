// Players' head pictures, from their addresses to files of our own.
//
//     HeadPictures::GetInstance().GetHeadImgByUrl(*player);
//     .notices = {{NOTIFY_GETRANKHEADURL_SUCCESS, &Row::ShowHead}}       // `strFacePath` has it now
//
// "NOTIFY_GETLRVHEADURL_SUCCESS" tells the seat, too, when one has come for a player at the table.
#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/base/Ref.h"
#include "game/settings/player/PlayerOnlineInfo.h"
#include "game/shared/CXSingleton.h"
#include "hall/platform/storage/ZKGDir.h"

namespace game {

class HeadPictures : public engine::Ref, public CXSingleton<HeadPictures> {
public:
    void GetHeadImgByUrl(const PlayerOnlineInfo& player);  // told at once when it is there already

    // At the start, and in the frames after it: files of a month ago. Whoever is met again gets his anew, so only the stored
    // games still show an old one; those stay.
    void DropOld();

private:
    bool isMissing(const std::string& address) const;
    bool isOld() const;  // what was found last

    std::set<std::uint32_t> coming_;
    std::map<std::string, std::uint64_t> missing_;  // by address, when it was last tried

    ZKGPlatform::ZKGDir found_;
    std::set<std::string> inGames_;  // names of files
};

}  // namespace game
