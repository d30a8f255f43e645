/*
 * Finds the number of a chat picture from the word written for it. The number is the word's place
 * in kWords, so a word put in or taken out before the end would renumber all that follow. One
 * function wants the whole word, the other looks for a word at the start of a longer text.
 */
#include "game/text/ChatFaces.h"

#include <algorithm>

namespace game {
namespace {

// The pictures are numbered in this order, on all phones.
constexpr std::string_view kWords[] = {
    "/lrv",   "/pz",  "/se",  "/fd",   "/dy",   "/ll",  "/hx",   "/bz",    "/shui",  "/dk",  "/gg",   "/fn",
    "/tp",    "/cy",  "/jy",  "/ng",   "/kuk",  "/lh",  "/zk",   "/tu",    "/tx",    "/ka",  "/baiy", "/am",
    "/jie",   "/kun", "/jk",  "/liuh", "/hanx", "/db",  "/fend", "/zhm",   "/yiw",   "/xu",  "/yun",  "/zhem",
    "/shuai", "/kl",  "/qda", "/zj",   "/ch",   "/kb",  "/gz",   "/qdl",   "/huanx", "/zhh", "/yhh",  "/hq",
    "/bs",    "/wq",  "/kkl", "/yx",   "/zank", "/xia", "/kel",  "/cd",    "/xg",    "/pj",  "/lq",   "/pp",
    "/kf",    "/fan", "/zt",  "/mg",   "/dx",   "/sa",  "/ax",   "/xs",    "/dg",    "/sd",  "/zhd",  "/xd",
    "/zuq",   "/pc",  "/bb",  "/yl",   "/ty",   "/lw",  "/yb",   "/qiang", "/ru",    "/ws",  "/shl",  "/bq",
    "/gy",    "/qt",  "/cj",  "/ain",  "/N",    "/K",   "/aiq",  "/fw",    "/tia",   "/fad", "/uh",   "/zq",
    "/kt",    "/ht",  "/ts",  "/hs",   "/jd",   "/jw",  "/xw",   "/ztj",   "/ytj"};

}  // namespace

int getFaceIndex(std::string_view word) {
    const auto* known = std::ranges::find(kWords, word);
    return known == std::end(kWords) ? -1 : int(known - kWords);
}

ChatFace getFaceIndexByFaceWord(std::string_view text) {
    ChatFace face;
    // Some words begin others, so the search doesn't stop at the first match: "/ztj" first meets
    // "/zt" at 62, then the longer "/ztj" at 103. Without a match the result stays at -1 and
    // length 0.
    for (int i = 0; i < int(std::size(kWords)); ++i)
        if (text.starts_with(kWords[i]) && kWords[i].size() > face.length) face = {i, kWords[i].size()};
    return face;
}

}  // namespace game
