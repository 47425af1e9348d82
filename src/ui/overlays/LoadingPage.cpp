/*
 * Runs the curtains, each created on first use and kept across scenes. Closing and opening both
 * store a callback and play a clip; OnFinish, called at the clip's end, runs what was stored. If
 * there is no clip player, or the curtain is already in the wanted state, OnFinish is called
 * directly. The callback of a closing also shows the content asked for, such as the loading sign
 * or the players' cards.
 */
#include "ui/overlays/LoadingPage.h"

#include <algorithm>

#include "engine/Log.h"
#include "foundation/sound/Sound.h"
#include "foundation/time/Timmer.h"

namespace {

engine::Ref<LoadingPage> main, inner, black;

LoadingPage& Get(engine::Ref<LoadingPage>& page, const char* source, LoadingPage::LoadingType type) {
    // Also true after the curtain was closed, so the next use opens a new one.
    if (!page) {
        page = dynamic_cast<LoadingPage*>(Page::Open(source));
        page->Init(type);
    }
    return *page;
}
void Show(const engine::Ref<engine::Node>& node, bool isShown) {
    if (node) node->SetActive(isShown);
}

}  // namespace

LoadingPage& LoadingPage::Outer() { return Get(main, "pages/LoadingPage", LoadingType::page); }
LoadingPage& LoadingPage::Inner() { return Get(inner, "pages/LoadingInner", LoadingType::inner); }
LoadingPage& LoadingPage::Black() { return Get(black, "pages/LoadingBlack", LoadingType::black); }
void LoadingPage::Clear() {
    for (const auto& page : {inner, main})
        if (page) page->onClose();
}

bool LoadingPage::IsCovering() { return main && main->isActive; }

void LoadingPage::Init(LoadingType type) {
    m_loadingType = type;
    engine::Keep(GetNode());
}

// A curtain without a clip player needs no clips. With one, both names must exist, because a
// missing clip would never call OnFinish and the callbacks would wait forever.
std::string LoadingPage::GetFault() const {
    const auto has = [&](const std::string& name) {
        return std::ranges::any_of(anim->clips, [&](const auto& clip) { return clip && clip->GetName() == name; });
    };
    for (const std::string& name : {closeClip, openClip})
        if (anim && !has(name)) return "the curtain has no clip " + name;
    return {};
}

void LoadingPage::Play(std::string_view clip) {
    if (!anim) return OnFinish();
    anim->Stop();
    anim->Play(clip);
}

void LoadingPage::OnCloseScreen(callback next, std::vector<Option> options) {
    engine::LogInfo("### OnCloseScreen ###");
    if (options.empty()) options = defaultOption;
    Show(t_mask, true);
    Show(t_black, std::ranges::count(options, Option::Black));
    // Stored before anything can call OnFinish, which may happen within this very call.
    m_Close_LoadingCallback = [this, next = std::move(next), options] {
        if (next) next();
        // Comes after the caller's callback, when the screen is covered.
        OptionSetup(options);
    };
    OnSendToTop();
    // The screen is covered already: no clip, the callback runs now.
    if (isActive) return OnFinish();
    isActive = true;
    Play(closeClip);
}

void LoadingPage::OnOpenScreen(bool isCloseOnFinish, callback next) {
    engine::LogInfo("### OnOpenScreen ###");
    for (const auto& node : {t_mask, t_Loading, t_black}) Show(node, false);
    // No options means taking the content off, before the clip uncovers the screen.
    OptionSetup({});
    m_Open_LoadingCallback = [this, next = std::move(next), isCloseOnFinish] {
        if (next) next();
        if (isCloseOnFinish) onClose();
    };
    if (!isActive) return OnFinish();
    // Set at the start of the clip, so IsCovering is false while the curtain is still opening.
    isActive = false;
    OnSendToTop();
    Play(openClip);
}

// An empty list removes the content; otherwise each option adds its own part, and nothing hides
// the parts left out.
void LoadingPage::OptionSetup(const std::vector<Option>& options) {
    if (options.empty()) {
        Show(t_Loading, false);
        for (const Extra& extra : {players, tips})
            if (extra.close) extra.close();
        return;
    }
    // The closing callback runs just before this and may have opened the curtain again; then the
    // content must not appear.
    if (!isActive) return;
    for (const Option option : options) switch (option) {
            case Option::Loading: Show(t_Loading, true); break;
            case Option::Player:
                if (players.open) players.open(*this);
                break;
            case Option::Tips:
                if (tips.open) tips.open(*this);
                break;
            case Option::Black: Show(t_black, true); break;
        }
}

void LoadingPage::TakeOff(engine::Node& extra) {
    // Looked up before the node is destroyed, while its parents can still be reached.
    const engine::Ref<LoadingPage> curtain = extra.GetAbove<LoadingPage>();
    engine::Destroy(&extra);
    if (!curtain) return;
    Service::Timmer::Wait(1, curtain->GetNode(), [curtain] {
        const std::int32_t raised = curtain->MainPanel.additionalDepth;  // the curtain may cover the screen again by now
        curtain->OnFindPanelReference(true);
        curtain->manageDepth(raised);
    });
}

// A callback may start the next closing or opening, whose own callback must not be lost.
void LoadingPage::OnFinish() {
    // Both members are emptied before either callback runs. If the closing one calls OnOpenScreen,
    // the new callback stays in its member for the next OnFinish, and this call runs only the two
    // it took out.
    const callback closed = std::exchange(m_Close_LoadingCallback, nullptr), opened = std::exchange(m_Open_LoadingCallback, nullptr);
    if (closed) closed();
    if (opened) opened();
}

void LoadingPage::OnLeaf() { Sound::Play(sfx_leaf); }
