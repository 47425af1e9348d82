// One hero comes down on his parachute, lands on his block and digs himself in. The opening of a match makes one for each
// player and tells it when; the clips of the fall tell the rest. Only the one of the player who sits here is heard.
#pragma once
#include "arena/avatar/AvatarObj.h"
#include "arena/relay/AnimationCallBack.h"
#include "engine/motion/ClipPlayer.h"

class ArenaIntro2;
class BlockObj;

class PrachuteDroping : public engine::Behaviour {
public:
    engine::Ref<AnimationCallBack> animcallback;                // of the fall: open, close, down, ground
    engine::Ref<engine::Node> tdropPlayer;                      // he hangs there
    engine::Ref<engine::ClipPlayer> anim_drop, anim_prachute;
    engine::Ref<engine::Node> EffOnGround, EffOnDig, EffOnHide, EffOnDown;

    void init(AvatarObj&, std::int32_t slot, BlockObj*, ArenaIntro2&);  // no block while an opening is only looked at
    void clear();
    void onReadyFly();    // out of sight, high above
    void onFly();
    void onGround();
    void onDig();
    void onHide();
    void onHideFinish();  // where the others are gone from sight
    void Step() override;  // his block may still be rising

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
