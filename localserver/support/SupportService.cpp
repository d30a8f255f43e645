/*
 * Sorts what players send by its path: logs, archives, timing records and feedback go into the
 * public lists, and a request for the account page ends the account. hasPath and reply work from
 * the same constants and must change together. Every handler runs its checks before it stores or
 * ends anything. Logs and account endings must also belong to somebody whom logins_ knows.
 */
#include "localserver/support/SupportService.h"

#include <zlib.h>

#include <regex>

#include "hall/platform/text/Url.h"

namespace localserver {
namespace {

constexpr std::string_view kLog = "/log/cgi-bin/ClientLogReport?", kContent = "content=";
constexpr std::string_view kEndOfAccount = "/m/20200413accountout/index_jq.html?";

// Inflates a whole gzip file in pieces of up to 8192 bytes, so 20000 bytes of text come as 8192,
// 8192 and 3616. Adding 16 to the window bits makes zlib expect a gzip header and trailer.
std::string unpack(std::string gzip) {
    constexpr int kGzip = 16 + MAX_WBITS;
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(gzip.data());
    stream.avail_in = uInt(gzip.size());
    std::string text;
    int state = inflateInit2(&stream, kGzip);
    while (state == Z_OK) {
        char piece[8192];
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        // Input that is empty or stops early gives Z_BUF_ERROR once nothing moves any more, which
        // also ends the loop.
        state = inflate(&stream, Z_NO_FLUSH);
        text.append(piece, sizeof piece - stream.avail_out);
    }
    // Comes before the throw, so that zlib's memory is freed on failure too.
    inflateEnd(&stream);
    // Bytes left over behind the end of the archive count as a failure, as does a broken one.
    if (state != Z_STREAM_END || stream.avail_in != 0) throw std::runtime_error("no archive");
    return text;
}

}  // namespace

bool SupportService::hasPath(std::string_view path) const {
    return path.starts_with(kLog) || endsAccount(path) || path == kFeedback || path == kArchives ||
           path == kRecords;
}

bool SupportService::endsAccount(std::string_view path) {
    return path.starts_with(kEndOfAccount);
}

// The last branch has no path of its own: a path added to hasPath without a branch here would be
// kept as feedback.
Json::Value SupportService::reply(const WebQuestion& question) {
    if (question.path.starts_with(kLog)) {
        takeLog(question);
    } else if (endsAccount(question.path)) {
        endAccount(question);
    } else if (question.path == kArchives) {
        takeArchive(question);
    } else if (question.path == kRecords) {
        records.push_back(readObject(question.body));
    } else {
        require(!question.body.empty(), "no feedback");
        feedback.push_back(question.body);
    }
    Json::Value done;
    done["result"] = 0;
    return done;
}

// Text that does not begin with a number makes stoull throw before the lookup.
const Login& SupportService::loginOf(const std::string& uin) const {
    const Login* login = logins_.find(std::uint32_t(std::stoull(uin)));
    require(login, "not logged in");
    return *login;
}

void SupportService::takeLog(const WebQuestion& question) {
    static const std::regex kQuery(
        "uin=([0-9]{1,10})&gameid=87&gameversion=[0-9]+&logtype=Error&clientype=Android&"
        "time=[0-9]{2}-[0-9]{4}-[0-9]{9}");
    // Needs a name of its own, because the matches in parts point into it.
    const std::string query = question.path.substr(kLog.size());
    std::smatch parts;
    require(std::regex_match(query, parts, kQuery), "another query");
    require(question.type == "application/octet-stream; charset=UTF-8", "another kind of content");
    require(question.referer.starts_with("https://"), "from nowhere");
    // A body of just "content=", eight bytes, is refused as empty.
    require(question.body.size() > kContent.size() && question.body.starts_with(kContent), "no log");
    logs.push_back({loginOf(parts[1]).player.uin, question.body.substr(kContent.size())});
}

// The only part of its form is the file.
void SupportService::takeArchive(const WebQuestion& question) {
    // The back-reference ties the end to the game's number: after gameid=87 the cookie must close
    // with appid87, without an equals sign.
    static const std::regex kCookie(
        "uin=[0-9]+; accounttype=[0-4]; clienttype=3; gameid=([0-9]+); openid=[^;]*; appid\\1;");
    static const std::regex kType("multipart/form-data; boundary=(.+)");
    static const std::regex kHead(
        "Content-Disposition: form-data; name=\"file\"; filename=\"([^\"]+)\"(\r\nContent-Type: [^\r]+)?");
    std::smatch type, head;
    require(std::regex_match(question.cookie, kCookie), "from nobody");
    require(std::regex_match(question.type, type, kType), "no form");
    // For the boundary "b", begin takes 5 bytes and end takes 9.
    const std::string begin = "--" + type[1].str() + "\r\n", end = "\r\n--" + type[1].str() + "--\r\n";
    const std::size_t content = question.body.find("\r\n\r\n");
    require(question.body.starts_with(begin) && question.body.ends_with(end) && content != question.body.npos,
            "a form of another kind");
    const std::string lines = question.body.substr(begin.size(), content - begin.size());
    require(std::regex_match(lines, head, kHead), "no file in the form");
    // Skips the blank line behind the part's head. With that boundary, a body of 100 bytes and the
    // blank line at 60, the file starts at 64 and has 100 - 9 - 64 = 27 bytes.
    const std::size_t at = content + 4;
    archives.push_back(
        {question.cookie, head[1], unpack(question.body.substr(at, question.body.size() - end.size() - at))});
}

void SupportService::endAccount(const WebQuestion& question) {
    const std::string query = question.path.substr(kEndOfAccount.size());
    std::vector<std::string> names, values;
    for (std::size_t begin = 0; begin < query.size();) {
        // The last pair has no '&' behind it, so it ends where the query does.
        const std::size_t end = std::min(query.find('&', begin), query.size());
        const std::size_t sign = query.find('=', begin);
        // Also catches a sign that belongs to a later pair: in "a&b=1" the first pair ends at 1,
        // but the sign is at 3.
        require(sign < end, "a name without a value");
        names.push_back(query.substr(begin, sign - begin));
        values.push_back(ZKGPlatform::URLDecode(query.substr(sign + 1, end - sign - 1)));
        begin = end + 1;
    }
    // Fixes number and order of the names, which is what makes the indexes into values below
    // valid.
    require(names == std::vector<std::string>{"openid", "accesstoken", "uin", "accounttype", "clienttype",
                                              "gameid", "appid", "webskey"},
            "another query");
    const Login& login = loginOf(values[2]);
    require(values[0] == login.player.openId && values[1] == login.player.token && values[7] == login.webKey,
            "not the player's own account");
    require(values[5] == "87" && !values[6].empty(), "another game");
    logins_.endAccount(login.player.uin);
}

}  // namespace localserver
