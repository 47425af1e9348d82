// The camera of a match. It stands in one of its views, looks at the middle of the board or at the local player's hero, and
// is turned, zoomed and moved by touch, mouse or keys.
//
//     view->GotoIdle(hero->block);              // close to a hero
//     view->StopIdle();                         // and back
//     view->OnArenaAction(CameraView::ArenaAction::all, false);     // no swipes, zoom or taps until it is called with true
//
// The node of the rig is the centre of what the camera shows; the player turns it.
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
    engine::OptionalRef<engine::Node> maskNotclick;  // covers the arena while taps are blocked
    engine::OptionalRef<engine::FlatSprite> sprVignette;  // hangs in front of the camera; the background gives its colour
    engine::OptionalRef<engine::Node> blur;
    engine::OptionalRef<RenderPackage> renderPackage;  // what high graphics quality adds
    engine::Ref<engine::TweenRotation> tweenRotate;
    engine::Ref<engine::TweenPosition> tweenPosition;
    engine::Ref<SheckObj> SheckCamera;
    float percent = 0.1f;       // minimum length of a swipe, as a share of the screen's width
    float timeoutDrag = 0.25f;  // maximum duration of a swipe, in seconds
    float F = -180;             // degrees a second while turned freely
    float Decceleration = 8;
    float distanceRang = 10;                 // pixels before a free turn begins
    std::vector<float> updown{25, 0};        // how far it may be tilted, in degrees: the most and the least
    std::vector<float> volumes{1, 0.5f, 0};  // strength of shaking, by the player's setting

    bool Arena_isRotate = true;
    CameraCenter cameraCenter = CameraCenter::CenterToHero;
    ViewType ViewIndex = ViewType::main;

    static CameraView* instance();  // the current scene's, or none

    void Init(engine::Color vignette = {0, 0, 0, 1});

    // Brings the views as near as a board of this many blocks across allows. They are authored for eleven.
    void FitBoard(std::int32_t blocks);
    float GetNearness() const { return nearness; }  // share of the authored distance

    // Views. A speed of 0 means the view's own speed.
    void SetView(ViewType, float customSpeed = 0);
    void GoView(ViewType, float atFocus, float min, float max, float speed, bool isZoom);
    void SetViewTop(float speed) { GoView(ViewType::main, 100, 0, 40, speed, false); }  // shows the whole board
    void SetViewOther(engine::Node*);
    void ResetView() { SetView(ViewIndex); }
    void GotoIdle(const engine::Node* block);  // the one that the hero stands on
    void StopIdle();

    // What it looks at: a block, else what `cameraCenter` says.
    void OnChangeCenterCamera(const engine::Node* block, bool isForce);
    void OnMainCharacterChangePosition(const engine::Node* block);
    void Interface(CameraCenter);

    void OnArenaAction(ArenaAction, bool isActive);
    bool IsSteered() const;  // swipes and arrow keys belong to the camera, even if a close-up still delays them
    void SettingSpinRotateType(std::int32_t type);  // 0: a swipe turns it by 60 degrees; 1: it follows the finger
    void InitSpinCamera();
    void LookFromOwnSide();  // call it once the hero's start block is known
    void EnableBlurRenderer(bool isEnable);
    void FadeVignetteIn();
    void OnSheckCamera();

    // The camera that shows the match, by which things on the screen are placed too. A close-up or the opening sets its own while
    // it runs, which switches this one off; none switches back.
    engine::Camera* CameraActing() const;
    void CameraActing(engine::Camera*);

    static inline core::Above<void(CameraCenter)> onCenter;  // updates the picture on the button that switches it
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
    std::int32_t index = 5;  // of the current stop; stops are 60 degrees apart
    double time_of_clickdown = 0;
    float nearness = 1;        // of the views, as a share of where they were authored
    engine::Vec2 down, start;  // where the finger came down; the anchor that follows it
    freeDir dir = freeDir::None;
};
