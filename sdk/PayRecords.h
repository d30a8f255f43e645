// What the pay service is asked and what it answers. Fields without a known meaning carry their place in the
// record as a name.
#pragma once

#include "sdk/Record.h"

namespace NOrvo {

using OBase::OString;

// The order in pass() is the order of the bytes, for writing and reading alike. A record with
// empty texts takes 4 + 4 + 1 + 4 = 13 bytes.
struct _tagRegisterInfo {
    OString offerId, text2;
    bool flag = false;
    OString text4;
    void pass(auto& fields) { fields(offerId, text2, flag, text4); }
};

struct _tagPayInfoBase {
    enum Action : std::int32_t { Diamonds = 1, Membership = 16 };
    // A plain number rather than an Action, so values that the enum doesn't name can be read and
    // written too.
    std::int32_t action = 0, name = 0;
    void pass(auto& fields) { fields(action, name); }
};

struct _tagPayInfo : _tagPayInfoBase {
    OString amount, text2;
    std::int32_t iconId = 0;
    bool flag1 = false;
    OString offerId, text6, text7, text8;
    std::int32_t integer9 = 0;
    OString text10, text11, text12, text13, text14, text15, text16, unitName;
    bool flag2 = false, flag3 = false;
    OString text20;
    std::int32_t integer21 = 0;

    void pass(auto& fields) {
        // This pass() hides the inherited one, which must be called by name and first, so that
        // action and name lead the bytes.
        _tagPayInfoBase::pass(fields);
        fields(amount, text2, iconId, flag1, offerId, text6, text7, text8, integer9);
        fields(text10, text11, text12, text13, text14, text15, text16, unitName);
        fields(flag2, flag3, text20, integer21);
    }
};

// Its bytes begin with a complete _tagPayInfo, so they can be decoded as one as well; the reader
// then leaves the last five fields unread.
struct _tagPay4MounthInfo : _tagPayInfo {
    OString serviceCode, serviceName, remark;
    std::int32_t months = 0;
    bool flag = false;
    void pass(auto& fields) {
        _tagPayInfo::pass(fields);
        fields(serviceCode, serviceName, remark, months, flag);
    }
};

struct _tagOrvoPayResponseInfo {
    std::int32_t result = 0;  // 0: paid
    std::int32_t integer2 = 0;
    std::int32_t realSaveNum = 0;  // what was credited, ten times the money paid
    std::int32_t integer4 = 0, integer5 = 0, integer6 = 0;
    OString text7, text8, text9, text10, text11;
    bool flag = false;
    std::int32_t integer13 = 0;
    OString text14;
    std::int32_t integer15 = 0;
    OString text16;

    void pass(auto& fields) {
        // Splitting the fields over two calls leaves no trace in the bytes: the second goes on
        // where the first ended.
        fields(result, integer2, realSaveNum, integer4, integer5, integer6);
        fields(text7, text8, text9, text10, text11, flag, integer13, text14, integer15, text16);
    }
};

}  // namespace NOrvo
