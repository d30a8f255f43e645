// The hall's own web clients. They carry its requests (hall/web/WebExchange.h) as long as the program brings no way of its
// own, and are there for the program, too; then the answers go to the game's sinks:
//
//     hall.part<CHttpHandlers>().GetHttpHandler().HttpRequestURL(url, body, HttpType::Post, 500);
#pragma once

#include <memory>
#include <vector>

#include "hall/core/web/ConcreteHttpProtocolHandler.h"

namespace SorvGame {

class CHttpHandlers final : public HallPart {
public:
    explicit CHttpHandlers(CTamboHallImp& hall);
    ~CHttpHandlers() override;

    // One that is free; it is free again when its request has ended.
    CConcreteHttpProtocolHandler& GetHttpHandler();
    void FreeHttpHandler(int index);  // ends the first request with this index without a word
    void FreeAllHttpHandler();
    void step();

    void exit() override { FreeAllHttpHandler(); }
    void end() override;

private:
    struct Handler;

    Handler& freeHandler();
    bool carry(WebRequest request, std::function<void(const WebReply&)> answer);

    CTamboHallImp& hall_;
    std::vector<std::unique_ptr<Handler>> pool_;
};

}  // namespace SorvGame
