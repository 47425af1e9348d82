/*
 * Runs the main menu: brings it up behind the curtain, hides it while a page, a room or a match is
 * in front, and brings it back. The start goes through OnLoad and InitMaster, then either to the
 * menu or to EventOnResume for a return to a room. Later, pages open through LeaveMenu and GoAway,
 * and their closing leads to ComeBack. The away list, asked through IsAway, decides whether the
 * menu may show, and m_isReady holds back refreshes until the start is over.
 */
#include "screens/menu/MainMenuPage.h"

#include "engine/Log.h"
#include "foundation/scene/Manager.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "match/player/OwnLoadout.h"
#include "player/api/GameApiOperator.h"
#include "player/tools/AllTools.h"
#include "player/UserData.h"
#include "player/views/Record.h"
#include "screens/flow/FlowParts.h"
#include "screens/flow/GameUtility.h"
#include "screens/flow/InterfaceSystem.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/menu/EffectEndGameRewards.h"
#include "screens/menu/InviteBanner.h"
#include "screens/menu/NavigationBar.h"
#include "screens/menu/Playzone.h"
#include "screens/progression/missions/MissionPage.h"
#include "screens/progression/pass/BattlePassPage.h"
#include "screens/progression/pass/BattlePassWidget.h"
#include "screens/progression/rank/RankTirePage.h"
#include "screens/progression/rank/SeasonRewardPage.h"
#include "screens/progression/rank/SeasonalRankWidget.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/navigation/NavigationContainer.h"
#include "screens/shared/world/MainWorld.h"
#include "screens/shop/ShopPage.h"
#include "screens/social/FriendslistPage.h"
#include "screens/social/MailboxPage.h"
#include "screens/social/ManualPage.h"
#include "screens/social/NewsBoard.h"
#include "screens/social/NewsWidget.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/widgets/TimeCountDown.h"

using Blur = MainWorld::BackgroundObject;
using engine::Ref;

namespace {

// How long "menu-out" plays before the hero disappears and the next page opens.
constexpr float timeToHide = 0.2f;  // seconds

const ResourcePage::Currencies currencies{GameResource::ResourceType::Coin, GameResource::ResourceType::Gem};
void ShowBar() { ResourcePage::OpenPage(Page::layer::MainMenu, ResourcePage::Style::FullMainMenu, currencies); }
UtilsMatchMaking& LastMatch() { return *Owner::Tools()->Local->MatchMaking; }

}  // namespace

// ---- the start, behind the curtain

void MainMenuPage::OnInit() {
    m_isReady = false;
    bar->Init();
    invite->InitInvite();
    playzone->InitPlayzone();
}

engine::Routine MainMenuPage::OnLoad() {
    co_await engine::FrameEnd();
    if (m_isReady) co_return;
    LoadingPage::Outer().OnCloseScreen(engine::Bound(this, [this] { InitMaster(); }));
}

// The steps are built from the last to the first: the world starts, started chooses between resume
// and begin, and begin runs the flow that ends in arrived. isResuming is read once up here,
// because EventOnResume clears what it is read from.
void MainMenuPage::InitMaster() {
    GameApiOperator::OnGameActivity(GameApiOperator::Activity::Mainmenu);
    DisplayPanelAndResource(false, false);
    HideInterface({}, true);
    ShowWhatIsOpen();
    if (Owner::User) LastMatch().OnMainmenu(*Owner::User);
    const bool isResuming = Owner::User && LastMatch().isHaveResumeEvent();
    const auto arrived = engine::Bound(this, [this] {
        // Set before the menu is shown: without it RefreshInterface does nothing and IsStaying is
        // false.
        m_isReady = true;
        OnBackfromWaittingRoom();
        EventOnComeBackFromPlay();
    });
    const std::function<void()> started = engine::Bound(this, [this, isResuming, arrived] {
        const auto begin = [arrived] { GameUtility::StartMainMenuAfterFlow(arrived); };
        isResuming ? EventOnResume(begin) : begin();
    });
    const auto startWorld = [started] { MainWorld::instand ? MainWorld::instand->OnStartWorld(started) : started(); };
    // On a resume the curtain isn't opened here. EventOnResume opens it when the search for the
    // room has ended.
    isResuming ? startWorld() : LoadingPage::Outer().OnOpenScreen(false, startWorld);
}

// Players who go on together return straight to a room, behind the curtain.
void MainMenuPage::EventOnResume(const std::function<void()>& otherwise) {
    // A copy, since the next line clears the resume that it comes from.
    const UtilsMatchMaking::Content content = *LastMatch().GetContentOnResume();
    LastMatch().ClearOnResumeGame();
    const auto ready = engine::Bound(this, [this] { m_isReady = true; });
    // Two states matter here. When the room is found, the menu becomes ready but stays hidden;
    // when the search fails, the ordinary start follows through otherwise.
    const auto arrived = [ready, otherwise](const std::string& state) {
        if (state == "finish-findingroom") LoadingPage::Outer().OnOpenScreen(false, ready);
        if (state == "fail-findingroom") LoadingPage::Outer().OnOpenScreen(false, otherwise);
    };
    const auto ticket = playzone->OnGotoWaittingRoom({.roomname = content.code,
                                                      .modeID = content.playmodeID,
                                                      .joinType = content.joinType,
                                                      .permission = RoomPermission::Replay,
                                                      .launchType = content.launch,
                                                      .state = arrived});
    if (!ticket) return;
    ticket->joinOrCreated = true;  // the first player to arrive creates the room, for a party, too
    const auto* played = Character::CharacterData::GetCharacterData(content.characterID);
    // The hero of the last match is taken over only if it is still found among the player's own
    // and rented ones; otherwise the ticket keeps what it has.
    if (played && Owner::Tools()->Character->FindUserCharacterAndRent(played->ID)) ticket->ucharacter = PlayingCompact::Choose(*played);
    ticket->userTeam = content.team;
    ticket->fillbots = content.bots;
}

void MainMenuPage::EventOnComeBackFromPlay() {
    if (!Owner::User) return;
    // The effect reads the last match, so it has to start before ClearAll.
    if (const auto& last = LastMatch().GetContentLastGame()) effendgame->StartEffect(*last);
    LastMatch().ClearAll();
}

// ---- hidden and shown

void MainMenuPage::Play(std::string_view clip) {
    if (std::exchange(played, clip) == clip) return;  // it is already in this state
    anim->Stop();
    anim->Play(clip);
}

void MainMenuPage::DisplayPanelAndResource(bool isDisplay, bool isIgnoreResource) {
    m_isActive = isDisplay;
    characterCenter->SetVoice(isDisplay);
    panel->alpha = isDisplay ? 1 : 0;
    // Hiding leaves gameState alone. ComeBack reads it to tell whether a match has begun, and only
    // a shown menu may set it back to mainmenu.
    if (!isDisplay) return ResourcePage::HideResource();
    Manager::gameState = Manager::GameState::mainmenu;
    if (!isIgnoreResource) ShowBar();
}

// Plays the menu out and calls finish 0.2 seconds later. Clicks are blocked in between, so a
// second tap can't open another page. With isHideHero false the hero stays, as during a search.
void MainMenuPage::HideInterface(std::function<void()> finish, bool isHideHero) {
    engine::LogInfo("HideInterface");
    characterCenter->SetVoice(false);
    ResourcePage::HideResource();
    if (!isHideHero) characterCenter->GetNode()->SetActive(true);
    Play("menu-out");
    InterfaceSystem* system = InterfaceSystem::instan();
    if (system) system->NotClickAll(true);
    const std::function<void()> hidden = engine::Bound(this, [this, isHideHero, finish = std::move(finish)] {
        if (isHideHero && played == "menu-out") characterCenter->GetNode()->SetActive(false);  // unless it is back already
        if (finish) finish();
    });
    Service::Timmer::Wait(timeToHide, [mask = Ref<InterfaceSystem>(system), hidden] {
        // Clicks are freed before hidden runs, so they are no longer blocked when finish opens a
        // page.
        if (mask) mask->NotClickAll(false);
        hidden();
    });
}

void MainMenuPage::UnHideInterface() {
    engine::LogInfo("UnHideInterface");
    characterCenter->GetNode()->SetActive(true);
    DisplayPanelAndResource(true, false);
    Play("menu-in");
    RefreshInterface();
}

// Opens a page in one of three ways: with no menu it just opens, with the menu already away it
// opens at once, and otherwise the menu is hidden first. The page is made by open, so it doesn't
// exist until its turn has come.
void MainMenuPage::LeaveMenu(const std::function<Page*()>& open) {
    MainMenuPage* menu = Instant.Get();
    if (!menu) return void(open());
    if (menu->IsAway()) return menu->GoAway(open());
    menu->HideInterface([menu, open] { menu->GoAway(open()); }, true);
}

void MainMenuPage::GoAway(Page* page, bool isBlurred) {
    // A return that is still waiting would bring the menu up under the new page.
    engine::Stop(comingBack);
    // No page was made, but LeaveMenu may have hidden the menu for it, so the menu has to come
    // back.
    if (!page) return void(comingBack = Run(ComeBack()));
    // Keeps one entry for a page and puts the latest at the end, where ComeBack looks: opening A,
    // B and A again leaves B, A.
    std::erase(away, Ref<Page>(page));
    away.emplace_back(page);
    page->AfterClose.Add("back-to-mainmenu", true, engine::Bound(this, [this] {
        // Several pages that close in the same frame lead to one return, as each replaces the one
        // before.
        engine::Stop(comingBack);
        comingBack = Run(ComeBack());
    }));
    // After HideInterface this repeats the same clip and Play ignores it; it counts when the menu
    // was still in view.
    Play("menu-out");
    characterCenter->GetNode()->SetActive(false);
    panel->alpha = 0;
    m_isActive = false;
    if (isBlurred) Blur::OpenBlur(true, Blur::BlurImg::mainmenu);
}

// Drops closed and destroyed pages from the list before it answers. It is also true with an empty
// list, while the player is on the way to a room.
bool MainMenuPage::IsAway() {
    std::erase_if(away, [](const Ref<Page>& page) { return !page || !page->isPageActive(); });
    return !away.empty() || playzone->IsOnTheWay();
}

// Leaves m_isActive as it is, so a menu that went away still doesn't count as staying.
void MainMenuPage::ShowHeroOnly() {
    panel->alpha = 1;
    Blur::OpenBlur(false, Blur::BlurImg::mainmenu);
}

void MainMenuPage::CloseAll() {
    // The pages are taken out of the member first, because IsAway erases from it and may be called
    // while they close.
    for (const Ref<Page>& page : std::exchange(away, {}))
        if (page && page->isPageActive()) page->onClose();
}

engine::Routine MainMenuPage::ComeBack() {
    // A page that opens another as it closes has put it on the list by the end of the frame, and
    // the menu then stays hidden.
    co_await engine::FrameEnd();
    const bool isMatch = Manager::gameState > Manager::GameState::waitingroom;  // the room has closed for it
    // IsAway goes first because it tidies the list. The list may still be empty afterwards, so
    // back() needs the second test.
    const bool isRoom = IsAway() && !away.empty() && away.back().Get() == WaitingRoom::Instant.Get();
    if (isRoom) Blur::OpenBlur(false, Blur::BlurImg::mainmenu);  // a page that was opened from the room has closed
    if (!IsAway() && !isMatch) OnBackfromWaittingRoom();
}

void MainMenuPage::OnBackfromWaittingRoom() {
    engine::LogInfo("OnBackfromWaittingRoom");
    playzone->InitPlayzone();
    if (IsAway()) return;  // the menu follows when that page closes
    if (MainWorld::instand && MainWorld::instand->worldState > MainWorld::WorldState::Main) MainWorld::instand->OnForceToMainMenu();
    Blur::OpenBlur(false, Blur::BlurImg::mainmenu);
    UnHideInterface();
    characterCenter->UpdateCharacterCenter();
    // Last, because IsStaying needs the m_isActive that UnHideInterface has just set.
    StayOnMainMenu();
}
void MainMenuPage::OnForceSelectUpdateHero() { characterCenter->UpdateCharacterCenter(); }

// ---- what it shows about the player

bool MainMenuPage::IsStaying() { return m_isReady && m_isActive && !IsAway() && !NavigationContainer::IsActiveContainer(); }

// Starts the new day and the tutorial for a player who rests on the menu. IsStaying is asked again
// inside, since a page may have opened before the callback runs. The countdown calls this again
// when the daily login resets, so a menu that stays open goes on into the next day.
void MainMenuPage::StayOnMainMenu() {
    if (!IsStaying()) return;
    GameUtility::StartNewDay(engine::Bound(this, [this] {
        if (Owner::User)
            TimeCountDown::InitOnUpdateTimeExpire(GetNode(), Owner::User->Record->DailyLogin().TimeReset(), {},
                                                  [this] { StayOnMainMenu(); });
        if (IsStaying()) FlowParts::Get().screens.RunTutorial();
    }));
}

void MainMenuPage::RefreshInterface() {
    // During the start m_isReady is still false, which is why InitMaster calls ShowWhatIsOpen
    // directly.
    if (!m_isReady) return;
    CharacterPalettePage::UpdateNotifOnMainMenu();
    MissionPage::CheckAndUpdateProgress();
    ResourcePage::UpdateResourcePage();
    ShowWhatIsOpen();
}

// Shows what the player's level has unlocked.
void MainMenuPage::ShowWhatIsOpen() {
    FeatureUnlocking::RefreshFeatureUnlockingObjs();
    rank->Init();
    pass->Init();
    bar->Refresh();
    news->Init();
    playzone->seasonBadge->SetActive(SeasonRewardPage::GetSeason());
    // The parts of the menu itself are done by now; the shortcuts belong to the resource page,
    // which may not exist yet.
    if (!ResourcePage::Instant) return;
    const ResourcePage::SubMenu& shortcuts = ResourcePage::Instant->subMenu;
    shortcuts.menu_rank->GetNode()->SetActive(FeatureUnlocking::isUnlockedFeature(FeatureDefine::rank));
    shortcuts.menu_shop->GetNode()->SetActive(false);  // it is in the bar below
    MailboxPage::UpdateNotifOnMainMenu();
    NewsBoard::UpdateNotifOnMainMenu();
    // Comes after the entries have been shown or hidden, since it arranges them.
    shortcuts.grid_submenu->LayOut();
}

void MainMenuPage::OpenSubmenu(std::string_view name) {
    static const std::map<std::string_view, std::function<Page*()>> pages{
        {"friend", FriendslistPage::OpenPage}, {"mail", MailboxPage::OpenPage},  {"rank", RankTirePage::OpenPage},
        {"news", NewsBoard::OpenPage},         {"manual", ManualPage::OpenPage}, {"shop", [] { return ShopPage::OpenPage(); }}};
    // The name must match a key exactly. An unknown one is logged, and the menu stays as it is.
    if (const auto page = pages.find(name); page != pages.end()) LeaveMenu(page->second);
    else engine::LogError("the menu has no shortcut \"" + std::string(name) + '"');
}

void MainMenuPage::OnCustomCharacter() {
    const Character::CharacterData* hero = characterCenter->character();
    // IsOnTheWay has to be asked here: it makes IsAway true, and LeaveMenu would then open the
    // page at once, in the middle of the search.
    if (!hero || !FeatureUnlocking::isUnlockedChampions() || playzone->IsOnTheWay()) return;
    LeaveMenu([hero] { return CustomCharacterPage::OpenPage({.characterData = hero}); });
}
void MainMenuPage::OnSeasonalRank() { OpenSubmenu("rank"); }
void MainMenuPage::OnBattlePass() { LeaveMenu(BattlePassPage::OpenPage); }

std::vector<Page::Sample> MainMenuPage::GetSamples() {
    // Skips the curtain and the flow: it sets m_isReady itself and goes straight to the shown
    // menu. The other two samples build on it and wait 0.3 or 0.5 seconds, to give the menu time
    // to appear.
    const auto show = [this] {
        Instant = this;
        MainWorld::Open();
        engine::Later(this, [this] {
            m_isReady = true;
            OnBackfromWaittingRoom();
        });
    };
    const auto invite = [this, show] {
        show();
        // Carries no ticket, so this banner can be seen and closed, but entering it does nothing.
        Service::Timmer::Wait(0.3f, GetNode(),
                              [this] { this->invite->NewInvite("Mochi", "ABCD12", "1", GameUtility::Time::GetUnixTimeNow(), {}); });
    };
    const auto search = [this, show] {
        show();
        Service::Timmer::Wait(0.5f, GetNode(), [this] {
            HideInterface({}, false);
            playzone->OnPlayBtnState(Playzone::PlayingMode::cancelFinding);
        });
    };
    return {{"", show}, {"invited", invite}, {"searching", search}};
}
