/*
 * Deals out the cards of the players one by one. Init has to run first, as it stores the winning
 * team and hides the card that serves as the template. StateAllplayer then picks and orders the
 * players and sets the pace, while GenPlayer copies the template for each of them.
 */
#include "screens/hud/end/SummaryAllplayer.h"

#include <algorithm>

#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/language/Phrases.h"
#include "gamedata/match/PlayModeData.h"
#include "match/ArenaManager.h"
#include "match/player/PlayingData.h"

namespace {

constexpr std::size_t atFullWidth = 4;
constexpr std::int32_t narrow = 292;
constexpr float narrowPitch = narrow + 16;

}  // namespace

void SummaryAllplayer::Init(const LaunchMode::LaunchModeData* launch, std::int32_t winner) {
    winnerTeam = winner;
    avatarObjs.clear();
    p_playerAvartar->GetNode()->SetActive(false);
    // Whole seconds, split below: 125 become 2 minutes and 5 seconds. Without an arena the length
    // is 0.
    const std::int32_t seconds = ArenaManager::Instant ? std::int32_t(ArenaManager::Instant->SecondsOfMatch()) : 0;
    ui_timing->text = LanguageTools::LoadName(
        "match_length", LanguageTools::Values{{"minutes", std::to_string(seconds / 60)}, {"seconds", std::to_string(seconds % 60)}});
    const PlayModeData* mode = PlayModeData::CurrentPlayModeData();
    const std::string name = mode ? mode->Name() : "";
    ui_matching->text = launch ? Phrases::About(launch->Name(), name) : name;
}

engine::Routine SummaryAllplayer::StateAllplayer() {
    std::vector<PlayingData*> others;
    for (const auto& player : PlayingData::players)
        if (player && player->playingInfo().isEnable() && !player->isSelf()) others.push_back(player.get());
    // False sorts before true, so a player whose turn it is comes first; the others keep their
    // order.
    std::ranges::stable_sort(others, {}, [](const PlayingData* p) { return !p->isMyTurn(); });
    // Four others make five cards with the player's own, too many at full width. The template is
    // narrowed before the first copy is made, so that the cards come out 292 wide, with 308 from
    // one to the next.
    if (others.size() >= atFullWidth) {
        p_playerAvartar->SetWidth(narrow);
        grid_players->cellWidth = narrowPitch;
    }
    co_await engine::Seconds(time_wait_startseat);
    if (PlayingData::player) GenPlayer(*PlayingData::player);
    co_await engine::Seconds(time_seat_speed_self);
    for (PlayingData* player : others) {
        GenPlayer(*player);
        co_await engine::Seconds(time_seat_speed_other);
    }
}

void SummaryAllplayer::GenPlayer(PlayingData& player) {
    Sound::Play(Sound::Playlist().sfx_movepage);
    SummaryPlayerAvatarObj* card = Service::GameObj::Created(p_playerAvartar.Get(), grid_players->GetNode());
    // The template is inactive, so its copy has to be switched on.
    card->GetNode()->SetActive(true);
    card->InitConclusion(player, winnerTeam);
    avatarObjs.emplace_back(card);
    grid_players->LayOut();
}
