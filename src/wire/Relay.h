// The messages between game and relay. docs/wire.md explains how they work together.
//
// A packet is any number of messages, one after the other, and may be empty: that is a sign of life.
// The relay answers and announces in one order for each room; a client's messages take effect in the order sent.
#pragma once
#include "wire/Binary.h"
#include "wire/Properties.h"

namespace wire::relay {

inline constexpr std::int32_t version = 5;
inline constexpr std::size_t maxCallBytes = 256 << 10;
inline constexpr std::size_t maxPacketBytes = 6 << 20;  // a full room, or one change that fills it
inline constexpr std::int32_t maxPlayers = 16, maxHoldMs = 5 * 60'000;

ENUM(Operation, create, joinOrCreate, join, joinRandom, leave, rejoin)
ENUM(Code, done = 0, notAllowed = 1, tooMuch = 2, noSuchRoom = 32758, noneFound = 32760, closed = 32764, full = 32765, nameTaken = 32766)
ENUM(Lobby, standard, customSqlLobby)

// Why a connection ended.
ENUM(Cause, none, closedByGame, unreachable, lineBroken, silence, noAnswer, wrongToken, banned, serverFull, serverStopping, malformed,
     tooSlow, takenOver)

inline constexpr std::string_view ownId = "playerID";

struct RoomOptions {
    std::string name;
    std::int32_t maxPlayers = 0;
    bool isVisible = true, isOpen = true;
    Lobby lobby = Lobby::standard;
    std::int32_t holdMs = 0;          // how long a seat is held after its connection broke
    Changes properties;
    std::vector<std::string> listed;  // the properties that a random join may ask for
    // The keys that guests may write; if empty, all of them. "energy-*" is one key for each player: the star stands for the player's
    // own id, which each sets once, in the property `ownId`.
    std::vector<std::string> guestKeys;
    FIELDS(name, maxPlayers, isVisible, isOpen, lobby, holdMs, properties, listed, guestKeys);
};

struct View {
    std::int32_t id = 0;            // player number * viewsPerPlayer + count; 0 is none
    std::int32_t templateIndex = 0; // into every client's own list of templates
    FIELDS(id, templateIndex);
};
inline constexpr std::int32_t viewsPerPlayer = 1000;

struct PlayerState {
    std::int32_t number = 0;  // from 1 up, never used twice in a room
    std::string userId;
    Changes properties;
    View view;
    bool isAway = false;  // the connection is broken, and the seat is held
    FIELDS(number, userId, properties, view, isAway);
};

struct RoomFlags {
    bool isOpen = true, isVisible = true;
    std::int32_t holdMs = 0;
    FIELDS(isOpen, isVisible, holdMs);
    bool operator==(const RoomFlags&) const = default;
};

struct RoomState {
    std::int64_t id = 0;
    std::string name;
    std::int32_t maxPlayers = 0, master = 0;
    RoomFlags flags;
    std::vector<PlayerState> players;  // in the order in which they joined
    Changes properties;
    FIELDS(id, name, maxPlayers, master, flags, players, properties);
};

// ---- From the game ----

// The first message of each connection. A rejoin names the player's former seat; 0 gives up every seat held for the player.
struct Hello {
    std::int32_t version = relay::version, seat = 0;
    std::int64_t room = 0;
    FIELDS(version, seat, room);
};
struct CreateRoom {
    bool orJoin = false;
    RoomOptions options;
    FIELDS(orJoin, options);
};
struct JoinRoom {
    std::string name;
    FIELDS(name);
};
struct JoinRandomRoom {
    Lobby lobby = Lobby::standard;
    std::int32_t maxPlayers = 0;
    std::string filter;
    std::vector<std::string> expectedUsers;  // players who will follow: their places are kept for 30 s
    std::optional<RoomOptions> orCreate;     // opens when no room fits: of two who search at once, the other finds it
    FIELDS(lobby, maxPlayers, filter, expectedUsers, orCreate);
};
struct LeaveRoom {
    bool isCalledOff = false;  // for the log: the game gave up on a join under way
    FIELDS(isCalledOff);
};
// These four are answered with Echo once all that was sent before has taken effect.
struct WriteRoom {
    Changes changes;
    FIELDS(changes);
};
struct WritePlayer {
    Changes changes;
    FIELDS(changes);
};
struct WriteFlags {
    std::optional<bool> isOpen, isVisible;
    std::optional<std::int32_t> holdMs;
    FIELDS(isOpen, isVisible, holdMs);
};
struct Call {
    std::string name, text;
    bool isForSender = false;  // the sender gets it too, in the room's order
    FIELDS(name, text, isForSender);
};
struct AddView {
    View view;
    FIELDS(view);
};
using Request = std::variant<Hello, CreateRoom, JoinRoom, JoinRandomRoom, LeaveRoom, WriteRoom, WritePlayer, WriteFlags, Call, AddView>;

// ---- From the relay ----

struct Welcome {
    std::string userId;
    FIELDS(userId);
};
struct Goodbye {
    Cause cause = Cause::none;
    FIELDS(cause);
};
struct Refused {
    Operation operation{};
    Code code{};
    std::string text;
    FIELDS(operation, code, text);
};
struct Joined {
    bool isCreated = false;
    std::int32_t seat = 0;
    RoomState room;
    FIELDS(isCreated, seat, room);
};
struct Left {
    std::int32_t seat = 0;
    FIELDS(seat);
};
// The answer to a write: it has taken effect, or it was refused, and these are the values that hold instead.
struct Echo {
    std::string refusal;
    Changes kept;
    std::vector<std::string> missing;
    FIELDS(refusal, kept, missing);
};
struct RoomWritten {
    Changes changes;
    FIELDS(changes);
};
struct PlayerWritten {
    std::int32_t seat = 0;
    Changes changes;
    FIELDS(seat, changes);
};
struct FlagsWritten {
    RoomFlags flags;
    FIELDS(flags);
};
struct PlayerEntered {
    PlayerState player;
    FIELDS(player);
};
struct PlayerLeft {
    std::int32_t seat = 0, master = 0;
    FIELDS(seat, master);
};
struct MasterChanged {
    std::int32_t master = 0;
    FIELDS(master);
};
struct PlayerAway {
    std::int32_t seat = 0;
    bool isAway = false;
    FIELDS(seat, isAway);
};
struct Called {
    std::int32_t seat = 0;
    std::string name, text;
    FIELDS(seat, name, text);
};
struct ViewAdded {
    std::int32_t seat = 0;
    View view;
    FIELDS(seat, view);
};
using Notice = std::variant<Welcome, Goodbye, Refused, Joined, Left, Echo, RoomWritten, PlayerWritten, FlagsWritten, PlayerEntered,
                            PlayerLeft, MasterChanged, PlayerAway, Called, ViewAdded>;

}  // namespace wire::relay
