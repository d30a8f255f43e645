// What the operators have to say to whoever logs in, as the account service knows it.
//
//     for (const std::string& text : getNoticeInfo("2")) MessageBoxUILayer::ShowMessage(text);
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

std::vector<std::string> getNoticeInfo(std::string_view scene);  // "1" before the login, "2" after it

}  // namespace game
