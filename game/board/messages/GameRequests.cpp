/*
 * Builds the table's requests. They go through send(), which writes the id and the player's side
 * into a head, adds the data and hands the bytes to client_; only the answer to a peace offer
 * builds its own frame. What the board or gameData_ knows is read at the moment of sending.
 */
#include "game/board/messages/GameManager.h"
#include "game/log/Log.h"

namespace game {

bool GameManager::send(GAME_SID id, std::span<const std::uint8_t> data) {
    XGAME_CMD_DATA frame(id, board_.mySide());
    if (!frame.SetData(data)) return false;
    client_->SendGameMsg(frame.bytes());
    return true;
}

bool GameManager::SendWatchSetToServer() {
    return send(SID_WATCH_SET, std::array<std::uint8_t, 8>{1});
}
bool GameManager::SendSaveSetToServer() {
    return send(SID_SAVE_SET, std::array<std::uint8_t, 1>{});
}

void GameManager::SendGameLayout() {
    SendWatchSetToServer();
    SendSaveSetToServer();

    const Layout& layout = board_.m_layout;
    // A gap is only logged; a missing piece ends it here, after the two settings but before
    // formation and ready.
    if (hasGap(layout)) warn("layout has error");
    if (!hasAllChess(layout)) return warn("layout false");

    std::vector<std::uint8_t> data = {10};
    data.insert(data.end(), layout.begin(), layout.end());
    send(SID_GAME_LAYOUT, data);
    client_->requestReady();
}

void GameManager::MakeMovePacket(Tuple from, Tuple to) {
    // An empty cell does not stop the move: it is sent with NoSide as the side.
    const Chess* chess = board_.GetChess(from);
    if (!chess) warn("move from an empty cell");
    WndCell start = board_.GetChessPosWNDByLocal(from), end = board_.GetChessPosWNDByLocal(to);
    send(SID_MOVE,
         std::array<std::uint8_t, 8>{8, 0, chess ? chess->side : NoSide, 0, start.x, start.y, end.x, end.y});
}

void GameManager::MakeSignReqMsg(Tuple cell, std::int8_t mark) {
    WndCell at = board_.GetChessPosWNDByLocal(cell);
    // The mark widens to four bytes, low one first, with its sign kept: 19 is 13 00 00 00, -1 is
    // ff ff ff ff.
    std::uint8_t low = std::uint8_t(mark), high = mark < 0 ? 0xFF : 0;
    send(SID_SIGN, std::array<std::uint8_t, 8>{at.x, at.y, 0, 0, low, high, high, high});
}

void GameManager::ReqPeaceAnsw(bool accept) {
    XGAME_CMD_DATA frame(SID_PEACE_ANSWER, board_.mySide());
    frame.SetData(std::array<std::uint8_t, 4>{accept});
    // Must come after SetData, which sets the length; the four bytes stay in the frame.
    frame.setDataLen(0);  // as the server has it from all clients
    client_->SendGameMsg(frame.bytes());
}

void GameManager::SendPlayerTimeoutMessage() {
    if (gameData_.sideToMove == board_.mySide()) send(SID_TIMEOUT);
}

void GameManager::ReqReportDeadCount() {
    DEAD_COUNTS counts = client_->deadCounts();
    std::vector<std::uint8_t> data(counts.second.begin(), counts.second.end());
    data.insert(data.end(), counts.third.begin(), counts.third.end());
    send(SID_REPORT_DEADCOUNT, data);
}

void GameManager::ProcessGamePass() {
    send(SID_PASS);
}
void GameManager::ProcessGameCeasefire() {
    send(SID_REQ_PEACE);
}
void GameManager::ProcessGameSurrender() {
    send(SID_SURRENDER);
}
void GameManager::ReportContinueGame() {
    send(SID_RES_CONTINUE);
}
void GameManager::ReqCurrentUserLeftTime() {
    send(SID_USER_LEFT_TIME);
}
void GameManager::ReqReplayInfo() {
    send(SID_REQ_REPLAY);
}

}  // namespace game
