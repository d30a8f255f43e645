#include "hall/platform/text/Gbk.h"

#include "hall/platform/text/TextCodec.h"

namespace GBK_HELPER {
namespace {

ZKGPlatform::ZKGTextCodec& Codec() {
    static ZKGPlatform::ZKGTextCodec codec;
    return codec;
}

}  // namespace

std::string UTF_8ToGB2312(std::string_view utf8) {
    return Codec().UTF8ToGB2312(utf8);
}
std::string GB2312ToUTF_8(std::string_view gbk) {
    return Codec().GB2312ToUTF8(gbk);
}
std::string UnicodeToGB2312(std::u32string_view text) {
    return Codec().UnicodeToGB2312(text);
}
std::u32string Gb2312ToUnicode(std::string_view gbk) {
    return Codec().GB2312ToUnicode(gbk);
}

bool InitCodeTableFromeFile(const std::filesystem::path& tableFile) {
    return Codec().InitCodeTableFromFile(tableFile);
}

void GBKStringCheker(std::string& gbk) {
    std::size_t end = 0;
    while (end < gbk.size() && gbk[end] != 0) {
        if (IsGbkString(std::string_view(gbk).substr(end)))
            end += 2;
        else if (IsGBKHeadByte(gbk[end]))
            break;
        else
            ++end;
    }
    gbk.resize(end);
}

std::string_view Cut(std::string_view gbk, std::size_t maxBytes) {
    std::size_t end = 0;
    while (end < gbk.size()) {
        const bool lastByte = end + 1 == gbk.size();
        const bool pair = lastByte ? IsGBKHeadByte(gbk[end]) : IsGBK(gbk[end], gbk[end + 1]);
        const std::size_t next = end + (pair ? 2 : 1);
        if (next > gbk.size() || next > maxBytes) break;
        end = next;
    }
    return gbk.substr(0, end);
}

std::string trimString(std::string_view utf8, std::size_t maxBytes, std::string_view suffix) {
    const std::string gbk = UTF_8ToGB2312(utf8);
    const std::size_t budget = maxBytes / 2 * 2;
    if (gbk.size() <= budget) return std::string(utf8);
    return GB2312ToUTF_8(std::string(Cut(gbk, budget)).append(suffix));
}

}  // namespace GBK_HELPER
