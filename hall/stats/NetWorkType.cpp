/*
 * Joins the device's own answer with a hint that is kept in one variable for the whole process.
 * Wi-Fi wins, then Unicom or Mobile as the device reports them, then a hint other than 0, and last
 * whatever the carrier gave.
 */
#include "hall/stats/NetWorkType.h"

#include <algorithm>

#include "hall/platform/device/ApnService.h"

namespace {

constexpr int kWifi = 1;
constexpr int kUnicom = 2;
constexpr int kMobile = 3;
constexpr int kTelecom = 4;

int networkTypeISP = 0;

// Carrier 1 is Mobile and 2 is Unicom, the reverse of the order in the result, so the number can't
// be passed through.
int typeOfCarrier(int carrier) {
    constexpr int types[] = {0, kMobile, kUnicom, kTelecom};
    return carrier >= 1 && carrier <= 3 ? types[carrier] : 0;
}

}  // namespace

int GetNetWorkType() {
    const auto* apn = SorvGame::GetApnServiceInstance();
    if (apn && apn->GetApnType() == 1) return kWifi;
    const int type = apn ? typeOfCarrier(apn->GetCarrierType()) : 0;
    const bool isSure = type == kUnicom || type == kMobile;
    // Hint 1 gives 4 and hint 2 gives 5. It outweighs Telecom, too: carrier 3 with hint 2 is 5,
    // not 4.
    return isSure || networkTypeISP == 0 ? type : networkTypeISP + 3;
}

void SetNetworkTypeISP(int hint) {
    networkTypeISP = std::clamp(hint, 0, 2);
}
