// Things on a block that react to players near them: the flytrap bites, the ward strikes back once, the statue waits for
// its maker.
#include <algorithm>

#include "engine/Random.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/environments/StartEnvironments.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using ActionDataManager::After;
using EventService::CreateEvent::EnvironmentsDes;
using namespace EnvironmentManager;

namespace {

// ---- the flytrap bites a block around it whenever somebody is near

struct Plant : EnvironmentObj::Part {
    // Whether it bit at the last end of turn. PlayBite uses this to tell a plant that must wake
    // first from one that can bite at once.
    bool isAwake = false;
};

// "range" needs two numbers. With fewer the area is empty, and the plant never bites.
Blocks Reach(const EnvironmentData& ev, const BlockObj& block) {
    const std::vector<double>& range = ev.Formula()["range"].Range();
    return range.size() < 2
               ? Blocks()
               : BlockAreaSystem::Filter_IgnoreRedZone(BlockAreaSystem::Around(block, std::int32_t(range[0]), std::int32_t(range[1])));
}

// More often than not it bites a player who isn't hidden.
BlockObj* ChooseBite(const Blocks& area) {
    // A block is listed once for each visible player on it, so one with two of them is twice as
    // likely to be picked from this list.
    Blocks seen;
    for (BlockObj* block : area)
        for (const PlayingData* player : BlockAreaSystem::PlayersOn({block}))
            if (!player->localdata.isHide) seen.push_back(block);
    // About three times in five the choice is among the blocks with visible players. Otherwise, or
    // if everybody is hidden, it is the whole area, which can still turn up a block with a visible
    // player.
    const Blocks& from = !seen.empty() && engine::RandomWhole(0, 100) > 40 ? seen : area;
    return engine::AnyOf(from);
}

void CalBite(const EnvironmentData& ev, Core::CoreEnvironment::Endturn& e) {
    const Blocks area = Reach(ev, *e.block);
    // Hidden players count here, so they can wake it too. This return also guarantees that
    // ChooseBite gets an area with at least one block.
    if (BlockAreaSystem::PlayersOn(area).empty()) return;
    BlockObj* bitten = ChooseBite(area);
    for (PlayingData* hit : BlockAreaSystem::PlayersOn({bitten}))
        e.formula.AddFormula(EventService::CreateEvent::Hit(nullptr, *hit, ev.ID, ev.Formula()["damage"].ValueInt()));
    // The entry is added even if nobody stands on the bitten block, since the bite is shown
    // anyway. Its value is the plant's own block and its argument the bitten one, so that PlayBite
    // can tell apart several plants of the same row in one event.
    e.formula.AddFormula("isPlayingComing", e.block->ID).SetTag(ev.ID).AddArg(EventKey::blockID, bitten->ID);
}

// The plant may be gone before a timer runs, so each step checks it again. The block still shakes
// from the hit in that case.
void Bite(engine::Ref<EnvironmentObj> plant, BlockObj& at) {
    const auto play = [plant](const char* clip) {
        if (plant) plant->look->Play(clip);
    };
    play("finding");
    After(0.8f, [play, plant, at = &at] {
        BlockAreaSystem::Board()->OnHit(at, BlockManager::HitType::hit, true);
        if (plant) plant->look->FocusDir(*at);
        play("bite");
        After(0.65f, [play] { play("idle"); });
    });
}

void PlayBite(const EnvironmentData& ev, Core::CoreEnvironment::Endturn& e) {
    EnvironmentObj* plant = e.block->EnvironmentInBlock.GetParentEnvironmentObj(ev);
    if (!plant) return;
    // The part is made at the first end of turn. The cast below relies on nothing else having put
    // a part of another type on this object.
    if (!plant->part) plant->part = std::make_unique<Plant>();
    bool& isAwake = static_cast<Plant&>(*plant->part).isAwake;
    const auto bites = e.formula.GetFormulas("isPlayingComing", ev.ID);
    const auto own = std::ranges::find_if(bites, [&](const auto& bite) { return bite->ValueInt() == e.block->ID; });
    BlockObj* bitten = own == bites.end() ? nullptr : BlockObj::GetBlock((*own)->GetArg(EventKey::blockID).Int());
    // The new state is stored before the return below, so a turn without a bite puts the plant to
    // sleep and the next bite wakes it again.
    const bool wasAwake = std::exchange(isAwake, bitten != nullptr);
    if (!bitten) return plant->look->Play("sleep");
    // The longest case is waking and biting: 0.5 + 0.8 + 0.65 = 1.95 seconds, which fits into
    // 2.25. The maximum keeps a longer wait that something else has asked for.
    e.waitting = std::max(e.waitting, 2.25f);
    if (wasAwake) return Bite(plant, *bitten);
    plant->look->Play("idle");
    After(0.5f, [plant = engine::Ref(plant), bitten] { Bite(plant, *bitten); });
}

void flytrap(EnvironmentData& ev) {
    GoWhenOpened(ev);
    ev.calculate.Environment.OnEndturn = [row = &ev](Core::CoreEnvironment::Endturn& e) { CalBite(*row, e); };
    ev.caster.Environment.OnEndturn = [row = &ev](Core::CoreEnvironment::Endturn& e) { PlayBite(*row, e); };
    ev.caster.Environment.OnHit = [row = &ev](Core::CoreEnvironment::Hit& e) { DestoryOnHitAction(*row, e); };
}

// ---- the ward curses the player who strikes it, and breaks

void ShowWard(const EnvironmentData& ev, EnvironmentObj& ward) {
    PlayingData* maker = ward.playerMaker();
    ward.ShowBody(maker && maker->isSelf());
    // The argument was set when the ward was calculated. Without it, or without a maker's figure
    // to copy, the ward keeps its own body, shown to its maker only.
    if (!maker || !maker->character() || !ward.block.EnvironmentInBlock.GetEnvironmentPlayingData(ev)->isHaveArg("WardIllusion")) return;
    // It looks like its maker. Others see the maker leap there and then disappear.
    ward.ShowBody(false);
    ward.look->ShowCopy(*maker, maker->isSelf(), true);
    ward.look->Act(std::int32_t(AnimState::jump));
    if (!maker->isSelf()) maker->character()->OnHide(true);
}

void demonward(EnvironmentData& ev) {
    GoWhenOpened(ev);
    LastTurns(ev);
    ev.calculate.Environment.OnCreating = [](Core::CoreEnvironment::Creating& e) {
        // The charge is spent once, while calculating, and noted on the entry. ShowWard reads the
        // note instead of asking for the charge again.
        if (e.playing && PassiveManager::Charge::UseCharge(PassiveAbility::WardIllusion, *e.playing)) e.evFD->AddArg("WardIllusion", "1");
    };
    ev.calculate.Environment.OnHit = [row = &ev](Core::CoreEnvironment::Hit& e) {
        PlayingData* maker = e.block->EnvironmentInBlock.GetPlayerMaker(*row);
        // Only an attack by somebody other than the maker is answered. Other actions break the
        // ward without a blow in return.
        if (e.action && e.action->ActionType == ActionType::Atk && e.playing && maker != e.playing)
            e.formula.AddFormula(EventService::CreateEvent::Hit(maker, *e.playing, *row));
    };
    ev.caster.Environment.OnCreating = [row = &ev](Core::CoreEnvironment::Creating& e) {
        if (e.environmentObj) ShowWard(*row, *e.environmentObj);
        InitTimeOut(*row, *e.block);
    };
    ev.caster.Environment.OnHit = [row = &ev](Core::CoreEnvironment::Hit& e) {
        if (BlockObj* striker = e.playing ? e.playing->block() : nullptr) MatchView::Get().stage->DrawEffect("Eff_silentboom", *striker, 5);
        // Any hit removes it, whether or not the calculate hook answered the striker.
        e.formula.AddFormula(EnvironmentsDes(*row, *e.block, e.playing));
    };
}

// ---- the statue: a likeness that only its maker's team sees. The maker's actions use it

void cricketstatue(EnvironmentData& ev) {
    GoWhenOpened(ev);
    ev.caster.Environment.OnCreating = [](Core::CoreEnvironment::Creating& e) {
        EnvironmentObj* statue = e.environmentObj;
        PlayingData* maker = statue ? statue->playerMaker() : nullptr;
        // Without a maker there is nobody to copy and no team to show it to, so the object stays
        // as it was created.
        if (!maker) return;
        statue->look->ShowCopy(*maker, maker->isSelf());
        statue->look->Act(std::int32_t(AnimState::fly));
        // It turns towards the block where its maker stands at that moment and doesn't follow
        // later moves.
        if (maker->block()) statue->look->FocusDir(*maker->block());
        statue->ShowBody(maker->isTeam());
    };
}

}  // namespace

void StartGuards() {
    AddBinder(CallEffect::flytrap, flytrap);
    AddBinder(CallEffect::demonward, demonward);
    AddBinder(CallEffect::cricketstatue, cricketstatue);
}
