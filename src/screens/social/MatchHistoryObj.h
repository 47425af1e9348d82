// One of a player's last matches: won or lost, with whom, and what the player was best at.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "player/record/Record.h"

class MatchHistoryObj : public engine::Behaviour {
public:
    engine::Ref<engine::Piece> result;
    engine::Ref<engine::Node> won, lost;
    engine::Ref<engine::Image> hero, mvp;
    engine::Ref<engine::Label> mode, date, title, rampage;

    void Init(const User::Model::MatchHistory&);
    FIELDS_AFTER(engine::Behaviour, result, won, lost, hero, mvp, mode, date, title, rampage);
};
