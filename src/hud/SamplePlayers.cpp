/*
 * Seats sample players for an offline practice match, using the default character, which has to
 * exist because the pointer to it is dereferenced unchecked.
 */
#include "hud/SamplePlayers.h"

#include "foundation/settings/GameSetting.h"
#include "gamedata/heroes/CharacterData.h"
#include "match/player/PlayingModel.h"

void SeatSamplePlayers() {
    GameSetting::setting().isGameOffline = true;
    const auto hero = PlayingCompact::UserCharacter::FromCatalogue(*Character::CharacterData::GetDefaultCharacter());
    PlayingModel::PlayerOffline(4, *PlayingCompact::Init({.NickName = "Mochi"}, hero, "mode_ffa", JoinType::offline,
                                                         RoomPermission::Private, "", LaunchMode::LaunchType::PRACTICE));
}
