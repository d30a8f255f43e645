// The questions to the community server that are open: they have been asked, and have no end so far. Each gets exactly one
// (`End`), and "NOTIFY_ON_QUESTION" tells of its beginning and of its end.
//
//     if (questions.holdsBack(row, request)) return false;
//     questions.ask(std::make_shared<Questions::Question>(row, request, reply.number, link.lastSequence()));
//     ...
//     auto question = questions.answered(head);      // open no more, so that who hears the answer may ask again
//     questions.end(std::move(question), End::Answered);
//
// Answers find their question by its sequence number. So a late one ends no later question, and what comes too late is told
// all the same, unless a later question has brought newer news. A second answer to what the server may do but once is
// `isDoubled`, and nobody need hear it.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "game/bridge/community/Requests.h"
#include "hall/core/timers/Timers.h"
#include "hall/protocol/Message.h"

namespace game {

using TellUnanswered = std::function<void(const Unanswered& question)>;

class Questions {
public:
    struct Question {
        Question(const CommunityRequest& row, const Request& request, std::int32_t answer,
                 std::int32_t sequence)
            : row(row), request(request.copyTo(record)), answer(answer), sequence(sequence) {}

        const CommunityRequest& row;
        std::vector<std::byte> record;
        const Request request;
        const std::int32_t answer;    // its number
        const std::int32_t sequence;  // 0: it couldn't leave
        int asked = 0;                // a later question has a higher number
        std::optional<End> end{};     // how it ends, or has ended
        SorvGame::Timer patience{};
    };
    using QuestionPtr = std::shared_ptr<Question>;

    explicit Questions(TellUnanswered tell) : tell_(std::move(tell)) {}

    bool holdsBack(const CommunityRequest& row, const Request& request) const;
    bool isOpen(const std::function<bool(const Request&)>& test) const;

    void ask(QuestionPtr question);
    QuestionPtr answered(const SorvGame::_tagMsgHead& answer);     // null: none has waited for it
    QuestionPtr ended(const SorvGame::_tagMsgHead& answer) const;  // that it comes too late for, or once more
    // A query that was asked again later, and has its answer to that already. Answers may overtake each other.
    bool isOutdated(const Question& question);
    bool isDoubled(const SorvGame::_tagMsgHead& answer) const;
    void end(QuestionPtr question, End end);

    void forget();    // nobody waits for an end any more
    void loseLine();  // no answer will come any more
    void step();      // each frame: tells who waits in vain

private:
    int countMiss(const Question& question);  // how many went before it

    TellUnanswered tell_;
    std::vector<QuestionPtr> open_;
    // To which an answer may come yet, or once more. By command and sequence.
    std::map<std::pair<std::int16_t, std::int32_t>, QuestionPtr> ended_;
    int count_ = 0;
    // The same question, on this line.
    struct Past {
        int answered = 0;  // the latest that was
        int misses = 0;    // since the last answer in time. Those that were open together count once:
        int missed = 0;    // the latest that was asked before the last miss
    };
    std::map<std::pair<std::int32_t, std::vector<std::byte>>, Past> past_;  // by what was asked
};

}  // namespace game
