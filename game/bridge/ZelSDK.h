// The hall for a host that brings a game of its own. TamboHallIds.def has the numbers and their records: a request is its
// number as 32 bits, and the record behind it; an answer comes with both. The records of HallRecords.h,
// CommunityCommands.h and HostRecords.h have the same layout everywhere, low byte first and without gaps. A record that asks
// for a profile is written to: -1 becomes the player's own account or client type.
//
//     InitCallBackFunc(callback);              // callback(length, number, record)
//     OnZelSDKMessage(sizeof init, &init);     // {CS_TAMBOHALL_INIT, 87}, then {CS_TAMBOHALL_RESET}
//     UpdateFrame();                           // every frame
//     UpdateTimer();                           // every second
//
// The community server's other answers are the structures of messages/, as C compilers lay them out.
//
// One host at a time; the game's own gateway (NetManager.h) needs none of it. Results come as callbacks only.
#pragma once

#include <jni.h>

namespace SorvGame {
class CTamboHallImp;
class ITimerManager;
struct _tagInviteData;
}  // namespace SorvGame

extern "C" {
using ZelSDKCallback = void (*)(unsigned long length, unsigned long id, void* record);

JNIEXPORT const void* InitCallBackFunc(ZelSDKCallback callback);  // null: the hall ends
JNIEXPORT long UpdateFrame();
JNIEXPORT long UpdateTimer();
JNIEXPORT long OnZelSDKMessage(unsigned long length, void* record);  // always -1
JNIEXPORT long SetJavaVm(JavaVM* vm);

// The hall behind it, until it ends. Hosts of the same compiler use it as hall/core/TamboHall.h tells; others hand it on.
JNIEXPORT SorvGame::CTamboHallImp* GetTamboHallInstance();  // starts it when there is none
JNIEXPORT void ReleaseTamboHall();                     // ends it; the next request to start makes another one
JNIEXPORT SorvGame::ITimerManager* GetTimerManager();  // null while there is no hall
JNIEXPORT SorvGame::_tagInviteData* GetInviteData();
}
