// For tests: stands in for the web, keeps what is sent, and answers when it is told to.
#pragma once

#include <vector>

#include "hall/web/WebExchange.h"

namespace SorvGame {

class WebRecorder {
public:
    using Answer = std::function<void(const WebReply&)>;

    WebRecorder() {
        SetClientHttpsRequestHook([this](WebRequest request, Answer answer) {
            requests.push_back(std::move(request));
            answers.push_back(std::move(answer));
        });
    }
    ~WebRecorder() { SetClientHttpsRequestHook(nullptr); }
    WebRecorder(const WebRecorder&) = delete;
    WebRecorder& operator=(const WebRecorder&) = delete;

    void answer(std::string body, int code = 200) { Answer(answers.back())({code, std::move(body)}); }

    std::vector<WebRequest> requests;
    std::vector<Answer> answers;
};

}  // namespace SorvGame
