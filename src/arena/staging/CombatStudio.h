// The cameras of close-ups: one circles the block that is hit, one follows what somebody shoots, and slows the game down
// while it flies. CombatCamera says when.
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
        engine::Ref<engine::Node> zone;  // goes to the block
        engine::Ref<engine::Camera> cam;
        engine::Ref<SheckObj> sheck;
        engine::Ref<engine::ClipPlayer> anim;      // a clip for each style: "around_airstrike"
        std::vector<std::string> animationclips;   // for styles that leave it to chance
        std::vector<std::string> skyclips;         // of what comes from above; all others look along the blow
        FIELDS(zone, cam, sheck, anim, animationclips, skyclips);
    };
    struct Follow {
        engine::Ref<engine::Node> zone;  // goes to the one who shoots
        engine::Ref<engine::Camera> cam;
        engine::Ref<RotateLookAt> lookat;
        engine::Ref<SheckObj> sheck;
        engine::Ref<engine::ClipPlayer> anim;
        FIELDS(zone, cam, lookat, sheck, anim);
    };
    struct StudioCenter {  // what lies over the picture
        engine::OptionalRef<engine::Node> t_UI, t_Cut, t_TopDown;  // all of it; what closes over it; the bars above and below
        engine::OptionalRef<engine::ClipPlayer> anim;              // closes it: its clip tells "cut" and "finish"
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
    void SlowMotion();                       // in each frame of a close-up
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
    engine::Ref<ActionObj> earlier;  // that flew before this shot
    std::function<void()> onCut;     // left to do when the picture is covered
    float timeslow = 0, timein_slowmax = 0, timeout_slowmax = 0;
    bool isRunning = false, isReadySlow = false;
};
