/*
 * Posts the player's id and a session token to the region service, and calls back with the region
 * found in its JSON reply.
 */
#include "game/models/web/Region.h"

#include <json/writer.h>

#include "game/models/player/PlayerModel.h"
#include "game/models/web/Services.h"
#include "hall/web/WebJson.h"

namespace game {

void askRegion(engine::Ref* owner, std::function<void(const std::string& region)> told) {
    // The quoting adds the quotation marks and escapes the token, so the body below puts none
    // around it. The id goes in as a bare number.
    const std::string token = Json::valueToQuotedString(serviceSetting("regionToken").text().c_str());
    const std::string me = std::to_string(PlayerModel::GetInstance().GetMyUin());
    ask("regionOfPlayer",
        {.method = engine::HttpRequest::Post,
         .headers = {"Referer: " + serviceSetting("regionReferer").text(),
                     "Content-Type: application/json;charset=utf-8"},
         .body = "{\"uid\":" + me + ",\"session\":" + token + "}",
         .tag = "20001"},
        owner, [told = std::move(told)](const std::string& body) {
            const auto reply = SorvGame::readJsonObject(body);
            // The region is looked up only in a reply with result 0 and an object under "geoinfo".
            if (!reply || SorvGame::jsonInteger(*reply, "result") != 0 || !(*reply)["geoinfo"].isObject())
                return;
            const std::string region = SorvGame::jsonText((*reply)["geoinfo"], "region").value_or("");
            if (!region.empty()) told(region);
        });
}

}  // namespace game
