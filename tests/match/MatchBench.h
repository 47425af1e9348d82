// A match without a window, on the content that was built, with its clock turned by hand.
//
//     MatchBench match;                              // tables, registry and maps are there
//     match.Open("mode_ffa", 4);                     // this player and three bots
//     match.PlayToEnd();
//     EXPECT_EQ(match.winner, 2);
//
// A pilot takes the place of the console and answers as a person would.
#pragma once
#include <gmock/gmock.h>

#include <optional>

#ifndef PROJECT_FOLDER
#include "ProjectPaths.h"
#endif
#include "engine/Bench.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/files/Assets.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/StartGameData.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/store/Store.h"
#include "match/ArenaManager.h"
#include "match/StartMatch.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/ActionDataManager.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingModel.h"
#include "match/room/RoomKey.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

// Plays the local player: walks somewhere, uses a card, digs nearby or rests.
class Pilot : public BattleConsole {
public:
    static inline bool isShowingOff = false;  // uses the hero's own actions whenever they have a target

    // Starts from the player's own flag instead of plain false, so a turn in which an action was
    // already taken gets no second one.
    void StartTurn() override { isUsedAction = PlayingData::player->stateData->isTakeAction.Flag(); }
    void ActionBase(TurnState step) override {
        // The step may have changed by the time posted work runs, so Walk and Act both check turn,
        // step and player again before they do anything.
        if (step == TurnState::Walk) engine::Post([] { Walk(); });
        if (step == TurnState::TakeAction) engine::Post([] { Act(); });
    }
    void OpenGameOver(std::int32_t winner) override { onGameOver(winner); }
    void Said(std::string_view what, const Service::Formula& about) override { onSaid(what, about); }
    std::function<void(std::int32_t)> onGameOver = [](auto) {};
    static inline std::function<void(std::string_view, const Service::Formula&)> onSaid = [](auto, const auto&) {};

private:
    // Static, like Walk and Act: posted work holds no pointer to a pilot, so it doesn't matter if
    // the pilot is replaced before it runs.
    static inline bool isUsedAction = false;
    // Null for an empty list, which the callers take as nothing to do. The end of RandomWhole is
    // exclusive: for 5 blocks it gives 0 to 4.
    static BlockObj* AnyOf(const Blocks& blocks) {
        return blocks.empty() ? nullptr : blocks[std::size_t(engine::RandomWhole(0, std::int32_t(blocks.size())))];
    }
    static void Walk() {
        TurnBaseManager* turn = TurnBaseManager::Get();
        if (!turn || turn->ThisTurnState() != TurnState::Walk || !PlayingData::player->isMyTurn() ||
            PlayingData::player->character()->IsWalking())
            return;
        BlockManager* board = BlockAreaSystem::Board();
        // FinishWalk gets a block out of the board's own CanMove list. If that is empty, the pilot
        // stays where it is and the turn's clock goes on.
        if (BlockObj* to = AnyOf(board->CanMove())) board->FinishWalk(to, *PlayingData::player, WalkType::normal);
    }
    static void Act() {
        TurnBaseManager* turn = TurnBaseManager::Get();
        if (!turn || turn->ThisTurnState() != TurnState::TakeAction || !PlayingData::player->isMyTurn() || isUsedAction) return;
        BlockManager* board = BlockAreaSystem::Board();
        // These two stay the last ideas. With two in the list a trick can only go in at 0, with
        // three at 0 or 1, so it always lands before act_5, and both are tried when nothing else
        // has a target.
        std::vector<ActionData*> ideas{ActionData::GetActionData("act_5"), ActionData::GetActionData("act_7")};
        // When showing off, two times out of three the tricks come from the hero's own abilities,
        // else from the whole list.
        for (const AbilityData* ability : isShowingOff&& engine::RandomWhole(0, 3) > 0
                                              ? PlayingData::player->playingInfo().playingCompact.CharacterData()->AbilityDatas()
                                              : AbilityData::List())
            if (ActionData* trick = ability->action())
                ideas.insert(ideas.begin() + engine::RandomWhole(0, std::int32_t(ideas.size()) - 1), trick);
        if (ActionData* found = ActionDataManager::RandomAction(true); found && engine::RandomWhole(0, 2))
            ideas.insert(ideas.begin(), found);  // picks up a card every other turn
        for (ActionData* action : ideas) {
            // StartTakeAction comes before CanUse, which then holds the blocks for this very card.
            // The first card with a target is played and ends the search.
            board->StartTakeAction(*PlayingData::player, *action);
            if (BlockObj* to = AnyOf(board->CanUse())) {
                // Set before the action starts, so that a further TakeAction step in the same turn
                // finds it done.
                isUsedAction = true;
                return board->TakeActionCheckAround(*PlayingData::player, *action, *to);
            }
        }
    }
};

// Sets the ground of a block.
inline void Become(BlockObj& block, const std::string& type) {
    block.RoomBlockData.BlockDataID.Set(type);
    block.OnUpdate();
}
inline void ClearMeadow() {
    for (BlockObj* block : BlockAreaSystem::All()) {
        // The things go first, so that the single OnUpdate in Become takes in both the empty block
        // and its new ground.
        block->RoomBlockData.Environments.Set(Service::Formula());
        Become(*block, "block_lawn");
    }
}
inline void Stand(PlayingData& player, BlockObj& block) {
    // Written straight into the player's state, without a walk. OnReturn follows, so that the
    // character finds the new block there.
    player.stateData->BlockPosition.Set(block.ID);
    player.character()->OnReturn();
}

class MatchBench {
public:
    // The order counts. Old asset sources go before the build folder is added, the packages are
    // loaded before the tables are read, and the match opens later with all of this in place. The
    // game is set to offline here; a client that plays over a relay changes that afterwards.
    MatchBench() {
        StartGameData();
        StartMatch();
        engine::RemoveAssetSources();
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        Store::Init();
        LoadPackages();
        GameSetting::setting().isGameOffline = true;
        manager = engine::CreateNode("Manager")->Add<Manager>();
        Manager::Init(manager.Get());
        if (!GameDataTableManager::InitGameDataTable()) throw std::runtime_error("the tables can't be read");
        auto seat = std::make_unique<Pilot>();
        seat->onGameOver = [this](std::int32_t w) { winner = w; };
        MatchView::Get().console = std::move(seat);
    }
    // The match ends while view and resources are still there. The view is emptied next, because
    // its pilot holds a callback that points to this bench.
    ~MatchBench() {
        Leave();
        MatchView::Get() = {};
        engine::RemoveAssetSources();
        engine::UnloadResources();
    }

    // Everybody plays this hero, with all its abilities. Empty: the first one, and bots as they like.
    static const Character::CharacterData& Cast(const std::string& heroID) {
        const auto& all = Character::CharacterData::CharacterDatas.All();
        auto& test = GameSetting::setting().Override;
        // Set on each call, in both directions, so that a match without a hero doesn't inherit the
        // choice of the match before.
        test.isFixBot = Pilot::isShowingOff = !heroID.empty();
        if (heroID.empty()) return *Character::CharacterData::GetDefaultCharacter();
        // The setting keeps the hero's position in the catalogue: the fourth hero becomes 3, and
        // the return below uses that number as an index again. So the ID has to be one from the
        // catalogue.
        test.BotCharacterDebug =
            GameSetting::character_fix_for_test(std::ranges::find(all, heroID, &Character::CharacterData::ID) - all.begin());
        PassiveManager::Charge::Console().isChargeReady = [](auto) { return true; };
        return *all[std::size_t(test.BotCharacterDebug)];
    }

    // Any action that a player can use may lie under a block, all equally likely.
    static void DropEveryCard() {
        // Changes the shared rows themselves, so it has to be called before the match and also
        // holds for later matches on the same tables.
        for (ActionData* action : ActionData::ActionDatas.All()) {
            action->Dropbys = {Dropby::block};
            action->Percent = 10;
        }
    }

    void Open(const std::string& mode, std::int32_t seats, std::uint64_t seed = 1, std::string_view map = {},
              const std::string& heroID = {}) {
        // Seeded before anything of the match exists, so that random choices made while opening
        // follow the seed as well.
        engine::SeedRandom(seed);
        const auto hero = PlayingCompact::UserCharacter::FromCatalogue(Cast(heroID));
        const auto ticket = PlayingCompact::Init({.UserID = "me", .NickName = "Mochi"}, hero, mode, JoinType::offline,
                                                 RoomPermission::Private, "", LaunchMode::LaunchType::PRACTICE);
        // An empty name leaves the map open, and the other Open then takes the first one of the
        // mode.
        if (!map.empty()) ticket->m_mapDisplay = MapDisplayData::GetMapDisplayData(map);
        Open(ticket, seats);
    }
    void Open(const std::shared_ptr<PlayingCompact::PreparingData>& ticket, std::int32_t seats) {
        // Otherwise IsOver would still see the winner of the match before, and PlayToEnd would
        // stop at once.
        winner.reset();
        PlayModeData::SetupCurrentPlayModeData(ticket->modeData);
        if (!ticket->m_mapDisplay) ticket->m_mapDisplay = ticket->modeData->MapDisplayDatas().front();
        // The players are made before the arena opens, from the mode and the map settled just
        // above.
        PlayingModel::PlayerOffline(seats, *ticket);
        ArenaManager::OpenArena(ticket);
    }
    // May be called twice: a test leaves by itself and the destructor leaves again, hence the
    // question for an arena. The frame runs between closing and clearing, so work left over for it
    // still finds the players.
    void Leave() {
        if (ArenaManager::Instant) ArenaManager::CloseArena();
        bench.Frame();
        PlayingData::OnClearAll();
        RoomKey::ForgetAll();
    }

    bool IsOver() const { return winner.has_value(); }
    TurnBaseManager& Turn() const { return *TurnBaseManager::Get(); }
    // False when an hour of match time passes without a winner.
    bool PlayToEnd(double seconds = 3600) { return bench.RunUntil([this] { return IsOver(); }, seconds, 0.1); }
    // Also stops when the match ends earlier, so true alone doesn't mean that the turn was
    // reached; IsOver tells the two apart.
    bool WaitForTurn(std::int32_t number) {
        return bench.RunUntil([&] { return IsOver() || PlayingRoom::TurnRunningNumber.Int() >= number; }, 600, 0.1);
    }
    void FirstTurn() {
        // There is no active display until the first turn is shown, hence the question for null
        // before IsTurn.
        bench.RunUntil([] { return PlayerDisplayObj::displayActive && PlayerDisplayObj::displayActive->IsTurn(); }, 120, 0.05);
    }

    // Everything that all clients have to agree on.
    static std::string Note() {
        std::string note =
            "turn " + std::to_string(PlayingRoom::TurnRunningNumber.Int()) + " of " + std::to_string(PlayingRoom::PlayerTurn.Int()) + '\n';
        // One line for each player, such as "0: 3 hearts, 1 flags, block 12 bf_29". Whoever is
        // dead or stands nowhere has block "none".
        for (const PlayingData* p : PlayingData::Ready()) {
            note += std::to_string(p->userSeat()) + ": " + std::to_string(p->stateData->Hp.RemainPoint()) + " hearts, " +
                    std::to_string(p->stateData->WinnerPoint.CountPoint()) + " flags, block " +
                    (p->isAlive() && p->block() ? std::to_string(p->block()->ID) : "none");
            for (const auto& buff : p->stateData->Buffs.Formula().GetFormulaDatas()) note += ' ' + buff->Name;
            note += '\n';
        }
        // Each block adds an initial unless it is grass or lawn, then its state, then its things.
        // A plain lawn with one thing reads ".[env_nat_1]". A red zone (x) hides the warning that
        // comes before it (!).
        for (const BlockObj* b : BlockAreaSystem::All()) {
            if (b->BlockData() && b->BlockData()->BlockType != BlockType::Grass && b->BlockData()->BlockType != BlockType::Lawn)
                note += core::NameOf(b->BlockData()->BlockType).front();
            note += b->BlockStatusData.isRedZone ? "x" : b->BlockStatusData.isReadyToRedZone ? "!" : ".";
            for (const EnvironmentData* e : b->EnvironmentInBlock.GetEnvironmentData()) note += '[' + e->ID + ']';
        }
        return note + '\n';
    }

    // Declared before the manager, so it is destroyed after it.
    engine::Bench bench;
    std::optional<std::int32_t> winner;

private:
    void LoadPackages() {
        AssetsBundleHandle::localFolder = PROJECT_FOLDER "/build/content";
        AssetsBundleHandle* packages = AssetsBundleHandle::Init();
        packages->StreamingAssets = true;
        packages->AssetsBundlePackages = {{.BandleName = "database", .IsStreamingAssets = true},
                                          {.BandleName = "maps", .IsStreamingAssets = true}};
        bool isDone = false;
        // A load that fails leaves isDone false, just like one that never ends, so both finish as
        // the exception below once RunUntil gives up.
        packages->OnStartDownloading(true, [] {}, [&](bool isOk) { isDone = isOk; });
        if (!bench.RunUntil([&] { return isDone; })) throw std::runtime_error("no content: build it first");
    }

    engine::Ref<Manager> manager;
};
