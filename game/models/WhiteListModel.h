// Who may log in while the operators keep the game to themselves (FeatureSwitches::m_bEnableWhiteList).
//
//     WhiteListModel::GetInstance().GetWhiteList();      // at launch, and before each login
//     if (!WhiteListModel::GetInstance().mayPlay(uin)) ...
//
// The latest list that has come counts; before the first nobody is on it.
#pragma once

#include <cstdint>
#include <set>
#include <string_view>

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"

namespace game {

class WhiteListModel : public engine::Ref, public CXSingleton<WhiteListModel> {
public:
    void GetWhiteList();
    bool IsInWhiteList(std::uint32_t uin) const { return list_.contains(uin); }
    bool mayPlay(std::uint32_t uin) const;  // also when there is no such restriction

private:
    void OnHttpCgiRequestCompleted(std::string_view body);

    std::set<std::uint32_t> list_;
};

}  // namespace game
