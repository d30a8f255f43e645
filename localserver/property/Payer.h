// Whoever pays says once more who he is. A record that carries this is held against his login:
//
//     requirePayer(logins, order.dwUin, order);
#pragma once

#include "localserver/Commands.h"
#include "localserver/login/Logins.h"
#include "messages/community/DBAssistSvr.h"

namespace localserver {

template <class Record>
void requirePayer(const Logins& logins, std::uint32_t uin, const Record& record) {
    const auto openId = [&] {
        if constexpr (requires { record.text_szOpenId(); })
            return record.text_szOpenId();
        else
            return record.text_szOpenID();
    }();
    const Login* login = logins.find(uin);
    if (!login || openId != login->player.openId || record.text_szOpenKey() != login->player.token ||
        record.text_szPfKey() != "pfkey")
        throw Refusal("wrong credentials");
}

// The same for credentials that travel as a block of their own.
inline void requirePayerBlock(const Logins& logins, std::uint32_t uin, SorvGame::BytesView block) {
    auto payer = std::make_unique<DBAssistSvr::TCommonDiamondReqInfo>();
    std::size_t size = 0;
    if (payer->unpack(block, &size) != 0 || size != block.size()) throw Refusal("no credentials");
    requirePayer(logins, uin, *payer);
}

}  // namespace localserver
