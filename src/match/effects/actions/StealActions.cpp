// Actions that take hearts, a buff or a card from the players they hit, or make them share a wound.
#include <algorithm>

#include "match/effects/ActionDataManager.h"
#include "match/effects/ArenaReward.h"
#include "match/effects/actions/CurseOrb.h"
#include "match/effects/actions/StartActions.h"
#include "engine/Random.h"
#include "gamedata/match/PlayModeData.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/event/EventKey.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// ---- hearts

void lifesteal(ActionData& a) {
    CurseOrb::ShowFor(a);
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // The shield is read before AddHit, so the answer describes the player as he was before
        // this hit.
        const bool isShielded = e.hit->isInvulnerable() || !e.hit->display()->HeroIsCan(PlayerDisplayObj::IsCan::isCanHpDispose);
        // AddHit stands first in the condition: the hit is recorded for a shielded player too, and
        // only the heal is left out. The thief gains row->Value, not what the victim really lost.
        if (AddHit(*row, e) && !isShielded) e.formula.AddFormula(EventService::CreateEvent::Heal(*e.sender, row->Value));
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // One hit record in the event is enough for the effect on the thief, a second later. This
        // timer doesn't hold the moment open; ShowAction below does.
        if (e.formula[EventKey::Header::hit].isHave)
            After(1, [row, thief = engine::Ref(e.playing)] {
                // The thief may have left the match or the board during that second.
                if (thief && thief->block()) MatchView::Get().stage->DrawEffect(row->Model + "/heal", *thief->block(), 5);
            });
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target}, e.Hold());
    };
}

// ---- a buff

std::vector<BuffData*> Stealable(const PlayingData& player) {
    // The buffs are stored by name. Names without BuffData are skipped, and of the rest only those
    // that are both positive and normal are kept.
    std::vector<BuffData*> good;
    for (const auto& entry : player.stateData->Buffs.Formula().GetFormulaDatas())
        if (BuffData* buff = BuffData::GetBuffDataData(entry->Name);
            buff && buff->Addition == Addition::Positive && buff->BuffType == BuffType::Normal)
            good.push_back(buff);
    return good;
}

// Each hit names the buff that it takes.
void PlayBuffSteal(const ActionData& row, Core::CoreAction::Hit& e) {
    // The buff was drawn while calculating and travels as an argument of the hit record. A hit
    // without that record or without a known buff stops below.
    const BuffData* stolen = e.hitFD ? BuffData::GetBuffDataData(e.hitFD->GetArg("buffsteal").String()) : nullptr;
    if (!stolen || !e.hit->buffs()) return;
    // Only the pictures need both blocks; the buff changes hands without them too.
    if (e.hit->block() && e.sender->block()) {
        MatchView::Get().stage->DrawEffect(row.Model + "/stealhit", *e.hit->block(), 5);
        MatchView::Get().stage->Carry(row.Model + "/stealmissile", stolen->BuffIcon(), *e.hit->block(), *e.sender->block());
    }
    // The victim's buff is removed directly, whereas the thief's new one goes into the event as a
    // record.
    e.hit->buffs()->DesBuff(*stolen);
    e.formula.AddFormula(EventService::CreateEvent::AddBuff(e.sender, *e.sender, *stolen));
}

void buffsteal(ActionData& a) {
    CurseOrb::ShowFor(a);
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        if (!EventService::isCanAction(e.sender, *e.hit, row)) return;
        // If no buff is drawn, no hit is recorded either, so PlayBuffSteal has nothing to take
        // from this player.
        if (const BuffData* stolen = engine::AnyOf(Stealable(*e.hit)))
            e.formula.AddFormula(EventService::CreateEvent::Hit(e.sender, *e.hit, *row))->AddArg("buffsteal", stolen->ID);
    };
    // Called before OnHit is bound, so that the hook below is the one that stays.
    ShowAtTarget(a);
    a.caster.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) { PlayBuffSteal(*row, e); };
}

// ---- the player with the doll shares the next wound with the player whom it looks like

void voodoo(ActionData& a) {
    CurseOrb::ShowFor(a);
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // The passive doesn't change the buff itself but picks another one, from the row's
        // advancebuffID entry.
        const bool isLong = PassiveManager::isHave(PassiveAbility::VoodooDuration, *e.sender);
        // The roles are turned round here: the player who is hit is passed as the maker, and the
        // sender receives the buff. That ties the holder of the doll to the one it looks like. No
        // hit is recorded.
        if (EventService::isCanAction(e.sender, *e.hit, row))
            GiveBuff(e.formula, e.hit, *e.sender, BuffOf(*row, isLong ? "advancebuffID" : "buffID"));
    };
    ShowAtTarget(a);
}

// ---- a card

// What is always at hand can't be taken.
std::vector<std::string> Cards(const PlayingData& player) {
    // bag is a copy, so the player's own list stays whole. Each idle item takes out one entry with
    // its ID: from A, A, B with A idle once, A and B remain, and the second A can be stolen.
    std::vector<std::string> bag = player.stateData->ActionItems.List();
    for (const ActionData* idle : PlayModeData::CurrentPlayModeData()->IdleItems())
        if (const auto own = std::ranges::find(bag, idle->ID); own != bag.end()) bag.erase(own);
    return bag;
}

// A bot's cards are not known: it loses one that could be found.
std::string PickCard(const PlayingData& player) {
    // An empty result means that there is nothing to take; thieve then writes no card for this
    // player.
    if (player.isBot()) {
        const ArenaReward::Drops any = ArenaReward::RandomItems(1);
        return any.empty() ? std::string() : any.front().action->ID;
    }
    return engine::AnyOf(Cards(player));
}

// The thief's client takes the card, the victim's gives it up.
void PlayTheft(Core::CoreAction::Hit& e) {
    // hitsteal holds the stolen cards by the victim's seat: the card of the player on seat 2 is
    // the text of the entry "2".
    const Service::Formula stolen = e.formula["hitsteal"].SubFormula();
    const Service::Formula::Entry card = stolen.GetFormula(std::to_string(e.hit->userSeat()));
    ActionData* action = ActionData::GetActionData(card->Text);
    // A victim who had no card to lose has no action here. The mark is set on the event's own
    // record, so it is seen again at a second hit.
    if (!action || card->isHaveArg("render")) return;
    card->AddArg("render", true);  // a player who is hit twice loses one card
    // On the client of an onlooker neither condition holds, and only the mark is set.
    if (e.sender->isSelf()) ArenaReward::Keep({{.itemType = ItemDrop::ItemData::ItemType::action, .action = action}}, e.hit->block());
    if (e.hit->isSelf()) MatchView::Get().console->LoseItem(*action);
}

void thieve(ActionData& a) {
    a.calculate.Action.OnHit = [](Core::CoreAction::Hit& e) {
        // The hit is recorded whether or not a card is found. Its value is 0, where other actions
        // pass row.Value.
        e.formula.AddFormula(EventService::CreateEvent::Hit(e.sender, *e.hit, "", 0));
        // The first hit creates the list and the later ones add to it, so one event carries one
        // list for all victims.
        if (!e.formula["hitsteal"].isHave) e.formula.AddFormula("hitsteal", Service::Formula());
        if (const std::string card = PickCard(*e.hit); !card.empty())
            e.formula["hitsteal"].SubFormula().AddFormula(std::to_string(e.hit->userSeat()), card);
    };
    // As in buffsteal, this comes before OnHit is bound, so PlayTheft stays in place.
    ShowAtTarget(a);
    a.caster.Action.OnHit = PlayTheft;
}

}  // namespace

void StartStealActions() {
    AddBinder(ActionEffect::LifeSteal, lifesteal);
    AddBinder(ActionEffect::BuffSteal, buffsteal);
    AddBinder(ActionEffect::VoodooDoll, voodoo);
    AddBinder(ActionEffect::Thieve, thieve);
}
