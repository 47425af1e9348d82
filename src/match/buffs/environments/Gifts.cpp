// What falls from the sky and is collected: the box of an air drop, and flowers that heal or give energy.
#include "gamedata/match/ActionData.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/environments/StartEnvironments.h"
#include "match/counted/RampageManager.h"
#include "match/effects/ArenaReward.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace EnvironmentManager;
using Environment = Core::CoreEnvironment;
using EventService::CreateEvent::EnvironmentsDes;

namespace {

void Show(std::string_view effect, BlockObj& block) { MatchView::Get().stage->DrawEffect(effect, block, 3); }

// The first player takes all. Only that player's client knows what was in it.
void OpenAirDrop(const EnvironmentData& row, PlayingData& opener, BlockObj& block, Service::Formula event) {
    // The removal is added before the check for the local player, so the box goes on every client
    // that runs this, not just the opener's.
    event.AddFormula(EnvironmentsDes(row, block, nullptr));
    Show("Eff_chooseground", block);
    Show("Eff_blockrewardbonus", block);
    if (!opener.isSelf()) return;
    RampageManager::SaveRampage(RampageType::Airdrop, opener, opener.block(), nullptr);
    ArenaReward::Keep(ArenaReward::AirDrop(row), &block);
}

void airdrop(EnvironmentData& row) {
    EnvironmentManager::GoWhenOpened(row);
    // There are two ways to open it: entering the block, or striking it with an action that has
    // "hitstone" set. Either way a player is needed, and other blows leave the box as it is.
    row.caster.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) {
        if (e.playing) OpenAirDrop(*row, *e.playing, *e.block, e.formula);
    };
    row.caster.Environment.OnHit = [row = &row](Environment::Hit& e) {
        if (e.playing && e.action && e.action->Formula["hitstone"].Status) OpenAirDrop(*row, *e.playing, *e.block, e.formula);
    };
}

ArenaReward::Drops EnergyOf(const EnvironmentData& row) {
    // Each point of energy is a drop of its own: a "value" of 3 gives three equal entries. A
    // negative value is raised to 0 first, as the cast to an unsigned size would turn it into a
    // huge count.
    const ItemDrop::ItemData one{.itemType = ItemDrop::ItemData::ItemType::energy,
                                 .property = {{row.Icon(), row.Name(), row.Description()}}};
    return ArenaReward::Drops(std::size_t(std::max(row.Formula()["value"].ValueInt(), 0)), one);
}

void Take(const EnvironmentData& row, PlayingData& player, BlockObj& block) {
    const bool isHealing = row.Formula()["gift"].Text == "heal";
    // Healing concerns others too, so whoever may see this player's effects sees it. Energy is
    // shown only to the player who gets it.
    if (isHealing ? player.isShowEffect() : player.isSelf()) {
        Show("Eff_sun_flower", block);
        MatchView::Get().stage->PlaySound("sfx_heal");
    }
    // From here on it is bookkeeping for the local player. Healing isn't kept here, because the
    // calculate hook has already put it into the event.
    if (!player.isSelf()) return;
    if (!isHealing) ArenaReward::Keep(EnergyOf(row), &block);
    RampageManager::SaveRampage(RampageType::Collector, player, &block, nullptr);
}

void gift(EnvironmentData& row) {
    const bool isHealing = row.Formula()["gift"].Text == "heal";
    // Only healing is decided in the calculate phase. A flower with energy adds nothing there and
    // pays out in Take.
    if (isHealing)
        row.calculate.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) {
            if (e.playing) e.formula.AddFormula(EventService::CreateEvent::Heal(*e.playing, row->Formula()["value"].ValueInt()));
        };
    row.caster.Environment.OnCreating = [](Environment::Creating& e) { Show("Eff_light", *e.block); };
    row.caster.Environment.OnHit = [row = &row](Environment::Hit& e) { DestoryOnHitAction(*row, e); };
    EnvironmentManager::GoWhenOpened(row);
    // The flower goes even when the check-in has no player; then nobody collects it.
    row.caster.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) {
        e.formula.AddFormula(EnvironmentsDes(*row, *e.block, nullptr));
        if (e.playing) Take(*row, *e.playing, *e.block);
    };
}

}  // namespace

void StartGifts() {
    AddBinder(CallEffect::airdrop, airdrop);
    AddBinder(CallEffect::gift, gift);
}
