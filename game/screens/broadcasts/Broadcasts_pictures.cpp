/*
 * Puts two sample broadcasts into the BroadcastManager that also feeds the bar: one with two
 * parameters and coloured runs, and one long text without parameters.
 */
#include "game/models/broadcasts/BroadcastManager.h"
#include "game/shell/screens/Pictures.h"

namespace game {
namespace {

// The parameters are added in the order of the list, so the first fills {0} and the second {1}.
void tell(std::string_view text, std::initializer_list<std::string_view> parameters) {
    BrocastMsg::BrocastMessage message{.nBroType = 1002, .nSpeed = 5};
    message.set_szContent(text);
    for (const std::string_view parameter : parameters) message.add_astBroPara().set_szContent(parameter);
    BroadcastManager::GetInstance().AddBrocastDate(message);
}

const Pictures kBroadcasts = {
    "broadcasts",
    {
        {"luck",
         [] {
             tell("恭喜 [ffd24a]{0}[-] 打开红色宝箱，获得 [ff9a6b]{1}[-]！",
                  {"千里走单骑的老将军", "3000金币"});
         },
         {.after = 4.5f}},
        {"a long one",
         [] { tell("今晚八点起四国军棋双倍积分，[8ce6ff]赢棋加倍，输棋不多扣[-]，约上棋友一起来战！", {}); },
         {.after = 7.0f}},
    },
};

}  // namespace
}  // namespace game
