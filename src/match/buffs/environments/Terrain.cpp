// What gives a block a lasting feature: stones, ramps, refuges, decoys, things to pick up. Nothing here counts turns.
#include <algorithm>

#include "gamedata/match/ActionData.h"
#include "gamedata/reward/GameReward.h"
#include "gamedata/shop/ItemBagData.h"
#include "match/board/BlockManager.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/PlayerBuff.h"
#include "match/buffs/environments/StartEnvironments.h"
#include "match/counted/MatchEvent.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/EventService.h"
#include "match/event/Update.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace EnvironmentManager;
using Environment = Core::CoreEnvironment;

namespace {

using EventService::CreateEvent::EnvironmentsDes;

EnvironmentObj* ObjectOn(const BlockObj& block, const EnvironmentData& row) {
    return block.EnvironmentInBlock.GetParentEnvironmentObj(row);
}

// All who stand there now, even if hooks move some of them.
template <class Do> void ForAllOn(const BlockObj& block, Do act) {
    // The loop runs over a copy, because an act that takes a character off the block would
    // otherwise change the list being walked.
    for (CharacterObj* character : std::vector(block.Characters())) act(*character);
}

// The player isn't checked: a check-in without one removes it as well.
void GoWhenEntered(EnvironmentData& row) {
    row.caster.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) {
        e.formula.AddFormula(EnvironmentsDes(*row, *e.block, nullptr));
    };
}
void GoWhenHit(EnvironmentData& row) {
    row.caster.Environment.OnHit = [row = &row](Environment::Hit& e) { DestoryOnHitAction(*row, e); };
}

void none(EnvironmentData& row) {
    GoWhenOpened(row);
    GoWhenHit(row);
}
// A stone is everything that "none" is, and also gives way to whoever enters.
void stone(EnvironmentData& row) {
    none(row);
    GoWhenEntered(row);
}

// A hole is only seen in solid ground where nothing else stands.
bool IsHoleSeen(const BlockObj& block) {
    const BlockData* ground = block.BlockData();
    const bool isSolid = ground && ground->BlockType != BlockType::Pond && ground->BlockType != BlockType::Quicksand;
    // The list counts this hole itself, so a size of 1 means it is alone; with a stone beside it
    // the size is 2 and the hole isn't seen.
    return isSolid && block.EnvironmentInBlock.GetEnvironmentData().size() < 2;
}

// It replaces the ground, which comes back when this is removed.
void emptyblock(EnvironmentData& row) {
    GoWhenOpened(row);
    row.caster.Environment.OnCreating = [](Environment::Creating& e) {
        if (!e.environmentObj) return;
        // The ground was never hidden in this case, so no OnDes is set to bring it back.
        if (!IsHoleSeen(*e.block)) return e.environmentObj->look->ShowPart("hole", false);
        e.block->onCutGrass(BlockObj::CutType::Cut);
        e.block->look->ShowGround(false);
        // The hook keeps the block and not the object, as it is the block's ground that has to
        // return.
        e.environmentObj->OnDes = [block = e.block] { block->look->ShowGround(true); };
    };
}

void viewonlyme(EnvironmentData& row) {
    GoWhenOpened(row);
    row.caster.Environment.OnCreating = [](Environment::Creating& e) {
        if (e.environmentObj) e.environmentObj->ShowBody(e.environmentObj->isOwner());
    };
}

// ---- the decoy: looks like a player who hides badly

void DestoryDecoy(const EnvironmentData& row, Environment::Hit& e) {
    // A summoning action that hits the block leaves the decoy standing.
    if (e.action && e.action->ActionEffect == ActionEffect::Summon) return;
    EnvironmentObj* decoy = ObjectOn(*e.block, row);
    // This must come before the removal is added below, since OnDes and the muting have to be in
    // place when the object goes. The maker sees an effect where the decoy was; for others it is
    // only muted.
    if (const PlayingData* maker = decoy ? decoy->playerMaker() : nullptr) {
        if (maker->isSelf()) decoy->OnDes = [block = e.block] { MatchView::Get().stage->DrawEffect("Eff_chooseground", *block, 3); };
        else decoy->look->Mute();
    }
    e.block->board.OnHit(e.block, BlockManager::HitType::hit, false);
    e.formula.AddFormula(EnvironmentsDes(row, *e.block, nullptr));
}

void fakehit(EnvironmentData& row) {
    GoWhenOpened(row);
    GoWhenEntered(row);
    // Stones make way for it, before the event that places it is sent.
    row.calculate.Environment.OnCreating = [](Environment::Creating& e) {
        // The stones get a formula of their own, not entries in e.formula, so they are removed by
        // a separate update.
        Service::Formula stones;
        for (const EnvironmentData* there : e.block->EnvironmentInBlock.GetEnvironmentData())
            if (there->CallEffect == CallEffect::stone) stones.AddFormula(EnvironmentsDes(*there, *e.block, nullptr));
        EventRenderManager::Update::Call(stones);
    };
    row.caster.Environment.OnCreating = [](Environment::Creating& e) {
        if (!e.environmentObj) return;
        const PlayingData* maker = e.environmentObj->playerMaker();
        // On a block that hides players the "cg" part would be out of place to others, so there
        // only the maker sees it. Everywhere else it is shown to all.
        e.environmentObj->look->ShowPart("cg", !e.block->BlockStatusData.isHide() || (maker && maker->isSelf()));
    };
    row.caster.Environment.OnHit = [row = &row](Environment::Hit& e) { DestoryDecoy(*row, e); };
}

// ---- the ramp: lifts the player on it, who sees over the grass

void StandAnew(BlockObj& block) {
    // Figures that are walking are left alone: placing them on the block now would cut their walk
    // short.
    ForAllOn(block, [&](CharacterObj& c) {
        if (!c.IsWalking()) c.look->Stand(block);
    });
}
void ViewFromAbove(const PlayingData& player, bool isOn) {
    // The view belongs to the local player, so others on the ramp change nothing on this client.
    if (player.isSelf()) CharacterManager::OnViewBodyUnhideAllPlayer(isOn);
}

void ramp(EnvironmentData& row) {
    GoWhenOpened(row);
    row.caster.Environment.OnCreating = [](Environment::Creating& e) {
        if (!e.environmentObj) return;
        // The carrying part has to be set before the figures are placed again, or they would stand
        // on the ground under the ramp.
        e.environmentObj->look->CarryFigures("ramp");
        StandAnew(*e.block);
        // The steps are undone in the same order. Players still on the block don't check out when
        // the ramp goes, so their view from above is ended here.
        e.environmentObj->OnDes = [ramp = e.environmentObj] {
            ramp->look->CarryFigures({});
            StandAnew(ramp->block);
            ForAllOn(ramp->block, [](CharacterObj& c) { ViewFromAbove(c.player(), false); });
        };
    };
    row.caster.Environment.OnCheckIn = [](Environment::CheckIn& e) {
        if (e.playing) ViewFromAbove(*e.playing, true);
    };
    row.caster.Environment.OnCheckOut = [](Environment::CheckOut& e) { ViewFromAbove(*e.playing, false); };
}

// ---- the refuge: players inside it have its buff

void TakeBuff(const EnvironmentData& row, PlayingData& player) {
    // Does nothing if the row names no buff or the player has no list of buffs.
    if (const BuffData* buff = BuffOf(row); buff && player.buffs()) player.buffs()->DesBuff(*buff);
}

// The refuge's object may be gone already. The character must be freed from it all the same.
void StepOut(EnvironmentObj* refuge, CharacterObj& character) {
    character.OnPushToObject(false);
    if (refuge) refuge->look->StepIn(character.player(), false);
}

void refuge(EnvironmentData& row) {
    row.caster.Environment.OnCreating = [](Environment::Creating& e) {
        if (!e.environmentObj) return;
        // This frees the figures and then refreshes the block, so their status is worked out
        // without the refuge. It doesn't take the buff: the hooks that remove the refuge do that
        // themselves.
        e.environmentObj->OnDes = [block = e.block] {
            ForAllOn(*block, [](CharacterObj& c) { c.OnPushToObject(false); });
            block->OnUpdate();
            block->OnUpdateCharactersStatus();
        };
    };
    row.caster.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) {
        CharacterObj* character = e.playing ? e.playing->character() : nullptr;
        if (!character || character->block() != e.block) return;  // a trap held the player up here, who has moved on since
        // The buff has no maker, and is given even if the refuge's object isn't there to show the
        // player stepping in.
        if (BuffData* buff = BuffOf(*row)) e.playing->buffs()->AddBuff(*buff, nullptr);
        if (EnvironmentObj* refuge = ObjectOn(*e.block, *row)) {
            character->OnPushToObject(true);
            refuge->look->StepIn(*e.playing, true);
        }
        // This counts for the local player only, and only in a refuge that hides.
        if (e.playing->isSelf() && row->isHaveBlockEffect(BlockEffect::hide)) MatchEvent::Save("hiderefuge");
    };
    row.caster.Environment.OnCheckOut = [row = &row](Environment::CheckOut& e) {
        TakeBuff(*row, *e.playing);
        if (e.playing->character()) StepOut(ObjectOn(*e.block, *row), *e.playing->character());
    };
    // Players inside don't walk out when the block opens, so no check-out takes their buff; it is
    // taken here.
    row.caster.Environment.OnOpenBlock = [row = &row](Environment::OpenBlock& e) {
        e.formula.AddFormula(EnvironmentsDes(*row, *e.block, nullptr));
        ForAllOn(*e.block, [&](CharacterObj& c) { TakeBuff(*row, c.player()); });
    };
    row.caster.Environment.OnHit = [row = &row](Environment::Hit& e) {
        // The buff goes only if the blow really removes the refuge. After a blow that it
        // withstands the players inside stay protected.
        if (DestoryOnHitAction(*row, e)) ForAllOn(*e.block, [&](CharacterObj& c) { TakeBuff(*row, c.player()); });
    };
}

// ---- things to pick up: they go to the player who enters the block or strikes it

// The last of its keys that names a reward counts.
std::optional<GameReward::RewardData> RewardOf(const EnvironmentData& row) {
    using enum GameResource::ResourceType;
    // Each match replaces the one before: 5 coins and 2 gems give 2 gems, and a known item
    // replaces both. Amounts of 0 or less don't count, and a row that names nothing gives no
    // reward.
    std::optional<GameReward::RewardData> reward;
    for (const auto& [key, type] : {std::pair("coin", Coin), std::pair("gem", Gem), std::pair("jigsaw", Jigsaw)})
        if (const std::int32_t amount = row.Formula()[key].ValueInt(); amount > 0) reward.emplace(type, amount);
    if (const ItemBag::ItemBagData* item = ItemBag::ItemBagData::GetItemBagData(row.Formula()["itembag"].Text)) reward.emplace(*item, 1);
    return reward;
}

void PickUp(const EnvironmentData& row, const PlayingData* player) {
    // Only the client of the player who picks it up records the reward. No player means no reward.
    if (const auto reward = player && player->isSelf() ? RewardOf(row) : std::nullopt) MatchEvent::AddSpecialItem(*reward);
}

void keepreward(EnvironmentData& row) {
    GoWhenOpened(row);
    // It leaves the block whoever enters, even if the row names no reward.
    row.caster.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) {
        PickUp(*row, e.playing);
        e.formula.AddFormula(EnvironmentsDes(*row, *e.block, nullptr));
    };
    row.caster.Environment.OnHit = [row = &row](Environment::Hit& e) {
        // A blow that doesn't remove it earns nothing, so the same thing can't be collected twice
        // by striking it again.
        if (DestoryOnHitAction(*row, e)) PickUp(*row, e.playing);
    };
}

}  // namespace

void StartTerrain() {
    AddBinder(CallEffect::none, none);
    AddBinder(CallEffect::stone, stone);
    AddBinder(CallEffect::emptyblock, emptyblock);
    AddBinder(CallEffect::viewonlyme, viewonlyme);
    AddBinder(CallEffect::fakehit, fakehit);
    AddBinder(CallEffect::ramp, ramp);
    AddBinder(CallEffect::refuge, refuge);
    AddBinder(CallEffect::keepreward, keepreward);
}
