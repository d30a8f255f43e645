/*
 * Builds the path of an account's file from the save folder, a prefix that guests share with LURVI
 * logins, the caller's name and the account number.
 */
#include "hall/core/reconnect/AccountFile.h"

#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {

std::string accountFile(const CTamboHallImp& hall, std::string_view name, std::uint32_t uin) {
    const LOGINTYPE type = hall.getLoginType();
    const bool isLurvi = type == LOGINTYPE_LURVI || type == LOGINTYPE_GUEST;
    return GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath() + (isLurvi ? "/lurvi_" : "/zank_") +
           std::string(name) + std::to_string(uin);
}

}  // namespace SorvGame
