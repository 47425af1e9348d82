// One hero comes down on a parachute, lands on its block and digs itself in. The opening of a match makes one for each
// player and starts it; the clips of the fall drive the rest. Only the local player's makes sounds.
#pragma once
#include "arena/avatar/AvatarObj.h"
#include "arena/relay/AnimationCallBack.h"
#include "engine/motion/ClipPlayer.h"

class ArenaIntro2;
class BlockObj;

class PrachuteDroping : public engine::Behaviour {
public:
    engine::Ref<AnimationCallBack> animcallback;                // of the fall: open, close, down, ground
    engine::Ref<engine::Node> tdropPlayer;                      // where the hero hangs
    engine::Ref<engine::ClipPlayer> anim_drop, anim_prachute;
    engine::Ref<engine::Node> EffOnGround, EffOnDig, EffOnHide, EffOnDown;

    void init(AvatarObj&, std::int32_t slot, BlockObj*, ArenaIntro2&);  // no block in a preview
    void clear();
    void onReadyFly();    // out of sight, high above
    void onFly();
    void onGround();
    void onDig();
    void onHide();
    void onHideFinish();  // marks the block where another hero went into hiding
    void Step() override;  // follows its block, which may still be rising

    FIELDS_AFTER(engine::Behaviour, animcallback, tdropPlayer, anim_drop, anim_prachute, EffOnGround, EffOnDig, EffOnHide, EffOnDown);

private:
    bool isOwn() const { return m_index == 0; }
    void Take(const std::string& state);
    void Hear(const SoundData&) const;
    void Force(AnimState);

    engine::Ref<AvatarObj> m_avatar;
    engine::Ref<ArenaIntro2> m_master;
    engine::Ref<BlockObj> m_block;
    std::int32_t m_index = 0;
};
