// Reads what the makers say of the next version, and their notices, into the session (TableSession.h):
//
//     <TrobeUpdateInfo>
//       <CurrVersion>1.4.1</CurrVersion>            also UpdateTip, MiniVersion, UpdateURL and patch1.4.0
//       <NoticeText><sl>今晚八点更新</sl></NoticeText>
//     </TrobeUpdateInfo>
//
//     GameInfoXMLParser::parserWithFile("87.xml");    // false: it is missing or broken
#pragma once

#include <string>
#include <vector>

#include "engine/assets/Sax.h"

namespace game {

class GameInfoXMLParser : private engine::Sax {
public:
    static bool parserWithFile(const std::string& path);

private:
    void opened(std::string_view element, const Attributes&) override;
    void text(std::string_view text) override;
    void closed(std::string_view element) override;

    bool inRoot_ = false;
    std::string element_;  // that is open, without those around it
    std::vector<std::string> notices_;
};

}  // namespace game
