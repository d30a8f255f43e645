#include "web/Transfers.h"

#include <curl/curl.h>

namespace web {
namespace {

template <auto destroy>
struct Delete {
    template <class T>
    void operator()(T* object) const {
        destroy(object);
    }
};

struct Transfer {
    Request request;
    Transfers::Done done;
    Reply reply{};
    std::string head{};
    bool isHeadWhole = false;
    std::unique_ptr<curl_slist, Delete<curl_slist_free_all>> headers{};
    std::unique_ptr<curl_mime, Delete<curl_mime_free>> form{};
    std::unique_ptr<CURL, Delete<curl_easy_cleanup>> handle{curl_easy_init()};

    void addHeader(const std::string& line) {
        headers.reset(curl_slist_append(headers.release(), line.c_str()));
    }
};

int codeOf(const Transfer& transfer) {
    long code = 0;
    curl_easy_getinfo(transfer.handle.get(), CURLINFO_RESPONSE_CODE, &code);
    return int(code);
}

// Gets the head line by line. Before the last one there may be others, as of a redirect that is followed.
std::size_t receiveHead(const char* bytes, std::size_t, std::size_t count, void* by) {
    constexpr std::size_t kLargestHead = 64 << 10;
    constexpr std::string_view kFirstLine = "HTTP/", kEnd = "\r\n";
    auto& transfer = *static_cast<Transfer*>(by);
    const std::string_view line(bytes, count);
    if (line.starts_with(kFirstLine)) transfer.head.clear(), transfer.isHeadWhole = false;
    if (transfer.isHeadWhole) return count;  // lines behind the body
    if (transfer.head.size() + count > kLargestHead) return 0;
    transfer.head += line;
    if (line != kEnd) return count;
    transfer.isHeadWhole = true;
    const int code = codeOf(transfer);
    const bool isLast = code >= 200 && (code / 100 != 3 || !transfer.request.followsRedirects);
    return !isLast || transfer.request.head(code, transfer.head) ? count : 0;
}

// A few megabytes on the way may unpack to gigabytes, so what has arrived is counted, not what was announced.
std::size_t receive(const char* bytes, std::size_t, std::size_t count, void* by) {
    auto& transfer = *static_cast<Transfer*>(by);
    if (const auto& taker = transfer.request.receive)
        return taker(codeOf(transfer), {bytes, count}) ? count : CURL_WRITEFUNC_ERROR;
    std::string& body = transfer.reply.body;
    if (count > transfer.request.largest - body.size()) return 0;  // ends the transfer
    body.append(bytes, count);
    return count;
}

int tellConnected(void* by, char*, char*, int, int) {
    return static_cast<const Request*>(by)->connected() ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

// What comes along with a redirect reaches nobody, but travels all the same.
int watchProgress(void* by, curl_off_t, curl_off_t received, curl_off_t whole, curl_off_t sent) {
    auto& transfer = *static_cast<Transfer*>(by);
    const Request& request = transfer.request;
    if (request.progress) request.progress(double(whole), double(sent));
    transfer.reply.tooLarge = !request.receive && received > curl_off_t(request.largest);
    return transfer.reply.tooLarge;
}

void prepareForm(Transfer& transfer) {
    transfer.form.reset(curl_mime_init(transfer.handle.get()));
    for (const FormFile& file : transfer.request.form) {
        curl_mimepart* part = curl_mime_addpart(transfer.form.get());
        curl_mime_name(part, file.field.c_str());
        curl_mime_filename(part, file.name.c_str());
        curl_mime_data(part, file.content.data(), file.content.size());
        if (!file.type.empty()) curl_mime_type(part, file.type.c_str());
    }
    curl_easy_setopt(transfer.handle.get(), CURLOPT_MIMEPOST, transfer.form.get());
}

void prepare(Transfer& transfer) {
    CURL* handle = transfer.handle.get();
    const Request& request = transfer.request;
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, long{request.followsRedirects});
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, long(request.connecting.count()));
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(request.whole.count()));
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, long(request.pause.count()));
#if CURL_AT_LEAST_VERSION(7, 87, 0)
    // Whoever gives up must not wait until a silent name server has done so, too.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
#endif
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    if (!request.receive) curl_easy_setopt(handle, CURLOPT_MAXFILESIZE_LARGE, curl_off_t(request.largest));
    if (request.connected) {
        curl_easy_setopt(handle, CURLOPT_PREREQFUNCTION, tellConnected);
        curl_easy_setopt(handle, CURLOPT_PREREQDATA, &request);
    }
    if (request.head) {
        curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, receiveHead);
        curl_easy_setopt(handle, CURLOPT_HEADERDATA, &transfer);
    }
    if (!request.trustedCertificates.empty())
        curl_easy_setopt(handle, CURLOPT_CAINFO, request.trustedCertificates.c_str());
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, &transfer);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, watchProgress);
    if (!request.form.empty()) {
        prepareForm(transfer);
    } else if (request.post || !request.body.empty()) {
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.data());
        if (!request.post) curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, "GET");
    }
    for (const std::string& line : request.headers) transfer.addHeader(line);
    // As a header, for the library's own option would hand it to whatever host a redirect names.
    if (!request.cookie.empty()) transfer.addHeader("Cookie: " + request.cookie);
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers.get());
}

void conclude(Transfer& transfer, CURLcode result) {
    if (result != CURLE_OK) {  // half an answer is none
        const bool isTooLarge =
            transfer.reply.tooLarge || result == CURLE_WRITE_ERROR || result == CURLE_FILESIZE_EXCEEDED;
        transfer.reply = {.error = isTooLarge ? "the answer is too large" : curl_easy_strerror(result),
                          .errorCode = result,
                          .timedOut = result == CURLE_OPERATION_TIMEDOUT,
                          .tooLarge = isTooLarge};
        return;
    }
    transfer.reply.code = codeOf(transfer);
}

}  // namespace

struct Transfers::State {
    ~State() {
        for (const auto& [handle, transfer] : underWay) curl_multi_remove_handle(multi.get(), handle);
    }

    std::vector<std::unique_ptr<Transfer>> takeFinished() {
        std::vector<std::unique_ptr<Transfer>> finished;
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(multi.get(), &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            const CURLcode result = message->data.result;
            finished.push_back(std::move(underWay.extract(message->easy_handle).mapped()));
            conclude(*finished.back(), result);
            curl_multi_remove_handle(multi.get(), finished.back()->handle.get());
        }
        return finished;
    }

    std::unique_ptr<CURLM, Delete<curl_multi_cleanup>> multi{curl_multi_init()};
    std::unordered_map<CURL*, std::unique_ptr<Transfer>> underWay;
    bool closed = false;
};

Transfers::Transfers() : state_(std::make_shared<State>()) {}

Transfers::~Transfers() {
    state_->closed = true;
}

void Transfers::send(Request request, Done done) {
    auto transfer = std::make_unique<Transfer>(Transfer{std::move(request), std::move(done)});
    prepare(*transfer);
    CURL* handle = transfer->handle.get();
    curl_multi_add_handle(state_->multi.get(), handle);
    state_->underWay[handle] = std::move(transfer);
}

void Transfers::step(std::chrono::milliseconds wait) {
    const auto state = state_;  // a reply may destroy this
    int running = 0;
    curl_multi_perform(state->multi.get(), &running);
    const auto finished = state->takeFinished();
    for (const auto& transfer : finished)
        if (!state->closed) transfer->done(std::move(transfer->reply));
    if (finished.empty() && wait.count() > 0)
        curl_multi_poll(state->multi.get(), nullptr, 0, int(wait.count()), nullptr);
}

void Transfers::wake() {
    curl_multi_wakeup(state_->multi.get());
}

}  // namespace web
