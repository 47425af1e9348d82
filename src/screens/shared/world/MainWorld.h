// The island behind the menus. Screens ask it for another view, and continue when it has arrived there.
//
//     MainWorld::Open();
//     MainWorld::instand->OnWaittingRoom([] { ShowSeats(); });
//     MainWorld::BackgroundObject::OpenBlur(true, MainWorld::BackgroundObject::BlurImg::mainmenu);   // behind a page
//
// The views are states of charts/mainworld.txt, whose clips move the camera and report when it has arrived. A view requested while
// another one is on its way replaces it; the callback of the first is dropped.
#pragma once
#include "arena/follow/ParallaxRoot.h"
#include "arena/relay/AnimationCallBack.h"
#include "engine/draw/Camera.h"
#include "engine/motion/StateAnimator.h"
#include "foundation/settings/ScreenSystem.h"

class MainWorld : public engine::Behaviour {
public:
    static constexpr std::string_view source = "ui/MainIsland";
    using Finish = std::function<void()>;

    ENUM_IN_CLASS(WorldState, StartWorld, Main, WaitingRoom, Character, Preparing)
    struct BackgroundObject {
        ENUM_IN_CLASS(BlurImg, mainmenu, waitingroom)
        engine::Ref<engine::Node> blur;  // lies on the screen, below all pages
        std::vector<engine::Ref<engine::Node>> blurImgs;
        // Shows the current view of the island as a blurred picture. The island itself isn't drawn until this is off again.
        static void OpenBlur(bool isActive, BlurImg);
        static engine::Texture* Blurred();  // that picture, while it is shown
        FIELDS(blur, blurImgs);
    };
    struct ViewSize {
        ScreenSystem::Ratio::RatioType Type{};
        float size = 27;  // the camera's field of view
        FIELDS(Type, size);
    };

    static inline engine::Ref<MainWorld> instand;

    engine::Ref<engine::StateAnimator> anim;
    engine::Ref<AnimationCallBack> animCallback;
    engine::Ref<engine::Camera> maincam;
    bool isSetViewSize = false;
    std::vector<ViewSize> ViewSizes;
    std::vector<engine::Ref<ParallaxRoot>> ParallaxRoots;  // the first one is the menu's
    BackgroundObject background;
    float speedOnOnMainMenu = 1, speedOnForceToMainMenu = 1, speedOnWaittingRoom = 1, speedOnCharacter = 1;
    WorldState worldState = WorldState::StartWorld;  // the view that was asked for last

    static MainWorld* Open();  // replaces an existing one
    static void OnClose();
    void Display(bool isDisplay) { maincam->SetEnabled(isDisplay); }

    void OnStartWorld(Finish = {});
    void OnMainMenu(Finish = {});
    void OnForceToMainMenu(const Finish& = {});  // at once
    void OnWaittingRoom(Finish = {});
    void OnCharacter(Finish = {});
    void OnPreparing();

    void Removed() override;
    FIELDS_AFTER(engine::Behaviour, anim, animCallback, maincam, isSetViewSize, ViewSizes, ParallaxRoots, background, speedOnOnMainMenu,
                 speedOnForceToMainMenu, speedOnWaittingRoom, speedOnCharacter);

private:
    void Init();
    void SetFlags(bool isWaitingRoom, bool isCharacter, bool isPreparing);
    void WaitFor(std::string_view marker, Finish);
};
