#include "game/bridge/account/LoginRecord.h"

#include "clocks/Clocks.h"
#include "game/text/TextUtils.h"
#include "hall/platform/text/Gbk.h"

namespace game {

bool LoginRecord::isAccessTokenOK() const {
    return clocks::seconds() < current().accessToken.expires;
}

bool LoginRecord::isPayTokenOK() const {
    return clocks::seconds() < current().payToken.expires;
}

void LoginRecord::setMyNick(const std::string& nick) {
    current().nick = GBK_HELPER::UTF_8ToGB2312(Utils::FilterEmojp(GBK_HELPER::GB2312ToUTF_8(nick)));
}

}  // namespace game
