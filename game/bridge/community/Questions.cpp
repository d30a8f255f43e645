/*
 * Keeps the questions put to the server until they are answered or given up. ask opens one and
 * starts its timer; answered matches an answer by command and sequence and takes the question out.
 * A question that fails is only marked with its end, and step later closes it through end, which
 * tells the listeners. ended_ remembers closed questions for late or repeated answers, and past_
 * keeps order and misses for each request number and record.
 */
#include "game/bridge/community/Questions.h"

#include <algorithm>

#include "game/log/Log.h"
#include "game/notices/Questions.h"
#include "hall/protocol/ProtocolHandler.h"

namespace game {
namespace {

// What the server also says by itself, of friends who ask or answer. Some servers give their answers that type, too.
constexpr std::int16_t kAlsoPushed[] = {12798, 14716};
bool isPush(const SorvGame::_tagMsgHead& head) {
    return head.isNotice() && std::ranges::count(kAlsoPushed, head.shMsgID) > 0;
}

// A server may leave out whose answer it is. Then it is that of the first who waits.
bool fits(const Questions::Question& question, const SorvGame::_tagMsgHead& answer) {
    if (answer.shMsgID != question.row.command) return false;
    // With sequence 0 a push fits no question, while another answer fits on its command alone. Any
    // other sequence must be the question's own.
    return answer.sequence == 0 ? !isPush(answer) : answer.sequence == question.sequence;
}

}  // namespace

bool Questions::holdsBack(const CommunityRequest& row, const Request& request) const {
    return row.ask.waits && isOpen([&](const Request& open) {
               return open.number == request.number && row.ask.waits(request, open);
           });
}

bool Questions::isOpen(const std::function<bool(const Request&)>& test) const {
    return std::ranges::any_of(open_, [&test](const auto& question) { return test(question->request); });
}

void Questions::ask(QuestionPtr question) {
    // The reference outlives the move into open_, since only the pointer moves. The timer below
    // relies on that, too.
    Question& asked = *question;
    if (asked.asked == 0) asked.asked = ++count_;
    if (asked.sequence == 0)
        asked.end = End::NotSent;
    else
        asked.patience.once(SorvGame::IProtocolHandler::kReplyTime,
                            [&asked] { asked.end = End::NothingCame; });
    open_.push_back(std::move(question));
    engine::notices().post(NOTIFY_ON_QUESTION, asked.request.number);
}

Questions::QuestionPtr Questions::answered(const SorvGame::_tagMsgHead& answer) {
    const auto found =
        std::ranges::find_if(open_, [&answer](const auto& question) { return fits(*question, answer); });
    if (found == open_.end()) return nullptr;
    QuestionPtr question = std::move(*found);
    open_.erase(found);
    // Otherwise the timer could still mark an answered question as NothingCame.
    question->patience.stop();
    return question;
}

Questions::QuestionPtr Questions::ended(const SorvGame::_tagMsgHead& answer) const {
    const auto found = ended_.find({answer.shMsgID, answer.sequence});
    return found == ended_.end() ? nullptr : found->second;
}

// Drops an answer that a newer one has overtaken: if question 5 was answered first, the answer to
// 3 is outdated. Deeds are exempt. It also records the answer, so it is more than a test. A late
// answer does not reset the misses.
bool Questions::isOutdated(const Question& question) {
    const auto isDeed = question.row.ask.isDeed;
    if (isDeed && isDeed(question.request)) return false;
    Past& past = past_[{question.request.number, question.record}];
    if (question.asked < past.answered) return true;
    past.answered = question.asked;
    const bool isLate = question.end.has_value();
    if (!isLate) past.misses = past.missed = 0;
    return false;
}

// Questions already asked when one misses count as a single miss. With 1, 2 and 3 asked, the miss
// of 1 sets missed to 3 and returns 0; that of 2 adds nothing and returns 1. A miss of 4 counts
// again.
int Questions::countMiss(const Question& question) {
    Past& past = past_[{question.request.number, question.record}];
    const int before = past.misses;
    if (question.asked > past.missed) past.missed = count_, ++past.misses;
    return before;
}

bool Questions::isDoubled(const SorvGame::_tagMsgHead& answer) const {
    const QuestionPtr question = ended(answer);
    return !isPush(answer) && question && question->end == End::Answered;
}

void Questions::end(QuestionPtr question, End end) {
    const std::int32_t number = question->request.number;
    if (end != End::Answered) {
        warn("question " + std::to_string(number) + " ends without an answer: " + std::to_string(int(end)));
        const auto isDeed = question->row.ask.isDeed;
        tell_({question->answer, end, question->request, isDeed && isDeed(question->request),
               end == End::NotSent ? 0 : countMiss(*question)});
    }
    if (end == End::Refused) engine::notices().post(NOTIFY_ON_REFUSAL, question->request);
    engine::notices().post(NOTIFY_ON_QUESTION, number);
    question->end = end;
    // The first kind is kept so that a late answer still finds its question, the second so that
    // isDoubled knows a repeated one.
    if (end == End::NothingCame || (end == End::Answered && question->row.ask.waits))
        ended_.insert_or_assign({question->row.command, question->sequence}, question);
}

void Questions::forget() {
    loseLine();
    open_.clear();
}

void Questions::loseLine() {
    // Only marks them; the next step closes them. One that was not sent keeps that end.
    for (const auto& question : open_)
        if (!question->end) question->end = End::NothingCame;
    ended_.clear();
    past_.clear();
}

// Who hears it may ask again at once. That question waits for the next step.
void Questions::step() {
    std::vector<QuestionPtr> over;
    for (auto& question : open_)
        if (question->end) over.push_back(std::move(question));
    // The moves left null pointers, which isOpen would dereference. They must go before end runs
    // listeners, who may call ask and so change open_.
    std::erase(open_, nullptr);
    for (auto& question : over) {
        // Copied first, because the pointer is moved away in the same call.
        const End how = *question->end;
        end(std::move(question), how);
    }
}

}  // namespace game
