/*
 * Carries the calls of the match rules to the parts of the screen. Many go through WithConsole,
 * which does nothing while there is no console; questions go to ConfirmTakeAction, alerts and
 * notices to AlertPopup. Open makes the console and then the scene, Close clears the console's
 * contents when the match is over, and Leave removes the pages themselves.
 */
#include "screens/hud/Hud.h"

#include "arena/staging/CombatCamera.h"
#include "foundation/sound/Sound.h"
#include "foundation/time/Timmer.h"
#include "gamedata/match/RampageData.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockObj.h"
#include "match/effects/ArenaReward.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/chat/MessageChatBar.h"
#include "screens/flow/FlowParts.h"
#include "screens/hud/alerts/AlertPopup.h"
#include "screens/flow/InterfaceSystem.h"
#include "screens/hud/console/ConfirmTakeAction.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/console/GameScene.h"
#include "screens/hud/dead/ConsoleDeadAction.h"
#include "screens/hud/end/GameOverPage.h"
#include "screens/hud/players/PlayerRow.h"
#include "screens/hud/profile/GiftActionItemSelectPage.h"
#include "screens/hud/profile/PlayerMiniProfilePage.h"
#include "screens/hud/points/RampageCounter.h"
#include "screens/hud/points/RampageObj.h"
#include "screens/shared/bar/ResourcePage.h"

namespace {

// Some parts of a match run without a screen: then nothing is shown.
template <class F> void WithConsole(F f) {
    if (ConsoleManager* console = ConsoleManager::Instant.Get()) f(*console);
}

// The card of the player who stands on the block.
engine::Node* CardAt(const BlockObj* block) {
    // A null block gives null. If several ready players stand on the block, the first one with a
    // card counts.
    for (const PlayingData* player : PlayingData::Ready())
        if (const PlayerCard* card = block && player->block() == block ? PlayerRow::CardOf(*player) : nullptr) return card->GetNode();
    return nullptr;
}

}  // namespace

void Hud::Open() {
    ResourcePage::HideResource();
    if (ConsoleManager* console = ConsoleManager::OpenAnew()) console->Init();
    GameScene::Open();
}
void Hud::Leave() {
    if (GameScene::Instant) GameScene::Instant->EndSence();
    // Close leaves the console and the alerts in place, so they are cleared here.
    Page::Clear(engine::Ref<Page>(ConsoleManager::Instant));
    Page::Clear(engine::Ref<Page>(AlertPopup::Instant));
    Page::Clear(engine::Ref<Page>(ConsoleDeadAction::Instant));
    CloseProfiles();
}
void Hud::CloseProfiles() {
    Page::Clear(engine::Ref<Page>(PlayerMiniProfilePage::Instant));
    Page::Clear(engine::Ref<Page>(GiftActionItemSelectPage::Instant));
}

void Hud::StartTurn() { WithConsole([](auto& c) { c.StartTurn(); }); }
void Hud::EndTurn() { WithConsole([](auto& c) { c.EndTurn(); }); }
void Hud::ActionBase(TurnState step) { WithConsole([&](auto& c) { c.ActionBase(step); }); }
void Hud::FinishState(TurnState step, ActionData* action) { WithConsole([&](auto& c) { c.FinishState(step, action); }); }
// The player is choosing as long as the console holds action data; without a console the answer is
// false.
bool Hud::IsChoosing() const { return ConsoleManager::Instant && ConsoleManager::Instant->GetActionData(); }
ItemBag::ItemBagData* Hud::TakePocketItem() { return PocketItem::Take(); }
void Hud::UseAction(PlayingData& player, ActionData& action, Done paid) {
    WithConsole([&](auto& c) { c.UseAction(action, std::move(paid)); });
}

void Hud::AskWalk(BlockObj& block) { ConfirmTakeAction::OnOpenTakeWalkChoice(block); }
void Hud::AskTakeAction(BlockObj& block, bool isOnlyOne) { ConfirmTakeAction::OnOpenTakeActionChoice(block, isOnlyOne); }
void Hud::AskPing(BlockObj& block) { ConfirmTakeAction::OnOpenPingBlock(block); }
void Hud::ShowGuide(BlockObj& block, float seconds) { ConfirmTakeAction::OnGuildOnly(block, seconds); }
void Hud::IgnoreTaps(float seconds) {
    InterfaceSystem* system = InterfaceSystem::instan();
    if (!system) return;
    // Taps are blocked at once and allowed again by the timer. Without an interface system there
    // is nothing to block, and no timer starts.
    system->NotClickAll(true);
    Service::Timmer::Wait(seconds, system->GetNode(), [system] { system->NotClickAll(false); });
}
void Hud::CloseQuestions(bool isKeepPings) {
    ConfirmTakeAction::Clear(isKeepPings ? std::vector{blockstatus::ping, blockstatus::deadping} : std::vector<blockstatus>());
}

void Hud::Keep(std::string_view kind, std::int32_t amount, BlockObj* from, Done landed) {
    ConsoleManager* console = ConsoleManager::Instant.Get();
    // The kind comes as text and is matched to a KeepType. If it matches none, or there is no
    // console, landed is called at once so that a waiting caller can go on.
    const auto type = core::ValueOf<ConsoleKeeper::KeepType>(kind);
    if (!console || !type) return landed();
    // Kinds other than energy hand landed to the keeper together with the card of the player on
    // the block, and ignore the amount. Energy uses the amount and calls landed right after
    // OnKeepEnergy returns.
    if (type != ConsoleKeeper::KeepType::energy) return console->keeper->OnKeep(*type, nullptr, from, CardAt(from), std::move(landed));
    console->keeper->OnKeepEnergy(amount, from);
    landed();
}
void Hud::KeepItem(const ItemDrop::ItemData& item, BlockObj* from) {
    using Type = ItemDrop::ItemData::ItemType;
    ConsoleManager* console = ConsoleManager::Instant.Get();
    // Here the callback is handed to the keeper, so the method must return before the last line,
    // which would call it as well. An action item without action data, or any item without a
    // console, falls through to that line.
    if (console && item.itemType == Type::action && item.action) return console->keeper->OnKeepAction(*item.action, from, item.Callback);
    if (console && item.itemType == Type::energy) console->keeper->OnKeepEnergy(item.Amount, from);
    if (item.Callback) item.Callback();
}
// The amount is given as a positive number and negated here: losing 3 passes -3 to the console.
void Hud::LoseEnergy(std::int32_t amount) { WithConsole([&](auto& c) { c.UpdateEnergy(-amount); }); }
void Hud::LoseItem(ActionData& action) { WithConsole([&](auto& c) { c.UpdateActionAmount(action, -1); }); }

void Hud::EnableUIConsole(bool isShown) { WithConsole([&](auto& c) { c.EnableUIConsole(isShown); }); }
void Hud::ShowCombat(bool isShown) {
    const CombatCamera* combat = isShown ? CombatCamera::instance() : nullptr;
    // A request to show the combat without a CombatCamera is treated like a request to hide it.
    // The cards are reset first, and the combat display is closed only if AlertPopup exists.
    if (!combat) {
        PlayerRow::ShowCombat(nullptr);
        return AlertPopup::Instant ? AlertPopup::Instant->combat->Close() : void();
    }
    MessagePage::OnHide();
    AlertPopup::With([&](auto& alerts) {
        // Running alerts are stopped before the combat display opens. The player row comes last,
        // as it is given the page node of that display.
        alerts.ForceStopAllAlert();
        alerts.combat->Open(combat->Shown());
        PlayerRow::ShowCombat(alerts.combat->t_page.Get());
    });
}
void Hud::Refresh() { WithConsole([](auto& c) { c.OnUpdateStatus(); }); }
void Hud::ShowTurnOf(PlayingData& player) {
    WithConsole([&](auto& c) { c.turnTimerDisplay->init(player); });
    if (GameScene::Instant) GameScene::Instant->ChangeGameState();
}
void Hud::ShowActivity(const GameActivityData& activity) {
    WithConsole([&](auto& c) { c.turnTimerDisplay->ShowActivity(activity); });
}
void Hud::PlayerDie(bool isDead) {
    WithConsole([&](auto& c) { c.PlayerDie(isDead); });
    // The same call with false takes the page away again, for a player who is back in the match.
    if (isDead) ConsoleDeadAction::OpenPage();
    else Page::Clear(engine::Ref<Page>(ConsoleDeadAction::Instant));
}
void Hud::FirstTurn() {
    // Open has hidden the resource bar; from the first turn it is shown in its style for matches,
    // until Close hides it.
    ResourcePage::OpenPage(Page::layer::MainMenu, ResourcePage::Style::GamePlay, {});
    WithConsole([](auto& c) { c.leaving->SetActive(!FlowParts::Get().screens.OpenSettings); });  // otherwise the gear is there
}
void Hud::Close() {
    ResourcePage::HideResource();
    WithConsole([](auto& c) {
        // The chat bar is looked up below the console and closed before the console clears itself.
        if (auto* chat = c.GetNode()->template GetBelow<MessageChatBar>(true)) chat->OnCloseExit();
        c.ClearOnGameOver();
    });
    if (GameScene::Instant) GameScene::Instant->GameOver();
    if (AlertPopup::Instant) AlertPopup::Instant->notif->Clear();
    Page::Clear(engine::Ref<Page>(ConsoleDeadAction::Instant));
    CloseProfiles();
}

void Hud::TimedOut() {
    AlertPopup::With([](auto& alerts) { alerts.turnAlert->ChangeTurnAlertDisplay(TurnAlert::turnAlertDisplay::TimedOut); });
}
void Hud::OpenNotice(const Notice& notice) { AlertPopup::With([&](auto& alerts) { alerts.notif->Open(notice); }); }
void Hud::CloseNotice(NotifType type) {
    // Goes by Instant, so closing a notice does nothing if there is no AlertPopup.
    if (AlertPopup::Instant) AlertPopup::Instant->notif->OnClose(type);
}
void Hud::ShowRampage(const RampageData& rampage, PlayingData& player, BlockObj* at) {
    // A grand rampage is announced whoever made it, with the seat and the rampage's ID passed on
    // to the chat. The sound and the points further down are only for the player's own rampages.
    if (rampage.isGrand) {
        AlertPopup::With([&](auto& alerts) { alerts.rampage->OpenDisplay(rampage, player); });
        Service::Formula said(EventKey::seat, player.userSeat());
        said.AddFormula("rampage", rampage.ID);
        Said("rampage", said);
    }
    if (!player.isSelf()) return;
    Sound::Play(Sound::Playlist().sfx_rampagepoint);
    WithConsole([&](auto& c) {
        // The points start at the block's stand point, or at the counter if that is missing. With
        // neither, no points are created, but the keeper is still called.
        engine::Node* place = at ? at->look->StandPoint() : nullptr;
        if (!place && RampageCounter::Instant) place = RampageCounter::Instant->GetNode();
        // The 3D or 2D version is chosen by whether a block was given, not by which place was
        // found.
        engine::Node* points =
            place ? (at ? Store::GUI().pRampagePoint3D : Store::GUI().pRampagePoint2D).CreatedAt(c.overBoard.Get()) : nullptr;
        if (points) points->Get<RampageObj>()->init(rampage, place);
        c.keeper->OnKeep(ConsoleKeeper::KeepType::rampage, nullptr, at, nullptr, [] {
            // The counter is looked up again here, because it may be gone by the time the keeper
            // calls back.
            if (RampageCounter::Instant) RampageCounter::Instant->Refresh();
        });
    });
}
void Hud::OpenGameOver(std::int32_t winner) {
    // Comes before the page opens; afterwards it could also cut off sounds that the page has
    // started.
    Sound::ClearAndStopAllCreatedAudio();  // rain, and voices that can still be heard
    GameOverPage::OpenPage(winner);
}
void Hud::Said(std::string_view event, const Service::Formula& about) { CommunicationSystem::OfflineService::Say(event, about); }
