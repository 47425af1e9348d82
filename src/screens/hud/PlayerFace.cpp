/*
 * Fills the picture, frame and optional name from a player's match data. Without hero data the
 * picture is null; the frame's paint follows the team.
 */
#include "screens/hud/PlayerFace.h"

#include "engine/widgets/Written.h"
#include "gamedata/heroes/CharacterData.h"
#include "match/player/PlayingData.h"
#include "screens/hud/SeatPaint.h"

void PlayerFace::Init(const PlayingData& player) {
    const auto* hero = player.playingInfo().playingCompact.CharacterData();
    picture->texture = hero ? hero->CharacterAvatar() : nullptr;
    frame->paint = SeatPaint(player.userTeam());
    if (playerName) engine::ShowWritten(*playerName, player.userName());
}
