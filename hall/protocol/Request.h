// How to ask a server: one row for each request, with its command, the service behind the server that has it, the record
// that asks and the one that answers.
//
//     using CStandUp = Request<15804, 2, CRequestStandUpBXGPara, CResponseStandUpBXGPara>;
//     using CMissionLogout = Request<7302, 73, _CResMissionLogout>;              // nobody waits for an answer
//     using CMissionComplete = Notice<7310, _CNotifyMissionComplete>;            // the server says it by itself
//
// Whoever asks has the row as a member, with the function that takes the answer:
//
//     CStandUp standUp_{link, [this](const auto& reply) { ... }};
//     standUp_.request({.iStandUpFlag = 1});        // false when it could not leave
//
// Where no answer comes within 15 seconds, or the request could not leave, the function gets a record that reports
// failure, if the record has a way to say so. The same comes of an answer that cannot be read. One that only ends early
// keeps what it has, from its result on; `Whole<Record>` is for those that mean nothing then. So does a notice, even one
// without a body.
//
// Questions and answers that no list of records can describe write and read themselves:
//
//     struct Question { void write(CEncodeHelper& out) const; };
//     struct Answer { static std::unique_ptr<Answer> read(BytesView body); };    // or null, when nobody need hear of it
#pragma once

#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

struct NoAnswer {};

template <class Record>
struct Whole : Record {
    static std::unique_ptr<Whole> read(BytesView body) { return gemlo_pdx::readReply<Whole>(body); }
};

template <std::int16_t kCommand, std::uint8_t kService, class Question, class Answer = NoAnswer,
          std::int16_t kType = 0>
class Request : public IProtocolHandler {
public:
    using OnAnswer = std::function<void(const Answer&)>;

    explicit Request(IBaseProtocolHandler& link) requires std::same_as<Answer, NoAnswer> {
        link.RegisterProtocolHandler(*this);
    }
    Request(IBaseProtocolHandler& link, OnAnswer onAnswer) requires(!std::same_as<Answer, NoAnswer>)
        : onMissing_([onAnswer] {
              if (const auto answer = gemlo_pdx::failedReply<Answer>()) onAnswer(*answer);
          }) {
        link.RegisterProtocolHandler(*this);
        receive(kCommand, [onAnswer = std::move(onAnswer)](const Message& message) {
            if (const auto answer = readAnswer(message.body)) onAnswer(*answer);
        });
    }

    bool request(const Question& question) { return ask(question); }
    void forget() {  // that there was a request; an answer that still comes is no news
        stopWaiting(kCommand);
        forgotten_ = lastSequence();
    }

    using IProtocolHandler::IsInCommandScope;
    bool IsInCommandScope(const _tagMsgHead& head) const override {
        const bool isLate = !head.isNotice() && head.sequence != 0 && head.sequence == forgotten_;
        return !isLate && IsInCommandScope(head.shMsgID);
    }

protected:
    bool ask(const Question& question, std::int16_t secondWord = -1) {
        const _tagMsgHead head{
            .shMsgID = kCommand, .type = kType, .service = kService, .secondWord = secondWord};
        if constexpr (requires(CEncodeHelper & out) { question.write(out); }) {
            CEncodeHelper body;
            question.write(body);
            return send(head, body);
        } else {
            return send(head, question);
        }
    }

    void replyIsMissing(std::int16_t /*command*/, std::int32_t /*context*/) override {
        if (onMissing_) onMissing_();
    }

private:
    static std::unique_ptr<Answer> readAnswer(BytesView body) {
        if constexpr (requires { Answer::read(body); })
            return Answer::read(body);
        else
            return gemlo_pdx::readShortReply<Answer>(body);
    }

    const std::function<void()> onMissing_;
    std::int32_t forgotten_ = 0;  // its number
};

template <std::int16_t kCommand, class Record>
class Notice final : public IProtocolHandler {
public:
    Notice(IBaseProtocolHandler& link, std::function<void(const Record&)> onNotice) {
        link.RegisterProtocolHandler(*this);
        receive(kCommand, [onNotice = std::move(onNotice)](const Message& message) {
            if (const auto record = read(message.body)) onNotice(*record);
        });
    }

private:
    static std::unique_ptr<Record> read(BytesView body) {
        if constexpr (requires { Record::read(body); })
            return Record::read(body);
        else
            return gemlo_pdx::readShortReply<Record>(body);
    }
};

}  // namespace SorvGame
