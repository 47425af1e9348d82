// One day of the daily gifts.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "gamedata/progress/DailyLoginData.h"

class DailyObj : public engine::Behaviour {
public:
    // bigbonus and claimedbig: the gift of the last day, before and after it is taken.
    enum class Status { claimed, notclaim, today, bigbonus, claimedbig };

    engine::Ref<engine::Piece> ground;
    engine::Ref<engine::Label> ui_textDay, ui_textAmount;
    engine::Ref<engine::Image> ui_imgIcon;
    engine::Ref<engine::Node> rays, check;

    void Init(const DailyLoginData&, Status, bool isToday, const GameReward::RewardData*);  // a day may bring nothing
    FIELDS_AFTER(engine::Behaviour, ground, ui_textDay, ui_textAmount, ui_imgIcon, rays, check);
};
