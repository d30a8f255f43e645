#include "game/models/Models.h"

#include "engine/base/Single.h"
#include "game/board/messages/GameManager.h"
#include "game/board/model/ChessLogic.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/room/UserManager.h"
#include "game/models/CenterControlManager.h"
#include "game/models/LayoutModel.h"
#include "game/models/LoginModel.h"
#include "game/models/MailModel.h"
#include "game/models/MatchModel.h"
#include "game/models/NetStatusWatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Notices.h"
#include "game/playing/Playing.h"
#include "game/settings/player/TableSession.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/UIManager.h"
#include "hall/log/Log.h"
#include "messages/room/BexoGameSvr.h"

namespace game {
namespace {

struct BoardSettings : ChessSettings {
    std::vector<Layout> layouts() const override {
        std::vector<Layout> cells;
        for (const ServerLayout& layout : LayoutModel::GetInstance().GetLayouts())
            cells.push_back(layout.cells);
        return cells;
    }
    int selectedLayout() const override { return UserSettingInfo::getInstance().m_nSelectLayout; }
};

struct TableMessages : GameMessage {
    void SendGameMsg(std::span<const std::uint8_t> frame) override {
        TCMD_SEND_GAME_MSG command{.iDataLen = std::int32_t(frame.size())};
        if (frame.size() > command.abyData.size())
            return hall::log(hall::LogLevel::Error, "Zozuv", "game frame not sent, it is too long");
        std::ranges::copy(frame, command.abyData.begin());
        NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_GAME_MSG, command);
    }
    void requestReady() override { NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_READY); }

    // The model of the room will hear of it behind the result screens.
    void heard(const GameEvent& event) override {
        GameResultModel::GetInstance().hear(event, *this);
        if (const auto* counts = std::get_if<NOTIFY_DEADCOUNT>(&event))
            dead_ = counts->value_or(DEAD_COUNTS());
    }
    SIDE serverSeat() const override {
        const int seat = TableSession::GetInstance().GetMyServerSeat();
        return seat < 0 ? NoSide : SIDE(seat);
    }
    GameTable* table() override {
        return dynamic_cast<GameTable*>(UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_CONTROLLER));
    }

    DEAD_COUNTS deadCounts() const override { return dead_; }

private:
    DEAD_COUNTS dead_{};
};

// Hears the room for the table.
class ResultModel : public NetModel<ResultModel> {
public:
    void Init() override {
        NetModel::Init();
        GameResultModel::GetInstance().Init();
    }
    void forgetPlayer() override { GameResultModel::GetInstance().Init(); }

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnGameMsg(const TCMD_GAME_MSG& message) {
        if (isPlayed(Play::FlipVariant)) return;  // its messages are its own
        const auto size = std::clamp<std::int32_t>(message.iDataLen, 0, std::int32_t(message.abyData.size()));
        GameManager::GetInstance().HandleUserGameMsg(std::span(message.abyData).first(size));
    }
    void OnChatMsg(const TCMD_CHAT_MSG& message) {
        constexpr std::int32_t kHead = 11;  // of the chat's own, before the text
        const int size =
            std::clamp<std::int32_t>(message.iDataLen, kHead, std::int32_t(message.abyData.size()));
        const TableChat chat{.uin = UserManager::GetInstance().getUinByPlayerID(message.iPlayerID),
                             .text = std::span(message.abyData).first(size).subspan(kHead)};
        GameManager::GetInstance().HandleUserChatMsg(chat.uin, chat.text);
        engine::notices().post(NOTIFY_ONCHATMSG, chat);
    }
};

std::span<const ResultModel::Route> ResultModel::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_GAME_MSG, &ResultModel::OnGameMsg>,
        route<SC_TAMBOHALL_CHAT_MSG, &ResultModel::OnChatMsg>,
    };
    return kRoutes;
}

// Who hears an answer after the model that has subscribed, in this order.
constexpr Follower kFollowers[] = {
    follow<SC_TAMBOHALL_LEAVE_ROOM, &UserManager::CleanUsers>,
    follow<SC_TAMBOHALL_USER_ENTER, &UserManager::AddUser>,
    follow<SC_TAMBOHALL_USER_LIST, &UserManager::AddUser>,
    follow<SC_TAMBOHALL_PLAYER_OFFLINE, &UserManager::OnPlayerOffline>,
    follow<SC_TAMBOHALL_PLAYER_RELOGIN, &UserManager::OnPlayerReplay>,
};

}  // namespace

void installModels() {
    auto& models = CXModelManager::GetInstance();
    models.Place(ModelPlace::Player, PlayerModel::GetInstance);
    models.Place(ModelPlace::Login, LoginModel::GetInstance);
    models.Place(ModelPlace::SelectField, SelectFieldModel::GetInstance);
    models.Place(ModelPlace::GameResult, ResultModel::GetInstance);
    models.Place(ModelPlace::Mail, MailModel::GetInstance);
    models.Place(ModelPlace::Ranks, RankListManager::GetInstance);
    models.Place(ModelPlace::Friend, FriendModel::GetInstance);
    models.Place(ModelPlace::Layout, LayoutModel::GetInstance);
    models.Place(ModelPlace::Time, TimeModel::GetInstance);
    models.Place(ModelPlace::Match, MatchModel::GetInstance);
    CenterControlManager::GetInstance().Init();  // configuration is nothing to it

    ChessLogic::Singleton().UseSettings(&engine::single<BoardSettings>());
    GameManager::GetInstance().connect(engine::single<TableMessages>());

    auto& net = NetManager::sharedNetManager();
    net.SetFollowers(kFollowers);
    auto& watch = NetStatusWatchModel::GetInstance();
    net.SetWatch({.sent = [&watch](auto request, auto answer,
                                   int seconds) { watch.AddWatchInfo(request, answer, seconds); },
                  .came = [&watch](auto answer) { watch.OnRecvNetCmd(answer); }});
}

}  // namespace game
