/*
 * Keeps three records beside the room's own copy: what waits to be sent, what this client wrote,
 * and what it only shows. Write fills the first two and takes the key out of the third, Show does
 * the opposite, and Read chooses between the client's record and the room's copy by time. Step
 * drives the sending, and SendHandle hands values to the link before the calls that may rely on
 * them.
 */
#include "match/relay/RoomQueue.h"

#include "core/NumberText.h"
#include "engine/Log.h"

namespace {

constexpr double flushEvery = 0.05;
constexpr std::string_view timeKey = "roomTime", callName = "Callback";

// 5 and "5" are the same value.
bool IsSame(const online::Value& a, const online::Value& b) {
    // Null equals only null, so it differs from 0 and from an empty text. Every kind other than
    // text is compared by its whole number.
    const auto text = [](const online::Value& v) { return v.kind == wire::ValueKind::text ? v.text : std::to_string(v.whole); };
    return a.IsNull() || b.IsNull() ? a.IsNull() && b.IsNull() : text(a) == text(b);
}

}  // namespace

online::RelayPlayerPtr RoomQueue::Me() const {
    for (const online::RelayPlayerPtr& p : Players())
        if (p->isMine) return p;
    return nullptr;
}
std::vector<online::RelayPlayerPtr> RoomQueue::Players() const {
    return InRoom() ? Place()->players : std::vector<online::RelayPlayerPtr>();
}
void RoomQueue::TellPlayerID(const std::string& id) { link.WritePlayer(link.Player(), {{"playerID", id}}); }

const online::Value* RoomQueue::Read(std::string_view key, GetStyle style) const {
    const online::Value* rooms = RoomCopy(key);
    if (isRealtime || style == GetStyle::RealTime) return rooms;
    const online::Value* own = stock.Find(key);
    if (style == GetStyle::Stock) return own || !left ? own : rooms;  // the values of a room that was left are remembered
    if (!own || !rooms) return own ? own : rooms;
    // Both copies exist, so the time decides: after an own write at 100, a room time of 101 gives
    // the room's value, while 100 still gives the own one.
    const online::Value* latest = RoomCopy(timeKey);
    return latest && stockTime < latest->whole ? rooms : own;
}

// A client that has left a room still changes its copy of the values for a moment.
void RoomQueue::ShowHere(const online::Change& change) {
    if (left && !link.Room() && !link.HeldRoom()) left->properties.Announce(change);
    else link.Show(change);
}

void RoomQueue::Write(std::string_view key, const online::Value& value) {
    const online::Change change{std::string(key), value};
    // A shown value sits in the room copy without having been sent, so being equal to that copy
    // must not suppress its first real write.
    const bool wasShown = shown.erase(change.key) > 0;
    if (isRealtime) return Send({change});
    if (const online::Value* held = RoomCopy(key); held && !wasShown && IsSame(*held, value)) return;
    stockTime = roomTime.UnixTime();
    stock.Set(change);
    batch.Set(change);
    // The time travels in the same batch, so that Read on another client can tell that its own
    // write is older.
    batch.Set({std::string(timeKey), stockTime});
    ShowHere(change);
}

void RoomQueue::Show(std::string_view key, const online::Value& value) {
    const online::Change change{std::string(key), value};
    shown.insert(change.key);
    // Both records lose the key, or Read could still prefer the older written value and the next
    // flush would send it.
    stock.Remove(key);
    batch.Remove(key);
    ShowHere(change);
}

void RoomQueue::AddRPCQueue(const std::string& name, const std::string& text) {
    NoteHost();  // clients that receive this event may take over the host's match
    if (isRealtime) return void(link.CallInOrder(std::string(callName), text));
    calls.push_back(text);
    engine::LogInfo("AddRPCQueue : " + name);
}

// One value that the relay would refuse must not stop the others. What can't be written, as the player leaves, is still set here.
void RoomQueue::Send(const online::Changes& changes) {
    if (link.Write(changes)) return;
    // A single refused change isn't tried twice. A larger set is repeated one by one, and only
    // what is refused again is shown.
    for (const online::Change& c : changes)
        if (changes.size() == 1 || !link.Write({c})) ShowHere(c);
}

void RoomQueue::SendWhatIsShown() {
    online::Changes held;
    for (const std::string& key : std::exchange(shown, {}))
        if (const online::Value* value = RoomCopy(key)) held.push_back({key, *value});
    if (!held.empty()) Send(held);
}

void RoomQueue::SetRealtime() {
    SendHandle();
    isRealtime = true;
}

void RoomQueue::NoteHost() {
    // Only the step from guest to host sends. Without a room the flag falls back to false, so
    // hosting again later counts as a new step.
    if (const bool isHost = link.Room() && IsHost(); std::exchange(wasHost, isHost) != isHost && isHost) SendWhatIsShown();
}

void RoomQueue::Step(double seconds) {
    NoteHost();
    sinceFlush += seconds;
    if (sinceFlush < flushEvery && !isRealtime) return;
    sinceFlush = 0;
    SendHandle();
}

void RoomQueue::SendHandle() {
    // Only the calls are dropped here; the batch stays until there is a room again or OnReturn
    // clears it.
    if (!link.Room()) return calls.clear();  // after a reconnect they would belong to an earlier moment of the match
    if (batch.Count()) Send(std::exchange(batch, {}).All());
    for (const std::string& text : std::exchange(calls, {})) link.CallInOrder(std::string(callName), text);
}

void RoomQueue::CleanCustomPropertiesHandle() {
    batch.Clear();
    stock.Clear();
    shown.clear();
    calls.clear();
    written.clear();
    isRealtime = wasHost = false;
}

void RoomQueue::OnRoomPropertiesUpdate(const online::Changes& changes) {
    for (const online::Change& c : changes) written.insert_or_assign(c.key, c.value);
}

bool RoomQueue::TakeOver(const Values& values) {
    bool isDifferent = false;
    for (const std::string& key : shown) {
        const auto there = values.find(key);
        const online::Value* own = RoomCopy(key);
        // A missing own value counts as null, so it doesn't differ from a null in the room.
        if (there == values.end() || IsSame(own ? *own : online::Value(), there->second)) continue;
        engine::LogInfo("event taken over: " + key + " is " + there->second.text + std::to_string(there->second.whole) + ", here it was " +
                        (own ? own->text + std::to_string(own->whole) : "missing"));
        link.Show({key, there->second});
        isDifferent = true;
    }
    return isDifferent;
}

void RoomQueue::OnReturn() {
    shown.clear();
    batch.Clear();
    for (const online::Change& c : Place()->properties.All()) written.insert_or_assign(c.key, c.value);
    // Copied, because the loop fills stock again. Keys that the room holds take the room's value,
    // and those it lacks are written anew.
    const online::Changes own = stock.All();
    stock.Clear();
    for (const online::Change& c : own)
        if (const online::Value* held = RoomCopy(c.key)) stock.Set({c.key, *held});
        else Write(c.key, c.value);
}
