// The flag: a player who enters its block takes it for the team, and is visible to everybody for a moment. WinnerObj decides
// where it appears next.
#include "gamedata/heroes/AnimState.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/WinnerObj.h"
#include "match/buffs/environments/StartEnvironments.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/event/FormulaAdjustment.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

namespace {

constexpr float revealed = 1.5f;  // seconds for which the player who took it is visible

// It leaves its block.
void CalTake(const BlockObj& block, Service::Formula event, bool isWin) {
    // Take looks the block up again by this id, so it has to be the block the flag leaves, not the
    // one it goes to.
    Service::Formula flag("from", block.ID);
    flag.AddFormula("iswin", isWin);
    event.AddFormula(EventKey::flag, flag);
    event.AddFormula(EventKey::unhide, true);
}

// Without a player the flag just leaves: no team scores and it can't be a winning capture.
void CalCheckIn(Core::CoreEnvironment::CheckIn& e) {
    if (!e.playing) return CalTake(*e.block, e.formula, false);
    for (PlayingData* mate : PlayingData::Ready())
        if (mate->isTeamOf(*e.playing)) e.formula.AddFormula(EventService::CreateEvent::UpdateFlagPoint(*mate));
    const std::int32_t wanted = PlayingSetting::maxWinnerPoint();  // 0: no flag wins
    // The point for this capture is so far only an entry of the event, hence the + 1. With 3
    // wanted and 2 counted, 2 + 1 >= 3 wins; with 1 counted it doesn't.
    CalTake(*e.block, e.formula, wanted > 0 && e.playing->stateData->WinnerPoint.CountPoint() + 1 >= wanted);
}

void Celebrate(const EnvironmentData& flag, PlayingData& player, BlockObj& block, bool isWin) {
    if (player.isDominate()) MatchView::Get().stage->PlaySound(player.isSelf() ? "sfx_flagwin" : "sfx_flaglose");
    // The energy is kept only on the client of the player who took the flag; the event doesn't
    // carry it.
    if (player.isSelf()) MatchView::Get().console->Keep("energy", flag.Formula()["energy"].ValueInt(), &block, [] {});
    CharacterObj* character = player.character();
    if (!character) return;
    character->look->Anim(std::int32_t(AnimState::taunt));
    character->OnUnHideAlways(true);
    if (isWin) return;
    // A winning capture has returned above, so the winner stays visible. Otherwise the hold on
    // visibility is released after 1.5 seconds.
    ActionDataManager::After(revealed, engine::Bound(character, [character] { character->OnUnHideAlways(false); }));
}

// An event without a source block gives -1. If no block is found for the id, nothing is removed.
void Take(const EnvironmentData& flag, const Service::Formula& event) {
    const std::int32_t from =
        event[EventKey::flag].SubFormula()[EventKey::from].isHave ? event[EventKey::flag].SubFormula()[EventKey::from].ValueInt() : -1;
    if (BlockObj* block = BlockObj::GetBlock(from)) block->EnvironmentInBlock.OnPlayingDes(flag);
}

void flagwinner(EnvironmentData& flag) {
    // Removes the capture from this client's next event: the player who took the flag was thrown away, or falls.
    flag.addfunc("clear", [](const std::any&) {
        for (const char* name : {"flag", "flagwinner"}) FormulaAdjustment::RemoveKeyFormulaCall.emplace_back(name);
        return std::any();
    });
    // Opening the block sends the flag away through the same entry as a capture, but with no
    // points and never as a win.
    flag.calculate.Environment.OnOpenBlock = [](Core::CoreEnvironment::OpenBlock& e) { CalTake(*e.block, e.formula, false); };
    flag.calculate.Environment.OnCheckIn = CalCheckIn;
    flag.caster.Environment.OnCreating = [](Core::CoreEnvironment::Creating& e) {
        if (e.environmentObj) WinnerObj::Init(*e.environmentObj);
    };
    // The hooks keep a pointer to the row, so the row must stay at its address for as long as they
    // can be called.
    flag.caster.Environment.OnOpenBlock = [row = &flag](Core::CoreEnvironment::OpenBlock& e) {
        if (e.formula[EventKey::flag].isHave) Take(*row, e.formula);
    };
    flag.caster.Environment.OnCheckIn = [row = &flag](Core::CoreEnvironment::CheckIn& e) {
        // The entry is missing if "clear" had it removed: then the flag stays where it is. It also
        // stays if the player is no longer alive. A check-in without a player passes and still
        // removes it.
        if (!e.formula[EventKey::flag].isHave || (e.playing && !e.playing->isAlive())) return;
        if (e.playing) Celebrate(*row, *e.playing, *e.block, e.formula[EventKey::flag].SubFormula()["iswin"].Status);
        Take(*row, e.formula);
    };
}

}  // namespace

void StartFlagWinner() { EnvironmentManager::AddBinder(CallEffect::flagwinner, flagwinner); }
