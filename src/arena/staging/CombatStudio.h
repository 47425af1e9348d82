// The cameras of close-ups: one circles the block that is hit, the other follows a shot and slows the game down while it
// flies. CombatCamera says when.
#pragma once
#include <functional>

#include "arena/action/ActionObj.h"
#include "arena/camera/SheckObj.h"
#include "arena/follow/RotateLookAt.h"
#include "arena/relay/AnimationCallBack.h"
#include "engine/draw/Camera.h"
#include "foundation/formula/Formula.h"
#include "foundation/tools/OpenEyes.h"

class BlockObj;
class CharacterObj;

class CombatStudio : public engine::Behaviour {
public:
    struct Around {
        engine::Ref<engine::Node> zone;  // moved to the block
        engine::Ref<engine::Camera> cam;
        engine::Ref<SheckObj> sheck;
        engine::Ref<engine::ClipPlayer> anim;      // a clip for each style: "around_airstrike"
        std::vector<std::string> animationclips;   // for random styles
        std::vector<std::string> skyclips;         // for hits from above; with all others the camera faces along the blow
        FIELDS(zone, cam, sheck, anim, animationclips, skyclips);
    };
    struct Follow {
        engine::Ref<engine::Node> zone;  // moved to the shooter
        engine::Ref<engine::Camera> cam;
        engine::Ref<RotateLookAt> lookat;
        engine::Ref<SheckObj> sheck;
        engine::Ref<engine::ClipPlayer> anim;
        FIELDS(zone, cam, lookat, sheck, anim);
    };
    struct StudioCenter {  // overlays
        engine::OptionalRef<engine::Node> t_UI, t_Cut, t_TopDown;  // all of it; the cover that closes over it; the bars above and below
        engine::OptionalRef<engine::ClipPlayer> anim;              // closes the cover: its clip calls "cut" and "finish"
        engine::OptionalRef<AnimationCallBack> animcallback;
        FIELDS(t_UI, t_Cut, t_TopDown, anim, animcallback);
    };

    Around around;
    Follow follow;
    StudioCenter studio;

    void Init();
    // "around_..." circles, "follow" follows; any other style has no shot of its own.
    void Open(const std::string& style, CharacterObj* shooter, const Service::Formula& event);
    void Close(std::function<void()> done);  // back to the camera of the arena
    void SlowMotion();                       // called in each frame of a close-up
    void OnSheckCamera(float volume);
    bool isStudioRuning() const { return isRunning; }

    void Removed() override;

    FIELDS_AFTER(engine::Behaviour, around, follow, studio);

private:
    void SetupAround(std::string_view style, engine::Vec3 at, engine::Vec3 from);
    void SetupFollow(const CharacterObj& shooter, const Service::Formula& event);
    void Begin(engine::Node& zone, engine::Camera&, SheckObj*);
    void GiveBack();
    void ShowTargets(bool isClose);

    Service::Tools::OpenEyes open;
    std::vector<engine::Ref<BlockObj>> blockTargets;
    engine::Ref<SheckObj> m_sheck;
    engine::Ref<ActionObj> earlier;  // the last action spawned before this close-up; its shot is the next one
    std::function<void()> onCut;     // runs once the picture is covered
    float timeslow = 0, timein_slowmax = 0, timeout_slowmax = 0;
    bool isRunning = false, isReadySlow = false;
};
