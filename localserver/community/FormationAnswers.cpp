/*
 * Lets a player read, buy and change his board formations through one command, whose nCmdID picks
 * the action and the part of the answer that is filled. Each action gets his list from of(), which
 * first adds the slots that his level has earned, so the checks after it see the list as it stands
 * now. A slot's number is its place in that list, so slots are filled in order. A wish that can't
 * be met comes back as a Result in iRet, an unknown nCmdID as a Refusal.
 */
#include "localserver/community/FormationAnswers.h"

#include "game/board/model/Layout.h"

namespace localserver {
namespace {

using namespace LogicSvc_LayoutOperation;

enum Result { Done, Refused = 1, NoSuchSlot, BadFormation, NoMember, TooFewCoupons };

struct Slot {
    int level, price;
};
constexpr Slot kSlots[] = {{0, 0}, {0, 0}, {0, 0}, {10, 300}, {20, 500}, {30, 800}};

// What a new slot holds: a digit for each cell, the piece's number.
constexpr struct {
    std::string_view name, cells;
} kFormations[] = {
    {"稳扎稳打", "7ba9c40d05640d980a0bc78d3323cb"}, {"左右开弓", "7abca40d0c740db8090b8593362d3c"},
    {"长驱直入", "9bdd540c069b0b740c07a3ad8323c8"}, {"布阵四", "7ba9c40d05640d980a0bc78d3323cb"},
    {"布阵五", "7abca40d0c740db8090b8593362d3c"},   {"布阵六", "9bdd540c069b0b740c07a3ad8323c8"},
};

FormationAnswers::Formation formationOf(std::size_t slot) {
    const auto& [name, cells] = kFormations[slot];
    // The length counts bytes, not characters, and one more for the closing zero.
    FormationAnswers::Formation formation{.iNameLen = std::int32_t(name.size() + 1), .chIsUnlock = 1};
    std::ranges::copy(name, formation.szName);
    std::ranges::transform(cells, formation.szLayout, [](char digit) {
        // Hexadecimal: '7' becomes 7 and 'c' becomes 12.
        return std::int8_t(digit <= '9' ? digit - '0' : digit - 'a' + 10);
    });
    return formation;
}

bool isWhole(const ChessBoardLayout& formation) {
    game::Layout cells;
    std::ranges::transform(formation.szLayout, cells.begin(),
                           [](int piece) { return game::CHESS_TYPE(piece); });
    return game::isAllowed(cells);
}

}  // namespace

FormationAnswers::FormationAnswers(Database& database, Commands& commands, const PlayerAnswers& players,
                                   Property& property)
    : players_(players), property_(property), formations_(database, "formations") {
    commands.on<Question>({.shMsgID = 16096, .service = 160}, [this](const Question& question) {
        auto answer = std::make_unique<Answer>();
        answer->dwUin = question.dwUin;
        answer->nCmdID = question.nCmdID;
        answer->choose_stRspData(question.nCmdID);
        switch (question.nCmdID) {
            case 1:
                fetch(question, *answer);
                break;
            case 2:
                answer->iRet = unlock(question.dwUin, question.stReqData.stReqUnlock.nIndex);
                break;
            case 3:
                answer->iRet = save(question.dwUin, question.stReqData.stReqUpdate);
                break;
            default:
                throw Refusal("no such thing to do with formations");
        }
        return answer;
    });
}

std::vector<FormationAnswers::Formation>& FormationAnswers::of(std::uint32_t uin) {
    auto& formations = formations_[uin];
    const int level = players_.careerOf(uin).level;
    // At level 20 slots 3 and 4 are added, while slot 5 waits for level 30. A bought slot counts
    // in size(), so reaching its level later adds nothing.
    while (formations.size() < std::size(kSlots) && kSlots[formations.size()].level <= level)
        formations.push_back(formationOf(formations.size()));
    return formations;
}

void FormationAnswers::fetch(const Question& question, Answer& answer) {
    answer.iRet = Done;
    CRspFetchLayout& all = answer.stRspData.stRspFetch;
    for (const Formation& formation : of(question.dwUin))
        all.stChessBoardLayoutGroup.add_astChessBoardLayout() = formation;
    // The opened slots are listed too, so that the place in this list stays the slot's number.
    for (const auto& [level, price] : kSlots)
        all.stChessBoardUnlockInfoGroup.add_astChessBoardUnlockInfo() = {.iUnlockLevel = level,
                                                                         .iMoneyCost = price};
}

std::int32_t FormationAnswers::unlock(std::uint32_t uin, std::int16_t slot) {
    auto& formations = of(uin);
    if (refuses) return Refused;
    // Nothing but the next slot can be bought: with three formations that is 3. A full list of six
    // is stopped by the second test, before kSlots would be read past its end.
    if (slot != std::ssize(formations) || slot >= std::ssize(kSlots)) return NoSuchSlot;
    if (players_.vipOf(uin).level <= 0) return NoMember;
    // Taking the coupons is the last check, so that a refused purchase costs nothing.
    if (!property_.take(uin, {Currency::Coupons, kSlots[slot].price})) return TooFewCoupons;
    formations.push_back(formationOf(std::size_t(slot)));
    return Done;
}

std::int32_t FormationAnswers::save(std::uint32_t uin, const CReqUpdateLayout& update) {
    auto& formations = of(uin);
    if (refuses) return Refused;
    if (update.nIndex < 0 || update.nIndex >= std::ssize(formations)) return NoSuchSlot;
    if (!isWhole(update.stChessBoardLayout)) return BadFormation;
    formations[std::size_t(update.nIndex)] = update.stChessBoardLayout;
    // The player's copy brings its own flag along; without this line it could lock a slot that he
    // owns.
    formations[std::size_t(update.nIndex)].chIsUnlock = 1;
    return Done;
}

}  // namespace localserver
