// What there is to update: nothing, until somebody offers it.
//
//     server.updates.offer("configuration", {.version = "1.47.0.0", .file = archive("1.47.0.0", {{"a.bytes", "..."}})});
//     useUpdateServer(server.updates.list());
//
// It can go wrong, too:
//
//     server.updates.fault = {.silent = true};
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "localserver/web/WebServer.h"

namespace localserver {

class UpdateService {
public:
    struct Offer {
        std::string version;
        std::string file;
        bool forced = false;
    };
    struct Fault {
        bool silent = false;                              // no answer to anything
        bool lies = false;                                // the files are others than the list says
        bool gone = false;                                // the files aren't there
        std::size_t cutAfter = WebAnswer::kAll;           // bytes of a file; then it hangs up
        std::size_t bytesPerSecond = WebAnswer::kAll;
    };

    explicit UpdateService(std::string address) : address_(std::move(address)) {}

    void offer(const std::string& what, Offer offer) { offers_[what] = std::move(offer); }
    bool hasOffers() const { return !offers_.empty(); }
    std::string list() const { return address_ + kPath + "list.json"; }

    bool hasPath(std::string_view path) const { return path.starts_with(kPath); }
    WebAnswer answer(const WebQuestion& question);

    Fault fault;
    std::vector<std::size_t> begins;  // where each download of a file has begun

private:
    static constexpr const char* kPath = "/updates/";
    std::string writeList() const;

    const std::string address_;
    std::map<std::string, Offer> offers_;  // by what is offered: "application", "configuration", "resources"
};

// The archive in which configuration and resources travel.
std::string archive(std::string_view version, const std::vector<std::pair<std::string, std::string>>& entries);

// What ./play has in store for each: a program for the installer, the packaged configuration as a newer one, a new text.
UpdateService::Offer sampleOffer(const std::string& what);

}  // namespace localserver
