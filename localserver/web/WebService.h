// What the local server's web services have in common: each answers the questions on its paths, refuses those
// that a real service would refuse, and can be told to go wrong.
//
//     server.login.fault = webFaults().at("silent");
//     server.login.fault = answerAlways("[]");
//     server.login.fault = nullptr;                    // sound again
#pragma once

#include <json/value.h>

#include <map>

#include "localserver/web/WebServer.h"

namespace localserver {

using Fault = std::function<WebAnswer(WebAnswer good)>;

const std::map<std::string, Fault>& webFaults();  // by name: refuse, silent, list, cut, broken, drop
Fault answerAlways(std::string body);

class WebService {
public:
    virtual ~WebService() = default;

    virtual bool hasPath(std::string_view path) const = 0;
    WebAnswer answer(const WebQuestion& question);

    Fault fault;
    std::function<void(const std::string& why)> onRefusal;

protected:
    // Throws what is wrong with the question.
    virtual Json::Value reply(const WebQuestion& question) = 0;

    static void require(bool condition, const char* otherwise);
    static Json::Value readObject(const std::string& text);

    int refusalStatus_ = 200;  // most say it in their answer
};

}  // namespace localserver
