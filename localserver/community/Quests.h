// The players' tasks, as assets/config/QuestCfg.table lists them. How far a player is with one follows from what he has
// played and done here; a reward goes to him once.
//
//     quests.tellProgress(uin);            // after a game
#pragma once

#include <set>

#include "localserver/Commands.h"
#include "localserver/community/People.h"
#include "localserver/community/PlayerAnswers.h"
#include "localserver/login/Logins.h"
#include "localserver/property/Property.h"
#include "localserver/property/SignIn.h"

namespace localserver {

class Quests {
public:
    struct Sources {
        PlayerAnswers& players;
        People& people;
        Property& property;
    };
    Quests(Database& database, Commands& commands, const Logins& logins, Sources sources, People::Tell tell);

    void tellProgress(std::uint32_t uin);
    std::function<std::int64_t()> today = SignIn::today;  // the daily tasks begin anew with it

    // In the numbers of activities, which clients have words for.
    enum Result { Done, NoSuchTask = 1001, TakenBefore = 1002, NotFinished = 1005 };

private:
    enum Type { Daily = 1, Once = 2, OfActivity = 5 };
    struct Task {
        std::int32_t id = 0;
        Type type = Daily;
        std::int32_t deed = 0;  // games, victories, gifts to friends, friends; or what only clients know of
        Mode mode = Mode::Any;
        std::int32_t card = 0;  // whose days are the deed
        std::int32_t wanted = 0;
        std::vector<Content> prizes{}, vipPrizes{};
    };

    // What a player has had of them.
    struct Diary {
        std::int64_t day = 0;                         // the last one that he was here
        Gains before{};                               // on its morning
        std::map<std::int32_t, std::int32_t> told{};  // on that day, by deed
        std::set<std::int32_t> taken{};               // tasks whose reward he has
        KEPT(day, before, told, taken)
    };

    Diary& diaryOf(std::uint32_t uin);
    const std::vector<Content>& prizesOf(const Task& task, std::uint32_t uin) const;
    void hear(std::uint32_t uin, const Murnel::CQuestSvrNotifyEventPara& news);
    static Task taskOf(const Row& row, const std::vector<Row>& lotteries);
    std::int32_t doneOf(const Task& task, std::uint32_t uin);
    Murnel::CQuestInfoDetail stateOf(const Task& task, std::uint32_t uin);
    std::unique_ptr<Murnel::CRspGetQuestInfoPara> listFor(std::uint32_t uin);
    Murnel::CRspGetQuestPrize claim(std::uint32_t uin, std::int32_t id);

    Sources from_;
    People::Tell tell_;
    std::vector<Task> tasks_;
    Kept<Diary> diaries_;
};

}  // namespace localserver
