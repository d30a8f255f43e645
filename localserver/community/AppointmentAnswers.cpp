/*
 * Answers the questions about appointments, which live in the public map appointments under their
 * first key. create makes an entry with a room and its maker, find turns both keys back into that
 * room, invite adds a guest and pushes word to him, and online and list read the map to describe
 * it. Bodies are read field by field, and whatever differs from the expected form throws a
 * Refusal. Entries hold pointers into the world's rooms, so the world has to outlive this object
 * and its rooms must not move.
 */
#include "localserver/community/AppointmentAnswers.h"

#include <algorithm>

#include "hall/platform/text/Gbk.h"
#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/EncodeHelper.h"

namespace localserver {
namespace {

using namespace SorvGame;
using Request = FrameServer::Request;

constexpr std::uint8_t kService = 161;
constexpr std::int16_t kUnknown = 1;

// Throws a Refusal with the given reason, so a handler stops at its first bad field, before it has
// changed or answered anything that comes later.
void require(bool condition, const char* otherwise) {
    if (!condition) throw Refusal(otherwise);
}

// Has to come after the last field is read: it refuses a body that ended too early as well as one
// with bytes left over.
void requireEnd(const CDecodeHelper& in) {
    require(in.isComplete() && in.rest().empty(), "a body of another length");
}

// Reads a 16-bit length and then that many bytes. The cast keeps lengths from 32768 on from
// turning negative.
std::string bytesOf(CDecodeHelper& in) {
    const BytesView bytes = in.DecodeBuffer(static_cast<std::uint16_t>(in.DecodeInt16()));
    return std::string(bytes.begin(), bytes.end());
}

// The first one finds the appointment, the second has to match what is stored with it.
struct Keys {
    std::string first, second;
};

// Both lengths before the keys have to fit the first one.
Keys keysOf(CDecodeHelper& in) {
    // Counts the bytes from its own start to the end of the first key: six 16-bit fields and the
    // key. For a first key of 5 bytes it is 17, and the length below, which starts behind itself,
    // is 9.
    const int route = in.DecodeInt16();
    require(in.DecodeInt16() == 1 && in.DecodeInt16() == 1, "another route");
    const int length = in.DecodeInt16();
    require(in.DecodeInt16() == 0, "another key");
    // Braces evaluate from left to right, so the first key is read first. In a call with round
    // brackets the order would be open.
    Keys keys{bytesOf(in), bytesOf(in)};
    const int size = static_cast<int>(keys.first.size());
    require(route == size + 12 && length == size + 4 && size <= 30 && keys.second.size() <= 30,
            "another key length");
    return keys;
}

// Reads the block that names the asker and returns his openId, which the answers repeat. The uin
// has to be the one of the package, so nobody can ask in another's name.
std::string accountOf(CDecodeHelper& in, const Request& request) {
    require(static_cast<std::uint32_t>(in.DecodeInt32()) == request.package.uin, "names another player");
    require(in.DecodeInt32() == 87, "another game");
    in.Skip(4 + 4);
    return bytesOf(in);
}

// Mirrors the block that accountOf reads: uin, game, two more numbers, openId.
void writeAccount(CEncodeHelper& out, std::uint32_t uin, const std::string& openId) {
    out.EncodeInt32(uin);
    for (std::int32_t value : {87, 1, 1}) out.EncodeInt32(value);
    out.EncodeString(openId);
}

// Null writes four zeros, so an answer without a room is as long as one with it.
void writeRoom(CEncodeHelper& out, const Room* room) {
    out.EncodeInt32(room ? room->server : 0);
    out.EncodeInt32(room ? room->room : 0);
    out.EncodeInt32(0);
    out.EncodeInt32(room ? room->scene : 0);
}

}  // namespace

AppointmentAnswers::AppointmentAnswers(const World& world, Commands& commands, FrameServer& frames)
    : world_(world), frames_(frames) {
    // Wraps a member function as a handler. The answer may return Bytes or, as note does, nothing.
    // The handlers keep this, so the object must stay where it is while commands can still arrive.
    const auto on = [&](std::int16_t command, auto answer, std::int16_t type = 0) {
        commands.on<RawBody>(
            {.shMsgID = command, .type = type, .service = kService},
            [this, answer](const RawBody&, const Request& request) { return (this->*answer)(request); });
    };
    on(16100, &AppointmentAnswers::online);
    on(16101, &AppointmentAnswers::create);
    on(16102, &AppointmentAnswers::find);
    on(16103, &AppointmentAnswers::invite);
    on(16105, &AppointmentAnswers::note, 2);
    // Registered by itself, because list takes no request and so does not fit the helper above.
    commands.on<RawBody>({.shMsgID = 16104, .service = kService}, [this](const RawBody&) { return list(); });
}

Bytes AppointmentAnswers::create(const Request& request) {
    CDecodeHelper in(request.message.body);
    const std::string openId = accountOf(in, request);
    const std::uint32_t scene = in.DecodeInt32();
    in.Skip(3 * 4);
    requireEnd(in);

    const Room* room = world_.findRoom(scene);
    // Numbers follow the size of the map, which works as long as entries are never removed. The
    // first appointment gets 1, the next 2; a failed attempt stores nothing, and its number is
    // used again.
    const std::string number = std::to_string(appointments.size() + 1);
    // The length 4 keeps the zero byte inside the key; without it the string would end before that
    // byte. The first appointment has a key of 5 bytes and "date 1", both well within the 30 that
    // keysOf allows.
    const Keys keys{std::string("key\0", 4) + number, "date " + number};
    // Stored only with a room, so list may follow the pointer unchecked. The maker goes in first,
    // and online relies on him being at the front.
    if (room) appointments[keys.first] = {keys.second, room, {request.package.uin}};
    CEncodeHelper out;
    out.EncodeInt16(room ? 0 : kUnknown);
    writeAccount(out, request.package.uin, openId);
    out.EncodeString(keys.first);
    out.EncodeString(keys.second);
    writeRoom(out, room);
    return out.bytes();
}

Bytes AppointmentAnswers::find(const Request& request) {
    CDecodeHelper in(request.message.body);
    const Keys keys = keysOf(in);
    const std::string openId = accountOf(in, request);
    requireEnd(in);

    const auto known = appointments.find(keys.first);
    // A wrong second key is answered just like an unknown first one: kUnknown and an empty room.
    const bool isKnown = known != appointments.end() && known->second.secondKey == keys.second;
    CEncodeHelper out;
    out.EncodeInt16(isKnown ? 0 : kUnknown);
    writeAccount(out, request.package.uin, openId);
    writeRoom(out, isKnown ? known->second.room : nullptr);
    return out.bytes();
}

Bytes AppointmentAnswers::invite(const Request& request) {
    CDecodeHelper in(request.message.body);
    const Keys keys = keysOf(in);
    const std::string openId = accountOf(in, request);
    const std::uint32_t guest = in.DecodeInt32();
    require(in.DecodeInt32() == 1 && in.DecodeInt32() == 405 && in.DecodeInt32() == 0, "another service");
    require(in.DecodeInt16() == 17, "another number of parameters");
    const std::string parameters = bytesOf(in);
    requireEnd(in);
    const auto known = appointments.find(keys.first);
    // Unlike find, this refuses an unknown first key instead of answering with a code.
    require(known != appointments.end(), "an unknown appointment");
    // The guest is noted before it is known whether he can be reached, so list shows him even when
    // the answer is kUnknown.
    known->second.players.push_back(guest);

    CEncodeHelper push;
    push.EncodeInt32(guest);
    push.EncodeInt16(1);
    push.EncodeBuffer(Bytes(6 * 4));
    push.EncodeInt32(405);
    push.EncodeBuffer(Bytes(4 + 4 * 4 + 2));
    // The parameters came with a 16-bit length but go out with a 32-bit one, so it is written by
    // hand before the raw bytes.
    push.EncodeInt32(parameters.size());
    push.EncodeBuffer(parameters);
    push.EncodeInt32(0);
    const auto client = frames_.clientOf(guest);
    if (client) frames_.send(*client, {{.shMsgID = 11004, .type = 2}, push.bytes()});

    CEncodeHelper out;
    out.EncodeInt16(client ? 0 : kUnknown);
    writeAccount(out, request.package.uin, openId);
    return out.bytes();
}

// Nothing is kept or answered. The fields are read all the same, because reading them is what
// checks the form and the sender.
void AppointmentAnswers::note(const Request& request) {
    CDecodeHelper in(request.message.body);
    keysOf(in);
    accountOf(in, request);
    in.Skip(4);
    requireEnd(in);
}

Bytes AppointmentAnswers::online(const Request& request) const {
    CEncodeHelper players;
    std::int32_t count = 0;
    // The asker himself and players without a link are left out.
    for (const Player& player : world_.players) {
        if (player.uin == request.package.uin || !frames_.clientOf(player.uin)) continue;
        // Takes the first appointment that the player made, in the order of the keys as text:
        // number 10 comes before number 2.
        const auto appointment = std::ranges::find_if(
            appointments, [&](const auto& known) { return known.second.players.front() == player.uin; });
        const bool hasOne = appointment != appointments.end();
        ++count;
        players.EncodeInt32(player.uin);
        players.EncodeInt32(0);
        players.EncodeString(player.openId);
        players.EncodeInt32(0);
        players.EncodeBuffer(Bytes(22));
        players.EncodeString(GBK_HELPER::UTF_8ToGB2312(player.nick));
        players.EncodeString(player.picture);
        players.EncodeString(hasOne ? appointment->first : "");
        players.EncodeString(hasOne ? appointment->second.secondKey : "");
        players.EncodeInt16(0);
    }
    CEncodeHelper out;
    out.EncodeInt16(0);
    out.EncodeBuffer(Bytes(4 * 4));
    out.EncodeInt16(0);
    // First all others, linked or not, then those described below. With three players, of whom the
    // asker and one more are linked, this writes 2 and 1. The entries have a buffer of their own
    // because their count is known only after the loop.
    out.EncodeInt32(world_.players.size() - 1);
    out.EncodeInt32(count);
    out.EncodeBuffer(players.bytes());
    return out.bytes();
}

Bytes AppointmentAnswers::list() const {
    CEncodeHelper out;
    out.EncodeInt16(0);
    out.EncodeBuffer(Bytes(4 * 4));
    out.EncodeInt16(0);
    out.EncodeInt32(0);
    out.EncodeInt32(appointments.size());
    for (const auto& [key, appointment] : appointments) {
        out.EncodeString(key);
        out.EncodeString(appointment.secondKey);
        out.EncodeInt32(appointment.room->scene);
        out.EncodeInt32(appointment.players.size());
        for (std::uint32_t uin : appointment.players) {
            const auto player = std::ranges::find(world_.players, uin, &Player::uin);
            // Guests are stored by whatever uin the invitation named. One who is not among the
            // world's players is listed with an empty nick and picture.
            const bool isKnown = player != world_.players.end();
            out.EncodeInt32(uin);
            out.EncodeBuffer(Bytes(22));
            out.EncodeString(isKnown ? GBK_HELPER::UTF_8ToGB2312(player->nick) : "");
            out.EncodeString(isKnown ? player->picture : "");
        }
    }
    return out.bytes();
}

}  // namespace localserver
