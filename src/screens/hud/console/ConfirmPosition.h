// Puts the bubble of a question beside its block, on the side where it stays on the screen and hides nothing of the target.
#pragma once
#include "engine/motion/Tweens.h"
#include "engine/widgets/Side.h"

class ConfirmPosition : public engine::Behaviour {
public:
    struct DirData {
        engine::Side Side{};  // where on the screen the block is
        engine::Ref<engine::Node> bg, tail, option;
        FIELDS(Side, bg, tail, option);
    };
    engine::Ref<engine::TweenPlace> tweenbg, tweentail, tweenoption;
    std::vector<DirData> DirDatas;  // that of the centre serves all sides that have none
    float pointPercentY = 0.72f, pointPercentX = 0.6f;  // shares of the screen

    void InitPositionDetect();
    void Step() override;
    std::string GetFault() const override { return Find(engine::Side::Center) ? "" : "DirDatas: the centre has no place"; }
    FIELDS_AFTER(engine::Behaviour, tweenbg, tweentail, tweenoption, DirDatas, pointPercentY, pointPercentX);

private:
    engine::Side FindPositionDetect() const;
    const DirData* Find(engine::Side) const;
    void Place(bool isAtOnce);

    engine::Side OriginalSide{};
};
