// What players send to the game's makers: log files, their own words, and the wish to end their account. All of it is
// kept, and what a careful receiver would turn away gets no 200.
//
//     EXPECT_EQ(server.support.logs[0].content, "...");
#pragma once

#include "localserver/login/Logins.h"
#include "localserver/web/WebService.h"

namespace localserver {

class SupportService : public WebService {
public:
    static constexpr const char* kFeedback = "/feedback";
    static constexpr const char* kArchives = "/reportfile.php";
    static constexpr const char* kRecords = "/monitor";

    explicit SupportService(Logins& logins) : logins_(logins) { refusalStatus_ = 403; }
    bool hasPath(std::string_view path) const override;
    static bool endsAccount(std::string_view path);  // whoever opens that page has his ended

    struct Log {
        std::uint32_t uin;
        std::string content;
    };
    std::vector<Log> logs;
    std::vector<std::string> feedback;

    // Logs that clients send by themselves.
    struct Archive {
        std::string cookie;  // names the account
        std::string name;
        std::string content;  // unpacked
    };
    std::vector<Archive> archives;

    std::vector<Json::Value> records;  // of how long the servers took to answer, from the request monitor

private:
    Json::Value reply(const WebQuestion& question) override;
    void takeLog(const WebQuestion& question);
    void takeArchive(const WebQuestion& question);
    void endAccount(const WebQuestion& question);
    const Login& loginOf(const std::string& uin) const;

    Logins& logins_;
};

}  // namespace localserver
