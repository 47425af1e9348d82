// Keeps its node away from the sides of the widest phones, which have rounded corners, or gives it a position for each screen
// ratio. Applied once, when the screen opens.
//
//     <Anchor side="Left"/><ScreenPadding/>                        if its anchor is at a side
//     <Piece left="0 40" right="1 -40"><ScreenPadding/></Piece>    a widget whose edges are anchored to the screen
//     <ScreenPadding screenPaddingStyle="TransformPadding">
//         <CostumePaddings><tablet RatioType="ipad" Position="0 -40 0"/></CostumePaddings></ScreenPadding>
#pragma once
#include "engine/Node.h"
#include "foundation/settings/ScreenSystem.h"

class ScreenPadding : public engine::Behaviour {
public:
    ENUM_IN_CLASS(ScreenPaddingStyle, LeftNRightPadding, TransformPadding)
    struct CostumePadding {
        ScreenSystem::Ratio::RatioType RatioType{};
        engine::Vec3 Position, Rotate, Sacle{1, 1, 1};
        FIELDS(RatioType, Position, Rotate, Sacle);
    };

    ScreenPaddingStyle screenPaddingStyle{};
    std::vector<CostumePadding> CostumePaddings;

    void Start() override;
    FIELDS_AFTER(engine::Behaviour, screenPaddingStyle, CostumePaddings);

private:
    void PadSides();
    void TakePlace() const;
};
