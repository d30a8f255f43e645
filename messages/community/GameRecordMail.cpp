/*
 * Turns the extra parameters of a game mail into named facts. Each is looked up by position and
 * kept as text, parsed as a number or, for the last, unpacked as a binary block.
 */
#include "messages/community/GameRecordMail.h"

#include <charconv>

namespace {

std::int64_t numberOf(std::string_view text) {
    // std::from_chars takes a minus sign but no plus. Text without a number leaves 0.
    if (text.starts_with('+')) text.remove_prefix(1);
    std::int64_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// Unlike everything else in a message, this block is little-endian.
std::vector<GameRecordMail::Reward> rewardsOf(gemlo_pdx::BytesView bytes) {
    struct {
        std::int32_t count;
        std::int32_t ids[8];
        std::int16_t amounts[8];
    } block;
    static_assert(sizeof block == 52);
    if (bytes.size() < sizeof block) return {};
    // Copied as it lies, so this relies on a little-endian machine.
    std::memcpy(&block, bytes.data(), sizeof block);
    std::vector<GameRecordMail::Reward> rewards;
    // A count above 8 is cut to the arrays' size, and a negative one gives no rewards.
    for (int i = 0; i < std::min(block.count, 8); ++i) rewards.push_back({block.ids[i], block.amounts[i]});
    return rewards;
}

}  // namespace

GameRecordMail::GameRecordMail(const PostSvr::JQMailMessage& mail) {
    static const PostSvr::JQMailExtPara kMissing;
    auto parameter = [&](int position) -> const PostSvr::JQMailExtPara& {
        return position < mail.nExtParaLen ? mail.astExtPara[position] : kMissing;
    };
    auto text = [&](int position) { return std::string(parameter(position).text_szContent()); };
    outcome = text(0);
    sceneId = text(1);
    time = text(2);
    coins = numberOf(text(3));
    experience = numberOf(text(4));
    ownSide = {text(5), text(6)};
    otherSide = {text(7), text(8)};
    rankPoints = numberOf(text(9));
    rewards = rewardsOf(parameter(10).bytes_szContent());
}
