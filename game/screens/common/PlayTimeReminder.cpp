/*
 * Turns a waiting reminder into a message box, in hours: type 1 tells the current time, type 2 the
 * accumulated one. Other types show nothing, and during the tutorial the reminder isn't reset, so
 * a later call can show it.
 */
#include "game/screens/common/PlayTimeReminder.h"

#include "game/models/TimeModel.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/text/StringParser.h"

namespace game {

bool showPlayTimeReminder() {
    TimeModel& time = TimeModel::GetInstance();
    const auto event = time.GetVelmoEvent();
    const bool isToday = event.iRemindedType == 1;
    if ((!isToday && event.iRemindedType != 2) || isPlayed(Play::Tutorial)) return false;
    const int hours = TimeModel::SecToHour(isToday ? event.iCurrGameTime : event.iAccGameTime);
    time.ResetVelmoEventMsg();
    MessageBoxUILayer::ShowMessage(textOf(isToday ? "VelmoEvent1" : "VelmoEvent2", {hours}));
    return true;
}

}  // namespace game
