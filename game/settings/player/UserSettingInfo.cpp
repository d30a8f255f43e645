#include "game/settings/player/UserSettingInfo.h"

#include <algorithm>

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "game/log/Log.h"
#include "game/settings/player/Players.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::Value;

constexpr std::int64_t kMostLayouts = 1000;  // more than that no file of ours has

// A digit a cell: its piece as a hexadecimal number.
constexpr std::pair<const char*, std::string_view> kDefaults[] = {
    {"layout_default1", "7ba9c40d05640d980a0bc78d3323cb"},
    {"layout_default2", "7abca40d0c740db8090b8593362d3c"},
    {"layout_default3", "9bdd540c069b0b740c07a3ad8323c8"},
};

CHESS_TYPE pieceOf(std::int64_t value) {
    return value >= CHESS_FLAG && value <= CHESS_ENGINEER ? CHESS_TYPE(value) : CHESS_EMPTY;
}

Layout cellsOf(std::string_view digits) {
    Layout cells;
    std::ranges::transform(digits, cells.begin(),
                           [](char digit) { return pieceOf(digit <= '9' ? digit - '0' : digit - 'a' + 10); });
    return cells;
}

std::string numbered(const char* key, std::size_t number) {
    return key + std::to_string(number);
}

std::vector<chessLayout> readLayouts(const Value& list) {
    std::vector<chessLayout> layouts(
        std::clamp<std::int64_t>(list["formationNum"].integer(), 0, kMostLayouts));
    for (std::size_t i = 0; i < layouts.size(); ++i) {
        const Value& entry = list[numbered("layoutInfo", i)];
        const Value& cells = entry[numbered("ChessboardLayoutInfo", i)];
        chessLayout& layout = layouts[i];
        layout = {.name = entry["name"].text(),
                  .time = entry["time"].text(),
                  .scene = entry["scene"].text(),
                  .result = std::int32_t(entry["result"].integer()),
                  .winTimes = std::int32_t(entry["winTimes"].integer()),
                  .origin = entry["origin"].real()};
        for (std::size_t cell = 0; cell < layout.cells.size(); ++cell)
            layout.cells[cell] = pieceOf(cells[numbered("chessboardID", cell)].integer());
    }
    return layouts;
}

Value writeLayouts(const std::vector<chessLayout>& layouts, std::size_t toRead) {
    Value list{{"formationNum", std::int64_t(toRead)}};
    for (std::size_t i = 0; i < layouts.size(); ++i) {
        const chessLayout& layout = layouts[i];
        Value cells{Value::Dictionary()};
        for (std::size_t cell = 0; cell < layout.cells.size(); ++cell)
            cells.at(numbered("chessboardID", cell)) = int(layout.cells[cell]);
        list.at(numbered("layoutInfo", i)) = Value{{"name", layout.name},
                                                   {"time", layout.time},
                                                   {"scene", layout.scene},
                                                   {"result", layout.result},
                                                   {"winTimes", layout.winTimes},
                                                   {"origin", layout.origin},
                                                   {numbered("ChessboardLayoutInfo", i), std::move(cells)}};
    }
    return list;
}

}  // namespace

std::string UserSettingInfo::getSettingsFile() {
    const auto uin = std::int32_t(Players::GetInstance().me);  // as files are named
    return engine::files().writable() + "QHDRJEBEIDPSKWIP" + std::to_string(uin) + "SettingFile";
}

void UserSettingInfo::readUserDefaultInfo() {
    const std::string file = getSettingsFile();
    const Value stored = engine::DictFile::read(file);
    if (stored.dictionary().empty()) {
        if (engine::files().exists(file)) engine::files().rename(file, file + ".damaged");
        return resetAllUserDefaultInfo();
    }
    m_nSelectLayout = std::int32_t(stored["selectLayout"].integer());
    m_nLayoutNumber = std::int32_t(stored["layoutNumber"].integer());
    m_layoutInfo = oldLayouts_ = readLayouts(stored["formations"]);
    m_recentLayoutInfo = readLayouts(stored["recentLayouts"]);
}

void UserSettingInfo::resetAllUserDefaultInfo() {
    m_nSelectLayout = 0;
    m_nLayoutNumber = 1;
    oldLayouts_.clear();
    clearAllLayourInfo();
    for (const auto& [name, cells] : kDefaults)
        m_layoutInfo.push_back({.name = textOf(name), .time = "2015-07-10", .cells = cellsOf(cells)});
    writeUserDefaultInfo();
}

void UserSettingInfo::writeUserDefaultInfo() {
    const std::string file = getSettingsFile();
    const bool saved = engine::DictFile::write(
        file, {{"selectLayout", m_nSelectLayout},
               {"layoutNumber", m_nLayoutNumber},
               {"formations", oldLayouts_.empty() ? writeLayouts(m_layoutInfo, 0)
                                                  : writeLayouts(oldLayouts_, oldLayouts_.size())},
               {"recentLayouts", writeLayouts(m_recentLayoutInfo, 0)}});
    if (!saved) fault("save failed. usersetting path = " + file);
}

void UserSettingInfo::forgetOldLayout(int slot) {
    if (slot < 0 || std::size_t(slot) >= oldLayouts_.size()) return;
    oldLayouts_[std::size_t(slot)].cells = {};
    if (std::ranges::count(oldLayouts_, Layout{}, &chessLayout::cells) == std::ssize(oldLayouts_))
        oldLayouts_.clear();
    writeUserDefaultInfo();
}

bool UserSettingInfo::isUsual(const Layout& cells) {
    return std::ranges::any_of(kDefaults, [&](auto& usual) { return cellsOf(usual.second) == cells; });
}

void UserSettingInfo::clearAllLayourInfo() {
    m_layoutInfo.clear();
    m_recentLayoutInfo.clear();
}

const chessLayout* UserSettingInfo::find(int index) const {
    return index >= 0 && std::size_t(index) < m_layoutInfo.size() ? &m_layoutInfo[index] : nullptr;
}

const Layout* UserSettingInfo::getSelectedLayout() const {
    const chessLayout* layout = find(m_nSelectLayout);
    return layout ? &layout->cells : nullptr;
}
std::string UserSettingInfo::getSelectedLayoutName() const {
    const chessLayout* layout = find(m_nSelectLayout);
    return layout ? layout->name : "";
}

int UserSettingInfo::getLayoutWinTimes(int index) const {
    const chessLayout* layout = find(index);
    return layout ? layout->winTimes : 0;
}

void UserSettingInfo::setWinTimes(int index, std::int32_t (*change)(std::int32_t times)) {
    if (!find(index)) return;
    m_layoutInfo[index].winTimes = change(m_layoutInfo[index].winTimes);
    writeUserDefaultInfo();
}

void UserSettingInfo::IncreaseLayoutWinTimes(int index) {
    setWinTimes(index, [](std::int32_t times) { return times + 1; });
}

void UserSettingInfo::ResetLayoutWinTimes(int index) {
    setWinTimes(index, [](std::int32_t) { return 0; });
}

}  // namespace game
