// Do they go on together? From the first yes on everybody has thirty seconds. Who has agreed by then, or as soon as all have, leaves for
// the next room, whose code follows from that of the last one: so they meet there without another word.
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "player/tools/UtilsMatchMaking.h"

class PlayingData;

class SummaryReplay : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_root;  // the countdown
    engine::Ref<engine::Label> ui_time, ui_message;
    engine::Ref<engine::Slider> ui_timing;
    float besideHero = 610;  // who still looks at his rewards is asked further to the right

    void Init(bool isAllowed);
    void Show();  // the players are there: what was said before counts
    bool IsCanReplay() const;
    void OnAcceptReplay();
    void OnStopReplay();
    void Step() override;

    static std::vector<PlayingData*> Counted();  // whose answer matters to the player who sits here
    static bool isAccepted(const PlayingData&);
    static std::string NextCode(const std::string& code, std::int32_t team);  // team -1: no party
    UtilsMatchMaking::Content NextRoom() const;

    FIELDS_AFTER(engine::Behaviour, t_root, ui_time, ui_message, ui_timing, besideHero);

private:
    void CallbackReplay();
    engine::Routine Countdown();
    void ShowAnswers();

    bool isAllowed = false, isShown = false, hasAgreed = false, wasAway = false;
    bool isAskToReplayed = false;  // the countdown has begun, or his answer is given
    engine::Running counting;
};
