/*
 * Turns the client's page list into one that points at this server, and answers for the pages in
 * it. The constructor replaces scheme and host of each page named in the JSON file and notes its
 * path; `answer` builds the HTML from the texts under that path.
 */
#include "localserver/pages/PageService.h"

#include <json/reader.h>

#include <fstream>
#include <stdexcept>

#include "base/WholeFile.h"

namespace localserver {
namespace {

// The empty icon keeps browsers from asking for one, which would be a 404.
constexpr const char* kHead = R"(<!DOCTYPE html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<link rel="icon" href="data:,">
<style>
body { max-width: 32em; margin: 3em auto; padding: 0 1em; font: 18px/1.8 sans-serif; color: #3b2a16; background: #f7ecd3 }
</style>
)";

}  // namespace

PageService::PageService(const std::string& address) : list_(base::readFile(LOCALSERVER_PAGE_LIST).value()) {
    Json::Value texts;
    std::ifstream(LOCALSERVER_PAGES) >> texts;
    for (const std::string& name : texts.getMemberNames()) {
        const std::string entry = "<key>" + name + "</key><string>", scheme = "https://";
        const std::size_t found = list_.find(entry + scheme), begin = found + entry.size();
        if (found == list_.npos) throw std::runtime_error("no page " + name);
        const std::size_t path = list_.find('/', begin + scheme.size());
        // From "/help?a=1" the key is "/help", while the list keeps the query. This comes before
        // the replacement, which shifts the offsets.
        pages_[list_.substr(path, list_.find_first_of("?<", path) - path)] = texts[name];
        list_.replace(begin, path - begin, address);
    }
}

WebAnswer PageService::answer(const WebQuestion& question) const {
    // Cuts off the query, as the keys have none.
    const auto found = pages_.find(question.path.substr(0, question.path.find('?')));
    if (found == pages_.end()) return {.status = 404};
    const Json::Value& page = found->second;
    const std::string title = page[0].asString();
    std::string text = kHead + ("<title>" + title + "</title>\n<h1>" + title + "</h1>\n");
    for (Json::ArrayIndex i = 1; i < page.size(); ++i) text += "<p>" + page[i].asString() + "</p>\n";
    return {.body = text};
}

}  // namespace localserver
