// Buffs that change what abilities may do, and one that lets a hunter see the prey.
#include "gamedata/match/ActionData.h"
#include "match/buffs/BuffManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/buffs/kinds/StartBuffs.h"
#include "match/effects/ActionDataManager.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace BuffManager;
using Buff = Core::CoreBuff;

namespace {

// Takes back the view that hunt added under the same buff ID, then lets the character work out its
// visibility anew. The order matters, since OnHide has to see the changed state.
void LoseSight(const BuffData& b, const PlayingData& player) {
    if (!player.character()) return;
    player.character()->DesHideView(b.ID);
    player.character()->OnHide();
}

// Only the player who gave the mark sees its holder through the grass.
void hunt(BuffData& b) {
    b.caster.Buff.OnCreating = [row = &b](Buff::Creating& e) {
        const PlayingData* hunter = e.playing->buffs()->Maker(*row);
        // This runs on all clients, but goes on only where the hunter is the local player.
        // Elsewhere the holder stays as hidden as before.
        if (!hunter || !hunter->isSelf() || !e.playing->character()) return;
        e.playing->character()->AddHideView(row->ID);
        e.playing->character()->OnHide();
    };
    b.caster.Buff.OnDes = [row = &b](Buff::Des& e) {
        // The removal of another buff can be reported here as well; without this test it would end
        // the hunter's sight too early.
        if (e.buffData == row) LoseSight(*row, *e.playing);
    };
    StandardExpiry(b);
}

// Refreshes the console a quarter of a second later and calls done only after that. Callers pass
// the callback from Hold(), so done has to be called on every path.
void RefreshAbilities(const Core::CoreCenterData::callback& done) {
    ActionDataManager::After(0.25f, [done] {
        MatchView::Get().console->Refresh();
        done();
    });
}

// When it ends, its companion buff ends, too.
void overload(BuffData& b) {
    b.caster.Buff.OnCreating = [](Buff::Creating& e) { RefreshAbilities(e.Hold()); };
    b.caster.Buff.OnEndturn = [row = &b](Buff::Endturn& e) {
        if (!e.playing->buffs()->isTimeOut(*row)) return;
        // The companion goes first, while this buff is still held. An ID that names no buff is
        // skipped, and this buff ends all the same.
        if (const BuffData* companion = BuffData::GetBuffDataData(row->Formula()["buffID"].Text)) e.playing->buffs()->DesBuff(*companion);
        e.playing->buffs()->DesBuff(*row);
        RefreshAbilities(e.Hold());
    };
}

void freeabilityid(BuffData& b) {
    b.caster.Buff.OnCreating = [row = &b](Buff::Creating& e) {
        // Written to the held copy and not to the row, because the row is shared by all holders of
        // this buff.
        if (PlayerBuff::Held* held = e.playing->buffs()->Find(row->ID))
            held->values.AddOrUpdateFormula("FreeAbilityID", row->Formula()["FreeAbilityID"].Text);
    };
    // Without a positive duration no expiry is attached, and nothing here ends the buff.
    if (b.Formula()["duration"].ValueInt() > 0) StandardExpiry(b);
}

void beetleforce(BuffData& b) {
    b.caster.Buff.OnAction = [row = &b](Buff::Action& e) {
        // Only an action flagged with activeforce uses the buff up; other actions, or none, leave
        // it in place.
        if (e.action && e.action->Formula["activeforce"].Status) e.playing->buffs()->DesBuff(*row);
    };
}

}  // namespace

void StartAbilityBuffs() {
    AddBinder(BuffEffect::hunt, hunt);
    AddBinder(BuffEffect::overload, overload);
    AddBinder(BuffEffect::freeabilityid, freeabilityid);
    AddBinder(BuffEffect::beetleforce, beetleforce);
}
