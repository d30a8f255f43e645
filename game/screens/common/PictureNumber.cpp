/*
 * Builds a row of pictures from a number's digits, and on top of it a score that climbs from 0 one
 * point at a time. Scores of 0 or beyond kMostCounted are shown at once.
 */
#include "game/screens/common/PictureNumber.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"

namespace game {

void showNumber(engine::Node& place, std::string_view digits, std::uint64_t number, float width,
                std::string_view sign) {
    std::vector<std::string> pictures;
    if (!sign.empty()) pictures.emplace_back(sign);
    for (const char digit : std::to_string(number)) pictures.push_back(std::string(digits) + digit);

    place.removeAllChildren();
    // Centres the row: three pictures of width 26 stand at -26, 0 and 26.
    float x = -width * float(pictures.size() - 1) / 2;
    for (const std::string& name : pictures) {
        const auto picture = engine::Picture::create(name + ".png");
        // A picture that can't be made takes up no room; the next one moves into its place.
        if (!picture) continue;
        picture->setName(name.substr(name.find('/') + 1));
        picture->setPosition({x, 0});
        place.add(picture);
        x += width;
    }
}

FlyingScore::FlyingScore(std::int64_t score) : m_bLost(score < 0) {
    const bool isCounted = score != 0 && score >= -kMostCounted && score <= kMostCounted;
    Show(isCounted ? 0 : score);
    if (!isCounted) return;
    engine::ticker().times(this, "UpdateScoreChange", 0.1f, std::abs(int(score)) - 1, [this, score](float) {
        Show(m_nShown += m_bLost ? -1 : 1);
        if (m_nShown == score) run(engine::seq(engine::scaleTo(0.08f, 1.35f), engine::scaleTo(0.12f, 1)));
    });
}

void FlyingScore::Show(std::int64_t score) {
    // Negated only after the cast, since the smallest int64 has no positive counterpart. A score
    // of -42 gives 42.
    const auto size = m_bLost ? -std::uint64_t(score) : std::uint64_t(score);
    const char* sign = m_bLost ? "AtlasResult/jian" : "AtlasResult/jia";
    showNumber(*this, m_bLost ? "AtlasCommon/jian" : "AtlasCommon/jia", size, 31, size ? sign : "");
}

}  // namespace game
