// Whose turn it is or comes next, and how long it still lasts; between two turns also events on the island. The clock itself runs on
// the card of each player.
#pragma once
#include "engine/sound/SoundSource.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/Slider.h"

class PlayingData;
struct GameActivityData;

class TurnTimerDisplay : public engine::Behaviour {
public:
    engine::Ref<engine::Label> lb_turnowner, lb_timesec;
    engine::Ref<engine::Slider> progressslider;
    engine::Ref<engine::Piece> progressbar, bgcharacter;
    engine::Ref<engine::Image> portrait;
    engine::Color normalcolor, warningcolor;
    engine::Asset<engine::Texture> waiting;  // in place of a face while it is nobody's turn

    void init(PlayingData&);  // the player's turn comes next, or begins
    void ShowActivity(const GameActivityData&);
    void StopTimer();  // nobody's turn

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, lb_turnowner, lb_timesec, progressslider, progressbar, bgcharacter, portrait, normalcolor,
                 warningcolor, waiting);

private:
    void ActiveWarning();
    void CloseTimeCountDown();
    void ShowNobody(engine::Texture* picture, std::string caption);

    engine::Ref<PlayingData> playing;
    engine::Ref<engine::SoundSource> source;  // ticks in the last seconds
    bool isWarning = false;
};
