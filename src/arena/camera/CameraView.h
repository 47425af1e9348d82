// The camera of a match. It stands in one of its views, looks at the middle of the board or at the hero of the player who
// sits here, and is turned, zoomed and moved by his fingers, his mouse or his keys.
//
//     view->GotoIdle(hero->block);              // close to a hero
//     view->StopIdle();                         // and back
//     view->OnArenaAction(CameraView::ArenaAction::all, false);     // no swipes, zoom or taps until it is called with true
//
// The node of the rig is the middle of what it shows; its turn is the player's.
#pragma once
#include "arena/camera/IdelViews.h"
#include "arena/camera/RenderPackage.h"
#include "arena/camera/SheckObj.h"
#include "core/Above.h"
#include "engine/draw/FlatSprite.h"
#include "engine/motion/Tweens.h"
#include "foundation/scene/TouchZoom_.h"
#include "foundation/tools/DoubleClick.h"

class CameraView : public engine::Behaviour {
public:
    ENUM_IN_CLASS(ViewType, main, top, side, idle)
    ENUM_IN_CLASS(CameraCenter, CenterToHero, CenterToArena)
    ENUM_IN_CLASS(ArenaAction, all, spin, zoom, click)
    ENUM_IN_CLASS(freeDir, None, LeftRight, UpDown)

    engine::Ref<TouchZoom_> zoom;
    engine::Ref<engine::TweenPlace> tween;           // carries the camera to its view
    std::vector<engine::Ref<IdelViews>> views;       // by ViewType
    engine::OptionalRef<engine::Node> maskNotclick;  // lies over the arena while it takes no taps
    engine::OptionalRef<engine::FlatSprite> sprVignette;  // hangs before the eye; the island's surroundings give its colour
    engine::OptionalRef<engine::Node> blur;
    engine::OptionalRef<RenderPackage> renderPackage;  // what high quality adds
    engine::Ref<engine::TweenRotation> tweenRotate;
    engine::Ref<engine::TweenPosition> tweenPosition;
    engine::Ref<SheckObj> SheckCamera;
    float percent = 0.1f;       // of the screen's width that a swipe takes at least
    float timeoutDrag = 0.25f;  // seconds that it takes at most
    float F = -180;             // degrees a second while it is turned freely
    float Decceleration = 8;
    float distanceRang = 10;                 // pixels before a free turn begins
    std::vector<float> updown{25, 0};        // how far it may be tilted, in degrees: the most and the least
    std::vector<float> volumes{1, 0.5f, 0};  // how strong it shakes, by the player's setting

    bool Arena_isRotate = true;
    CameraCenter cameraCenter = CameraCenter::CenterToHero;
    ViewType ViewIndex = ViewType::main;

    static CameraView* instance();  // of the present scene; none where there is none

    void Init(engine::Color vignette = {0, 0, 0, 1});

    // Brings the views as near as a board of this many blocks across allows. They are authored for eleven.
    void FitBoard(std::int32_t blocks);
    float GetNearness() const { return nearness; }  // share of the authored distance

    // Views. A speed of 0 is that of the view.
    void SetView(ViewType, float customSpeed = 0);
    void GoView(ViewType, float atFocus, float min, float max, float speed, bool isZoom);
    void SetViewTop(float speed) { GoView(ViewType::main, 100, 0, 40, speed, false); }  // all of the board
    void SetViewOther(engine::Node*);
    void ResetView() { SetView(ViewIndex); }
    void GotoIdle(const engine::Node* block);  // that the hero stands on
    void StopIdle();

    // What it looks at: a block, else what `cameraCenter` says.
    void OnChangeCenterCamera(const engine::Node* block, bool isForce);
    void OnMainCharacterChangePosition(const engine::Node* block);
    void Interface(CameraCenter);

    void OnArenaAction(ArenaAction, bool isActive);
    bool IsSteered() const;  // swipes and arrow keys are meant for it, though it may have to wait for a close-up to end
    void SettingSpinRotateType(std::int32_t type);  // 0: a swipe turns it by 60 degrees; 1: it follows the finger
    void InitSpinCamera();
    void LookFromOwnSide();  // once it is known where he begins
    void EnableBlurRenderer(bool isEnable);
    void FadeVignetteIn();
    void OnSheckCamera();

    // Through which the match is seen, and things on the screen find their places. That of a close-up or of the opening while
    // one runs, and this one rests; none: this one again.
    engine::Camera* CameraActing() const;
    void CameraActing(engine::Camera*);

    static inline core::Above<void(CameraCenter)> onCenter;  // the button that switches it shows the other picture
    static inline core::Above<void(bool isShown)> onUI3D;    // signs over heads

    void Step() override;

    FIELDS_AFTER(engine::Behaviour, zoom, tween, views, maskNotclick, sprVignette, blur, renderPackage, tweenRotate, tweenPosition,
                 SheckCamera, percent, timeoutDrag, F, Decceleration, distanceRang, updown, volumes);
    CALLS(OnSheckCamera);

private:
    engine::Vec3 TowardsSide(engine::Vec3 hero) const;
    bool MayTurn() const;
    void FitVignette();
    void SetStop(int);
    void Swipe();
    void Spin(int step);
    void TurnFreely();
    void DoubleClick();

    engine::Ref<engine::Camera> m_CameraActing;
    Service::Tools::DoubleClick doubleClick;
    bool isCSRotate = true, isSwipe = false, isFree = false, isHeld = false;
    std::int32_t index = 5;  // of the stop, each 60 degrees further than the one before
    double time_of_clickdown = 0;
    float nearness = 1;        // of the views, as a share of where they were authored
    engine::Vec2 down, start;  // where the finger came down; the anchor that follows it
    freeDir dir = freeDir::None;
};
