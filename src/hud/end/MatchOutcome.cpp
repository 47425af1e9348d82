/*
 * Collects what the reward code needs from a finished match into one MatchResult. Most of it is
 * copied at once from the room, the mode, the player's loadout and the rampage counts. The effect
 * of passives isn't a value but a function that asks PassiveManager later.
 */
#include "hud/end/MatchOutcome.h"

#include "buffs/PassiveManager.h"
#include "gamedata/match/PlayModeData.h"
#include "match/RampageManager.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"

MatchResult GetMatchOutcome(const PlayingData& player) {
    const Playing::RawData& loadout = player.playingInfo().playingCompact.Stored();
    MatchResult match{.matchID = PlayingRoom::Info::RandomMatchID.Text(),
                      .modeID = PlayModeData::CurrentPlayModeData()->ID,
                      .launchMode = PlayingRoom::Info::LaunchData(),
                      .isPublic = PlayingRoom::Info::Permission() == RoomPermission::Public,
                      .isInRoom = bool(player.m_photonplayer),
                      .playerCount = PlayingSetting::playingCount(),
                      .characterID = loadout.CharacterID,
                      .isBlessing = loadout.isBlessing,
                      .rampagePoints = RampageManager::GetAllRampagePoint(player),
                      .kills = player.KillCount(),
                      .mvpID = player.playingInfo().mvp()};
    // Goes through every rampage type, but enters only those that occurred, so a type missing from
    // feats means a count of 0.
    for (const auto& [name, type] : core::Enumerators<RampageType>())
        if (const std::int32_t count = RampageManager::GetUserRampageType(player, RampageType(type)).Count; count > 0) match.feats[RampageType(type)] = count;
    // Captures a Ref instead of the function's reference parameter, as the result may be used
    // after the player is gone. In that case the value comes back unchanged; otherwise the passive
    // is applied and any fraction is cut off.
    match.passive = [ref = engine::Ref<const PlayingData>(&player)](PassiveAbility ability, std::int32_t value) {
        return ref ? std::int32_t(PassiveManager::Calculate(ability, double(value), *ref)) : value;
    };
    return match;
}
