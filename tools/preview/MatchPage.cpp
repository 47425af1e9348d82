/*
 * Opens a complete offline match on the real board and changes it while it runs. OpenOwnMatch
 * clears the shared state of an earlier match, then builds the hero, the ticket, the players and
 * the map, and opens the arena last. The cards and the announced event have to wait for the first
 * turn, so they are added by a hook. OpenPlayedMatch does the same with a console that acts for
 * the local player. LetFall, Put and PutRunes work on the current match and return false when the
 * player, block or object they need is not there.
 */
#include "preview/MatchPage.h"

#include <algorithm>

#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/ArenaReward.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/Timmer.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "screens/hud/SamplePlayers.h"
#include "gamedata/shop/ItemBagData.h"
#include "screens/hud/points/RampageCounter.h"
#include "match/ArenaManager.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/counted/RuneManager.h"
#include "match/activity/GameActivityManager.h"
#include "match/activity/GameActivityTurns.h"
#include "match/player/PlayingData.h"
#include "match/player/PlayingModel.h"
#include "match/room/RoomKey.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"
#include "preview/HeroPage.h"

namespace preview {
namespace {

// Plays for the local player: walks somewhere and digs a neighbouring block.
struct Stroller : BattleConsole {
    // The closure holds only the step and not this console, which may be replaced before the timer
    // fires.
    void ActionBase(TurnState step) override {
        Service::Timmer::Wait(1.5f, [step] {  // shows the possible choices until then
            TurnBaseManager* turn = TurnBaseManager::Get();
            // In the meantime the match may have closed, or the step or the turn may have passed;
            // the move is then dropped.
            if (!turn || turn->ThisTurnState() != step || !PlayingData::player->isMyTurn()) return;
            BlockManager& board = *BlockAreaSystem::Board();
            // Gives null for an empty list, which the callers test. The upper bound of RandomWhole
            // has to be exclusive here: three blocks allow the indices 0 to 2.
            const auto any = [](const Blocks& blocks) {
                return blocks.empty() ? nullptr : blocks[std::size_t(engine::RandomWhole(0, std::int32_t(blocks.size())))];
            };
            if (step == TurnState::Walk)
                if (BlockObj* to = any(board.CanMove())) board.FinishWalk(to, *PlayingData::player, WalkType::normal);
            ActionData* dig = ActionData::GetActionData("act_5");
            // A walk ends here too; only the action step goes on to dig.
            if (step != TurnState::TakeAction || !dig) return;
            // CanUse takes no action as an argument, so the board has to be told about the dig
            // before it is asked for blocks.
            board.StartTakeAction(*PlayingData::player, *dig);
            if (BlockObj* to = any(board.CanUse())) board.TakeActionCheckAround(*PlayingData::player, *dig, *to);
        });
    }
};

// Fills the bag for the picture: with the requested card, and some more.
void FillHand(std::int32_t energy, const std::string& card) {
    // The requested card goes in first. The text may also be empty or name a hero or an event;
    // without an action of that ID it is skipped.
    BattleConsole& console = *MatchView::Get().console;
    for (const std::string& id : std::vector<std::string>{card, "act_1", "act_0", "act_8", "act_9", "act_10", "act_24"})
        if (ActionData* action = ActionData::GetActionData(id))
            console.KeepItem({.itemType = ItemDrop::ItemData::ItemType::action, .action = action}, nullptr);
    console.Keep("energy", energy, nullptr, [] {});
}

// Needs at least three ready players, because the buffs are dealt to the first three in turn: 15
// buffs make five for each.
void Crowd() {
    BattleConsole& console = *MatchView::Get().console;
    std::int32_t cards = 0, buffs = 0;
    // The counter stands last in the condition, so actions without an icon and idle ones do not
    // use up the 20 places.
    for (ActionData* action : ActionData::ActionDatas.All())
        if (action->ActionIcon() && !action->isIdle() && cards++ < 20)
            console.KeepItem({.itemType = ItemDrop::ItemData::ItemType::action, .action = action}, nullptr);
    for (BuffData* buff : BuffData::BuffDatas.All())
        if (buff->DisplayBuff && !buff->IsAffect(Affect::silent) && !buff->IsAffect(Affect::skipAction) && buffs < 15)
            PlayingData::Ready()[std::size_t(buffs++ % 3)]->buffs()->AddBuff(*buff, nullptr);
    console.Keep("energy", 7, nullptr, [] {});
    PlayingData::player->stateData->RampagePoint.Set(12345);
    // The points were set directly, so the counter on the screen is told to read them again.
    if (RampageCounter::Instant) RampageCounter::Instant->Refresh();
}

// Announces this event at the beginning of the match, and makes it the only one that can follow.
void Announce(const std::string& activityID) {
    // OpenOwnMatch passes its hero or action here as well; a text that is no event's ID leaves the
    // usual events as they are.
    GameActivityData* activity = GameActivityData::GetActionData(activityID);
    if (!activity) return;
    GameActivityTurns::Init({activity});
    GameActivityManager::Tools::Set(*activity, 0);
    GameActivityTurns::OnTurn(0);
}

// The first match in the order of the catalogue wins, either by the hero's own ID or by the action
// of one of its abilities. Any other text, such as an event's ID, gives the default hero.
const Character::CharacterData& HeroWith(const std::string& heroOrAction) {
    for (const auto* hero : Character::CharacterData::CharacterDatas.All()) {
        if (hero->ID == heroOrAction) return *hero;
        // An ability may have no ActionID, so without the test for empty text a call without a
        // wish would pick the first hero with such an ability.
        for (const AbilityData* ability : hero->AbilityDatas())
            if (!heroOrAction.empty() && ability->ActionID == heroOrAction) return *hero;
    }
    return *Character::CharacterData::GetDefaultCharacter();
}

}  // namespace

void OpenOwnMatch(const std::string& map, std::int32_t players, const std::string& heroOrAction, std::string_view mode, bool isCrowded) {
    OpenCatalogue();
    // A fixed seed lets the random choices start from the same point in each match.
    engine::SeedRandom(7);
    // Players and rooms are kept in static state, so those of an earlier match have to go before
    // new ones are made.
    PlayingData::OnClearAll();
    RoomKey::ForgetAll();
    GameSetting::setting().isGameOffline = true;
    Manager::Init(engine::CreateNode("match")->Add<Manager>());

    PlayModeData::SetupCurrentPlayModeData(PlayModeData::GetPlayModeData(mode));
    const Character::CharacterData& row = HeroWith(heroOrAction);
    auto hero = PlayingCompact::UserCharacter::FromCatalogue(row);
    // Adds the requested ability only if the hero does not use it already; otherwise it would be
    // listed twice.
    for (const AbilityData* ability : row.AbilityDatas())  // the third button is for an ability of the player's choice
        if (!ability->ActionID.empty() && ability->ActionID == heroOrAction && std::ranges::count(hero.AbilityUsing, ability->ID) == 0)
            hero.AbilityUsing.push_back(ability->ID);
    const auto ticket = PlayingCompact::Init({.UserID = "me", .NickName = "Mochi"}, hero, mode, JoinType::offline,
                                             RoomPermission::Private, "", LaunchMode::LaunchType::PRACTICE);
    ticket->m_mapDisplay = MapDisplayData::GetMapDisplayData(map);
    PlayingModel::PlayerOffline(players, *ticket);
    if (isCrowded) NameAtLength();
    PlayingRoom::RoomMap::SetupMap(map, 0, 0);
    // Registered before OpenArena, so that the first turn cannot begin without it. The closure
    // copies its values, because it runs after this function has returned.
    TurnBaseManager::customEvent.StartFirstTurn.Add(
        "fill-hand", true, [heroOrAction, isCrowded] {
            // Any request, even for a hero or an event, gives 12 energy; without one it is 7.
            isCrowded ? Crowd() : FillHand(heroOrAction.empty() ? 7 : 12, heroOrAction);
            Announce(heroOrAction);
        });
    ArenaManager::OpenArena(ticket);
}

void OpenPlayedMatch(const std::string& map, std::int32_t players) {
    // The console has to be there before the arena opens, so that it receives the first step as
    // well.
    MatchView::Get().console = std::make_unique<Stroller>();
    OpenOwnMatch(map, players);
}

// An unused seat, or a player without a figure on the board, gives false. The fall is started on
// the figure itself, without a hit before it.
bool LetFall(std::int32_t seat) {
    PlayingData* player = PlayingData::OfSeat(seat);
    if (!player || !player->display()) return false;
    player->display()->OnDead(nullptr);
    return true;
}

// The objects are laid in the name of seat 1. The player's own block is left out, and the answer
// is true even if no block around it is free.
bool Put(const std::string& environmentID) {
    EnvironmentData* thing = EnvironmentData::GetEnvironmentData(environmentID);
    const BlockObj* here = PlayingData::player ? PlayingData::player->block() : nullptr;
    if (!thing || !here) return false;
    for (BlockObj* block : BlockAreaSystem::Filter_CanMove(BlockAreaSystem::Around(*here, 0, 1)))
        if (block != here) block->EnvironmentInBlock.OnPlayingAdd(*thing, PlayingData::OfSeat(1), nullptr);
    return true;
}

bool PutRunes() {
    const BlockObj* here = PlayingData::player ? PlayingData::player->block() : nullptr;
    if (!here) return false;
    using RuneManager::RuneType;
    // Taken from the back, one for each free block: with three free blocks there are a bag, an
    // energy and an item rune, but no rampage rune.
    std::vector kinds{RuneType::Rampage, RuneType::Item, RuneType::Energy, RuneType::Bag};
    for (BlockObj* block : BlockAreaSystem::Filter_CanMove(BlockAreaSystem::Around(*here, 0, 1))) {
        if (kinds.empty()) break;
        if (block == here) continue;
        // One description serves all four kinds, so pocket, card and amount are filled in whatever
        // the kind is.
        RuneManager::OnCreatedRune({.runeType = kinds.back(),
                                    .block = block,
                                    .Pocket = ItemBag::ItemBagData::GetItemBagData("pocket_surprise"),
                                    .actionData = ActionData::GetActionData("act_1"),
                                    .Amount = 30});
        kinds.pop_back();
    }
    return true;
}

}  // namespace preview
