// The menu, where everything begins and ends: the player's hero on the island, the ways into a match, a bar for other pages, news.
//
//     MainMenuPage::LeaveMenu([] { return MailboxPage::OpenPage(); });  // over the blurred island; the menu is back when it closes
//     if (MainMenuPage::Instant) MainMenuPage::Instant->RefreshInterface();
//
// While a page over it is open, or a room is being entered, the menu stays hidden. It comes back at the end of the frame in which the
// last of them has closed, so that one page may follow another.
#pragma once
#include "ui/Screen.h"

class BattlePassWidget;
class CharacterCenter;
class EffectEndGameRewards;
class InviteBanner;
class NavigationBar;
class NewsWidget;
class Playzone;
class SeasonalRankWidget;
namespace engine {
class ClipPlayer;
class Panel;
}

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
    static void LeaveMenu(const std::function<Page*()>& open);  // from anywhere; without a menu, as in a match, it only opens
    void GoAway(Page*, bool isBlurred = true);  // the page has opened over the menu; none: it didn't open
    void HideInterface(std::function<void()> finish, bool isHideHero);
    void UnHideInterface();
    void DisplayPanelAndResource(bool isDisplay, bool isIgnoreResource);
    void OnBackfromWaittingRoom();
    void OnForceSelectUpdateHero();  // the hero page has chosen another one
    bool IsAway();
    void CloseAll();      // the pages over it
    void ShowHeroOnly();  // while a room is looked for

    // What it shows about the player.
    void RefreshInterface();
    void StayOnMainMenu();  // the menu is in sight again: a new day or a lesson may begin
    void OpenSubmenu(std::string_view name);

    void OnCustomCharacter();
    void OnSeasonalRank();
    void OnBattlePass();

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, anim, panel, effendgame, characterCenter, playzone, invite, bar, rank, pass, news);
    CALLS_AFTER(Page, OnCustomCharacter, OnSeasonalRank, OnBattlePass, StayOnMainMenu);

private:
    bool IsStaying();
    void InitMaster();
    void ShowWhatIsOpen();
    void EventOnResume(const std::function<void()>& otherwise);
    void EventOnComeBackFromPlay();
    void Play(std::string_view clip);
    engine::Routine ComeBack();

    bool m_isReady = false, m_isActive = false;
    std::string_view played;
    std::vector<engine::Ref<Page>> away;  // the pages over it
    engine::Running comingBack;
};
