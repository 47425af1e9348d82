// Every screen and every popup is a page: a template whose root carries a behaviour derived from Page. docs/screens.md
// shows how to write one.
//
//     class MailboxPage : public Screen<MailboxPage> { ... };      // see Screen.h
//     MailboxPage::OpenPage();
//
// The static part keeps the open pages in order: higher layers are above lower ones, and within a layer the authored depths
// of the panels count. Hooks run later in the frame in which they were requested, even if the page has closed since.
#pragma once
#include "engine/Template.h"
#include "engine/widgets/Panel.h"
#include "foundation/jobs/FunctionCalling.h"

class PageTools;
struct SoundData;

class Page : public engine::Behaviour {
public:
    ENUM_IN_CLASS(layer, none = -1, Background, Effect, MainMenu, ContentPage, Popup, Alert, System)
    // once closes an open page of the same name.
    enum class OpenAmount { once, many };

    struct PanelDepth {
        std::string panelName;
        engine::Ref<engine::Panel> panel;
        std::int32_t originalDepth = 0;  // as authored
        std::int32_t additionalDepth = 0;
    };
    struct PageConfigArena {  // what the player can't do with the board while the page is open
        bool isIgnoreCanClick = false, isIgnoreCanSpin = false, isIgnoreCanZoom = false;
        FIELDS(isIgnoreCanClick, isIgnoreCanSpin, isIgnoreCanZoom);
    };

    // Authored.
    layer pageLayer = layer::ContentPage;
    std::int32_t orderinLayer = 0;
    bool isDontDestroyOnClose = false;  // closing only hides it, and reopening shows the same one
    PageConfigArena pageConfigArena;
    std::string status;
    float fadeTime = 0;  // seconds that its picture takes to fade after closing

    // At run time.
    float OpenTime = 0;
    PanelDepth MainPanel;
    std::vector<PanelDepth> SubPanels;
    Service::Formula formula;
    Service::Tools::FunctionCalling AfterOpen, AfterClose;
    bool m_hide = false;

    virtual void Opened() {}  // for Screen: the page exists from now on

    // ---- Hooks. All of these run after the code that opened, closed or clicked the page has returned.
    virtual void OnInit() {}   // opened, or opened again; the opener has set its fields by now
    virtual void OnClose() {}  // its fields are still valid
    virtual void OnClick() {}
    // Runs after OnInit, for things to wait for: servers, pictures. Stopped when the page closes or is initialised again.
    virtual engine::Routine OnLoad() { co_return; }

    // The page with made-up data, one sample for each of its looks: take-pages shows all of them. Each does to a newly
    // opened page what its opener would do.
    struct Sample {
        std::string name;
        std::function<void()> fill;
    };
    virtual std::vector<Sample> GetSamples() { return {{}}; }

    // ---- All pages. These are only references, so a scene load needs no reset.
    static inline std::vector<engine::Ref<Page>> Pages;  // open and hidden ones, in the order of opening
    static inline engine::Ref<Page> currentPage;         // opened or clicked last

    // The source is the name of a template, or the template itself. None, with a line in the log, if it isn't a page.
    static Page* Open(std::string_view source, OpenAmount = OpenAmount::once, engine::Node* parent = nullptr);
    static Page* Open(const engine::Node* source, OpenAmount = OpenAmount::once, engine::Node* parent = nullptr);
    static void Clear(const std::vector<engine::Ref<Page>>&);
    static void Clear(const engine::Ref<Page>&);
    static bool PageNotNull(const engine::Ref<Page>& page) { return bool(page); }

    // ---- One page.
    void onClose(const Service::Formula& = {});
    void ClosePage() { onClose(); }  // for buttons: click="ClosePage"
    void onHide(bool isHide);
    void onInit();   // requests OnInit
    void onClick();  // makes it the current page
    bool isPageActive() const;

    // A page is silent in the frame in which it opens, and behind the loading curtain.
    bool isMute() const;
    void PlaySfx(const SoundData& sound, bool unmute = false) const;

    // Order. A panel's depth is its authored depth, plus the layer times 100, plus what the page is raised by.
    std::int32_t mainDepth() const { return std::int32_t(pageLayer) * 100; }
    void manageDepth(std::int32_t additionalDepth);
    void OnSendToTop();  // above the other pages of its layer
    void OnUpdateLayer(layer);
    void OnMergeNewPanelWithPage();  // after panels were added
    void OnFindPanelReference(bool isKeepOriginal);
    void resetDepthToOriginal();
    void OnUpdateSortingLayer();
    void SetAuthoredDepth(engine::Panel&, std::int32_t depth);
    std::int32_t GetAuthoredDepth(const engine::Panel&) const;

    void onAwakeClose();  // hides what is named "(awake-close)"
    void ReLeyer(const engine::Node* toLeyer, engine::Node* parent = nullptr);
    PageTools& pagetools();

    void Enabled() override;  // call it when you override it
    FIELDS_AFTER(engine::Behaviour, pageLayer, orderinLayer, isDontDestroyOnClose, pageConfigArena, status, fadeTime);
    CALLS(ClosePage, onClick, OnSendToTop);

private:
    void NoteOpening();
    void Begin();
    PanelDepth* Find(const engine::Panel&);
    std::uint64_t openFrame = 0;
    engine::Running loading;
};
