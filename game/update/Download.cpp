/*
 * Fetches a release into a file of its own and goes on where an earlier attempt stopped. load()
 * asks for the bytes still missing, receive() appends them, and loadingEnded() asks again or gives
 * up. Once the size is reached, prove() reads the file back from the disk and compares its digest,
 * so parts from earlier attempts are covered too. loaded_ counts what the file holds; the range
 * asked for and the checks of size rely on it.
 */
#include "game/update/Download.h"

#include "hall/platform/text/Hex.h"
#include "hall/web/WebSettings.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;

constexpr std::size_t kProvenAtOnce = 4 << 20;  // bytes in a frame
constexpr int kWhole = 200, kFromThere = 206;
constexpr std::uint64_t kMeasured = 500;  // milliseconds
constexpr int kPatience = 30;             // measures
// For what the player's other files need meanwhile, and small ones beyond their size.
constexpr std::uint64_t kLeftFree = 4 << 20;
constexpr std::uint64_t kLeast = 15 << 10;  // bytes in that time; ten megabytes would take three hours

// The digits of the digest keep one release from going on with the half-loaded file of another.
std::string nameOf(const Release& release, std::string_view name) {
    return ZKGPlatform::BufferToHexString(release.digest).substr(0, 16) + "-" + std::string(name);
}

}  // namespace

// load() runs at once, so state() may be Proving or Failed before the first step(). Its callbacks
// hold this, so the object must stay where it was built.
Download::Download(const Release& release, const fs::path& folder, std::string_view name)
    : release_(release), file_(folder / nameOf(release, name)) {
    std::error_code fault;
    fs::create_directories(folder, fault);
    removeOthers(folder, name, file_);
    const auto left = fs::file_size(file_, fault);
    if (!fault) loaded_ = left;
    measured_ = watched_ = furthest_ = loaded_;
    load();
}

void Download::removeOthers(const fs::path& folder, std::string_view name, const fs::path& but) {
    std::error_code fault;
    std::vector<fs::path> others;
    for (const auto& entry : fs::directory_iterator(folder, fault))
        if (entry.path() != but && entry.path().filename().string().ends_with("-" + std::string(name)))
            others.push_back(entry.path());
    // Removed only after the listing, since it isn't defined what an iterator still shows of a
    // folder that changes meanwhile.
    for (const fs::path& other : others) fs::remove(other, fault);
}

// The state is asked for anew on each line: a load that fails isn't measured, and one that is
// complete is proven in the same frame.
void Download::step() {
    if (state_ == Loading) transfers_.step();
    if (state_ == Loading) measure();
    if (state_ == Proving) prove();
}

void Download::load() {
    begunAt_ = loaded_;
    out_.close();
    out_.clear();
    if (loaded_ >= release_.size) {
        state_ = Proving;
        return;
    }
    std::error_code unknown;
    const std::uint64_t room = fs::space(file_.parent_path(), unknown).available;
    // The min() keeps the unsigned difference from wrapping: 3 MB free count as none, 10 MB as 6.
    // If the room can't be told, loading is tried all the same.
    if (!unknown && room - std::min(room, kLeftFree) < release_.size - loaded_) return fail(kNoRoom);
    out_.open(file_, std::ios::binary | std::ios::app);
    if (!out_) return fail(kNoRoom);
    transfers_.send({.url = release_.url,
                     .headers = {"Range: bytes=" + std::to_string(loaded_) + "-", "Accept-Encoding: identity"},
                     .followsRedirects = true,
                     .whole = 0ms,
                     .pause = 10s,
                     .trustedCertificates = SorvGame::GetWebSettings().trustedCertificates.string(),
                     .receive = [this](int code, auto piece) { return receive(code, piece); }},
                    [this](const web::Reply& reply) { loadingEnded(reply); });
}

bool Download::receive(int code, std::string_view piece) {
    if (code != kWhole && code != kFromThere) return fail(kRefused + UpdateError(code)), false;
    if (code == kWhole && begunAt_ > 0) {  // it can't go on, and begins anew
        out_.close();
        out_.open(file_, std::ios::binary | std::ios::trunc);
        // begunAt_ becomes 0 too, or the next piece would empty the file again. furthest_ stays,
        // so loadingEnded() asks again only if this run completes the file or gets further than
        // those before it; that keeps the attempts from going round for ever.
        loaded_ = begunAt_ = 0;
    }
    if (piece.size() > release_.size - loaded_) return fail(kForged), false;
    if (!out_.write(piece.data(), std::streamsize(piece.size())).flush()) return fail(kNoRoom), false;
    // Counted only when written and flushed, so the next range begins where the file ends.
    loaded_ += piece.size();
    return true;
}

void Download::loadingEnded(const web::Reply& reply) {
    if (state_ != Loading) return;
    if (loaded_ == release_.size || loaded_ > furthest_) {
        furthest_ = loaded_;
        return load();
    }
    // No code at all, or a good one that brought nothing new, counts as no answer.
    const bool isRefused = reply.code != 0 && reply.code != kWhole && reply.code != kFromThere;
    fail(isRefused ? kRefused + UpdateError(reply.code) : kNoAnswer);
}

void Download::prove() {
    if (!proven_.is_open()) proven_.open(file_, std::ios::binary);
    std::vector<char> piece(kProvenAtOnce);
    proven_.read(piece.data(), std::streamsize(piece.size()));
    sum_.add(std::string_view(piece.data(), std::size_t(proven_.gcount())));
    // Only a read that falls short ends the stream: 10 MB take three calls (4, 4, 2), and so do 8
    // MB (4, 4, 0).
    if (proven_) return;
    proven_.close();  // the room of an open file stays taken
    if (loaded_ != release_.size || sum_.digest() != release_.digest) return fail(kForged);
    state_ = Done;
}

void Download::measure() {
    const std::uint64_t elapsed = clocks::uptime() - measuredAt_;
    if (elapsed < kMeasured) return;
    // The min() covers a file begun anew, where loaded_ has fallen below measured_. 51200 bytes in
    // 500 ms give 50 / 0.5 = 100.
    speed_ = float(loaded_ - std::min(measured_, loaded_)) / 1024 / (float(elapsed) / 1000);
    measured_ = loaded_;
    measuredAt_ += elapsed;

    // Counted in measures, for the app may have slept in between. Where nothing comes at all, the line is lost.
    if (++measures_ % kPatience != 0) return;
    const std::uint64_t before = std::exchange(watched_, loaded_);
    if (loaded_ > before && loaded_ - before < kLeast) fail(kTooSlow);
}

void Download::fail(UpdateError error) {
    state_ = Failed;
    error_ = error;
    out_.close();
    std::error_code none;
    // A forged file of full length would only be proven wrong again, and a lack of room is eased
    // by removing it. With the other errors the file stays, for the next Download to go on from.
    if (error == kForged || error == kNoRoom) fs::remove(file_, none);
}

}  // namespace game
