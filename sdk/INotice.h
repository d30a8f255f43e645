// What the operators have to say before and after the login.
#pragma once

#include "sdk/Orvo.h"

namespace NOrvo {

class INotice : public IOrvoService {
public:
    static constexpr int kId = 5;

    // "MsgID=7&MsgContent=..." for each notice, separated by ","; empty when there is none.
    virtual std::string GetNoticeData(int type, std::string_view scene) = 0;
};

}  // namespace NOrvo
