// The curtains: they cover the screen while something takes time, run what comes next behind them, and open again.
//
//     LoadingPage::Outer().OnCloseScreen([] { OpenArena(); });
//     LoadingPage::Outer().OnOpenScreen(false, {});
//
// Three of them lie over one another and outlive scene loads. Their clips call OnFinish at the end; they run
// on while the game stands still.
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

    bool isActive = false;  // covers the screen
    engine::OptionalRef<engine::ClipPlayer> anim;
    std::string closeClip = "loading_close", openClip = "loading_open";
    engine::OptionalRef<engine::Node> t_Loading, t_mask, t_black;
    SoundData sfx_leaf;
    LoadingType m_loadingType{};
    std::vector<Option> defaultOption{Option::Loading};

    static LoadingPage& Outer();    // between lobby, arena and menu
    static LoadingPage& Inner();    // over a screen that waits for an answer
    static LoadingPage& Black();    // while the interface itself begins anew
    static void Clear();            // closes the first two
    static bool IsCovering();       // the first of them lies over the screen

    void Init(LoadingType);
    void OnCloseScreen(callback, std::vector<Option> options = {});
    void OnOpenScreen(bool isCloseOnFinish, callback);
    void OnFinish();
    void OptionSetup(const std::vector<Option>& options);
    void OnLeaf();  // the clip calls it
    bool IsActive() const { return isActive; }

    // What else stands on a curtain; the rooms that have it fill it in.
    struct Extra {
        std::function<void(LoadingPage&)> open;
        std::function<void()> close;
    };
    static inline Extra players, tips;  // the cards of a match's players, a piece of advice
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
