/*
 * Sets up the two item dialogs, each once with enough in hand and once with too little. The
 * numbers are put into the models before a dialog opens, since it reads them as it starts.
 */
#include "engine/scene/Stage.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Store.h"
#include "messages/community/DBAssistSvr.h"

namespace game {
namespace {

// Goes in as a server's answer would, through OnCommandDataRecv. With 10 needed, 12 are enough and
// 3 are not.
auto merge(int owned) {
    return [owned] {
        DBAssistSvr::CRspGetItemInfo list;
        list.add_astItem() = {.iID = kFragmentItem, .iCount = owned};
        ItemModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_FETCH_MY_ITEM, list});
        openScreen(ways::MergeFragments, kFragmentItem);
    };
}

// Returns a function, so the models are touched when the picture is shown and not while kItems is
// being built.
auto spend(int coupons, ItemCount goods) {
    return [=] {
        PlayerModel& players = PlayerModel::GetInstance();
        players.AddPlayerInfo(players.GetMyUin()).iCoupon = coupons;
        openScreen(ways::CouponGoods, goods);
    };
}

const Pictures kItems = {
    "items",
    {
        {"fragments", merge(12)},
        {"too few fragments", merge(3)},
        {"coupons", spend(500, {2007030002, 15})},
        {"too few coupons", spend(5, {kFragmentItem, 3})},
    },
};

}  // namespace
}  // namespace game
