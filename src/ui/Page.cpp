/*
 * Opens, closes and orders pages. Open makes a page from its template, or shows a kept one again,
 * and lists it in Pages; onClose hides or destroys it. Hooks are queued with Later, so the opener
 * can still set fields before OnInit, and OnLoad starts after that. For the order, the authored
 * depth of each panel is recorded once and the real depth is computed from it, so recording must
 * come before manageDepth.
 */
#include "ui/Page.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/widgets/Root.h"
#include "foundation/scene/GameObj.h"
#include "foundation/scene/Manager.h"
#include "foundation/sound/Sound.h"
#include "foundation/time/Timmer.h"
#include "player/api/BucketUserData.h"
#include "ui/FadeAway.h"
#include "ui/PageTools.h"
#include "ui/language/LanguageLabelService.h"
#include "ui/overlays/LoadingPage.h"

using engine::Node;
using engine::Panel;
using engine::Ref;

namespace {

const Page* FindPageOn(const Node* source) {
    const Page* page = source ? source->Get<Page>() : nullptr;
    if (!page) engine::LogError((source ? source->name : "a missing template") + " is not a page");
    return page;
}

}  // namespace

// ---- opening and closing

Page* Page::Open(std::string_view source, OpenAmount amount, Node* parent) {
    const auto* found = engine::Load<engine::Template>(source);
    if (found) return Open(found->GetRoot(), amount, parent);
    engine::LogError("there is no page " + std::string(source));
    return nullptr;
}

Page* Page::Open(const Node* source, OpenAmount amount, Node* parent) {
    const Page* original = FindPageOn(source);
    if (!original) return nullptr;

    // Drops references to destroyed pages first, because isNamesake follows each one unchecked.
    std::erase_if(Pages, [](const Ref<Page>& p) { return !p; });
    const auto isNamesake = [&](const Ref<Page>& p) { return p->GetNode()->name == source->name; };
    if (original->isDontDestroyOnClose)
        if (const auto kept = std::find_if(Pages.begin(), Pages.end(), isNamesake); kept != Pages.end()) {
            // A kept page skips the panel search: its authored depths are already recorded, and
            // reading them again would take the computed ones.
            Page* page = kept->Get();
            page->onHide(false);
            page->Opened();
            page->manageDepth(0);
            page->onInit();
            page->AfterOpen.CallAll();
            return page;
        }

    if (!parent && engine::Root::Get()) parent = engine::Root::Get()->GetNode();
    Node* made = Service::GameObj::Created(source, parent);
    Page* page = made->Get<Page>();
    page->onAwakeClose();
    LanguageLabelService::UpdateFonts(*made);
    // The new page isn't in Pages yet, so it can't find itself. The reference is copied because
    // onClose erases the entry it came from.
    if (amount == OpenAmount::once)
        if (const auto last = std::find_if(Pages.rbegin(), Pages.rend(), isNamesake); last != Pages.rend()) Ref<Page>(*last)->onClose();

    page->Opened();
    // Records the depths while they are still as authored; manageDepth on the next line overwrites
    // them.
    page->OnFindPanelReference(false);
    page->manageDepth(0);
    page->onInit();
    page->AfterOpen.CallAll();
    Pages.push_back(page);
    currentPage = page;
    return page;
}

void Page::onClose(const Service::Formula& closing) {
    if (!IsAlive()) return;
    engine::Later(this, [this] { OnClose(); });
    if (isDontDestroyOnClose) {
        onHide(true);
    } else {
        std::erase(Pages, Ref<Page>(this));
        // Has to come before Destroy, since it moves the children out of the page.
        if (fadeTime > 0) FadeAway(*GetNode(), fadeTime);
        engine::Destroy(GetNode());
    }
    // Runs at once, before the queued OnClose.
    AfterClose.CallAll(closing);
    Bucket::UserData::PrivateSave();
}

void Page::Clear(const std::vector<Ref<Page>>& pages) {
    // Loops over a copy: closing erases from Pages, which may be the very list that was passed.
    for (const auto all = pages; const Ref<Page>& page : all) Clear(page);
}
void Page::Clear(const Ref<Page>& page) {
    if (page) page->onClose();
}

void Page::onHide(bool isHide) {
    GetNode()->SetActive(!isHide);
    m_hide = isHide;
}

void Page::onInit() {
    NoteOpening();
    engine::Later(this, [this] { Begin(); });
}
void Page::Begin() {
    if (!IsAlive()) return;  // closed in the same frame
    // A page that is opened again may still be loading from last time, and two loads must not run
    // together.
    engine::Stop(loading);
    OnInit();
    // OnInit itself may have closed or hidden the page; then nothing is loaded.
    if (isPageActive()) loading = Run(OnLoad());
}

void Page::onClick() {
    currentPage = this;
    engine::Later(this, [this] { OnClick(); });
}

bool Page::isPageActive() const { return IsAlive() && GetNode()->IsActive() && !m_hide; }

// Being shown again counts as opening, so the page is silent for that frame too.
void Page::Enabled() { NoteOpening(); }
void Page::NoteOpening() {
    OpenTime = float(engine::GameTime());
    openFrame = engine::FrameNumber();
}

void Page::onAwakeClose() {
    Service::GameObj::OnAllNodeActive(GetNode(), "(awake-close)", false);
}

// ---- sounds

bool Page::isMute() const { return LoadingPage::IsCovering() || openFrame == engine::FrameNumber(); }

void Page::PlaySfx(const SoundData& sound, bool unmute) const {
    // unmute only lifts the page's own silence; before the main menu there is still no sound.
    if ((!isMute() || unmute) && Manager::gameState >= Manager::GameState::mainmenu) Sound::Play(sound);
}

// ---- order

void Page::OnFindPanelReference(bool isKeepOriginal) {
    // Without this, computed depths would be recorded as authored. A panel authored at 5 on a
    // Popup page stands at 405; recorded like that, it would next be placed at 805.
    if (isKeepOriginal) resetDepthToOriginal();
    const auto describe = [](Panel* p) { return PanelDepth{p->GetNode()->name, p, p->depth, 0}; };
    MainPanel = describe(GetNode()->GetOrAdd<Panel>());
    SubPanels.clear();
    for (const Node* n : GetNode()->GetDescendants())
        if (auto* panel = n->Get<Panel>()) SubPanels.push_back(describe(panel));
}

void Page::resetDepthToOriginal() {
    if (MainPanel.panel) MainPanel.panel->depth = MainPanel.originalDepth;
    for (const PanelDepth& sub : SubPanels)
        if (sub.panel) sub.panel->depth = sub.originalDepth;
}

void Page::manageDepth(std::int32_t additionalDepth) {
    MainPanel.additionalDepth = additionalDepth;
    const auto place = [&](const PanelDepth& p) {
        // For example, authored 5, raised by 50, on Popup (layer 4): 5 + 50 + 400 = 455.
        if (p.panel) p.panel->depth = p.originalDepth + additionalDepth + mainDepth();
    };
    place(MainPanel);
    std::ranges::for_each(SubPanels, place);
}

Page::PanelDepth* Page::Find(const Panel& panel) {
    if (MainPanel.panel.Get() == &panel) return &MainPanel;
    for (PanelDepth& sub : SubPanels)
        if (sub.panel.Get() == &panel) return &sub;
    return nullptr;
}
void Page::SetAuthoredDepth(Panel& panel, std::int32_t depth) {
    PanelDepth* known = Find(panel);
    if (known) known->originalDepth = depth;
    // A panel that isn't recorded yet gets the plain depth, which then counts as authored when
    // OnMergeNewPanelWithPage picks it up.
    panel.depth = known ? depth + MainPanel.additionalDepth + mainDepth() : depth;
}
std::int32_t Page::GetAuthoredDepth(const Panel& panel) const {
    const PanelDepth* known = const_cast<Page*>(this)->Find(panel);
    return known ? known->originalDepth : panel.depth;
}

void Page::OnSendToTop() {
    std::vector<Page*> sameLayer;
    for (const Ref<Page>& p : Pages)
        if (p && p->pageLayer == pageLayer) sameLayer.push_back(p.Get());
    const auto isInSight = [](const Page* p) {
        const auto* curtain = dynamic_cast<const LoadingPage*>(p);  // an opened curtain covers nothing
        return p->isPageActive() && (!curtain || curtain->IsActive());
    };
    if (std::ranges::count_if(sameLayer, isInSight) > 2)
        engine::LogWarning("HAVE PAGES IN LAYER {" + std::string(core::NameOf(pageLayer)) + "} MORE THAN 2!! ");
    // Lowers the others to 0, so raises never add up. With authored depth 10 on ContentPage, this
    // page stands at 360 and the others at 310, still below Popup at 400.
    for (Page* p : sameLayer) p->manageDepth(p == this ? 50 : 0);
}

void Page::OnUpdateLayer(layer newLayer) {
    // The new layer only takes effect through manageDepth, which also drops any raise from
    // OnSendToTop.
    pageLayer = newLayer;
    manageDepth(0);
}

void Page::OnMergeNewPanelWithPage() {
    OnFindPanelReference(true);
    manageDepth(0);
}

void Page::OnUpdateSortingLayer() {
    const Panel* main = MainPanel.panel.Get();
    if (!main) return;
    for (const PanelDepth& sub : SubPanels) {
        if (!sub.panel) continue;
        sub.panel->sortingLayer = main->sortingLayer;
        sub.panel->usesSortingOrder = main->usesSortingOrder;
    }
}

void Page::ReLeyer(const Node* toLeyer, Node* parent) {
    // Without a node to copy from, the parent isn't changed either. The layer number is read now,
    // so the later calls don't need that node.
    if (!toLeyer) return;
    // Parts that are added a little later get the layer too.
    Service::Timmer::Wait(0.1f, 5, GetNode(), [page = Ref<Page>(this), number = toLeyer->layer](int) {
        Service::GameObj::ReLayer(page->GetNode(), number);
    });
    if (parent) GetNode()->SetParent(parent, false);
}

PageTools& Page::pagetools() { return *GetNode()->GetOrAdd<PageTools>(); }
