// Web requests. They travel on a thread of their own; the answer always comes on the main thread, in a later
// frame, and only while its owner lives:
//
//     http().send({.url = "https://.../notice.txt", .tag = "100"}, this, [this](const HttpResponse& answer) {
//         if (answer.code == 200) show(answer.body);
//     });
//
// There is no network until the program brings one. A test writes the answers into a table:
//
//     HttpTable& web = recordHttp();
//     web.answer("notice.txt", 200, "公告");   // to every address that contains the text
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

struct HttpRequest {
    enum Method { Get, Post };
    Method method = Get;
    std::string url{};
    std::vector<std::string> headers{};  // whole lines: "Content-Type: text/plain"
    std::string body{};
    std::string tag{};  // the sender's own word, given back with the answer
    std::string cookie{};
    std::size_t largest = 32 << 20;  // bytes of the answer; of a larger one no more is loaded
};

struct HttpResponse {
    HttpRequest request;
    int code = 0;  // 0 when no whole answer came
    std::string body{};
    std::string error{};  // why
    bool tooLarge = false;
};

class Http {
public:
    using Done = std::function<void(const HttpResponse&)>;
    using Id = std::uint64_t;

    Http();
    virtual ~Http();
    Id send(HttpRequest request, Ref* owner, Done done);
    void forget(Id request);  // its answer is told to nobody

protected:
    virtual void start(Id id, HttpRequest request) = 0;
    void finish(Id id, HttpResponse response);  // from any thread

private:
    struct Waiting;
    std::shared_ptr<Waiting> waiting_;
};

// Servers name many addresses. Whatever else they may begin with would open or run a local file.
inline bool isWebAddress(std::string_view address) {
    return address.starts_with("https://") || address.starts_with("http://");
}

Http& http();
void useHttp(std::unique_ptr<Http> http);  // null: no network

struct HttpTimeouts {
    float connect = 10, whole = 60;  // seconds
};
// It trusts the certificates of the system, or those in a PEM file.
std::unique_ptr<Http> makeWeb(HttpTimeouts timeouts = {}, std::string trustedCertificates = {});

class HttpTable : public Http {
public:
    std::vector<HttpRequest> sent;
    void answer(std::string partOfAddress, int code, std::string body = {});  // the latest fitting one counts

private:
    void start(Id id, HttpRequest request) override;
    struct Answer {
        std::string part;
        int code;
        std::string body;
    };
    std::vector<Answer> answers_;
};
HttpTable& recordHttp();  // a new one, in place

}  // namespace engine
