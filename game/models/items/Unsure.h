// Something was spent or claimed, and no answer has come: nobody knows whether it went through. Until purse and bag are
// there, which know it, they are asked for again and again, and nothing else is bought. Then the player is told. Servers that
// don't show them keep nobody from buying for good: after some refusals he decides himself.
//
//     m_unsure.begin(question, m_before);         // what he had before he spent something; none: it can't tell
//     m_unsure.answered(SC_TAMBOHALL_GOODS_PAY);  // after all, or something else. The answer has its own word for him
#pragma once

#include <optional>
#include <set>

#include "engine/base/Ref.h"
#include "game/bridge/Parcel.h"
#include "game/models/items/Holdings.h"

namespace game {

class Unsure : public engine::Ref {
public:
    ~Unsure() override { forget(); }

    void begin(const Unanswered& question, std::optional<Holdings> before);
    void answered(std::int32_t answer);
    void seePurse(bool isThere);  // false: refused
    void seeBag(bool isThere);
    void forget();
    static bool isAsking();  // for purse or bag: he may have something else than is known
    explicit operator bool() const { return !answers_.empty(); }

private:
    void ask();
    void tellIfSure();
    void end(const char* word);

    std::multiset<std::int32_t> answers_;  // that are missing, by number
    std::optional<Holdings> before_;
    bool hasPurse_ = false, hasBag_ = false;
    int refusals_ = 0;
};

}  // namespace game
