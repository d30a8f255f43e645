// Web requests over the network, any number side by side.
//
//     web::Transfers transfers;
//     transfers.send({.url = "https://...", .post = true, .body = json}, [this](web::Reply reply) {
//         if (reply.code == 200) read(reply.body);
//     });
//     ... transfers.step();      // moves them on; the replies come in here, never from within `send`
//
// There is no thread in it: it belongs to the one that steps it, and only `wake` may be called by others. A
// reply may send anew, or destroy the transfers; what is still out then is answered no more.
//
// Only http and https are spoken, whatever an address or a redirect names, and certificates are checked.
#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace web {

// A file in a posted form, as a browser sends it.
struct FormFile {
    std::string field{}, name{}, content{};
    std::string type{};  // empty: what the name's ending says
};

struct Request {
    std::string url{};
    bool post = false;
    std::string body{};                  // of a post; or of a get that has one
    std::vector<FormFile> form{};        // posted, in place of the body
    std::vector<std::string> headers{};  // whole lines: "Content-Type: text/plain"
    std::string cookie{};                // may prove an account, so a redirect to another host gets none
    bool followsRedirects = false;       // otherwise they count as the answer that they are
    std::chrono::milliseconds connecting{10'000}, whole{15'000};  // the longest that it may take; 0: no end
    std::chrono::seconds pause{};       // the longest that nothing may come in between; 0: no end
    std::string trustedCertificates{};  // a PEM file; empty: those of the system
    std::size_t largest = 32 << 20;     // bytes of an answer, unpacked; of a larger one no more is loaded
    std::function<bool()> connected{};  // the way there is open. False: the question needn't leave any more
    // Hears the answer's head, with all its lines, before the first piece of its body. False: it wants no more.
    std::function<bool(int code, std::string_view head)> head{};
    // Takes an answer of any length, piece by piece and in place of the reply's body. False: it wants no more.
    std::function<bool(int code, std::string_view piece)> receive{};
    std::function<void(double whole, double sent)> progress{};  // bytes of the question
};

struct Reply {
    int code = 0;  // HTTP status; 0 when no whole answer came
    std::string body{};
    std::string error{};  // why
    int errorCode = 0;    // the same as libcurl's number
    bool timedOut = false, tooLarge = false;
};

class Transfers {
public:
    using Done = std::function<void(Reply)>;

    Transfers();
    ~Transfers();

    void send(Request request, Done done);
    // Without a wait it returns at once; with one it returns early when there is something to do.
    void step(std::chrono::milliseconds wait = {});
    void wake();  // ends the wait of a step

private:
    struct State;
    std::shared_ptr<State> state_;
};

}  // namespace web
