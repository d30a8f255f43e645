// The texts that players read, by key. They stand in "strings.xml", which an update may replace:
//
//     <string name="buySuccess">购买成功</string>
//     <string name="ERR_ENTER_ROOM">进入房间失败（%d）</string>
//
//     label.setText(textOf("buySuccess"));
//     label.setText(textOf("ERR_ENTER_ROOM", {code}));
//
// A key that the table lacks is an empty text. Who must know the difference asks the table itself:
//
//     if (const std::string* phrase = StringParser::getInstance().getString("chat_7")) ...
#pragma once

#include <memory>
#include <unordered_map>

#include "game/shared/CXSingleton.h"
#include "game/text/Format.h"

namespace game {

class StringParser : public CXSingleton<StringParser> {
public:
    explicit StringParser(std::string_view fileName = "strings.xml") { initWithFile(fileName); }
    static StringParser& getInstance() { return GetInstance(); }

    // Replace the whole table, and answer whether the new one is whole. A missing or damaged one leaves the old
    // texts; only where there are none yet, what could be read of it is taken.
    bool initWithFile(std::string_view fileName);
    bool initWithString(std::string_view xml);

    // Tables of their own; null when the text isn't there or isn't whole.
    static std::unique_ptr<StringParser> parseWithFile(std::string_view fileName);
    static std::unique_ptr<StringParser> parseWithString(std::string_view xml);

    // Null when absent; good until the next load.
    const std::string* getString(std::string_view key) const;

private:
    std::unordered_map<std::string, std::string> texts_;
};

std::string textOf(std::string_view key);
std::string textOf(std::string_view key, std::initializer_list<PlaceholderValue> values);

}  // namespace game
