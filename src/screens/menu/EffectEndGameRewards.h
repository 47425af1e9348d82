// After a match, its points for the battle pass fly from the button that started it into the pass, whose bar is shown again when the
// first of them lands.
#pragma once
#include "player/tools/UtilsMatchMaking.h"
#include "ui/lists/Obj.h"

class EffectEndGameRewards : public engine::Behaviour {
public:
    bool Enable = true;
    engine::Ref<Obj> pReward;                      // flies as a Projectile
    engine::Ref<engine::Node> pEffBegin, pEffEnd;  // bursts where it starts and lands
    engine::Ref<engine::Node> t_ranked, t_other;   // used only as places: they may be hidden
    engine::Ref<engine::Node> pass, passProgress;
    float waitforstart = 0.8f;             // seconds
    std::vector<float> hights{0.7f, 1.3f};  // the range of factors on the height of each arc

    void StartEffect(const UtilsMatchMaking::Content&);
    FIELDS_AFTER(engine::Behaviour, Enable, pReward, pEffBegin, pEffEnd, t_ranked, t_other, pass, passProgress, waitforstart, hights);

private:
    engine::Routine Run(engine::Ref<engine::Node> button);
    engine::Routine Fly(engine::Vec3 from, engine::Texture* icon);
    void Burst(const engine::Ref<engine::Node>& sample, engine::Vec3 place);
};
