/*
 * Shows heroes as cards in one of two modes, told apart by whether OnCallbackSeleteCharacter is
 * set. With it, a tap stores the hero and closes the page, and OnClose gives the answer. Without
 * it, a tap opens CustomCharacterPage while this page stays open with its content hidden, and
 * ComeBack rebuilds the cards when that one closes. BuildGrid makes the list and the cards anew;
 * RefreshPalette only updates the cards that exist.
 */
#include "screens/heroes/CharacterPalettePage.h"

#include "gamedata/language/LanguageTools.h"
#include "match/player/OwnLoadout.h"
#include "player/save/NewBadges.h"
#include "player/tools/AllTools.h"
#include "screens/flow/FlowParts.h"
#include "screens/menu/NavigationBar.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/lists/FillList.h"

CharacterPalettePage* CharacterPalettePage::OpenPage(Chosen chosen) {
    CharacterPalettePage* page = Screen::OpenAnew();
    // Has to be set before OnInit runs, since the dimming, the navigation and the bar all depend
    // on the mode.
    if (page) page->OnCallbackSeleteCharacter = std::move(chosen);
    return page;
}
CharacterPalettePage* CharacterPalettePage::Summon() {
    CharacterPalettePage* page = OpenPage();
    if (page) page->isSummoning = true;
    return page;
}

void CharacterPalettePage::OnInit() {
    BuildGrid();
    dim->SetActive(IsSeleteCharacterPanel());
    NavigationContainer::Open(*this, navigationContainerData, {}, !IsSeleteCharacterPanel());
    ShowBar();
    characterCenter->UpdateCharacterCenter();
    // Cleared as it is read, so the scene plays once.
    if (std::exchange(isSummoning, false)) PlaySummon();
}

engine::Routine CharacterPalettePage::OnLoad() {
    if (IsSeleteCharacterPanel()) co_return;
    while (!navigationContainerData.rootcontent->IsActive()) co_await engine::NextFrame();
    FlowParts::Get().screens.RunTutorial();  // it explains what is visible now
}

void CharacterPalettePage::BuildGrid() {
    if (!Owner::User) return;
    // Comes before the list is read, so that a rental ended here isn't counted among the player's
    // heroes.
    Owner::Tools()->Rent->RestoreRentHeroTimeOut();
    ListCharacter.clear();
    for (const auto& own : Owner::Tools()->Character->CharactersAndRent()) ListCharacter.push_back(own.CharacterData());
    // Heroes already taken from the player's own are skipped: with B owned and A, B and C
    // available, the cards are B, A, C.
    for (const Hero* hero : Hero::CharacterDatas_Available())
        if (std::ranges::find(ListCharacter, hero) == ListCharacter.end()) ListCharacter.push_back(hero);
    // The references are collected anew with each fill, in the order of ListCharacter.
    CharacterPaletteObjs.clear();
    FillList(*uiGrid, p_PaletteObj, ListCharacter, [this](CustomChatacterPaletteObj& card, const Hero* hero) {
        card.Init(*hero, *this);
        CharacterPaletteObjs.emplace_back(&card);
    });
}

void CharacterPalettePage::RefreshPalette() {
    if (!Owner::User) return;
    Owner::Tools()->Rent->RestoreRentHeroTimeOut();
    for (const auto& card : CharacterPaletteObjs) card->Refresh();
}

void CharacterPalettePage::ShowBar() {
    using enum GameResource::ResourceType;
    using Style = ResourcePage::Style;
    if (!IsSeleteCharacterPanel()) ResourcePage::OpenPage(layer::ContentPage, Style::OnlyResourse, {Coin, Gem});
    else
        ResourcePage::OpenPage(*this, LanguageTools::LoadName("hero_choose"), engine::Bound(this, [this] { OnDes(); }), layer::ContentPage,
                               Style::OnlyResourse, {});
}

CustomChatacterPaletteObj* CharacterPalettePage::FindCharacterPaletteObj(std::string_view id) const {
    const auto found = std::ranges::find_if(CharacterPaletteObjs, [&](const auto& card) { return card->characterData().ID == id; });
    return found == CharacterPaletteObjs.end() ? nullptr : found->Get();
}

// ---- one of them

void CharacterPalettePage::OnSelectCharacter(const Hero& hero) {
    if (IsSeleteCharacterPanel()) {
        // Asked again at the tap, because a rental can end while the page is open. The page then
        // stays open and just updates its cards.
        const bool isThere = Owner::Tools() && Owner::Tools()->Character->FindUserCharacterAndRent(hero.ID);
        if (!isThere) return RefreshPalette();  // the rental has ended
        selected = &hero;
        return OnDes();
    }
    auto* page = CustomCharacterPage::OpenPage({CustomCharacterPage::DiractType::characterfrompalette, &hero});
    if (!page) return;
    trans->SetActive(false);  // the page stays: the menu waits for it
    page->AfterClose.Add("CustomCharacter", true, engine::Bound(this, [this] { ComeBack(); }));
}

void CharacterPalettePage::ComeBack() {
    if (!isPageActive()) return;  // a hero was picked or is being tried
    trans->SetActive(true);
    BuildGrid();
    if (NavigationContainer::Instant) NavigationContainer::Instant->InitHeader();
    ShowBar();
    characterCenter->UpdateCharacterCenter();
    FlowParts::Get().screens.RunTutorial();
    UpdateNotifOnMainMenu();
}

void CharacterPalettePage::OnClose() {
    // Taken out before it is called, so a second closing can't answer twice. An answer of nullptr
    // means that no hero was selected.
    const Chosen answer = std::exchange(OnCallbackSeleteCharacter, {});
    if (!answer) return;
    if (ResourcePage::Instant) ResourcePage::Instant->OnHideHeader();
    if (!selected) return answer(nullptr);
    // The callback gets the address of a local, so it has to copy the hero if it wants to keep it.
    const PlayingCompact::UserCharacter hero = PlayingCompact::Choose(*selected);
    answer(&hero);
}

// ---- what is new

std::int32_t CharacterPalettePage::NotifCount() {
    if (!Owner::Tools()) return 0;
    return std::int32_t(std::ranges::count_if(Owner::Tools()->Character->CharactersAndRent(), [](const auto& own) {
        return LocalUtility::UserNewestItemLocal::isNewest(*own.CharacterData(), own.CharacterID());
    }));
}
void CharacterPalettePage::UpdateNotifOnMainMenu() { NavigationBar::UpdateNotifOnMenu(MenuType::hero, NotifCount()); }

void CharacterPalettePage::PlaySummon() {
    trans_auto_open_panal->SetActive(true);
    // Both waits start now: the effect comes on at 1 second, and the panel goes at 2.15, which is
    // 1.15 later.
    Service::Timmer::Wait(1, GetNode(), [this] { effect->SetActive(true); });
    Service::Timmer::Wait(2.15f, GetNode(), [this] { trans_auto_open_panal->SetActive(false); });
}

std::vector<Page::Sample> CharacterPalettePage::GetSamples() {
    const auto rent = [] { Owner::Tools()->Rent->AddRent("cha_10", 50000); };
    const auto choose = [this, rent] {
        rent();
        // A callback that does nothing is enough to put the page into the choosing mode.
        OnCallbackSeleteCharacter = [](auto) {};
    };
    return {{"", rent}, {"choose", choose}};
}
