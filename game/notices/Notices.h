// What happens in the client, and what is told of it. Whoever knows posts, whoever shows or keeps it observes
// (engine/loop/Notices.h); a screen names its handlers in its plan.
//
//     engine::notices().post(NOTIFY_GET_PLAYER_INFO, uin);
//     .notices = {{NOTIFY_GET_PLAYER_INFO, &FriendUILayer::OnPlayerInfo}}
//
// Each section has a header here: Players.h, Friends.h, Table.h and so on. A new notice gets a row in its section's: its
// name, and what it carries if it carries something.
#pragma once

#include "engine/loop/Notices.h"

#define NOTICE(name, ...) inline constexpr engine::Notice<__VA_ARGS__> name{#name};
