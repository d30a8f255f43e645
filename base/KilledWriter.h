// For tests: a process that saves again and again, until it is killed in the middle.
//
//     for (int round = 0; round < 20; ++round) killWhile(round, [&] { settings.save(); });
#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <thread>

namespace base {

template <class Save>
void killWhile(int round, Save save) {
    const pid_t writer = fork();
    while (writer == 0) save();
    std::this_thread::sleep_for(std::chrono::microseconds(500 + 97 * round));  // each time elsewhere
    kill(writer, SIGKILL);
    waitpid(writer, nullptr, 0);
}

}  // namespace base
