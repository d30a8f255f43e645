// The web pages that the client opens in the player's browser: agreements, help and the like, each with a few words that
// hold here (Pages.json).
//
//     PageService pages(web.plainAddress());
//     pages.list()                             // the client's config/pages.plist, with their addresses at this server
//
// A browser doesn't know our certificate, so they are asked for without TLS.
#pragma once

#include <json/value.h>

#include "localserver/web/WebServer.h"

namespace localserver {

class PageService {
public:
    explicit PageService(const std::string& address);

    const std::string& list() const { return list_; }
    WebAnswer answer(const WebQuestion& question) const;

private:
    std::string list_;
    std::map<std::string, Json::Value, std::less<>> pages_;  // by path: a title, and paragraphs
};

}  // namespace localserver
