/*
 * Shows a player's face, name and remaining time, or a neutral picture and caption while it is
 * nobody's turn. init ties the display to a player, and Step then reads that player's clock until
 * another player is set or ShowNobody drops the link. Both ways go through CloseTimeCountDown
 * first, so a warning from the turn before doesn't linger.
 */
#include "screens/hud/console/TurnTimerDisplay.h"

#include <algorithm>
#include <cmath>

#include "engine/Scene.h"
#include "engine/motion/Moves.h"
#include "engine/text/Markup.h"
#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "screens/hud/SeatPaint.h"

namespace {

constexpr float lastSeconds = 0.15f;  // as a share of the turn

}  // namespace

void TurnTimerDisplay::init(PlayingData& player) {
    if (playing.Get() == &player) return;  // already announced
    CloseTimeCountDown();
    playing = &player;
    // Seats count from 0 in the data and from 1 on screen. The name is escaped so that markup
    // typed into it is shown as plain text.
    const LanguageTools::Values who{{"seat", std::to_string(player.userSeat() + 1)}, {"name", engine::EscapeMarkup(player.userName())}};
    lb_turnowner->text = player.isSelf() ? LanguageTools::LoadName("lb_yourturn") : LanguageTools::LoadName("p_turn", who);
    bgcharacter->paint = SeatPaint(player.userTeam());
    const Character::CharacterData* hero = player.playingInfo().playingCompact.CharacterData();
    portrait->texture = hero ? hero->CharacterAvatar() : nullptr;
    portrait->GetNode()->SetActive(hero);
    engine::ShakeScale(GetNode(), {0.12f, 0.12f, 0}, 0.4f);
}

void TurnTimerDisplay::StopTimer() { ShowNobody(waiting.Get(), LanguageTools::LoadName("waiting")); }
void TurnTimerDisplay::ShowActivity(const GameActivityData& activity) {
    ShowNobody(activity.Icon(), activity.Name());
    engine::ShakeScale(GetNode(), {0.12f, 0.12f, 0}, 0.4f);
}

void TurnTimerDisplay::ShowNobody(engine::Texture* picture, std::string caption) {
    CloseTimeCountDown();
    // Without a player Step returns early, so the dashes and the empty bar set below stay as they
    // are.
    playing = {};
    bgcharacter->paint = SeatPaint(-1);
    portrait->texture = picture;
    portrait->GetNode()->SetActive(true);
    lb_turnowner->text = std::move(caption);
    lb_timesec->text = "--";
    progressslider->SetValue(0);
}

// Other players get extra time for slow connections: their bar stays full that long.
void TurnTimerDisplay::Step() {
    const PlayerDisplayObj* clock = playing ? playing->display() : nullptr;
    if (!clock || !clock->IsTurn()) return;
    // A turn length below 1 counts as 1, so the division can't fail. In a turn of 30 seconds, 33
    // left give a share of 1.1 and a full bar; 4 left give about 0.13, which is below lastSeconds.
    const float left = std::max(clock->TimeLeft(), 0.f),
                share = left / std::max(float(PlayModeData::CurrentPlayModeData()->TurnDuration()), 1.f);
    lb_timesec->text = std::to_string(std::lround(left));
    progressslider->SetValue(std::min(share, 1.f));
    // isWarning makes this happen once in a turn; otherwise each step would create another sound.
    if (playing->isSelf() && share < lastSeconds && !isWarning) ActiveWarning();
}

void TurnTimerDisplay::ActiveWarning() {
    isWarning = true;
    lb_timesec->color = warningcolor;
    progressbar->paint = engine::Load<engine::Paint>("coral");
    source = Sound::CreatedAudio(Sound::Playlist().sfx_timeWarning, 0, true, GetNode());
}

void TurnTimerDisplay::CloseTimeCountDown() {
    isWarning = false;
    lb_timesec->color = normalcolor;
    progressbar->paint = engine::Load<engine::Paint>("sun");
    if (source) engine::Destroy(source.Get());
    source = {};
}
