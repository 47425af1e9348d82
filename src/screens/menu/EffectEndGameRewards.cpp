/*
 * Sends battle pass points flying after a match. StartEffect decides whether there is anything to
 * show and where it starts, Run hides the bar, waits and launches the copies, and each Fly bursts
 * at both ends and shows the bar again on landing. Run has hidden the bar, so its early way out
 * must bring it back too.
 */
#include "screens/menu/EffectEndGameRewards.h"

#include "arena/action/Projectile.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/progress/BattlePassData.h"
#include "match/player/PlayingCompact.h"

namespace {

constexpr int flights = 3;
constexpr float burstSeconds = 1.5f;

}  // namespace

void EffectEndGameRewards::StartEffect(const UtilsMatchMaking::Content& match) {
    const bool hasPoints = match.endgameRewards && match.endgameRewards->ProgressReward.BattlePass > 0;
    if (!Enable || !hasPoints) return;
    // A match without a ticket or a mode counts as not ranked and starts from t_other.
    const auto* rules = match.preparing ? match.preparing->launchmode : nullptr;
    const bool isRanked = rules && rules->launchType == LaunchMode::LaunchType::COMPETE;
    Behaviour::Run(Run(isRanked ? t_ranked : t_other));
}

engine::Routine EffectEndGameRewards::Run(engine::Ref<engine::Node> button) {
    passProgress->SetActive(false);
    co_await engine::Seconds(waitforstart);  // by now the menu has appeared
    if (!pass->IsActive()) co_return passProgress->SetActive(true);
    const BattlePassSeasonInfo* running = BattlePassSeasonInfo::GetAvalibleBattlePassInfo();
    // With no season running the icon is null, and Fly keeps the picture that the copy came with.
    engine::Texture* icon = running ? BattlePassSeasonInfo::GetBattlePassIcon(BPType::freemium) : nullptr;
    const engine::Vec3 from = button->GetPosition();
    for (int i = 0; i < flights; ++i) {
        // Not awaited, so the flights overlap: they begin about 0, 0.1 and 0.2 seconds after the
        // wait.
        Behaviour::Run(Fly(from, icon));
        co_await engine::Seconds(0.1);
    }
}

engine::Routine EffectEndGameRewards::Fly(engine::Vec3 from, engine::Texture* icon) {
    Sound::Play(Sound::Playlist().sfx_get_reward);
    Obj* made = Service::GameObj::Created(pReward.Get(), GetNode());
    if (icon) made->icon->texture = icon;
    made->GetNode()->SetPosition(from);
    made->GetNode()->SetActive(true);
    Burst(pEffBegin, from);
    co_await engine::Seconds(0.2);
    auto* flight = made->GetNode()->Get<Projectile>();
    // Gives each arc its own height: with the default factors a height of 2 becomes something
    // between 1.4 and 2.6. The list needs two entries.
    flight->m_height *= engine::RandomReal(hights[0], hights[1]);
    flight->Letgo(pass.Get(), [this, arrived = engine::Ref<Obj>(made)] {
        Sound::Play(Sound::Playlist().sfx_get_winstreakpoint);
        Burst(pEffEnd, pass->GetPosition());
        if (arrived) engine::Destroy(arrived->GetNode());
        passProgress->SetActive(true);
    });
}

void EffectEndGameRewards::Burst(const engine::Ref<engine::Node>& sample, engine::Vec3 place) {
    engine::Node* burst = Service::GameObj::Created(sample.Get(), GetNode());
    burst->SetPosition(place);
    burst->SetActive(true);
    engine::DestroyAfter(burst, burstSeconds);
}
