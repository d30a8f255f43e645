// The hall for a host that brings a game of its own. Numbers and records are those of TamboHallIds.h; a request is its
// number as 32 bits, and its record behind it.
//
//     InitCallBackFunc(callback);              // callback(length, number, record)
//     OnZelSDKMessage(sizeof init, &init);     // {CS_TAMBOHALL_INIT, 87}, then {CS_TAMBOHALL_RESET}
//     UpdateFrame();                           // every frame
//     UpdateTimer();                           // every second
//
// One host at a time; the game's own gateway (NetManager.h) needs none of it. Results come as callbacks only.
#pragma once

#include <jni.h>

extern "C" {
using ZelSDKCallback = void (*)(unsigned long length, unsigned long id, void* record);

JNIEXPORT const void* InitCallBackFunc(ZelSDKCallback callback);  // null: the hall ends
JNIEXPORT long UpdateFrame();
JNIEXPORT long UpdateTimer();
JNIEXPORT long OnZelSDKMessage(unsigned long length, const void* record);  // always -1
JNIEXPORT long SetJavaVm(JavaVM* vm);
}
