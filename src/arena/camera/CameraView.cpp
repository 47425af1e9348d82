/*
 * Moves, turns and zooms the camera around the island. The node of this class is the middle that
 * the camera looks at: one tween moves it, another turns it, and a third carries the camera
 * between the authored views. Step reads swipes, drags and arrow keys and turns the node between
 * six stops or freely. cameraCenter decides whether the middle follows a hero or the whole board,
 * and since the board's middle depends on the direction of view, it is worked out again after a
 * turn.
 */
#include "arena/camera/CameraView.h"

#include "arena/Arena.h"
#include "arena/camera/DragMap.h"
#include "arena/staging/CombatCamera.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/TextEntry.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/SettingTools.h"
#include "match/ArenaManager.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

namespace {

constexpr int stops = 6;
constexpr float stopAngle = 360.f / stops;

// Its place on the ground, however far the block has risen.
engine::Vec3 PlaceOf(const engine::Node& block) {
    const engine::Vec3 place = block.GetPosition();
    return {place.x, 0, place.z};
}

// Stop 0 lies at 60 degrees and stop 5 at 360, so the last stop is the unturned view.
engine::Vec3 TurnOf(int stop) { return {0, stopAngle * float(stop + 1), 0}; }

template <class T>
void Restart(T& tween) {
    tween.ResetToBeginning();
    tween.PlayForward();
}

}  // namespace

CameraView* CameraView::instance() {
    static engine::Ref<CameraView> present;
    // The search is repeated once the view found earlier is gone.
    if (!present) present = engine::FindFirst<CameraView>();
    return present.Get();
}

void CameraView::Init(engine::Color vignette) {
    if (sprVignette) sprVignette->color = vignette;
    if (renderPackage) renderPackage->Enable(SettingTools::deviceGraphic == SettingTools::DeviceGraphic::High);
    EnableBlurRenderer(false);
    OnArenaAction(ArenaAction::all, true);  // a lock left over from an earlier match no longer counts
    InitSpinCamera();
}

// ---- Views ----

// Heroes are just as tall on a small board, so the camera comes closer by less than the board shrinks.
void CameraView::FitBoard(std::int32_t blocks) {
    // Eleven blocks are the normal size. Five give a size of 0.45 but a distance of about 0.66,
    // while larger boards move the camera away in full proportion, up to 1.55 for 17.
    const float size = float(std::clamp(blocks, 5, 17)) / 11, wanted = size < 1 ? engine::Mix(0.38f, 1, size) : size;
    for (const ViewType view : {ViewType::main, ViewType::top, ViewType::side}) {
        engine::Node* place = views.at(std::size_t(view))->GetNode();
        // The places still carry the factor of the last call, so it is divided out. Repeating a
        // call with the same board changes nothing.
        place->SetLocalPosition(place->GetLocalPosition() * (wanted / nearness));
    }
    nearness = wanted;
}

void CameraView::SetView(ViewType view, float customSpeed) {
    const IdelViews& p = *views.at(std::size_t(view));
    // A custom speed of zero stands for the view's own speed.
    GoView(view, float(p.zoomIdel), float(p.zoomRange[0]), float(p.zoomRange[1]), customSpeed != 0 ? customSpeed : p.zoomSpeed,
           p.isUserZoom);
}

void CameraView::GoView(ViewType view, float atFocus, float min, float max, float speed, bool isZoom) {
    const IdelViews& p = *views.at(std::size_t(view));
    ViewIndex = view;
    SetViewOther(p.GetNode());
    zoom->min = min;
    zoom->max = max;
    zoom->userActive = false;
    zoom->fieldOfView = atFocus;
    zoom->speed = speed;
    zoom->isViewCanZoom = isZoom;
    if (sprVignette) {
        sprVignette->SetEnabled(p.isVignette);
        sprVignette->GetNode()->SetLocalScale(engine::Vec3{1, 1, 1} * p.vignetteSize);
    }
    isCSRotate = p.isRotate;
    onUI3D(p.isUI3D);
}

void CameraView::SetViewOther(engine::Node* place) {
    tween->to = place;
    Restart(*tween);
}

void CameraView::GotoIdle(const engine::Node* block) {
    OnChangeCenterCamera(block, false);
    SetView(ViewType::idle);
    Interface(CameraCenter::CenterToHero);
}

void CameraView::StopIdle() {
    if (cameraCenter == CameraCenter::CenterToArena) return;
    SetView(ViewType::main);
    Interface(CameraCenter::CenterToArena);
    // Must follow the change to CenterToArena: while the hero is the centre, a null block would be
    // replaced by the hero's own.
    OnChangeCenterCamera(nullptr, false);
}

// ---- The middle ----

// The whole board is shown, but moved a little towards the local player's side: that side lies below cards and buttons,
// and the far end below the clock.
engine::Vec3 CameraView::TowardsSide(engine::Vec3 hero) const {
    constexpr float lean = 0.4f, leanAhead = 0.45f;
    const engine::Quat turn =
        tweenRotate->IsEnabled() ? engine::Quat::FromEuler(tweenRotate->to) : GetNode()->GetLocalRotation();  // it may still be turning
    const engine::Vec3 side = turn * engine::Vec3{1, 0, 0}, ahead = turn * engine::Vec3{0, 0, 1};
    // A hero 5 to the side and 4 ahead moves the middle by 2 and 1.8. For a hero behind the
    // middle, only the sideways part counts.
    return side * (engine::Dot(hero, side) * lean) + ahead * (std::max(engine::Dot(hero, ahead), 0.f) * leanAhead);
}

void CameraView::OnChangeCenterCamera(const engine::Node* block, bool isForce) {
    const PlayingData* me = PlayingData::player.get();
    const BlockObj* own = me && me->isAlive() ? me->stateData->Block() : nullptr;  // known even before the hero stands there
    if (!block && own && cameraCenter == CameraCenter::CenterToHero) block = Arena::Place(*own);
    // The given block comes first, then a point leaning towards the hero's block. Without a living
    // hero on a block, it is the middle of the island.
    const engine::Vec3 target = block ? PlaceOf(*block) : own ? TowardsSide(PlaceOf(*Arena::Place(*own))) : engine::Vec3{};
    if (isForce || !tweenPosition) {
        // A tween still running would pull the node away from the place set here.
        if (tweenPosition) tweenPosition->SetEnabled(false);
        return GetNode()->SetLocalPosition(target);
    }
    // Starting from the current place avoids a jump when the target changes on the way.
    tweenPosition->from = GetNode()->GetLocalPosition();
    tweenPosition->to = target;
    Restart(*tweenPosition);
}

void CameraView::OnMainCharacterChangePosition(const engine::Node* block) {
    // With the whole board in view, the hero's move only shifts the lean, so the block is not
    // passed on.
    OnChangeCenterCamera(cameraCenter == CameraCenter::CenterToArena ? nullptr : block, false);
}

void CameraView::Interface(CameraCenter change) {
    // Set before the listeners are told, so that they already find the new centre.
    cameraCenter = change;
    onCenter(change);
    DragMap::ResetPosition();
}

engine::Camera* CameraView::CameraActing() const {
    return m_CameraActing ? m_CameraActing.Get() : zoom ? zoom->cam.Get() : engine::Camera::Main();
}

void CameraView::CameraActing(engine::Camera* other) {
    // Null hands the picture back to this view's own camera and vignette.
    m_CameraActing = other;
    zoom->cam->SetEnabled(!other);
    if (sprVignette) sprVignette->GetNode()->SetActive(!other);  // it hangs right in front of this camera
}

// ---- Switches ----

void CameraView::OnArenaAction(ArenaAction action, bool isActive) {
    const bool isAll = action == ArenaAction::all;
    if (isAll || action == ArenaAction::spin) Arena_isRotate = isActive;
    if (isAll || action == ArenaAction::zoom) zoom->isCanZoom = isActive;
    if (!isAll && action != ArenaAction::click) return;
    // This switch lies in the game settings rather than in this object, so it outlives the view.
    GameSetting::setting().isIgnoreClickArena = !isActive;
    if (maskNotclick) maskNotclick->SetActive(!isActive);
}

void CameraView::SettingSpinRotateType(std::int32_t type) {
    // Any type other than 0 and 1 turns off both ways of steering by finger.
    isSwipe = type == 0;
    isFree = type == 1;
    // Ends a drag begun under the previous setting.
    isHeld = false;
}

void CameraView::InitSpinCamera() {
    SetStop(stops - 1);
    SettingSpinRotateType(std::int32_t(SettingTools::GameController::CameraSpin()));
}

// Turns to the stop from which the local player's hero is nearest.
void CameraView::LookFromOwnSide() {
    const PlayingData* me = PlayingData::player.get();
    const BlockObj* own = me && me->stateData ? me->stateData->Block() : nullptr;
    if (!own) return;
    const engine::Vec3 place = PlaceOf(*Arena::Place(*own));
    // Measures how far the block lies along the direction of view; the smallest value is nearest
    // to the viewer.
    const auto distance = [&](int stop) { return engine::Dot(engine::Quat::FromEuler(TurnOf(stop)) * engine::Vec3{0, 0, 1}, place); };
    int nearest = stops - 1;  // also the choice for a hero in the middle
    // The margin of 0.01 lets the choice made so far win a near tie, so rounding does not decide.
    // In the middle all distances are 0 and the last stop stays.
    for (int stop = 0; stop < stops; ++stop)
        if (distance(stop) < distance(nearest) - 0.01f) nearest = stop;
    SetStop(nearest);
}

void CameraView::SetStop(int stop) {
    index = stop;
    // Otherwise a turn in progress would go on and overwrite the angle.
    tweenRotate->SetEnabled(false);
    GetNode()->SetLocalEuler(TurnOf(stop));
}

void CameraView::EnableBlurRenderer(bool isEnable) {
    if (blur) blur->SetActive(isEnable);
}

void CameraView::OnSheckCamera() {
    const std::size_t setting = std::size_t(SettingTools::GameController::ShackVolume());
    if (!SheckCamera) return;
    // A setting without an entry in the table gives no shaking.
    const float volume = setting < volumes.size() ? volumes[setting] : 0;
    if (CombatCamera* combat = CombatCamera::instance()) combat->studio->OnSheckCamera(volume);
    SheckCamera->SetVolume(volume);
    SheckCamera->OnSheck();
}

// A double tap beside the island highlights the island's edge. Blocks handle double taps of their own.
void CameraView::DoubleClick() {
    constexpr float shown = 2;  // seconds
    // A node under the pointer means that the tap is not beside the island.
    if (!ArenaManager::isReady || !engine::IsPointerPressed() || engine::GetHoveredNode() || MatchView::Get().stage->IsCombat()) return;
    doubleClick.OnEnter([] {
        if (BlockManager* board = BlockAreaSystem::Board()) board->OnWalkWarning(shown);
    });
}

// ---- The edge of the picture ----

void CameraView::FadeVignetteIn() {
    auto* fade = sprVignette ? sprVignette->GetNode()->Get<engine::TweenAlpha>() : nullptr;
    if (!fade) return;
    // The alpha is read before the tween is switched on, since the tween then changes it.
    fade->to = sprVignette->color.a;
    fade->SetEnabled(false);
    fade->SetEnabled(true);
}

// Keeps the vignette as large as the picture at any zoom.
void CameraView::FitVignette() {
    if (!sprVignette || !sprVignette->IsRunning()) return;
    const engine::Camera& eye = *zoom->cam;
    const float distance = sprVignette->GetNode()->GetLocalPosition().z;
    // The top right corner of the picture, at the vignette's distance and seen from the camera.
    // The camera looks at the centre, so twice the corner is the full size: (3, 2) gives 6 by 4.
    const engine::Vec3 corner =
        eye.GetNode()->ToLocal(eye.ToWorld({float(engine::GetScreenWidth()), float(engine::GetScreenHeight()), distance}));
    sprVignette->size = {2 * corner.x, 2 * corner.y};
}

// ---- Turning ----

void CameraView::Step() {
    FitVignette();
    if (isSwipe) Swipe();
    if (isFree) TurnFreely();
    DoubleClick();
    // Arrow keys work in both ways of steering, but belong to a text field while one is selected.
    if (!MayTurn() || engine::TextEntry::Selected()) return;
    if (engine::IsKeyStruck(engine::Key::left)) Spin(-1);
    if (engine::IsKeyStruck(engine::Key::right)) Spin(1);
}

bool CameraView::IsSteered() const { return ArenaManager::isReady && Arena_isRotate; }
bool CameraView::MayTurn() const {
    // A second finger or a running zoom means a pinch, which must not turn the island as well.
    return IsSteered() && isCSRotate && engine::GetTouches().size() <= 1 && !TouchZoom_::isZooming &&
           !MatchView::Get().stage->IsCombat();
}

void CameraView::Swipe() {
    const engine::Vec2 pointer = engine::GetPointer();
    // Pointers below this share of the screen's height are ignored. A press there is not recorded,
    // so down keeps its earlier value.
    if (!MayTurn() || pointer.y < GameSetting::setting().BlockSpinMonitor * float(engine::GetScreenHeight())) return;
    if (engine::IsPointerPressed()) {
        down = pointer;
        time_of_clickdown = engine::GameTime();
    }
    // A slow drag is not a swipe: the release must come within timeoutDrag of the press.
    if (!engine::IsPointerReleased() || engine::GameTime() > time_of_clickdown + timeoutDrag) return;
    // The distance is a share of the width, so a swipe feels the same on different screens. With
    // 0.1 and 1000 pixels it takes 100.
    if (std::abs(down.x - pointer.x) >= percent * float(engine::GetScreenWidth())) Spin(down.x < pointer.x ? 1 : -1);
}

// Forwards to the next of the six stops, backwards to 60 degrees before the current one.
void CameraView::Spin(int step) {
    tweenRotate->from = GetNode()->GetLocalEuler();
    if (step > 0) {
        index = (index + 1) % stops;
        tweenRotate->to = TurnOf(index);
    } else {
        // Counted down from the current stop instead of taken from the new one: from stop 0 it
        // goes from 60 to 0, while the angle of stop 5 is 360 and would lead almost all the way
        // round.
        tweenRotate->to = TurnOf(index) - engine::Vec3{0, stopAngle, 0};
        index = (index + stops - 1) % stops;
        // Leaving stop 5 backwards leads from 360 to 300. The node may report its 360 degrees as
        // 0, and the tween would then run 300 degrees forwards.
        if (index == stops - 2) tweenRotate->from = {0, 360, 0};
    }
    Restart(*tweenRotate);
    // Must come after the tween has started, because TowardsSide takes the direction from its
    // target.
    if (cameraCenter == CameraCenter::CenterToArena) OnChangeCenterCamera(nullptr, false);
}

// The finger's first direction counts until it is lifted: sideways or up and down, not both.
void CameraView::TurnFreely() {
    const engine::Vec2 end = engine::GetPointer();
    if (engine::IsPointerPressed()) {
        isHeld = true;
        start = end;
        dir = freeDir::None;
    }
    if (engine::IsPointerReleased()) {
        // A mere tap has not turned anything, so the middle stays where it is.
        if (isHeld && dir != freeDir::None && cameraCenter == CameraCenter::CenterToArena) OnChangeCenterCamera(nullptr, false);
        isHeld = false;
    }
    isHeld = isHeld && engine::IsPointerHeld();  // the window may have missed the release
    if (!isHeld) return;
    const engine::Vec2 way = start - end;
    const engine::Vec3 turn = GetNode()->GetLocalEuler();
    // Angles come as 0 to 360, but the limits need a sign: 350 becomes -10.
    float pitch = turn.x > 180 ? turn.x - 360 : turn.x, yaw = turn.y;
    const auto turns = [&](freeDir which, float pixels) {
        // Small movements do not count, and once a direction is chosen the other is ignored.
        return std::abs(pixels) > distanceRang && (dir == freeDir::None || dir == which);
    };
    if (turns(freeDir::LeftRight, way.x)) {
        dir = freeDir::LeftRight;
        // Only the sign of the drag matters; the speed is F degrees a second, whatever the frame
        // rate.
        yaw += (way.x > 0 ? F : -F) * engine::GameStep();
    }
    if (turns(freeDir::UpDown, way.y)) {
        dir = freeDir::UpDown;
        pitch += (way.y < 0 ? F : -F) * engine::GameStep();
    }
    // The first entry of updown is the upper limit of the pitch and the second the lower one.
    GetNode()->SetLocalEuler({std::max(std::min(pitch, updown.at(0)), updown.at(1)), yaw, 0});
    // The start runs after the finger, so turning fades out when the finger rests. With a factor
    // of 5 and a step of 0.02 seconds, it covers a tenth of the gap per frame.
    start = start + (end - start) * engine::Clamp01(Decceleration * engine::GameStep());
}
