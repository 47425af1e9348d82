/*
 * Reads and writes what is known of a player as one JSON text in the room, with seat, team, party
 * token and match ID under keys of their own. Reads go through Raw, which parses again only when
 * the text has changed; Compact::Stored does the same for the loadout inside it. Writes go through
 * Update, which merges the given fields into the present object, and Compact::Save uses it too.
 */
#include "match/player/PlayingInfo.h"

#include "engine/Log.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/PlainLine.h"
#include "gamedata/heroes/CharacterData.h"
#include "match/player/PlayingData.h"

namespace Playing {
namespace {

constexpr std::size_t longestName = 40;

std::string Key(std::string_view name, const std::string& playerID) { return "p-info-" + std::string(name) + '-' + playerID; }

// Offline, and until there is a local player, any ID counts as own.
bool IsOwn(const std::string& playerID) {
    return GameSetting::setting().IsOffline() || !PlayingData::player || PlayingData::player->m_playerID == playerID;
}

}  // namespace

std::vector<std::string> RawData::AbilityIDs() const {
    std::vector<std::string> ids;
    for (const core::Json& id : ActionAbility.items) ids.push_back(id.Text());
    return ids;
}

// The reference leads into a cache that is refilled when the room's text changes, so copy what has
// to last.
const RawData& Compact::Stored() const {
    const std::string text = core::ToJson(m_playingInfo.Raw()["compact"]);
    if (text != storedText) {
        // Remembered before parsing, so that a faulty text is logged once and not on every read.
        storedText = text;
        stored = {};
        try {
            if (text != "null") core::FromJson(text, stored);
        } catch (const std::exception& e) {
            engine::LogWarning("loadout of " + m_playingInfo.PlayerID() + ": " + e.what());
            // Some fields may have been filled before the exception; the half-read loadout is
            // dropped.
            stored = {};
        }
    }
    return stored;
}

::Character::CharacterData* Compact::CharacterData() const {
    ::Character::CharacterData* hero = ::Character::CharacterData::GetCharacterData(Stored().CharacterID);
    return hero ? hero : ::Character::CharacterData::GetDefaultCharacter();
}

void Compact::Save() {
    PlayingInfo::Changes changes;
    changes.compact = core::Json::Parse(core::ToJson(Data));
    m_playingInfo.Update(changes);
}

// playingCompact is built before the other members and may only keep the reference. The keys need
// m_playerID, which must stay declared above them.
PlayingInfo::PlayingInfo(std::string playerID)
    : playingCompact(*this),
      m_playerID(std::move(playerID)),
      own(Key("raw", m_playerID), RoomKey::Sender::writer, 0, GetStyle::Stock),
      others(Key("raw", m_playerID)),
      seat(Key("userSeat", m_playerID), RoomKey::Sender::host, -1, GetStyle::RealTime),
      team(Key("userTeam", m_playerID), RoomKey::Sender::writer, -1, GetStyle::RealTime),
      token(Key("partyToken", m_playerID), RoomKey::Sender::writer, 0, GetStyle::RealTime),
      matchID(Key("randommatchid", m_playerID)) {}

const core::Json& PlayingInfo::Raw() const {
    const std::string text = (IsOwn(m_playerID) ? own : others).Text();
    if (text != rawText) {
        rawText = text;
        try {
            raw = text.empty() ? core::Json() : core::Json::Parse(text);
            // Done on reading, so that names written by other clients pass through it too.
            if (raw.IsObject()) raw.Set("username", Service::String::PlainLine(raw["username"].Text(), longestName));
        } catch (const std::exception& e) {
            engine::LogWarning("info of " + m_playerID + ": " + e.what());
            raw = {};
        }
    }
    return raw;
}

void PlayingInfo::Update(const Changes& c) {
    const bool isMine = PlayingData::player && PlayingData::player->m_playerID == m_playerID;
    // The change itself is looked at as well, because the first write for a new bot is the one
    // that makes isBot() true.
    const bool isHostsBot = (isBot() || c.isBot.value_or(false)) && RoomKey::line && RoomKey::line->IsHost();
    if (!isHostsBot && !GameSetting::setting().IsOffline() && !isMine) return;
    // The text is replaced as a whole, so the present fields are taken over first.
    core::Json all = Raw().IsObject() ? Raw() : core::Json::Object();
    if (c.username) all.Set("username", *c.username);
    if (c.mvp) all.Set("mvp", *c.mvp);
    if (c.mapStatus) all.Set("mapStatus", *c.mapStatus);
    if (c.isBot) all.Set("isBot", *c.isBot);
    if (c.isReady) all.Set("isReady", *c.isReady);
    if (c.isEnable) all.Set("isEnable", *c.isEnable);
    if (c.compact) all.Set("compact", *c.compact);
    own.Set(core::ToJson(all));
}

}  // namespace Playing
