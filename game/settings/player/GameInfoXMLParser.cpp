/*
 * Turns the elements of an update file into entries of the table session as they are read. The
 * open element's name is remembered between the callbacks, and the text that follows is stored by
 * it. The session is written along the way, so a file that breaks off can leave its first entries
 * behind.
 */
#include "game/settings/player/GameInfoXMLParser.h"

#include <algorithm>

#include "engine/assets/Files.h"
#include "game/config/Build.h"
#include "game/log/Log.h"
#include "game/settings/player/TableSession.h"

namespace game {
namespace {

constexpr std::string_view kRoot = "TrobeUpdateInfo", kNotices = "NoticeText", kNotice = "sl";
constexpr std::string_view kKeys[] = {"UpdateTip", "MiniVersion", "CurrVersion", Utils::getGameUpdateKey(),
                                      "UpdateURL"};

}  // namespace

bool GameInfoXMLParser::parserWithFile(const std::string& path) {
    note("GameInfoXMLParser::initHXmlParse(), xmlName=" + path);
    return GameInfoXMLParser().parse(engine::files().read(path));
}

void GameInfoXMLParser::opened(std::string_view element, const Attributes&) {
    element_ = element;
    if (element == kRoot) inRoot_ = true;
    if (element == kNotices) notices_.clear();
}

void GameInfoXMLParser::text(std::string_view text) {
    TableSession& session = TableSession::GetInstance();
    // Notices are taken wherever they stand, the other keys only inside the root. The whole list
    // is handed over after each notice.
    if (element_ == kNotice) {
        notices_.emplace_back(text);
        session.setScorllNoticeArray(notices_);
    } else if (inRoot_ && std::ranges::count(kKeys, element_) > 0) {
        session.m_pGameInfoDict[element_] = text;
    }
}

void GameInfoXMLParser::closed(std::string_view element) {
    // Without this, the white space between two elements would be taken for text of the one just
    // closed.
    element_.clear();
    if (element == kRoot) inRoot_ = false;
}

}  // namespace game
