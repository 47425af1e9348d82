/*
 * Keeps one bar in step with the pages that use it. `pages` works as a stack: OnHeader puts a page
 * on top with its title and way back, Init adds layer, style and currencies to that entry, and
 * GiveBack drops closed pages and restores the one below. Init either refreshes the counters in
 * place or has Build arrange them anew. Both ways end in Show, which works out the layout for the
 * current style.
 */
#include "screens/shared/bar/ResourcePage.h"

#include <algorithm>

#include "foundation/scene/GameObj.h"
#include "foundation/scene/Manager.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/language/LanguageTools.h"
#include "player/tools/UtilsResource.h"
#include "player/UserData.h"
#include "screens/flow/FlowParts.h"
#include "screens/menu/MainMenuPage.h"
#include "ui/motion/AwakeREUItween.h"

using GameResource::ResourceType;

// ---- what other screens call

ResourcePage* ResourcePage::OpenPage(Page& page, const std::string& title, Action back, layer layer, Style style,
                                     const Currencies& currencies) {
    ResourcePage* bar = GetOrOpen();
    if (!bar) return nullptr;
    // OnHeader comes before Init, because Init writes its arguments into the last entry of
    // `pages`, and that must already be the one for this page.
    bar->OnHeader(page, title, std::move(back));
    bar->Init(layer, style, currencies);
    return bar;
}
ResourcePage* ResourcePage::OpenPage(layer layer, Style style, const Currencies& currencies) {
    ResourcePage* bar = GetOrOpen();
    if (bar) bar->Init(layer, style, currencies);
    return bar;
}
ResourcePage* ResourcePage::OpenPage(layer layer, const Currencies& currencies) {
    return OpenPage(layer, Style::OnlyResourse, currencies);
}

void ResourcePage::UpdateResourcePage() {
    if (Instant) Instant->UpdateResource();
}
void ResourcePage::ShowResource() {
    if (Instant) Instant->Show(false);
}
void ResourcePage::HideResource() {
    if (Instant) Instant->Hide();
}

// ---- currencies

void ResourcePage::Init(layer layer, Style wanted, const Currencies& currencies) {
    // Set before anything is shown, since OffsetPadding reads it to decide on settings, shortcuts
    // and profile.
    style = wanted;
    // The order of the currencies does not matter: {Gem, Coin} after {Coin, Gem} on the same layer
    // only refreshes the amounts, without the opening animation.
    if (isSameResource(currencies) && layer == pageLayer) {
        UpdateResource();
        Show(false);
    } else {
        Build(currencies);
        OnUpdateLayer(layer);
    }
    if (style != Style::OnlyResourse) OnHideHeader();
    // The bar can also be opened without a page, and then there is no entry to remember this in.
    if (pages.empty()) return;
    pages.back().pageLayer = layer;
    pages.back().style = wanted;
    pages.back().currencies = currencies;
}

bool ResourcePage::isSameResource(const Currencies& wanted) const {
    return current_resorces && std::ranges::is_permutation(*current_resorces, wanted);
}

void ResourcePage::Build(const Currencies& wanted) {
    // Show returns early for an open bar, so without this the opening animation would not play for
    // the new currencies.
    m_isOpen = false;
    // Counters are hidden rather than destroyed. Create finds them in the dictionary when their
    // currency is wanted again.
    for (const auto& [currency, counter] : resourceObjDict) counter->GetNode()->SetActive(false);
    current_resorces = wanted;
    std::ranges::for_each(wanted, [this](ResourceType each) { Create(each); });
    Show(true);
}

void ResourcePage::Create(ResourceType currency) {
    engine::Ref<ResourceObj>& counter = resourceObjDict[currency];
    if (!counter) counter = Service::GameObj::Created(pResource.Get(), grid->GetNode());
    counter->Init(currency, SignedInPlayer::Get().GetResource(currency));
    counter->GetNode()->SetActive(true);
    // A reused counter still has its old place among the siblings. Moving each one to the end in
    // turn gives the order of `wanted`.
    counter->GetNode()->SetLast();
}

void ResourcePage::UpdateResource() {
    InitProfile();
    InitBooster();
    for (const auto& [currency, counter] : resourceObjDict) counter->Init(currency, SignedInPlayer::Get().GetResource(currency));
    PlaceCounters();
    onUpdateResource.CallAll();
}

// Amounts of more than seven digits take more room, towards the left.
void ResourcePage::PlaceCounters() {
    const auto& usual = *pResource->GetNode()->Get<engine::Widget>();
    // Nine characters are seven digits with two separators, and each further one adds 20. An
    // amount like 1,234,567,890 has 13, so all counters become 80 wider and the row moves 40 to
    // the left. The widest amount decides, and shorter ones never make the counters narrower than
    // the template.
    int wider = 0;
    for (const engine::Node* each : grid->GetArranged())
        wider = std::max(wider, 20 * (int(each->Get<ResourceObj>()->amount->text.size()) - 9));
    for (const engine::Node* each : grid->GetArranged()) each->Get<engine::Widget>()->SetWidth(usual.GetWidth() + wider);
    engine::Vec3 place = grid->GetNode()->GetLocalPosition();
    place.x = counterPlace - float(wider) / 2;
    grid->GetNode()->SetLocalPosition(place);
    grid->cellWidth = float(usual.GetWidth() + wider + 40);
    grid->LayOut();
}

// ---- shown and hidden

void ResourcePage::Show(bool isanim) {
    // This runs even if the bar is already open, because the style may have changed since.
    OffsetPadding();
    widget->SetAlpha(1);
    if (m_isOpen) return;
    m_isOpen = true;
    AwakeREUItween::ReAllTween(*t_rootAnim, true);
    if (!isanim) return;
    anim->Stop();
    anim->Play("openresource");
}

void ResourcePage::Hide() {
    // The profile lies outside the widget, so the alpha below does not reach it and it has to be
    // hidden by itself.
    InitProfile(false);
    widget->SetAlpha(0);
    m_isOpen = false;
}

void ResourcePage::OffsetPadding() {
    const bool isMenu = style == Style::FullMainMenu, isRoom = style == Style::WaittingRoom;
    const bool hasSettings = style != Style::OnlyResourse && bool(FlowParts::Get().screens.OpenSettings);
    settings->SetActive(hasSettings);
    signs->SetActive(style != Style::GamePlay);
    subMenu.grid_submenu->GetNode()->SetActive(isMenu);
    subMenu.grid_submenu->LayOut();
    const auto shortcuts = isMenu ? subMenu.grid_submenu->GetArranged().size() : 0;
    // PlaceCounters starts from this position. With a normal padding of -20 and -10 for each
    // shortcut, four visible shortcuts give -60, before the part for the gear.
    counterPlace = offset.padding_resource_normal + offset.padding_resource_permenu * float(shortcuts);
    if (hasSettings) counterPlace += offset.padding_settings;
    PlaceCounters();
    // Has to be set before InitProfile, whose refresh reads it to decide on gifts and boosters.
    profile->isMenu = isMenu;
    InitProfile(isMenu || isRoom);
    if (isMenu) InitBooster();
    if (isRoom) OnHideHeader();
}

// ---- title and way back

void ResourcePage::OnHeader(Page& page, const std::string& title, Action back) {
    // Worked out before the next line, which removes this page's old entry and with it the answer.
    const bool isSame = !pages.empty() && pages.back().page.Get() == &page && headerZone.trans->IsActiveSelf();
    // Removing the page's own entry as well means that a page which calls again moves to the top
    // instead of appearing twice.
    std::erase_if(pages, [&](const Shown& each) { return !each.page || !each.page->isPageActive() || each.page.Get() == &page; });
    pages.push_back({.page = &page, .title = title, .back = std::move(back)});
    if (MainMenuPage::Instant) MainMenuPage::Instant->GoAway(&page, false);  // the menu stays away even if the shop or room below closes
    // The handler holds a Ref and checks it, since the bar may be gone by the time the page
    // closes.
    page.AfterClose.Add("bar-above", true, [bar = engine::Ref<ResourcePage>(this)] {
        if (bar) engine::Later(bar.Get(), [bar = bar.Get()] { bar->GiveBack(); });
    });
    // The same page with the same title keeps its header as it is, so the animation does not play
    // again.
    if (isSame && headerZone.ui_textHeader->text == title) return;
    ShowHeader(title);
}
void ResourcePage::ShowHeader(const std::string& title) {
    if (title.empty()) return OnHideHeader();
    headerZone.ui_textHeader->text = title;
    headerZone.trans->SetActive(true);
    headerZone.anim->Stop();
    headerZone.anim->Play();
}
void ResourcePage::GiveBack() {
    if (!IsAlive() || pages.empty()) return;
    const auto isGone = [](const Shown& each) { return !each.page || !each.page->isPageActive(); };
    // If the top page is still active, a lower one has closed: with A, B and C open, closing B
    // leaves the title of C alone.
    const bool isSame = !isGone(pages.back());
    std::erase_if(pages, isGone);
    if (isSame && headerZone.trans->IsActiveSelf()) return;  // the page that closed may have hidden it
    if (pages.empty()) {
        if (Manager::gameState == Manager::GameState::waitingroom) Hide();
        return OnHideHeader();
    }
    // A copy, because Init writes these same fields back into the last entry.
    const Shown below = pages.back();
    ShowHeader(below.title);
    Init(below.pageLayer, below.style, below.currencies);
}
void ResourcePage::OnHideHeader() { headerZone.trans->SetActive(false); }

void ResourcePage::OnBack() {
    // Copied out before the call, as the action may open or close pages and so change the list
    // that holds it.
    const Action run = pages.empty() ? Action() : pages.back().back;
    if (run) run();
}

void ResourcePage::OnSetting() {
    using Mode = SettingTools::SettingMode;
    // The gear is visible only while OpenSettings is set; OffsetPadding sees to that.
    FlowParts::Get().screens.OpenSettings(style == Style::GamePlay ? Mode::ingame : Mode::mainmenu);
}

// ---- the player

void ResourcePage::InitProfile() { profile->Refresh(); }
void ResourcePage::InitProfile(bool isShown) { profile->Show(isShown); }

void ResourcePage::UpdatePlayerEXP(std::int32_t expAfter, std::int32_t gain, const ProgressSystem::LevelData& after) {
    profile->ShowGain(expAfter, gain, after);
}

std::vector<Page::Sample> ResourcePage::GetSamples() {
    const auto show = [this](Style style, const Currencies& currencies, const std::string& title = {}) {
        // Init comes first because it hides the header for every style but OnlyResourse, and
        // ShowHeader then has the last word.
        Init(layer::MainMenu, style, currencies);
        ShowHeader(title);
    };
    using enum ResourceType;
    return {{"menu", [=] { show(Style::FullMainMenu, {Coin, Gem}); }},
            {"page", [=] { show(Style::OnlyResourse, {Coin, Gem, Jigsaw}, LanguageTools::LoadName("menu_shop")); }},
            {"rich", [=] {
                 // A ten-digit amount makes PlaceCounters widen the row, so that this case can be
                 // looked at too.
                 if (Owner::Tools()) Owner::Tools()->Resources->UpdateResource(Coin, 1'234'567'890);
                 show(Style::OnlyResourse, {Coin, Gem, Jigsaw}, LanguageTools::LoadName("menu_shop"));
             }},
            {"match", [=] { show(Style::GamePlay, {}); }}};
}
