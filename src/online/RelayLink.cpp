/*
 * Turns what arrives on one connection into the state of a room and tells listeners about it.
 * Receive() takes the packets, Read() splits them into notices, and a Take() overload handles each
 * kind. Requests are written by Tell() and leave with Flush(). The client's own property and flag
 * writes queue in underWay, where each Echo settles the oldest. When the connection breaks in a
 * room with a hold time, the room is kept so that ReconnectAndRejoin() can ask for the same seat.
 */
#include "online/RelayLink.h"

#include <algorithm>

#include "engine/Frame.h"
#include "engine/Log.h"

namespace online {

using namespace wire::relay;

namespace {

// Counts for each waiting state by itself, since SetState() restarts the wait: 9 s in Joining and
// then 9 s in CallingOff break nothing.
constexpr std::chrono::seconds longestWait{10};

// The event must be an end. A refusal is told apart by its HTTP status: "401" gives wrongToken,
// while one without a case here, such as "500", counts as unreachable.
RelayCause CauseOf(const LineEvent& ended) {
    switch (*ended.end) {
        case LineEnd::broken: return RelayCause::lineBroken;
        case LineEnd::silence: return RelayCause::silence;
        case LineEnd::unreadable: return RelayCause::malformed;
        case LineEnd::refused:
            return ended.text == "401"   ? RelayCause::wrongToken
                   : ended.text == "403" ? RelayCause::banned
                   : ended.text == "503" ? RelayCause::serverFull
                                         : RelayCause::unreachable;
        case LineEnd::unreachable: break;
    }
    return RelayCause::unreachable;
}

// Players known before keep their objects.
std::unique_ptr<RelayRoom> MakeRoom(const RoomState& state, std::int32_t mySeat, const std::vector<RelayPlayerPtr>& known) {
    auto room = std::make_unique<RelayRoom>();
    room->id = state.id;
    room->name = state.name;
    room->maxPlayers = state.maxPlayers;
    room->master = state.master;
    room->flags = state.flags;
    room->properties = SharedProperties(state.properties);
    for (const PlayerState& p : state.players) {
        const auto old = std::ranges::find(known, p.number, [](const RelayPlayerPtr& k) { return k->number; });
        const RelayPlayerPtr player = old != known.end() ? *old : std::make_shared<RelayPlayer>();
        player->number = p.number;
        player->userId = p.userId;
        player->isMine = p.number == mySeat;
        player->isAway = p.isAway;
        // Replaced in a reused object too, so writes that had no echo before the break don't
        // survive a rejoin.
        player->properties = SharedProperties(p.properties);
        room->players.push_back(player);
    }
    return room;
}

}  // namespace

// Leaves a null in the old link's list instead of erasing the entry, because Announce() may be
// walking that list by index. Listening to null only unsubscribes.
void RelayListener::Listen(RelayLink* next) {
    if (link) std::replace(link->listeners.begin(), link->listeners.end(), this, static_cast<RelayListener*>(nullptr));
    link = next;
    if (link) link->listeners.push_back(this);
}

RelayLink::RelayLink(OpenLine open) : openLine(std::move(open)) {}

// Clears the back pointers, or a listener that outlives the link would reach into freed memory at
// its next Listen().
RelayLink::~RelayLink() {
    for (RelayListener* l : listeners)
        if (l) l->link = nullptr;
}

// Goes by index and reads the size anew each time, since a handler may add listeners; one added
// during a notice gets that notice too. An exception from one listener is logged, and the rest
// still hear the notice.
template <class... P, class... A> void RelayLink::Announce(void (RelayListener::*notice)(P...), const A&... arguments) {
    if (engine::IsQuitting()) return;
    for (std::size_t i = 0; i < listeners.size(); ++i) try {
            if (listeners[i]) (listeners[i]->*notice)(arguments...);
        } catch (const std::exception& e) {
            engine::LogError(std::string("relay notice: ") + e.what());
        }
}

// ---- The frame ----

void RelayLink::Receive(Time now) {
    // Removes the nulls that Listen() left, before any notice of this call goes out.
    std::erase(listeners, nullptr);
    // The line is tested again for each event, because Break() or a handler may have dropped or
    // replaced it.
    while (std::optional<LineEvent> event = line ? line->Take() : std::nullopt) {
        if (event->end) Break(CauseOf(*event));
        else Read(event->text);
    }
    if (!IsWaiting()) waitingSince.reset();
    else if (!waitingSince) waitingSince = now;
    else if (now - *waitingSince > longestWait) Break(RelayCause::noAnswer);
}

void RelayLink::Flush() {
    if (line) line->Flush();
}

// A notice may close or replace the connection: the rest of the packet is then ignored.
void RelayLink::Read(std::string_view packet) {
    // A handler may close the connection and open another, so testing line for null would not be
    // enough; the count changes with each DropLine().
    const int from = linesDropped;
    try {
        for (wire::BinaryReader reader(packet); !reader.IsAtEnd() && linesDropped == from;) {
            Notice notice;
            reader.Read(notice);
            std::visit([&](auto& n) { Take(std::move(n)); }, notice);
        }
    } catch (const wire::Malformed& e) {
        // Malformed comes from the reader, but also from Take(Joined&&) when the room lacks this
        // player's seat.
        engine::LogError(std::string("relay: ") + e.what());
        Break(RelayCause::malformed);
    }
}

// Uses line untested, so the caller must have a connection.
void RelayLink::Tell(const Request& request) {
    std::string packed;
    wire::Pack(packed, request);
    line->Write(packed);
}

void RelayLink::SetState(RelayState next) {
    // Setting the same state again sends no notice and doesn't restart the wait.
    if (next == state) return;
    state = next;
    waitingSince.reset();
    Announce(&RelayListener::OnStatusChanged, state);
}

bool RelayLink::IsWaiting() const {
    return state != RelayState::Disconnected && state != RelayState::JoinedLobby && state != RelayState::Joined;
}

// ---- The connection ----

bool RelayLink::IsConnected() const {
    // Connecting and Rejoining may have a line, but haven't reached the lobby or the room on it.
    return state != RelayState::Disconnected && state != RelayState::Connecting && state != RelayState::Rejoining;
}

// While EnterLobby() sends its notices isAnnouncing is true, so a handler of OnJoinedLobby that
// tries to join a room gets false from Start().
bool RelayLink::IsReady() const { return !isAnnouncing && (state == RelayState::JoinedLobby || state == RelayState::Joined); }

bool RelayLink::Connect(const std::string& target, std::string label, std::string newToken) {
    if (state != RelayState::Disconnected || newToken.empty()) return false;
    // A target with a colon is taken as the address itself; any other is looked up through
    // findApp. Without findApp the address is empty, and Open() returns false.
    address = target.find(':') != target.npos ? target : findApp ? findApp(target) : std::string();
    region = std::move(label);
    token = std::move(newToken);
    return Reconnect();
}

// Uses the stored address and token again, but gives up a held room first: after this there is
// nothing to rejoin.
bool RelayLink::Reconnect() {
    if (state == RelayState::Connecting) return true;
    if (state != RelayState::Disconnected) return false;
    DropRoom();
    return Open(RelayState::Connecting, {});
}

// An attempt that breaks leaves heldRoom in place, so the game may try again. Once the server has
// refused the seat, isSeatLost rules that out.
bool RelayLink::ReconnectAndRejoin() {
    if (state == RelayState::Rejoining) return true;
    if (state != RelayState::Disconnected || !heldRoom || isSeatLost) return false;
    return Open(RelayState::Rejoining, {.seat = me->number, .room = heldRoom->id});
}

bool RelayLink::Open(RelayState next, Hello hello) {
    line = address.empty() ? nullptr : openLine(address, token);
    // Without a line the state stays Disconnected, and no notice goes out.
    if (!line) return false;
    SetState(next);
    Tell(hello);
    line->Flush();
    return true;
}

// Echoes for writes sent on this line can no longer come, so their queue and count are cleared
// with it. The room is left to the caller, which may want to hold it.
void RelayLink::DropLine() {
    line.reset();
    ++linesDropped;
    underWay.clear();
    flagWrites = 0;
}

// Sends neither OnLeftRoom nor OnDisconnected; listeners hear of the status change alone. The
// cause is set first, so that they can already read it then.
void RelayLink::Disconnect() {
    DropLine();
    DropRoom();
    lastCause = RelayCause::closedByGame;
    SetState(RelayState::Disconnected);
}

void RelayLink::SetAccount(const std::string& userId, const std::string& newToken) {
    // For the same user only the token changes: the present connection goes on, and the next
    // Open() uses the new one. The first account set disconnects nothing.
    if (userId != account && !account.empty()) Disconnect();
    account = userId;
    token = newToken;
}

void RelayLink::Break(RelayCause cause) {
    const RelayState was = state;
    DropLine();
    lastCause = cause;
    engine::LogWarning("relay: connection ended, " + std::string(core::NameOf(cause)));
    if (was == RelayState::Rejoining) return SetState(RelayState::Disconnected);  // the game decides about the next attempt

    // The hold time is read from relayFlags, which came from the server; room->flags may show one
    // that has no echo yet. The held room keeps me and the views, and lineBrokeInRoom is announced
    // in place of OnDisconnected.
    if (was == RelayState::Joined && relayFlags.holdMs > 0) {
        heldRoom = std::move(room);
        isSeatLost = false;
        SetState(RelayState::Disconnected);
        return Announce(&RelayListener::OnEvent, RelayListener::lineBrokeInRoom, std::string(core::NameOf(cause)));
    }
    DropRoom();
    SetState(RelayState::Disconnected);
    if (was == RelayState::Leaving) Announce(&RelayListener::OnLeftRoom);
    Announce(&RelayListener::OnDisconnected, cause);
}

void RelayLink::DropRoom() {
    room.reset();
    heldRoom.reset();
    me.reset();
    // The list is emptied before the first node is destroyed, so that anything this sets off finds
    // no view of the old room.
    const auto gone = std::move(views);
    views.clear();
    for (const auto& [number, view] : gone)
        if (view) engine::Destroy(view->GetNode());
}

void RelayLink::Take(Welcome&& welcome) {
    if (!account.empty() && welcome.userId != account) return Disconnect();
    // A welcome during Rejoining changes nothing, as Joined or Refused decides there.
    if (state != RelayState::Connecting) return;
    // Set before SetState(), whose notice already runs handlers.
    isAnnouncing = true;
    SetState(RelayState::JoinedLobby);
    Announce(&RelayListener::OnConnected);
    EnterLobby();
}

// Being in the lobby needs no request. A listener may leave it during the first notice, which cancels the second.
void RelayLink::EnterLobby() {
    if (InLobby()) Announce(&RelayListener::OnConnectedToMaster);
    if (InLobby()) Announce(&RelayListener::OnJoinedLobby);
    isAnnouncing = false;
}

void RelayLink::Take(Goodbye&& goodbye) { Break(goodbye.cause); }

// ---- Entering and leaving rooms ----

bool RelayLink::Start(Operation next, const Request& request) {
    // IsReady() is also true inside a room, hence the second test. Joining then makes it false, so
    // no other request to enter a room can start before this one is settled.
    if (!IsReady() || InRoom()) return false;
    operation = next;
    SetState(RelayState::Joining);
    Tell(request);
    return true;
}

bool RelayLink::CreateRoom(RoomOptions options) { return Start(Operation::create, wire::relay::CreateRoom{.options = std::move(options)}); }

bool RelayLink::JoinOrCreateRoom(RoomOptions options) {
    return Start(Operation::joinOrCreate, wire::relay::CreateRoom{.orJoin = true, .options = std::move(options)});
}

bool RelayLink::JoinRoom(std::string name) { return Start(Operation::join, wire::relay::JoinRoom{std::move(name)}); }

bool RelayLink::JoinRandomRoom(RandomJoin wanted) { return Start(Operation::joinRandom, wanted); }

// True means that a room is being left and OnLeftRoom is due, with Left or when the connection
// breaks first. False means that no such notice will come.
bool RelayLink::LeaveRoom() {
    switch (state) {
        case RelayState::Leaving: return true;
        case RelayState::Joined:
            SetState(RelayState::Leaving);
            Tell(wire::relay::LeaveRoom{});
            return true;
        case RelayState::Joining:
            // The join is already on its way. In CallingOff a Joined or Refused that crosses with
            // this request is ignored, and Left leads back to the lobby.
            SetState(RelayState::CallingOff);
            Tell(wire::relay::LeaveRoom{.isCalledOff = true});
            return false;
        case RelayState::Rejoining: Disconnect(); return false;
        case RelayState::Disconnected: DropRoom(); return false;
        default: return false;
    }
}

void RelayLink::Take(Refused&& refused) {
    engine::LogInfo("relay: " + std::string(core::NameOf(refused.operation)) + " refused, " + refused.text);
    // The held room stays visible to the game although its seat is lost; Reconnect(), LeaveRoom()
    // or Disconnect() drops it.
    if (refused.operation == Operation::rejoin) {
        DropLine();
        isSeatLost = true;
        return SetState(RelayState::Disconnected);
    }
    if (state != RelayState::Joining) return;
    SetState(RelayState::JoinedLobby);
    const OperationResponse response{refused.operation, std::int32_t(refused.code), refused.text};
    // A failed creation gives two notices, this one and OnOperationResponse; a failed join gives
    // only the latter.
    if (refused.operation == Operation::create || refused.operation == Operation::joinOrCreate)
        Announce(&RelayListener::OnCreateRoomFailed, response);
    Announce(&RelayListener::OnOperationResponse, response);
}

void RelayLink::Take(Joined&& joined) {
    if (state != RelayState::Joining && state != RelayState::Rejoining) return;
    // Checked before anything changes, because me is looked up by this seat and used without a
    // test later.
    if (std::ranges::find(joined.room.players, joined.seat, &PlayerState::number) == joined.room.players.end())
        throw wire::Malformed("a room without this player's seat");
    // A copy, since heldRoom is reset below while its players are still needed for the farewells
    // at the end.
    const std::vector<RelayPlayerPtr> known = heldRoom ? heldRoom->players : std::vector<RelayPlayerPtr>();
    room = MakeRoom(joined.room, joined.seat, known);
    relayFlags = room->flags;
    heldRoom.reset();
    me = room->Find(joined.seat);
    // Views come before SetState(), so that handlers of the new state can find them. An id of 0
    // means that the player has none.
    for (const PlayerState& p : joined.room.players)
        if (p.view.id) PlaceView(room->Find(p.number), p.view);
    SetState(RelayState::Joined);

    if (joined.isCreated) Announce(&RelayListener::OnCreatedRoom);
    Announce(&RelayListener::OnJoinedRoom);
    // Players who left for good while this client was away leave here too.
    for (const RelayPlayerPtr& k : known)
        if (room && !room->Find(k->number)) {
            Announce(&RelayListener::OnPlayerLeftRoom, k);
            RemoveView(k->number);
        }
}

// The player asked to leave, or was removed.
void RelayLink::Take(Left&& left) {
    // The game never entered this room, so it gets the status change but no OnLeftRoom.
    if (state == RelayState::CallingOff) return SetState(RelayState::JoinedLobby);
    if (!room || left.seat != me->number) return;
    // The connection goes on, so DropLine() doesn't clear these. Old entries would be matched with
    // echoes of writes in the next room.
    underWay.clear();
    flagWrites = 0;
    DropRoom();
    isAnnouncing = true;
    SetState(RelayState::JoinedLobby);
    Announce(&RelayListener::OnLeftRoom);
    EnterLobby();
}

void RelayLink::Take(PlayerEntered&& entered) {
    if (!room) return;
    const auto player = std::make_shared<RelayPlayer>();
    player->number = entered.player.number;
    player->userId = entered.player.userId;
    room->players.push_back(player);
    Announce(&RelayListener::OnPlayerEnteredRoom, player);
}

void RelayLink::Take(PlayerLeft&& left) {
    const RelayPlayerPtr player = room ? room->Find(left.seat) : nullptr;
    if (!player) return;
    // Handlers see the room without the player and with its new master, but the view is removed
    // only after the notice.
    std::erase(room->players, player);
    room->master = left.master;
    Announce(&RelayListener::OnPlayerLeftRoom, player);
    RemoveView(left.seat);
}

void RelayLink::Take(MasterChanged&& changed) {
    if (room) room->master = changed.master;
}

void RelayLink::Take(PlayerAway&& away) {
    if (const RelayPlayerPtr player = room ? room->Find(away.seat) : nullptr) player->isAway = away.isAway;
}

// ---- Properties and flags ----

bool RelayLink::Write(const Changes& changes) {
    // All tests come before the first change, so a write that returns false has changed and sent
    // nothing. OnRoomPropertiesUpdate waits for the echo.
    if (state != RelayState::Joined || changes.empty()) return false;
    if (const std::string_view refusal = room->properties.Refusal(changes, wire::roomLimits); !refusal.empty()) {
        engine::LogError("relay: a write was refused, " + std::string(refusal));
        return false;
    }
    room->properties.Write(changes);
    underWay.push_back({Sent::Is::room, changes});
    Tell(WriteRoom{changes});
    return true;
}

void RelayLink::Show(const Change& change) {
    // A held room is served too, so that changes still show while the connection is down.
    if (RelayRoom* shown = room ? room.get() : heldRoom.get()) shown->properties.Announce(change);
}

bool RelayLink::WritePlayer(const RelayPlayerPtr& player, const Changes& changes) {
    if (state != RelayState::Joined || !player) return false;
    // Another player's properties can't be written from here. Nothing is sent, and the result
    // tells whether they already have these values: asking for 1 gives true if 1 is held, and
    // false if 2 is held or the key is absent.
    if (player != me)
        return std::all_of(changes.begin(), changes.end(), [&](const Change& c) {
            const Value* held = player->properties.Find(c.key);
            return held && *held == c.value;
        });
    if (!me->properties.Refusal(changes, wire::playerLimits).empty()) return false;
    me->properties.Write(changes);
    underWay.push_back({Sent::Is::player, changes});
    Tell(wire::relay::WritePlayer{changes});
    return true;
}

bool RelayLink::SendFlags(const WriteFlags& wanted) {
    if (state != RelayState::Joined) return false;
    // The flags show before the server answers: open and visible only if this player is master,
    // the hold time for anyone. The request is sent in either case, and fields left out keep their
    // value.
    if (IsMaster()) {
        room->flags.isOpen = wanted.isOpen.value_or(room->flags.isOpen);
        room->flags.isVisible = wanted.isVisible.value_or(room->flags.isVisible);
    }
    room->flags.holdMs = wanted.holdMs.value_or(room->flags.holdMs);
    ++flagWrites;
    underWay.push_back({Sent::Is::flags, {}});
    Tell(wanted);
    return true;
}

bool RelayLink::SetOpen(bool isOpen) { return SendFlags({.isOpen = isOpen}); }
bool RelayLink::SetVisible(bool isVisible) { return SendFlags({.isVisible = isVisible}); }
bool RelayLink::SetHold(std::chrono::milliseconds hold) {
    // Clamped in 64 bits before the cast, so a huge duration can't wrap: -5 ms becomes 0, and too
    // long a hold becomes maxHoldMs.
    return SendFlags({.holdMs = std::int32_t(std::clamp<std::int64_t>(hold.count(), 0, maxHoldMs))});
}

void RelayLink::Take(Echo&& echo) {
    if (!room || underWay.empty()) return;
    // Echoes carry no key to their write, so they must come once for each and in the order of
    // sending. The entry leaves the queue before any notice, as a handler may write again.
    const Sent sent = std::move(underWay.front());
    underWay.pop_front();
    if (sent.is == Sent::Is::flags) {
        // With two flag writes under way, the first echo lowers the count to 1 and leaves the
        // flags alone; copying relayFlags then would undo the second write on screen. The second
        // echo copies them.
        if (--flagWrites == 0) room->flags = relayFlags;
        return;
    }
    SharedProperties& properties = sent.is == Sent::Is::room ? room->properties : me->properties;
    if (echo.refusal.empty()) {
        properties.Confirm(sent.changes);
    } else {
        engine::LogError("relay: a write was refused, " + echo.refusal);
        properties.Refuse(sent.changes, echo.kept, echo.missing);
    }
    // After a refusal listeners get the values the server kept, not those that were written.
    const Changes& news = echo.refusal.empty() ? sent.changes : echo.kept;
    if (sent.is == Sent::Is::room) Announce(&RelayListener::OnRoomPropertiesUpdate, news);
    else Announce(&RelayListener::OnPlayerPropertiesUpdate, me, news);
}

void RelayLink::Take(RoomWritten&& written) {
    if (!room) return;
    room->properties.Receive(written.changes);
    Announce(&RelayListener::OnRoomPropertiesUpdate, written.changes);
}

void RelayLink::Take(PlayerWritten&& written) {
    const RelayPlayerPtr player = room ? room->Find(written.seat) : nullptr;
    if (!player) return;
    player->properties.Receive(written.changes);
    Announce(&RelayListener::OnPlayerPropertiesUpdate, player, written.changes);
}

void RelayLink::Take(FlagsWritten&& written) {
    relayFlags = written.flags;
    // While own flag writes are under way only relayFlags is updated; the last echo then copies
    // it.
    if (room && !flagWrites) room->flags = relayFlags;
}

// ---- Calls ----

bool RelayLink::Call(const std::string& name, const std::string& text) {
    // The caller's own handlers run at once, but only if the call was sent. CallInOrder() doesn't
    // deliver here, so there they run only if the call comes back as Called.
    if (!SendCall({name, text})) return false;
    Deliver(me, name, text);
    return true;
}
bool RelayLink::CallInOrder(const std::string& name, const std::string& text) { return SendCall({name, text, true}); }

bool RelayLink::SendCall(const wire::relay::Call& call) {
    if (state != RelayState::Joined) return false;
    // A text of exactly maxCallBytes still passes; the name isn't counted.
    if (call.text.size() > maxCallBytes) {
        engine::LogError("relay: a call of " + std::to_string(call.text.size()) + " bytes is too long");
        return false;
    }
    Tell(call);
    return true;
}

void RelayLink::Take(Called&& called) {
    if (const RelayPlayerPtr from = room ? room->Find(called.seat) : nullptr) Deliver(from, called.name, called.text);
}

void RelayLink::Deliver(const RelayPlayerPtr& from, const std::string& name, const std::string& text) {
    // Names that aren't in callNames are dropped without a word, whether the call came from the
    // server or from this client.
    if (std::find(callNames.begin(), callNames.end(), name) == callNames.end()) return;
    const RelayPlayerPtr outer = std::exchange(sender, from);  // a handler may call in turn
    Announce(&RelayListener::OnCall, name, text);
    sender = outer;
}

// ---- Views ----

void RelayLink::AddViewTemplate(std::string name, MakeView make) { viewTemplates.emplace_back(std::move(name), std::move(make)); }

RelayView* RelayLink::CreateView(std::string_view templateName) {
    // The template's index is sent, not its name, so clients must add the same templates in the
    // same order.
    const auto found = std::find_if(viewTemplates.begin(), viewTemplates.end(), [&](const auto& t) { return t.first == templateName; });
    if (state != RelayState::Joined || found == viewTemplates.end()) return nullptr;
    // Each player has a block of ids: if viewsPerPlayer were 1000, player 3 would go through 3001
    // to 3999 and start again. The block's first number is left out, so player 0 never gets 0,
    // which stands for no view.
    const View view{.id = me->number * viewsPerPlayer + 1 + viewsMade++ % (viewsPerPlayer - 1),
                    .templateIndex = std::int32_t(found - viewTemplates.begin())};
    Tell(AddView{view});
    return PlaceView(me, view);
}

RelayView* RelayLink::FindView(std::int32_t playerNumber) const {
    for (const auto& [number, view] : views)
        if (number == playerNumber) return view.Get();
    return nullptr;
}

void RelayLink::Take(ViewAdded&& added) {
    if (const RelayPlayerPtr owner = room ? room->Find(added.seat) : nullptr) PlaceView(owner, added.view);
}

// Makes the new view before removing the old one: a player in a room always has one.
RelayView* RelayLink::PlaceView(const RelayPlayerPtr& owner, View view) {
    RelayView* old = FindView(owner->number);
    // The same id means the same view, so a rejoin keeps the node that is already there.
    if (old && old->id == view.id) return old;
    // The cast makes a negative index huge, so one test covers both ends. Here and on a null node
    // the old view stays.
    if (std::size_t(view.templateIndex) >= viewTemplates.size()) return nullptr;
    engine::Node* node = viewTemplates[std::size_t(view.templateIndex)].second();
    if (!node) return nullptr;
    auto* made = node->GetOrAdd<RelayView>();
    made->id = view.id;
    made->owner = owner;
    // Must come before the new entry is added, as it erases by player number and would take that
    // one out too.
    RemoveView(owner->number);
    views.emplace_back(owner->number, made);
    return made;
}

void RelayLink::RemoveView(std::int32_t playerNumber) {
    // Fetched before the entry is erased, and destroyed after it, so that FindView() no longer
    // returns a view on its way out.
    RelayView* view = FindView(playerNumber);
    std::erase_if(views, [&](const auto& v) { return v.first == playerNumber; });
    if (view) engine::Destroy(view->GetNode());
}

}  // namespace online
