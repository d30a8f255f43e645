/*
 * Works out how far a player is with each task whenever it is asked, instead of storing that per
 * task. The tasks are read from tables once, in the constructor; the counts come from his games,
 * friends, gifts and cards, and from a diary. The diary is reached through diaryOf, which turns it
 * to the current day first. What clients are shown and whether a claim is paid both rest on
 * doneOf.
 */
#include "localserver/community/Quests.h"

#include <algorithm>

#include "localserver/property/Payer.h"

namespace localserver {
namespace {

// The numbers are those of the table's conditions. Any other deed falls through the switch in
// doneOf and is looked up among the events that clients report.
enum Deed { Played = 1, Won, SentGifts, HasFriends, HasCard };

}  // namespace

Quests::Quests(Database& database, Commands& commands, const Logins& logins, Sources sources,
               People::Tell tell)
    : from_(sources), tell_(std::move(tell)), diaries_(database, "tasks") {
    const std::vector<Row> lotteries = readTable("LotteryCfg");
    for (const Row& row : readTable("QuestCfg")) tasks_.push_back(taskOf(row, lotteries));
    // The handlers hold this object and the logins by reference, so both must stay in place for as
    // long as commands can call them.
    commands.on<Murnel::CReqGetQuestInfoPara>(
        {.shMsgID = 19700, .service = 197},
        [this](const auto& question) { return listFor(std::uint32_t(question.ullUin)); });
    commands.on<Murnel::CReqGetQuestPrize>({.shMsgID = 16083, .service = 160},
                                           [this, &logins](const auto& claimed) {
                                               // Its result is not used, so only an exception from
                                               // it keeps the claim from running.
                                               requirePayer(logins, claimed.dwUin, claimed);
                                               return claim(claimed.dwUin, claimed.iQuestID);
                                           });
    commands.on<Murnel::CQuestSvrNotifyEventPara>(
        {.shMsgID = 19706, .service = 160},
        [this](const auto& news, const Commands::Request& request) { hear(request.package.uin, news); });
}

// What only clients know of.
void Quests::hear(std::uint32_t uin, const Murnel::CQuestSvrNotifyEventPara& news) {
    // diaryOf comes first, so that the first events of a new day are counted in an emptied map.
    Diary& diary = diaryOf(uin);
    for (const Murnel::CQuestEvent& event : news.list_astEventArray()) ++diary.told[event.iEventID];
}

Quests::Task Quests::taskOf(const Row& row, const std::vector<Row>& lotteries) {
    const auto lists = listsIn(row);
    // The first list is deed, mode or card, and number wanted: 2, 4, 3 asks for three victories
    // (Won) in Mode::Flip.
    const auto& condition = lists.at(0);
    Task task{.id = std::int32_t(row.number(0)),
              .type = Type(row.number(3)),
              .deed = std::stoi(condition.at(0)),
              .wanted = std::stoi(condition.at(2))};
    if (task.deed == HasCard)
        task.card = std::stoi(condition.at(1));
    else
        task.mode = Mode(std::stoi(condition.at(1)));
    // Entries come in threes, of which the item and its count are used: six entries give the pairs
    // at 0 and 1 and at 3 and 4. An empty list gives no prize.
    const auto add = [](std::vector<Content>& prizes, const std::vector<std::string>& list) {
        for (std::size_t i = 0; i + 1 < list.size(); i += 3)
            prizes.push_back({std::stoi(list[i]), std::stoi(list[i + 1])});
    };
    add(task.prizes, lists.at(1));
    add(task.vipPrizes, lists.at(2));
    if (!task.prizes.empty()) return task;
    // The iterator runs backwards, so [1] is the cell in front of the last "[".
    const std::string& drawn =
        std::find(row.cells.rbegin(), row.cells.rend(), "[")[1];  // before the last list
    const auto lottery =
        std::ranges::find(lotteries, std::stoll(drawn), [](const Row& lottery) { return lottery.number(0); });
    task.prizes.push_back({std::int32_t(lottery->number(2)), 1});
    return task;
}

// On his first day here he has done nothing before.
Quests::Diary& Quests::diaryOf(std::uint32_t uin) {
    const auto& [known, isNew] = diaries_.try_emplace(uin, Diary{.day = today()});
    Diary& diary = known->second;
    if (isNew || diary.day == today()) return diary;
    diary.day = today();
    // A daily count is the total less this copy: 10 games now and 13 later make 3 for the day.
    diary.before = from_.players.gainsOf(uin);
    diary.told.clear();
    from_.people.beginDay(uin);
    // Only daily tasks can be claimed anew; the others stay in taken, so their reward is not given
    // again.
    for (const Task& task : tasks_)
        if (task.type == Daily) diary.taken.erase(task.id);
    return diary;
}

// What he had done before he came here counts for tasks that are done once.
std::int32_t Quests::doneOf(const Task& task, std::uint32_t uin) {
    const Career& career = from_.players.careerBefore(uin);
    const Gains& gains = from_.players.gainsOf(uin);
    const Diary& diary = diaryOf(uin);
    // With 42 games from before and 3 played here, a task done once in any mode stands at 45, but
    // one for a single mode counts only the games of that mode played here.
    const bool countsAll = task.type == Once && task.mode == Mode::Any;
    const auto counted = [&](const auto& all, const auto& earlier) {
        return all[int(task.mode)] - (task.type == Daily ? earlier[int(task.mode)] : 0);
    };
    switch (task.deed) {
        case Played:
            return counted(gains.games, diary.before.games) + (countsAll ? career.games : 0);
        case Won:
            return counted(gains.won, diary.before.won) + (countsAll ? career.won : 0);
        case SentGifts:
            return std::int32_t(from_.people.giftsBy(uin));
        case HasFriends:
            return std::int32_t(from_.people.friendsOf(uin));
        case HasCard:
            return from_.property.daysLeft(uin, task.card);
    }
    const auto told = diary.told.find(task.deed);
    return told == diary.told.end() ? 0 : told->second;
}

// The first tasks of a day bring VIP players more.
const std::vector<Content>& Quests::prizesOf(const Task& task, std::uint32_t uin) const {
    // Compares addresses, so the task must be the element of tasks_ itself and not a copy. With
    // two VIP tasks a day, the first two daily ones in the table's order bring more, whatever
    // order he claims them in.
    const auto isBefore = [&task](const Task& other) { return other.type == Daily && &other < &task; };
    const bool bringsMore =
        task.type == Daily && !task.vipPrizes.empty() &&
        std::size_t(std::ranges::count_if(tasks_, isBefore)) < from_.players.vipTasksOf(uin);
    return bringsMore ? task.vipPrizes : task.prizes;
}

Murnel::CQuestInfoDetail Quests::stateOf(const Task& task, std::uint32_t uin) {
    enum State : std::uint8_t { Hidden, Running, RewardWaits, RewardTaken };
    const std::int32_t done = doneOf(task, uin);
    const bool isCard = task.deed == HasCard;  // of which all days are told
    // Taken is asked first, so a reward he has had stays taken even when the count falls later, as
    // the days of a card do. Progress is capped at what is wanted, 5 of 3 being told as 3, except
    // for cards.
    Murnel::CQuestInfoDetail quest{.iQuestID = task.id,
                                   .bQuestState = diaryOf(uin).taken.contains(task.id) ? RewardTaken
                                                  : done >= task.wanted                ? RewardWaits
                                                  : isCard                             ? Hidden
                                                                                       : Running};
    quest.add_astCondList() = {.iExpectNum = task.wanted,
                               .iFinishedNum = isCard ? done : std::min(done, task.wanted)};
    return quest;
}

std::unique_ptr<Murnel::CRspGetQuestInfoPara> Quests::listFor(std::uint32_t uin) {
    auto list = std::make_unique<Murnel::CRspGetQuestInfoPara>();
    list->iResult = 0;
    for (const Task& task : tasks_)
        (task.type == Daily  ? list->add_astDailyList()
         : task.type == Once ? list->add_astLinearList()
                             : list->add_astActivityList()) = stateOf(task, uin);
    return list;
}

void Quests::tellProgress(std::uint32_t uin) {
    constexpr std::int16_t kCommand = 19702;
    Murnel::CNotifyUpdateQuest news{.nCount = 0};
    for (const Task& task : tasks_) news.add_astQuestInfoList() = stateOf(task, uin);
    tell_(uin, kCommand, gemlo_pdx::packRequest(news).value());
}

Murnel::CRspGetQuestPrize Quests::claim(std::uint32_t uin, std::int32_t id) {
    Murnel::CRspGetQuestPrize answer{.dwSrcUin = uin, .iQuestID = id};
    // The order matters: the later tests need a task that exists, and insert both checks and marks
    // the claim, so it must run only once the task is finished.
    const auto task = std::ranges::find(tasks_, id, &Task::id);
    if (task == tasks_.end())
        answer.iResult = NoSuchTask;
    else if (doneOf(*task, uin) < task->wanted)
        answer.iResult = NotFinished;
    else if (!diaryOf(uin).taken.insert(id).second)
        answer.iResult = TakenBefore;
    // No branch sets Done; the reward depends on iResult still being 0.
    if (answer.iResult == Done)
        for (const Content& prize : prizesOf(*task, uin)) {
            from_.property.give(uin, prize.item, prize.count);
            answer.add_astPrizeList() = {.iID = prize.item, .iPara = prize.count};
        }
    // Read after the prizes are given, and told with a refusal too.
    answer.iLeftDiamond = from_.property.of(uin).diamonds;
    answer.llLeftCoins = from_.property.of(uin).coins;
    return answer;
}

}  // namespace localserver
