// The large words that swing in when the player's own turn begins, ends, or runs out.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "foundation/sound/SoundData.h"
#include "foundation/time/Timmer.h"

class TurnAlert : public engine::Behaviour {
public:
    ENUM_IN_CLASS(turnAlertDisplay, None, StartTurn, TimedOut, EndTurn)

    engine::Ref<engine::Node> t_page;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Label> lb_turnStatusDisplay;
    engine::Ref<engine::Piece> ui_bgTurnStatus;
    engine::Asset<engine::Paint> color_StartTurn, color_TimedOut, color_EndTurn;
    float timeWaiting = 2;  // seconds

    // While one is shown, others are skipped.
    void ChangeTurnAlertDisplay(turnAlertDisplay, std::function<void()> callback = {});

    FIELDS_AFTER(engine::Behaviour, t_page, anim, lb_turnStatusDisplay, ui_bgTurnStatus, color_StartTurn, color_TimedOut, color_EndTurn,
                 timeWaiting);

private:
    void Show(std::string_view clip, const SoundData&, const engine::Asset<engine::Paint>&, std::string_view key);
    Service::Timmer::Timer hiding;
};
