// One mission of the board: what to do, what it brings, how far it is.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/Slider.h"
#include "player/views/Progression.h"
#include "ui/lists/Obj.h"

class DailyMissionObj : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> content;  // fades once it is done
    engine::Ref<engine::Image> ui_imgIcon;
    engine::Ref<engine::Label> lb_name, lb_progress, lb_bonusPoint;
    engine::Ref<engine::Slider> ui_imgProgress;
    engine::Ref<engine::Grid> rewardContainer;
    engine::Ref<Obj> obj_missionReward;
    engine::Ref<engine::Button> bt_claim;
    engine::Ref<engine::Node> way, done;  // numbers and bar; "done"

    void Init(const User::Inspector::UserMissionData&);
    void OnClaim();
    FIELDS_AFTER(engine::Behaviour, content, ui_imgIcon, lb_name, lb_progress, lb_bonusPoint, ui_imgProgress, rewardContainer,
                 obj_missionReward, bt_claim, way, done);
    CALLS(OnClaim);

private:
    User::Inspector::UserMissionData userMissionData;
};
