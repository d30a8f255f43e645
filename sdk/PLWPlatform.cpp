/*
 * Passes the older calls on to the sharing service, and writes usage events to the services' log.
 * The sending methods differ only in how they arrange their arguments; send() finds the service
 * anew for each call, and drops the message when there is none.
 */
#include "sdk/PLWPlatform.h"

#include "engine/base/Single.h"
#include "sdk/IOrvoSnsService.h"

namespace {

// Takes a pointer to one of the service's methods, so the check for a missing service stands in
// one place.
void send(auto message, const auto&... parts) {
    if (auto* service = NOrvo::FindService<NOrvo::IOrvoSnsService>()) (service->*message)(parts...);
}

}  // namespace

PLWPlatform& PLWPlatform::GetInstance() {
    return engine::single<PLWPlatform>();
}

void PLWPlatform::PLWReportEvent(std::string_view name, const std::vector<KVPair>& pairs, bool) {
    std::string details(name);
    // The event "buy" with the pair id and 7 becomes "event buy id=7". Blanks and "=" inside a
    // value aren't escaped.
    for (const auto& [key, value] : pairs) details += " " + key + "=" + value;
    NOrvo::IOrvo::GetInstance().Message("event " + details);
}

void PLWPlatform::PLWSendToZankGameFriend(int action, std::string_view openid, std::string_view title,
                                          std::string_view summary, std::string_view target,
                                          std::string_view imageAddress, std::string_view preview,
                                          std::string_view gameTag) {
    send(&NOrvo::IOrvoSnsService::SendToZankGameFriend, action, openid, title, summary, target, imageAddress,
         preview, gameTag, "");
}

void PLWPlatform::PLWSendToZank(int scene, std::string_view title, std::string_view summary,
                                std::string_view target, std::string_view imageAddress) {
    // The scene goes where the newer call has its action. The openid, preview, game tag and ext
    // stay empty.
    send(&NOrvo::IOrvoSnsService::SendToZankGameFriend, scene, "", title, summary, target, imageAddress, "",
         "", "");
}

void PLWPlatform::PLWSendToLurvi(std::string_view title, std::string_view description,
                                 std::string_view mediaTag, std::string_view image,
                                 std::string_view messageExt, std::string_view openid) {
    // The openid comes last here but first there, and the image is passed as the thumbnail.
    send(&NOrvo::IOrvoSnsService::SendToLRVGameFriend, openid, title, description, image, messageExt,
         mediaTag, "");
}
