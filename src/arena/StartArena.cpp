/*
 * Connects a match to what draws it, by filling in registries and hooks that belong to other code.
 * Behaviour classes are registered first, then the settings and the engine get functions that ask
 * the current CameraView, and MatchView gets a stage and its factories. Last, PoolManager is put
 * in front of the function that makes store objects. Just this last step is guarded against a
 * second call; the assignments before it simply run again.
 */
#include "arena/StartArena.h"

#include "arena/ArenaStage.h"
#include "arena/action/AirstrikeObj.h"
#include "arena/action/BoomerangObj.h"
#include "arena/action/BulletObj.h"
#include "arena/action/CanonBompObj.h"
#include "arena/action/EffectObj.h"
#include "arena/action/HookShotObj.h"
#include "arena/action/RainObj.h"
#include "arena/action/ShockwaveScript.h"
#include "arena/action/StraightMissile.h"
#include "arena/action/Toss.h"
#include "arena/avatar/AvatarObj.h"
#include "arena/avatar/ColorPlayer.h"
#include "arena/avatar/FigurePiece.h"
#include "arena/avatar/WeaponObj.h"
#include "arena/block/BlockFigure.h"
#include "arena/block/BlockTop.h"
#include "arena/block/EnvironmentEvents.h"
#include "arena/block/EnvironmentFigure.h"
#include "arena/block/PepsiObj.h"
#include "arena/block/RuneObj.h"
#include "arena/camera/BackgroundObj.h"
#include "arena/camera/CameraCopyView.h"
#include "arena/camera/CameraRecord.h"
#include "arena/camera/CameraView.h"
#include "arena/camera/CaptureScreenBlur.h"
#include "arena/camera/DragMap.h"
#include "arena/camera/RenderPackage.h"
#include "arena/camera/ScreenPoint.h"
#include "arena/figure/CharacterFigure.h"
#include "arena/figure/HabitTimes.h"
#include "arena/figure/PlayerFigure.h"
#include "arena/figure/ShieldObj.h"
#include "arena/follow/ConstraintTransform.h"
#include "arena/follow/FollowTransform.h"
#include "arena/follow/ParallaxObj.h"
#include "arena/follow/RotaionManager.h"
#include "arena/follow/Rotate.h"
#include "arena/follow/RotateLookAt.h"
#include "arena/follow/lookAtCamera.h"
#include "arena/layout/Circles.h"
#include "arena/layout/GridTable.h"
#include "arena/layout/Links.h"
#include "arena/pool/PoolManager.h"
#include "arena/pool/SpwanExten.h"
#include "arena/probe/CollisionCheck.h"
#include "arena/probe/Hold.h"
#include "arena/probe/Ray3d_obj.h"
#include "arena/probe/Raycast2D_MonitorClick_.h"
#include "arena/probe/Timer.h"
#include "arena/relay/AnimEvent.h"
#include "arena/relay/AnimLoop.h"
#include "arena/relay/AnimationCallBack.h"
#include "arena/relay/ParticleReReady.h"
#include "arena/relay/SceneAnimationRandom.h"
#include "arena/staging/ArenaIntro2.h"
#include "arena/staging/CombatCamera.h"
#include "arena/staging/FinishHimObj.h"
#include "arena/staging/PrachuteDroping.h"
#include "arena/visual/FrameAnimations.h"
#include "arena/visual/MatAnimTexture.h"
#include "arena/visual/MoveTo.h"
#include "arena/visual/MovingTextures.h"
#include "arena/visual/PixieDust.h"
#include "arena/visual/TestMesh.h"
#include "arena/visual/eff_distort.h"
#include "engine/widgets/inside/Focus.h"
#include "foundation/settings/SettingTools.h"
#include "match/view/MatchView.h"

void StartArena() {
    engine::AddBehaviourKinds<PoolManager, PoolGroup, SpwanExten>();
    // A base class and the classes derived from it are listed separately: BulletObj is an
    // ActionObj and still has its own entry. A new kind of action that templates are to carry
    // needs an entry too.
    engine::AddBehaviourKinds<ActionObj, BulletObj, StraightMissile, BoomerangObj, AirstrikeObj, EffectObj, HookShotObj, Toss,
                              ShockwaveScript, Projectile, RainObj, CanonBompObj>();
    engine::AddBehaviourKinds<AvatarObj, AvatarAnim, AvatarBody, AvatarCostume, AvatarCostumeObj, FigurePiece, ClothCharacter, AvatarJoint,
                              ColorPlayer, WeaponObj, HabitTimes>();
    engine::AddBehaviourKinds<CharacterFigure, CharacterInterface, ParentBodyObj, ShieldObj>();
    engine::AddBehaviourKinds<BlockParts, BlockTop, vg_HighLightObj, vg_GrassTopObj, vg_GrassHideObj, EnvironmentParts, EnvironmentEvents,
                              PepsiObj, RuneObj>();
    engine::AddBehaviourKinds<CameraView, IdelViews, TouchZoom_, DragMap, SheckObj>();

    engine::AddBehaviourKinds<FollowTransform, RotateLookAt, ConstraintTransform, lookAtCamera, Rotate, RotaionManager, ParallaxRoot,
                              ParallaxObj>();

    engine::AddBehaviourKinds<BackgroundObj, RenderPackage, ScreenPoint, CameraCopyView, CaptureScreenBlur, CameraRecord>();
    engine::AddBehaviourKinds<SpriteAnimation_, SpriteNgui2DAnimation_, UITextureAnimation_, MatAnimTexture, runMovingTexture,
                              MatreralMoveSet_, MatreralMoveSet_Dissolve, Move::MoveTo, PixieDust, TestMesh, eff_distort>();
    engine::AddBehaviourKinds<GridTable, GridHex, CircularGrid, Line_linker, LineOption>();
    engine::AddBehaviourKinds<probe::Hold, probe::Ray3d_obj, probe::Raycast2D_MonitorClick_, probe::CollisionCheck2D_,
                              probe::CollisionCheck3D_, probe::Timer>();
    engine::AddBehaviourKinds<FinishHimObj, ArenaIntro2, PrachuteDroping, CombatCamera, CombatStudio>();

    engine::AddBehaviourKinds<AnimationCallBack, AnimEvent, AnimLoop, SceneAnimationRandom, ParticleReReady>();

    // The view is looked up at each call and not captured, because this runs once at start-up
    // while cameras may come and go later. Without a view the change is dropped here, and nothing
    // stores it for the next camera.
    SettingTools::onCameraSpin = [](SettingTools::GameController::CameraSpinType type) {
        // The enum is passed on as its number, so the order of CameraSpinType has to agree with
        // what SettingSpinRotateType expects.
        if (CameraView* view = CameraView::instance()) view->SettingSpinRotateType(std::int32_t(type));
    };
    // High switches the render package on, and every other level switches it off. Both the view
    // and its package may be absent, so both are tested before use.
    SettingTools::onGraphicLevel = [](SettingTools::DeviceGraphic level) {
        CameraView* view = CameraView::instance();
        if (view && view->renderPackage) view->renderPackage->Enable(level == SettingTools::DeviceGraphic::High);
    };
    // The answer is false when there is no camera, which leaves the arrow keys to whoever else
    // wants them.
    engine::areArrowsTaken = [] { return CameraView::instance() && CameraView::instance()->IsSteered(); };
    // MatchView receives ownership of the stage. Running this line again puts a new ArenaStage in
    // place of the one before, along with its state.
    MatchView::Get().stage = std::make_unique<ArenaStage>();
    // The three factories keep the match code free of figure classes: it passes in a player, block
    // or environment and gets back an object that it owns.
    MatchView::Get().makeCharacter = [](PlayingData& player) { return std::make_unique<PlayerFigure>(player); };
    MatchView::Get().makeBlock = [](BlockObj& block) { return std::make_unique<BlockFigure>(block); };
    MatchView::Get().makeEnvironment = [](EnvironmentObj& environment) { return std::make_unique<EnvironmentFigure>(environment); };

    static bool isPoolKnown = false;
    // The first call finds false, leaves true behind and goes on; a second finds true and returns.
    // Without this, each further call would wrap the pool function around itself once more, and a
    // failed spawn would ask PoolManager several times.
    if (std::exchange(isPoolKnown, true)) return;
    // `makeNew` takes a copy of the function that is installed now, before the assignment replaces
    // it. If the lambda read StoreObject::pool when it runs, it would find itself there and call
    // itself without end.
    StoreObject::pool = [makeNew = StoreObject::pool](const engine::Node* original, const engine::Node* place, float seconds) {
        PoolObj* copy = PoolManager::Spawn(original, place, seconds);
        // A null from Spawn means that the pool did not supply a copy. The earlier function then
        // makes the object with the same original, place and seconds, so callers need not know
        // which way it came.
        return copy ? copy->GetNode() : makeNew(original, place, seconds);
    };
}
