// Loads a release's file, and proves that it is what was announced.
//
//     Download download(release, folder, "config.dat");
//     ... every frame: download.step();
//     if (download.state() == Download::Done) use(download.file());
//
// What a broken download has left is not loaded again: it goes on by itself as long as anything comes, and otherwise the
// next one for the same release does, also after a new start. What comes so slowly that nobody can wait for it ends it.
#pragma once

#include <filesystem>
#include <fstream>

#include "clocks/Clocks.h"
#include "game/update/Release.h"
#include "web/Transfers.h"

namespace game {

// Why an update has failed. Codes of the network fill a range of their own: with them, another try may help.
using UpdateError = std::uint32_t;
inline constexpr UpdateError kNoAnswer = 0x15100000;
inline constexpr UpdateError kRefused = 0x15200000;  // and the HTTP status
inline constexpr UpdateError kNoRoom = 0x15300000;
inline constexpr UpdateError kForged = 0x15400000;  // not what was announced
inline constexpr UpdateError kNotInstalled = 0x15500000;
inline constexpr UpdateError kTooSlow = 0x15600000;  // the next start goes on from there
constexpr bool isOfNetwork(UpdateError error) {
    return error >> 20 == 0x151;
}

class Download {
public:
    enum State { Loading, Proving, Done, Failed };

    Download(const Release& release, const std::filesystem::path& folder, std::string_view name);
    void step();

    State state() const { return state_; }
    UpdateError error() const { return error_; }
    const std::filesystem::path& file() const { return file_; }
    std::uint64_t loaded() const { return loaded_; }
    float speed() const { return speed_; }  // kilobytes a second

    // Of other releases, finished or not.
    static void removeOthers(const std::filesystem::path& folder, std::string_view name,
                             const std::filesystem::path& but = {});

private:
    void load();
    bool receive(int code, std::string_view piece);
    void loadingEnded(const web::Reply& reply);
    void prove();
    void measure();
    void fail(UpdateError error);

    const Release release_;
    const std::filesystem::path file_;
    State state_ = Loading;
    UpdateError error_ = 0;
    std::uint64_t loaded_ = 0, begunAt_ = 0, furthest_ = 0;
    std::ofstream out_;
    web::Transfers transfers_;

    std::ifstream proven_;
    SorvGame::Sha256 sum_;

    float speed_ = 0;
    std::uint64_t measured_ = 0, measuredAt_ = clocks::uptime();
    std::uint64_t watched_ = 0;
    int measures_ = 0;
};

}  // namespace game
