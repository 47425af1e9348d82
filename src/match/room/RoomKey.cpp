/*
 * Decides for each shared value where it lives and who sends it. Offline, all keys use one local
 * table; in a room, reads go through the line in the key's style, and Set becomes Write or Show
 * depending on the sender and on who hosts. Outside of a room, Find yields nothing and Set drops
 * the value, and both tell MatchDoors. The typed getters all go through Find, which hides nulls,
 * while IsHave looks past it to see them.
 */
#include "match/room/RoomKey.h"

#include <unordered_map>

#include "engine/Log.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/CommaList.h"
#include "match/view/MatchDoors.h"

namespace {

// The room of an offline match. Null hides no older value, but counts as written.
struct OfflineRoom {
    // With a transparent hash and comparison, a string_view can be looked up without building a
    // string for every read.
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, online::Value, Hash, std::equal_to<>> values;

    const online::Value* Find(std::string_view key) const {
        const auto found = values.find(key);
        return found == values.end() ? nullptr : &found->second;
    }
    void Write(const std::string& key, const online::Value& value) {
        // The lookup creates the entry, which is all that IsHave asks for. Writing null after 7
        // leaves the 7 in place.
        online::Value& kept = values[key];
        if (!value.IsNull()) kept = value;
    }
} offline;

bool IsOffline() { return GameSetting::setting().IsOffline(); }

}  // namespace

const online::Value* RoomKey::Find() const {
    const online::Value* value = nullptr;
    if (IsOffline()) value = offline.Find(name);
    else if (line && line->InRoom()) value = line->Read(name, style);
    else MatchDoors::Get().roomDataMissed(name, false);
    return value && !value->IsNull() ? value : nullptr;
}

bool RoomKey::IsHave() const {
    if (IsOffline()) return offline.Find(name);
    return line && line->InRoom() && line->Read(name, style);
}

std::int32_t RoomKey::Int() const {
    const online::Value* value = Find();
    return value && value->IsNumber() ? std::int32_t(value->whole) : fallback;
}
std::int64_t RoomKey::Long() const {
    const online::Value* value = Find();
    return value && value->IsNumber() ? value->whole : fallback;
}
bool RoomKey::Flag() const {
    const online::Value* value = Find();
    return value && value->kind == wire::ValueKind::flag && value->whole;
}
std::string RoomKey::Text() const {
    const online::Value* value = Find();
    return value ? value->text : std::string();
}
std::vector<std::string> RoomKey::List() const {
    const std::string text = Text();
    return text.empty() ? std::vector<std::string>() : Service::String::CommarStringToList(text);
}

const Service::Formula& RoomKey::Formula() const {
    const online::Value* value = Find();
    const std::string_view text = value ? std::string_view(value->text) : std::string_view();
    // Parses only when the text has changed. The new result replaces the old one in place, so a
    // reference from an earlier call then shows the new content.
    if (text != parsedText) {
        parsed = Service::Formula::TextSetup(text);
        parsedText = text;
    }
    return parsed;
}

void RoomKey::Set(const online::Value& value) const {
    if (IsOffline()) return offline.Write(name, value);
    if (!line || !line->InRoom()) return MatchDoors::Get().roomDataMissed(name, true);
    if (sender == Sender::writer || line->IsHost()) line->Write(name, value);
    else line->Show(name, value);
}

void RoomKey::SetList(const std::vector<std::string>& ids) const {
    std::string text;
    // The ids "a" and "b" become "a,b". An id must not contain a comma itself, since List
    // separates by it.
    for (const std::string& id : ids) text += (text.empty() ? "" : ",") + id;
    Set(online::Value(text));
}

void RoomKey::Change(const std::function<void(Service::Formula&)>& edit) const {
    // The edit gets a fresh copy, so the cached formula stays in step with its text; the whole
    // text is written back afterwards.
    Service::Formula copy = Service::Formula::TextSetup(Text());
    edit(copy);
    Set(copy);
}

void RoomKey::Keep() const {
    // The host is left out because its Set already writes for everybody, and so are keys that each
    // writer sends itself.
    if (IsOffline() || sender == Sender::writer || !line || !line->InRoom() || line->IsHost()) return;
    const online::Value* now = line->Read(name, style);
    // A missing value is shown as null, so that the key counts as worked out here from now on.
    line->Show(name, now ? *now : online::Value());
}

void RoomKey::ForgetAll() { offline.values.clear(); }
