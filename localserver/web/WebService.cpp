#include "localserver/web/WebService.h"

#include <json/reader.h>

#include <stdexcept>

#include "localserver/Json.h"

namespace localserver {
namespace {

// In the words of all services.
std::string refusal(const std::string& why) {
    Json::Value reply;
    reply["result"] = 5;
    reply["resultstr"] = why;
    reply["ret"] = -5;
    reply["errcode"] = 5;
    reply["errmsg"] = why;
    return textOf(reply);
}

}  // namespace

Fault answerAlways(std::string body) {
    return [body = std::move(body)](const WebAnswer&) { return WebAnswer{.body = body}; };
}

const std::map<std::string, Fault>& webFaults() {
    static const std::map<std::string, Fault> faults = {
        {"refuse", answerAlways(refusal("帐号已停用"))},
        {"silent", [](const WebAnswer&) { return WebAnswer{.way = WebAnswer::Way::KeepSilent}; }},
        {"list", answerAlways("[]")},
        {"cut",
         [](WebAnswer good) {
             good.body.resize(good.body.size() / 2);
             return good;
         }},
        {"broken",
         [](WebAnswer good) {
             good.status = 500;
             return good;
         }},
        {"drop", [](const WebAnswer&) { return WebAnswer{.way = WebAnswer::Way::HangUp}; }},
    };
    return faults;
}

WebAnswer WebService::answer(const WebQuestion& question) {
    WebAnswer answer;
    try {
        answer.body = textOf(reply(question));
    } catch (const std::exception& problem) {
        if (onRefusal) onRefusal(problem.what());
        answer = {.status = refusalStatus_, .body = refusal(problem.what())};
    }
    return fault ? fault(std::move(answer)) : answer;
}

void WebService::require(bool condition, const char* otherwise) {
    if (!condition) throw std::runtime_error(otherwise);
}

Json::Value WebService::readObject(const std::string& text) {
    Json::CharReaderBuilder format;
    Json::CharReaderBuilder::strictMode(&format.settings_);
    const std::unique_ptr<Json::CharReader> reader(format.newCharReader());
    Json::Value value;
    std::string problems;
    require(reader->parse(text.data(), text.data() + text.size(), &value, &problems) && value.isObject(),
            "no JSON object");
    return value;
}

}  // namespace localserver
