// Appointments for private tables: players make them, look up where they lead, and invite others, who hear of it at once.
// They last as long as the server runs.
#pragma once

#include <map>

#include "localserver/Commands.h"
#include "localserver/World.h"

namespace localserver {

class AppointmentAnswers {
public:
    AppointmentAnswers(const World& world, Commands& commands, FrameServer& frames);

    struct Appointment {
        std::string secondKey;
        const Room* room;
        std::vector<std::uint32_t> players;  // the one who made it, and those whom he invited
    };
    std::map<std::string, Appointment> appointments;  // by first key

private:
    using Request = FrameServer::Request;
    using Bytes = SorvGame::Bytes;

    Bytes create(const Request& request);
    Bytes find(const Request& request);
    Bytes invite(const Request& request);
    void note(const Request& request);
    Bytes list() const;
    Bytes online(const Request& request) const;

    const World& world_;
    FrameServer& frames_;
};

}  // namespace localserver
