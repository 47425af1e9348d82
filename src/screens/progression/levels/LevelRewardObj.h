// A level of the player's ladder, as a hexagon: what it brings, and whether that can be claimed.
#pragma once
#include "engine/motion/Tweens.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "gamedata/progress/ProgressData.h"

class LevelRewardObj : public engine::Behaviour {
public:
    enum class State { claimed, canclaim, next, unavailable };
    static State StateOf(const ProgressData&);
    static bool IsSpeedBonusWaiting(const ProgressData&);

    engine::Ref<engine::Node> content;  // even levels lie higher
    engine::Ref<engine::Piece> ui_imgBg, lb_levelCircle;
    engine::Ref<engine::Label> lb_level, lb_content;
    engine::Ref<engine::Image> ui_imgIcon;
    engine::Ref<engine::Widget> way;  // from the level before
    engine::Ref<engine::Node> t_claimed, balloon;
    engine::Ref<engine::TweenScale> hop;

    void Init(const ProgressData&, bool isFirst, bool isChosen);
    void OnSelect();
    FIELDS_AFTER(engine::Behaviour, content, ui_imgBg, lb_levelCircle, lb_level, lb_content, ui_imgIcon, way, t_claimed, balloon, hop);
    CALLS(OnSelect);

private:
    std::int32_t level = 0;
};
