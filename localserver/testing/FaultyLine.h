// A line between a player and a server on this machine, with the faults of a mobile network. It passes on what
// comes, and breaks after so many bytes, wherever in a message that is.
//
//     FaultyLine line(server.port());                    // the player connects to line.port()
//     line.breakAfter(1234, FaultyLine::Fault::Stall);
//     line.delay = 600ms;                                // each way, by the clock that a test moves
//     while (line.Update()) ...                          // until nothing moves any more
#pragma once

#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <list>
#include <vector>

namespace localserver {

class FaultyLine {
public:
    enum class Fault {
        Cut,    // both ends hear that the other has gone
        Reset,  // the same, the hard way
        Stall,  // nothing more gets through, and nobody hears of it
    };

    explicit FaultyLine(std::uint16_t server);
    FaultyLine(const FaultyLine&) = delete;
    FaultyLine& operator=(const FaultyLine&) = delete;
    ~FaultyLine();

    std::uint16_t port() const { return port_; }
    void breakAfter(std::size_t bytes, Fault fault);  // counted in both directions, from now on
    std::function<void(Fault fault)> onBroken;
    int connects() const { return connects_; }  // so far
    std::chrono::milliseconds delay{};

    bool Update();  // true when something has moved

private:
    struct Piece {
        std::uint64_t arrives;
        std::vector<std::uint8_t> bytes;  // none: whoever sent them has gone
        bool isReset = false;             // the hard way
    };
    struct Way {
        int from, to;
        std::deque<Piece> onTheWay = {};
        std::vector<std::uint8_t> bytes = {};
        bool isClosed = false;
    };
    struct Link {
        Way up, down;
        bool isStalled = false;
    };

    bool accept();
    void read(Way& way) const;
    bool carry(Link& link, Way& way);
    void strike(Link& link);
    void close(Link& link, bool hard);

    const std::uint16_t server_;
    int listener_ = -1;
    std::uint16_t port_ = 0;
    std::list<Link> links_;
    int connects_ = 0;
    std::size_t left_ = SIZE_MAX;  // bytes until the fault
    Fault fault_ = Fault::Cut;
};

}  // namespace localserver
