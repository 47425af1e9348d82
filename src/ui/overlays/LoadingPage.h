// The curtains: they cover the screen while something loads, run callbacks behind them, and open again.
//
//     LoadingPage::Outer().OnCloseScreen([] { OpenArena(); });
//     LoadingPage::Outer().OnOpenScreen(false, {});
//
// There are three, one above the other, which survive scene loads. Their clips call OnFinish at the end, and keep running
// while the game is paused.
#pragma once
#include <functional>

#include "engine/motion/ClipPlayer.h"
#include "foundation/sound/SoundData.h"
#include "ui/Page.h"

class LoadingPage : public Page {
public:
    ENUM_IN_CLASS(LoadingType, page, inner, intogame, black)
    ENUM_IN_CLASS(Option, Loading, Player, Tips, Black)
    using callback = std::function<void()>;

    bool isActive = false;  // it covers the screen
    engine::OptionalRef<engine::ClipPlayer> anim;
    std::string closeClip = "loading_close", openClip = "loading_open";
    engine::OptionalRef<engine::Node> t_Loading, t_mask, t_black;
    SoundData sfx_leaf;
    LoadingType m_loadingType{};
    std::vector<Option> defaultOption{Option::Loading};

    static LoadingPage& Outer();    // between lobby, arena and menu
    static LoadingPage& Inner();    // over a screen that waits for a response
    static LoadingPage& Black();    // while the interface restarts
    static void Clear();            // removes the first two
    static bool IsCovering();       // the first one covers the screen

    void Init(LoadingType);
    void OnCloseScreen(callback, std::vector<Option> options = {});
    void OnOpenScreen(bool isCloseOnFinish, callback);
    void OnFinish();
    void OptionSetup(const std::vector<Option>& options);
    void OnLeaf();  // called by the clip
    bool IsActive() const { return isActive; }

    // Additional content of a curtain, filled in by higher modules.
    struct Extra {
        std::function<void(LoadingPage&)> open;
        std::function<void()> close;
    };
    static inline Extra players, tips;  // the cards of a match's players; a tip
    static void TakeOff(engine::Node&);

    std::string GetFault() const override;
    std::vector<Sample> GetSamples() override {
        return {{"closed", [this] { OnCloseScreen({}); }}};
    }
    FIELDS_AFTER(Page, anim, closeClip, openClip, t_Loading, t_mask, t_black, sfx_leaf, defaultOption);
    CALLS_AFTER(Page, OnFinish, OnLeaf);

private:
    void Play(std::string_view clip);
    callback m_Close_LoadingCallback, m_Open_LoadingCallback;
};
