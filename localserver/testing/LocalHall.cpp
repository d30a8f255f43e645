/*
 * Gives a hall a phone in a temporary folder, leads its web requests to the local server, and
 * writes what the hall reports into `told`. LocalPhone sets process-wide hooks and settings, so
 * two phones at a time would overwrite each other's. As the first base of LocalHall it is there
 * before the hall and outlasts it. Nothing moves except through step.
 */
#include "localserver/testing/LocalHall.h"

#include <stdlib.h>

#include <algorithm>
#include <stdexcept>

#include "host/FunctionTable.h"

namespace localserver {
namespace {

using namespace SorvGame;

std::filesystem::path makeFolder() {
    std::string path = (std::filesystem::temp_directory_path() / "zozuv-hall-XXXXXX").string();
    // mkdtemp writes the final name over the X's in path itself.
    if (!::mkdtemp(path.data())) throw std::system_error(errno, std::generic_category(), path);
    return path;
}

std::shared_ptr<host::FunctionTable> phoneOn(const std::filesystem::path& folder) {
    constexpr std::string_view kHelper = "com/zankgame/SorvSDK/SorvHelper";
    auto phone = std::make_shared<host::FunctionTable>();
    for (const char* name : {"GetSaveFilePath", "GetRootPath"})
        phone->add(kHelper, name, [path = folder.string()] { return path; });
    phone->add(kHelper, "GetAPNType", [] { return std::int32_t(8); });
    return phone;
}

}  // namespace

LocalPhone::LocalPhone(LocalServer& server) : folder(makeFolder()) {
    server.install(folder);
    host::use(phoneOn(folder));
    GetWebSettings().productionBase = GetWebSettings().testBase = server.web.address();
    GetWebSettings().trustedCertificates = folder / LocalServer::kCertificate;
    SetClientHttpsRequestHook([this](auto request, auto answer) { web_.send(request, answer); });
}

LocalPhone::~LocalPhone() {
    // The hook holds `this` and uses web_, so it must go before the members do.
    SetClientHttpsRequestHook(nullptr);
    GetWebSettings() = {};
    host::use(nullptr);
    std::filesystem::remove_all(folder);
}

LocalHall::LocalHall(LocalServer& server) : LocalPhone(server), server_(server) {
    // The account starts without uin, signature or key, before settle hands its address to the
    // hall.
    account.uin = 0;
    account.signature.clear();
    account.key = {};
    hall().SetServerType(SERVER_ANDROID);
    hall().part<CCommunityLink>();
    settle();
}

LocalHall::~LocalHall() = default;

void LocalHall::settle() {
    hall().SetPublicKeyPath(publicKey());
    hall().SetZankSelfInfo(&account);
    hallEvents_ = hall().AddHallEvent(this);
}

void LocalHall::logIn(const Player& player, LOGINTYPE type) {
    login().SetLoginInfo(player.openId, player.token, type);
    login().GameLoginBegin();
}

void LocalHall::logIn(std::string_view openId) {
    const auto player = std::ranges::find(server_.world.players, openId, &Player::openId);
    if (player == server_.world.players.end()) throw std::runtime_error("no such account");
    // Every family other than Zank logs in as LURVI.
    logIn(*player, player->family == Family::Zank ? LOGINTYPE_ZANK : LOGINTYPE_LURVI);
}

// The server moves last, so its answer to what the hall has just sent reaches the hall in the next
// step at the earliest.
void LocalHall::step() {
    web_.step();
    hall().Update();
    server_.Update(std::chrono::milliseconds(0));
}

void LocalHall::tell(const std::string& word) {
    // The space ends the word: isLoggedIn looks for "end " with it.
    told += word + " ";
}

void LocalHall::OnLoginStage(LOGIN_STAGE stage, bool ok) {
    tell("stage" + std::to_string(stage) + (ok ? "" : "-failed"));
}

void LocalHall::OnGetPlayerInfo(int code, std::span<const _ResponseZankInfoPara>, int) {
    tell("profile" + std::to_string(code));
}

}  // namespace localserver
