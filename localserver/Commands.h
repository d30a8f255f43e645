// The commands that a server knows, with the records that it reads and answers with:
//
//     commands.on<MissionLogin>({.shMsgID = 7301, .service = 73}, [](const MissionLogin& login) {
//         return MissionLoginAnswer{.uin = login.uin};     // or nothing: void
//     });
//     frames.onMessage = [&](const auto& request) { commands.take(request); };
//
// It hangs up on a player who puts a wrong head before a command, or sends less or more than its record. What
// it does not know gets no answer.
#pragma once

#include <memory>
#include <stdexcept>
#include <type_traits>

#include "localserver/FrameServer.h"
#include "messages/runtime/Exchange.h"

namespace localserver {

// Thrown by the function of a command that a real server would not take.
struct Refusal : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Stands in place of a record where the function of the command reads the body itself.
struct RawBody {
    SorvGame::BytesView bytes;

    int unpack(SorvGame::BytesView body, std::size_t* used) {
        bytes = body;
        *used = body.size();
        return 0;
    }
};

class Commands {
public:
    using Request = FrameServer::Request;

    explicit Commands(FrameServer& frames) : frames_(frames) {}

    // `answer` takes the record, and the request too when it wants to.
    template <class Record, class Answer>
    void on(SorvGame::_tagMsgHead expected, Answer answer) {
        answers_[{expected.shMsgID, expected.service}] = {
            expected, [this, answer](const Request& request) {
                const auto record = readWhole<Record>(request.message.body);
                if constexpr (std::is_invocable_v<Answer, const Record&>)
                    send(request, [&] { return answer(*record); });
                else
                    send(request, [&] { return answer(*record, request); });
            }};
    }

    void take(const Request& request);

private:
    template <class Record>
    static std::unique_ptr<Record> readWhole(SorvGame::BytesView body) {
        auto record = std::make_unique<Record>();
        std::size_t used = 0;
        if (record->unpack(body, &used) || used != body.size()) throw Refusal("a body of another length");
        return record;
    }

    template <class Record>
    static const Record& recordOf(const Record& answer) {
        return answer;
    }
    template <class Record>
    static const Record& recordOf(const std::unique_ptr<Record>& answer) {  // for large ones
        return *answer;
    }

    template <class Answer>
    void send(const Request& request, Answer answer) {
        if constexpr (std::is_void_v<decltype(answer())>)
            answer();
        else if constexpr (std::same_as<decltype(answer()), SorvGame::Bytes>)
            frames_.reply(request, answer());
        else
            frames_.reply(request, gemlo_pdx::packRequest(recordOf(answer())).value());
    }

    struct Command {
        SorvGame::_tagMsgHead head;
        std::function<void(const Request&)> answer;
    };

    FrameServer& frames_;
    std::map<std::pair<std::int16_t, std::uint8_t>, Command> answers_;  // by command and service
};

}  // namespace localserver
