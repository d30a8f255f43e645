// Something was spent or claimed, and no answer has come: nobody knows whether it went through. Until purse and bag are
// there, which know it, they are asked for again and again, and nothing else is bought. Then the player is told.
//
//     m_unsure.begin(question, m_before);         // what he had before he spent something; none: he has spent nothing
//     m_unsure.answered(SC_TAMBOHALL_GOODS_PAY);  // after all. The answer has its own word for him
#pragma once

#include <optional>

#include "engine/base/Ref.h"
#include "game/bridge/Parcel.h"
#include "game/models/items/Holdings.h"

namespace game {

class Unsure : public engine::Ref {
public:
    ~Unsure() override { forget(); }

    void begin(const Unanswered& question, std::optional<Holdings> before);
    void answered(std::int32_t answer);
    void seeBag();
    void forget();
    explicit operator bool() const { return answer_ != 0; }

private:
    void seePurse();
    void ask();
    void tellIfSure();

    std::int32_t answer_ = 0;  // its number
    std::optional<Holdings> before_;
    bool hasPurse_ = false, hasBag_ = false;
};

}  // namespace game
