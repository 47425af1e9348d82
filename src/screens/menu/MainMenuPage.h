// The menu, where every way begins and ends: his hero on the island, the ways into a match, a bar with his things, news.
//
//     GamePages::LeaveMenu([] { return MailboxPage::OpenPage(); });    // over the blurred island; the menu is back when it closes
//     GamePages::OnBackfromWaittingRoom();                             // here again, whatever was shown before
//
// One rule keeps it whole: as long as a page that went over it is open, or a room is being entered, the menu stays away. It comes
// back at the end of the frame in which the last of them has closed, so that one page may follow another.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "screens/menu/CharacterCenter.h"
#include "screens/menu/EffectEndGameRewards.h"
#include "screens/menu/InviteBanner.h"
#include "screens/menu/NavigationBar.h"
#include "screens/menu/Playzone.h"
#include "screens/progression/pass/BattlePassWidget.h"
#include "screens/progression/rank/SeasonalRankWidget.h"
#include "screens/social/NewsWidget.h"
#include "ui/Screen.h"

class MainMenuPage : public Screen<MainMenuPage> {
public:
    static constexpr std::string_view source = "pages/MainMenuPage";

    engine::Ref<engine::ClipPlayer> anim;  // "menu-in" and "menu-out"; the hero and the search stay
    engine::Ref<engine::Panel> panel;
    engine::Ref<EffectEndGameRewards> effendgame;
    engine::Ref<CharacterCenter> characterCenter;
    engine::Ref<Playzone> playzone;
    engine::Ref<InviteBanner> invite;
    engine::Ref<NavigationBar> bar;
    engine::Ref<SeasonalRankWidget> rank;
    engine::Ref<BattlePassWidget> pass;
    engine::Ref<NewsWidget> news;

    static bool IsReady() { return Instant && Instant->m_isReady; }  // the start is over

    void OnInit() override;
    engine::Routine OnLoad() override;

    // Over the menu and back.
    void LeaveMenu(const GamePages::Opening&);
    void GoAway(Page*, bool isBlurred = true);  // it has opened over the menu; none: it didn't
    void HideInterface(std::function<void()> finish, bool isHideHero);
    void UnHideInterface();
    void DisplayPanelAndResource(bool isDisplay, bool isIgnoreResource);
    void OnBackfromWaittingRoom();
    void OnForceSelectUpdateHero();  // the hero page has chosen another one
    bool IsAway();
    void CloseAll();      // the pages over it
    void ShowHeroOnly();  // while a room is looked for

    // What it tells of the player.
    void RefreshInterface();
    void StayOnMainMenu();  // lessons may begin
    void OpenSubmenu(std::string_view name);

    void OnCustomCharacter();
    void OnSeasonalRank();
    void OnBattlePass();

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, anim, panel, effendgame, characterCenter, playzone, invite, bar, rank, pass, news);
    CALLS_AFTER(Page, OnCustomCharacter, OnSeasonalRank, OnBattlePass);

private:
    void InitMaster();
    void ShowWhatIsOpen();
    void EventOnResume();
    void EventOnComeBackFromPlay();
    void Play(std::string_view clip);
    engine::Routine ComeBack();

    bool m_isReady = false, m_isActive = false;
    std::string_view played;
    std::vector<engine::Ref<Page>> away;  // the pages over it
    engine::Running comingBack;
};
