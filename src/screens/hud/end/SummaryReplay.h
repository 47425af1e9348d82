// The vote on playing again. After the first yes everybody has thirty seconds. Then, or as soon as all have agreed, those who agreed
// go to the next room. Its code follows from that of the last one, so they meet there without further messages.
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
    float besideHero = 610;  // the question is further to the right while the player looks at the rewards

    void Init(bool isAllowed);
    void Show();  // the players are listed: earlier answers count
    bool IsCanReplay() const;
    void OnAcceptReplay();
    void OnStopReplay();
    void Step() override;

    static std::vector<PlayingData*> Counted();  // whose answers matter to this client's player
    static bool isAccepted(const PlayingData&);
    static std::string NextCode(const std::string& code, std::int32_t team);  // team -1: no party
    UtilsMatchMaking::Content NextRoom() const;

    FIELDS_AFTER(engine::Behaviour, t_root, ui_time, ui_message, ui_timing, besideHero);

private:
    void CallbackReplay();
    engine::Routine Countdown();
    void ShowAnswers();

    bool isAllowed = false, isShown = false, hasAgreed = false, wasAway = false;
    bool isAskToReplayed = false;  // the countdown has begun, or the player has answered
    engine::Running counting;
};
