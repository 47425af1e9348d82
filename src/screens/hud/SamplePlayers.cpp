/*
 * Sets up an offline practice game and gives its players names that are hard to fit. The names
 * come last, since NameAtLength only reaches players that PlayingData::Ready() already returns.
 */
#include "screens/hud/SamplePlayers.h"

#include "foundation/settings/GameSetting.h"
#include "gamedata/heroes/CharacterData.h"
#include "match/player/PlayingModel.h"

void NameAtLength() {
    constexpr const char* names[] = {"Sir Mochi of Marshmallow", "Bartholomew",        "ปลาทูน่ากระป๋อง",
                                     "포근한솜사탕구름",         "会飞的棉花糖小狐狸", "Wwwwwwwwwwwwwwww"};
    // The 6 must match the length of the list. Seats past it start over: seat 6 gets the name of
    // seat 0.
    for (const PlayingData* player : PlayingData::Ready()) player->playingInfo().Update({.username = names[player->userSeat() % 6]});
}

void SeatSamplePlayers(std::int32_t count) {
    GameSetting::setting().isGameOffline = true;
    const auto hero = PlayingCompact::UserCharacter::FromCatalogue(*Character::CharacterData::GetDefaultCharacter());
    PlayingModel::PlayerOffline(count, *PlayingCompact::Init({.NickName = "Mochi"}, hero, "mode_ffa", JoinType::offline,
                                                         RoomPermission::Private, "", LaunchMode::LaunchType::PRACTICE));
    NameAtLength();
}
