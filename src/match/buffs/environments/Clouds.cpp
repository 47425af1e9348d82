// Smoke, acid and light. Players in a cloud have its buff; a light dazzles when it burns out.
#include <algorithm>

#include "match/board/BlockAreaSystem.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/PlayerBuff.h"
#include "match/buffs/environments/StartEnvironments.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"

using namespace EnvironmentManager;

namespace {

// Nobody is named as the maker, so PlayerBuff::Maker gives null for buffs that come from a cloud
// this way.
void Give(const EnvironmentData& ev, PlayingData* player) {
    if (BuffData* buff = BuffOf(ev); buff && player && player->buffs()) player->buffs()->AddBuff(*buff, nullptr);
}
void Take(const EnvironmentData& ev, PlayingData* player) {
    if (const BuffData* buff = BuffOf(ev); buff && player && player->buffs()) player->buffs()->DesBuff(*buff);
}

// The buff of smoke ends when the player leaves it. In other clouds, buffs that last for some turns stay with the player.
bool IsLeftBehind(const EnvironmentData& ev) {
    const BuffData* buff = BuffOf(ev);
    // A buff with a duration of 1 goes with the cloud, one of 2 or more stays and runs out by
    // itself. Without a buff the answer doesn't matter, as Take then does nothing.
    return ev.CallEffect == CallEffect::smoke || !buff || buff->Formula()["duration"].ValueInt() < 2;
}

void Clear(const EnvironmentData& ev, BlockObj& block) {
    if (IsLeftBehind(ev))
        for (PlayingData* player : BlockAreaSystem::PlayersOn({&block})) Take(ev, player);
    block.OnUpdateCharactersStatus();  // a player's buff may have ended before
}

void Spread(EnvironmentData& ev, BlockObj& block) {
    const bool isSmoke = ev.CallEffect == CallEffect::smoke;
    // Smoke can't stay on a pond. It is removed before it gets a duration or gives anybody its
    // buff.
    if (isSmoke && block.BlockStatusData.isType(BlockType::Pond)) return block.EnvironmentInBlock.OnPlayingDes(ev);
    InitTimeOut(ev, block);
    if (isSmoke) block.look->RedAlert({}, 2.5f);
    // Players who already stand here don't check in, so they get the buff now.
    for (PlayingData* player : BlockAreaSystem::PlayersOn({&block})) Give(ev, player);
}

// The two helpers must come first, because the handlers below build on what is bound or replace
// it. OnCreating and OnEndturn are replaced, which is why this code calls InitTimeOut and TimeOut
// itself.
void cloud(EnvironmentData& ev) {
    GoWhenOpened(ev);
    LastTurns(ev);
    ev.caster.Environment.OnCreating = [row = &ev](Core::CoreEnvironment::Creating& e) { Spread(*row, *e.block); };
    ev.caster.Environment.OnCheckIn = [row = &ev](Core::CoreEnvironment::CheckIn& e) { Give(*row, e.playing); };
    ev.caster.Environment.OnCheckOut = [row = &ev](Core::CoreEnvironment::CheckOut& e) {
        if (IsLeftBehind(*row)) Take(*row, e.playing);
    };
    // go holds a copy of the handler bound so far, taken before the assignment overwrites it. It
    // runs first, and the players lose the buff afterwards.
    ev.caster.Environment.OnOpenBlock = [row = &ev, go = ev.caster.Environment.OnOpenBlock](Core::CoreEnvironment::OpenBlock& e) {
        go(e);
        Clear(*row, *e.block);
    };
    ev.caster.Environment.OnEndturn = [row = &ev](Core::CoreEnvironment::Endturn& e) {
        // The block is captured as a pointer of its own, so the callback doesn't depend on the
        // event object.
        TimeOut(Core::Call::caster, *row, *e.block, e.formula, [row, block = e.block] {
            block->EnvironmentInBlock.OnPlayingDes(*row);
            Clear(*row, *block);
        });
    };
}

// The nearer its end, the brighter it is.
void Shine(const EnvironmentData& ev, const BlockObj& block) {
    const EnvironmentObj* light = block.EnvironmentInBlock.GetParentEnvironmentObj(ev);
    const std::int32_t left = block.EnvironmentInBlock.GetEnvironmentPlayingData(ev)->GetArg(EventKey::duration).Int();
    // With 3 or more turns left the strength is 1, with 2 it is 2, and with 1 or less it is 3. Of
    // the three level parts, the one with that number is shown and the others are hidden.
    const std::int32_t strength = 4 - std::clamp(left, 1, 3);
    for (std::int32_t level = 1; light && level <= 3; ++level) light->look->ShowPart("level" + std::to_string(level), level == strength);
}

// It blinds the teams that did not end the turn, no matter who placed it.
void blindinglight(EnvironmentData& ev) {
    GoWhenOpened(ev);
    LastTurns(ev);
    // Unlike in cloud, the earlier handler is kept and called first: Shine reads the duration,
    // which must be in the entry by then.
    ev.caster.Environment.OnCreating = [row = &ev, begin = ev.caster.Environment.OnCreating](Core::CoreEnvironment::Creating& e) {
        begin(e);
        Shine(*row, *e.block);
    };
    // Counts first, so that the brightness fits the turns that are left now.
    ev.caster.Environment.OnEndturn = [row = &ev, count = ev.caster.Environment.OnEndturn](Core::CoreEnvironment::Endturn& e) {
        count(e);
        Shine(*row, *e.block);
    };
    // The blinding goes into the formula as events, with the player who ended the turn as the
    // maker; that player's team is left out.
    ev.calculate.Environment.OnEndturn = [row = &ev](Core::CoreEnvironment::Endturn& e) {
        TimeOut(Core::Call::calculate, *row, *e.block, e.formula, [&] {
            const BuffData* buff = BuffOf(*row);
            for (PlayingData* near : BlockAreaSystem::PlayersOn(BlockAreaSystem::Around(*e.block, -1, 1)))
                if (buff && !near->isTeamOf(*e.playing)) e.formula.AddFormula(EventService::CreateEvent::AddBuff(e.playing, *near, *buff));
        });
    };
}

}  // namespace

// Smoke shares its rules with the other clouds; where it differs, the functions above check
// CallEffect.
void StartClouds() {
    AddBinder(CallEffect::smoke, cloud);
    AddBinder(CallEffect::checkinbuff, cloud);
    AddBinder(CallEffect::blindinglight, blindinglight);
}
