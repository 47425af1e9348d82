/*
 * Sets up an offline practice match against one bot, then lets a lesson hold its turns, steer its
 * bot, limit its cards and choose what may be tapped; the last part does the same for the menu,
 * rewards and hero palette. OpenArenaTraining fills the shared game and bot settings before it
 * starts the match. PauseTurn then takes control, the Bots functions run single steps, and
 * ClearPausingTurn hands everything back. Whatever the player should tap goes through Point, which
 * keeps one target per name in FocusTarget. Much of this state is global and outlasts a single
 * call, so what is set in one place is undone in another.
 */
#include "tutorial/TutorialTools.h"

#include <utility>

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/progress/MissionData.h"
#include "gamedata/shop/ItemBagData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/bots/BotData.h"
#include "match/bots/BotSystem.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/TakeAction.h"
#include "match/player/CharacterObj.h"
#include "match/player/OwnLoadout.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "player/tools/AllTools.h"
#include "player/views/Profile.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/lobby/OfflineManager.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/menu/Playzone.h"
#include "tutorial/TutorialManager.h"
#include "ui/overlays/DeviceEventTriggerService.h"
#include "ui/overlays/FocusTarget.h"

namespace {

// OpenArenaTraining sets the debug data of the shovel action and CleanUp resets it, so both have
// to use this one ID.
constexpr std::string_view hook = "training", tag = "TutorialTurnEvent", shovel = "act_5";
// Set when a training match opens and cleared only by reading it through WasOpen. CleanUp leaves
// it alone, so the answer is still there after the match has been left.
bool wasOpen = false;

// Removes what only this match has; the settings stay until the title, since they keep the match offline.
void CleanUp() {
    // Action data is looked up by ID and not owned by the match, so the change made for training
    // has to be taken back by hand.
    if (ActionData* dig = ActionData::GetActionData(shovel)) dig->debug = {};
    BotSetting::setting().Clear();
    FocusTarget::ClearAllFocus();
}

// The name may still belong to an earlier target.
void Point(FocusTarget target) {
    FocusTarget::DesFocus(target.targetID);
    // Comes last because the move may empty target, whose ID is needed above.
    FocusTarget::AddFocus(std::move(target));
}

// Parts that no lesson explains.
void ShowAround(bool isShown) {
    using Zone = TutorialDisplay::interfacezone;
    // PauseTurn passes false and ClearPausingTurn true, so a zone added to this list is handled in
    // both directions.
    TutorialDisplay::CloseInterfaceZone({Zone::communication, Zone::setting, Zone::changeCamera, Zone::recycle, Zone::viewProfile,
                                         Zone::inventoryHighlight},
                                        isShown);
}

}  // namespace

// ---- the match

void TutorialTools::Arena::OpenArenaTraining() {
    GameSetting& setting = GameSetting::setting();
    // Has to precede the assignments below, which build on the cleaned settings.
    setting.Clean();
    setting.isIgnoreRampage = setting.isIgnoreCombatView = setting.isIgnoreGameActivity = setting.isIgnoreScoreBoard = true;
    setting.Override.isFixBot = true;
    setting.Override.BotCharacterDebug = GameSetting::character_fix_for_test::jamie;
    BotSetting& bots = BotSetting::setting();
    bots.BotCount = 1;
    bots.isNerfBot = true;
    bots.BotUseOnlyActionIDs = {"act_idle", "act_0", "act_10"};
    if (ActionData* dig = ActionData::GetActionData(shovel)) dig->debug = {true, Service::Formula("percent", 0)};
    wasOpen = true;
    // Registered before the match starts, so that CleanUp is in place by the time the player can
    // leave.
    TurnBaseManager::customEvent.ExitGame.Add(hook, tag, true, CleanUp);

    const Character::CharacterData& hero = *Character::CharacterData::GetDefaultCharacter();
    const auto ticket = PlayingCompact::Init(*Owner::User, "mode_train", JoinType::offline, RoomPermission::Private,
                                             Owner::User->Profile->PlayerID(), LaunchMode::LaunchType::PRACTICE);
    // Replaces the whole character, so it must come before AbilityUsing is set on it.
    ticket->ucharacter = PlayingCompact::UserCharacter::FromCatalogue(hero);
    if (Owner::User->Profile->DisplayName().empty()) ticket->user.NickName = hero.Name();  // the player chooses a name later
    ticket->ucharacter.AbilityUsing = {"ab_yip_0"};
    ticket->pocket = nullptr;
    OfflineManager::StartPracticeOffline(ticket);
}

// Reading also resets: after one OpenArenaTraining the first call gives true and the second false,
// so a caller that needs the answer twice must keep it.
bool TutorialTools::Arena::WasOpen() { return std::exchange(wasOpen, false); }

// ---- its turns

void TutorialTools::Gameplay::PauseTurn() {
    // Needs a running match, unlike PauseClock, which does nothing without one.
    TurnBaseManager& turn = *TurnBaseManager::Get();
    // IsAutoContinue is also the mark by which ClearPausingTurn recognises a held turn.
    turn.IsAutoContinue = turn.IsAutoOpenBlock = false;
    PauseClock(true);
    // None is a set state, not an empty one: the bot is held until FixWalk or FixAction names a
    // state, or AutoAI empties it.
    if (PlayingData* bot = Bots::Opponent()) bot->localdata.botData->focusState = TurnState::None;
    if (CameraView* view = CameraView::instance()) view->OnArenaAction(CameraView::ArenaAction::all, false);
    ShowAround(false);
}
void TutorialTools::Gameplay::PauseClock(bool isPaused) {
    if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->SetSystemPauseTiming(isPaused, GamePauseType::Tutorial);
}
void TutorialTools::Gameplay::PauseTime(bool isPaused) {
    // Acts only when the wanted state differs from the current one. At speed 2, PauseTime(false)
    // changes nothing; PauseTime(true) sets 0, and a later PauseTime(false) gives 1, not the
    // earlier 2.
    if (isPaused != (engine::GetSpeed() == 0)) engine::SetSpeed(isPaused ? 0.f : 1.f);
}

// Does nothing without a match or while turns already continue by themselves, so calling it twice
// is harmless.
void TutorialTools::Gameplay::ClearPausingTurn() {
    TurnBaseManager* turn = TurnBaseManager::Get();
    if (!turn || turn->IsAutoContinue) return;
    turn->IsAutoContinue = turn->IsAutoOpenBlock = true;
    PauseClock(false);
    // An empty ID lifts the limit to a single card.
    Item::FixAction({});
    if (CameraView* view = CameraView::instance()) view->OnArenaAction(CameraView::ArenaAction::all, true);
    ShowAround(true);
    Display::OpenInterfaceZone({Display::interfacezone::idleitems});
    if (PlayingData* bot = Bots::Opponent()) Bots::AutoAI(*bot);
    // Comes last, so that the flow resumes with the flags, the clock and the bot already back to
    // normal.
    turn->BackToFlow();
}

bool TutorialTools::Gameplay::IsResting() {
    if (!TurnBaseManager::Get()) return true;  // no match, though one may have been left during an action
    if (EventRenderManager::TakeAction::IsPlaying()) return false;
    // A player without a character holds nothing up.
    for (const PlayingData* player : PlayingData::Ready())
        if (const CharacterObj* hero = player->character(); hero && (hero->IsWalking() || hero->IsTakeActioning())) return false;
    return true;
}
bool TutorialTools::Gameplay::IsTurnOf(const PlayingData& player) { return player.display() && player.display()->IsTurn(); }
void TutorialTools::Gameplay::EndTurn() {
    // Ends the turn along the same path as a timeout. When it is nobody's turn, nothing happens.
    if (PlayingData* player = TurnBaseManager::Get()->ThisPlayingTurn()) player->display()->OnTimeOut(false);
}

// ---- the opponent

PlayingData* TutorialTools::Bots::Opponent() { return PlayingData::OfSeat(1); }

// Runs one walk at once. The step and the state are stored first, because OnBot is then started
// for that state; the bot's data must already exist.
void TutorialTools::Bots::FixWalk(PlayingData& bot, std::int32_t blockID) {
    BotData& mind = *bot.localdata.botData;
    mind.SetCurrentStep({.walkBlockID = blockID});
    mind.focusState = TurnState::Walk;
    BotSystem::OnBot(TurnState::Walk, bot);
}
void TutorialTools::Bots::FixAction(PlayingData& bot, const std::string& actionID, std::int32_t blockID) {
    BotData& mind = *bot.localdata.botData;
    // Only the action and its block are named, so walkBlockID keeps its default and this step asks
    // for no particular walk.
    mind.SetCurrentStep({.actionID = actionID, .actionBlockID = blockID});
    mind.focusState = TurnState::TakeAction;
    BotSystem::OnBot(TurnState::TakeAction, bot);
}
void TutorialTools::Bots::AutoAI(PlayingData& bot) {
    BotData& mind = *bot.localdata.botData;
    // Drops the steps that are stored, so that none from the lesson is left once the bot decides
    // for itself.
    mind.StepDatas.clear();
    mind.BotClass = BotClass::Dump;
    mind.focusState.reset();
    // A bot whose turn is already under way is woken here, after the lesson's state has been
    // cleared.
    if (Gameplay::IsTurnOf(bot)) BotSystem::OnBotAwake(bot);
}

// ---- what the player may tap

void TutorialTools::Item::FixAction(const std::string& actionID) {
    auto& test = GameSetting::setting().Override;
    test.isFixAction = !actionID.empty();
    test.FixActionTest = actionID;
    // Runs after both override fields are set, so that the action data is initialised with the new
    // limit in place.
    ActionDataManager::Init();
}

namespace {

// Cards are in the bag, which may be closed.
ActionDisplayObj* FindCard(const std::string& actionID) {
    // Needs the match console. The bag opens even if no card is found, and null stands for both an
    // unknown ID and a card that isn't in the bag.
    InventoryManager& bag = *ConsoleManager::Instant->Inventory;
    bag.OpenInventory();
    const ActionData* action = ActionData::GetActionData(actionID);
    return action ? bag.FindActionObj(*action) : nullptr;
}

}  // namespace

// A tap on the target selects the card. Without a card no target is made, and an earlier one of
// this name stays.
void TutorialTools::Item::FixClickItem(const std::string& focusID, const std::string& actionID) {
    if (ActionDisplayObj* card = FindCard(actionID))
        Point({focusID, card->piece->GetNode(), engine::Bound(card, [card] { card->OnSelect(); })});
}
void TutorialTools::Item::FixTriggerItem(const std::string& focusID, const std::string& actionID) {
    ActionDisplayObj* card = FindCard(actionID);
    // The explanation service sits on the card's own node; a card without it gets no target.
    auto* explains = card ? card->piece->GetNode()->Get<DeviceEventTriggerService>() : nullptr;
    if (explains)
        Point({focusID, card->piece->GetNode(), engine::Bound(explains, [explains] { explains->Complete(); }), true, explains});
}
void TutorialTools::Item::FixClickAbility(const std::string& focusID, const std::string& abilityID) {
    // The target is the node named withPrice below the button, found by name, so renaming it in
    // the template breaks the lookup.
    if (AbilityBtn* ability = ConsoleManager::Instant->abilityConsole->GetAbilityBtn(abilityID))
        Point({focusID, ability->GetNode()->FindBelow("withPrice"), engine::Bound(ability, [ability] { ability->OnSelect(); })});
}
void TutorialTools::FixClickBlock(const std::string& focusID, BlockObj& block, bool isMultiple) {
    // Cleared even when isMultiple is false, so that wrong blocks from an earlier step don't
    // remain.
    FocusTarget::ClearMultipleFocus();
    // Without isMultiple the list is empty and the loop adds nothing. With it, four selectable
    // blocks including the right one give three wrong targets.
    for (BlockObj* other : isMultiple ? BlockAreaSystem::All() : Blocks())
        if (other != &block && other->BlockStatusData.isCanSelect)
            FocusTarget::AddMultipleFocus({.targetID = focusID,
                                           .targetTransform = ::Arena::Place(*other),
                                           .onClick = [] {
                                               // Runs at the tap, which can be much later than this
                                               // call, so the manager is checked again then.
                                               engine::LogInfo("Click on wrong block!");
                                               if (TutorialManager::Instant) TutorialManager::Instant->autoFocusObj->Shake();
                                           },
                                           .isIgnoreNext = true,
                                           .isWrong = true});
    FocusTarget target{focusID, ::Arena::Place(block)};
    // Whether the block can be selected is read now, not at the tap. If that changes, this
    // function has to be called again.
    if (block.BlockStatusData.isCanSelect) target.onClick = engine::Bound(&block, [&block] { block.Click(); });
    Point(std::move(target));
}

// ---- the menu

void TutorialTools::Matchmaking::CreateRoom(const std::string& focusID) {
    const FocusTarget* play = FocusTarget::GetFocus(focusID);
    const PlayModeData* mode = PlayModeData::GetDefaultPlayModeData();
    if (!play || !mode) return;
    // A copy, because Point removes the target of this name before adding the new one. Everything
    // but onClick stays as it was.
    FocusTarget target = *play;
    target.onClick = [mode] {
        Playzone::OnGotoWaittingRoom({.modeID = mode->ID,
                                      .joinType = JoinType::offline,
                                      .permission = RoomPermission::Private,
                                      .launchType = LaunchMode::LaunchType::COMPETE});
    };
    Point(std::move(target));
}

// Also asks whether the room is ready, while AddBot and Letsgo only check that it exists, so wait
// for this before calling them.
bool TutorialTools::Matchmaking::IsInRoom() { return WaitingRoom::Instant && WaitingRoom::Instant->IsReady(); }
void TutorialTools::Matchmaking::AddBot() {
    if (WaitingRoom::Instant) WaitingRoom::Instant->bots.AddBot(1);
}
void TutorialTools::Matchmaking::Letsgo() {
    if (WaitingRoom::Instant) WaitingRoom::Instant->OnLetGo();
}

void TutorialTools::Metagame::FixMissions() {
    std::vector<const Mission::MissionData*> missions;
    // An ID that isn't in the catalogue is left out: with one unknown, two missions are fixed.
    for (const char* id : {"ms_daily_firstendgame", "ms_daily_flag", "ms_daily_hit"})
        if (const auto* mission = Mission::MissionData::GetMissionData(id)) missions.push_back(mission);
    Owner::Tools()->Mission->FixMissions(missions, {});
    // Follows FixMissions, so that the mark on the main menu is updated with the new missions in
    // place.
    CharacterPalettePage::UpdateNotifOnMainMenu();
}

void TutorialTools::Metagame::AddItemBag(const std::string& itemID) {
    // An unknown ID adds nothing. Repeated calls aren't filtered here, so the caller decides how
    // often the item is given.
    if (const auto* item = ItemBag::ItemBagData::GetItemBagData(itemID))
        Owner::Tools()->ItemBag->AddItemBag(*item, 1, GameReward::GetMethod::Level_Reward);
}

void TutorialTools::Metagame::SelectCharacterOnPalette(const std::string& focusID, const std::string& characterID) {
    // Without an open palette page, or without a card for this hero, no target is made.
    const CharacterPalettePage* page = CharacterPalettePage::Instant.Get();
    CustomChatacterPaletteObj* card = page ? page->FindCharacterPaletteObj(characterID) : nullptr;
    if (card) Point({focusID, card->GetNode(), engine::Bound(card, [card] { card->OnSelectCharacter(); })});
}
