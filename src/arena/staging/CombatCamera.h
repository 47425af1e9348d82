// Close-ups of important hits. The music gets quieter, the camera rises, a studio camera circles the target or follows the shot
// in slow motion, and a few seconds later the board is back.
//
//     combat->OnCalulateCombatView(player, action, event);          // the calculating client decides, and notes it in the event
//     combat->OnRenderCombatView(player, event, [] { ... });        // on every client: the action goes on once the stage is set
//     combat->OnFinishCombatView([] { ... });                       // once its hits have been shown
//
// Each callback runs exactly once, even when Stop() or a timeout ends the close-up early.
#pragma once
#include <functional>

#include "arena/staging/CombatStudio.h"
#include "engine/motion/Tweens.h"
#include "foundation/time/Timmer.h"

struct ActionData;
class PlayingData;

class CombatCamera : public engine::Behaviour {
public:
    struct CloseUp {  // who does what to whom
        const PlayingData* player = nullptr;
        const ActionData* action = nullptr;
        std::vector<const PlayingData*> hit;
    };
    ENUM_IN_CLASS(CombatingState, None, Start, ZoomIn, Combating, Acting, Finish, ZoomOut)

    engine::Ref<CombatStudio> studio;
    bool isFixCombat = false;  // every attack gets a close-up
    // Seconds between the stages: the banner, the wind, the studio; then the hits, and the board again.
    float waitting_schema = 0.7f, waitting_wind_to_combat = 0.45f, waitting_change_to_in_combat = 0.4f;
    float waitting_finish_combat = 0.5f, waitting_change_to_out_combat = 0.45f;
    engine::OptionalRef<engine::TweenAlpha> tweenAlphaClose;  // darkens the screen for a moment
    engine::OptionalRef<engine::Node> effect_wind_in, effect_wind_out;
    std::int32_t max_cooldown = 3;  // actions without a close-up after one, unless the hit may be deadly
    float move_to_top = 6;          // how fast the camera rises
    float maxtimeout = 5;           // longest duration of a stage, in seconds

    static CombatCamera* instance();  // the current match's, or none

    void Init();
    void OnCalulateCombatView(const PlayingData&, const ActionData&, Service::Formula event);
    void OnRenderCombatView(PlayingData&, const Service::Formula& event, std::function<void()> goOn);
    void OnFinishCombatView(std::function<void()> goOn);
    void Stop();
    bool isCombating() const { return state != CombatingState::None; }
    CombatingState State() const { return state; }
    CloseUp Shown() const;

    void Step() override;
    void Removed() override;

    FIELDS_AFTER(engine::Behaviour, studio, isFixCombat, waitting_schema, waitting_wind_to_combat, waitting_change_to_in_combat,
                 waitting_finish_combat, waitting_change_to_out_combat, tweenAlphaClose, effect_wind_in, effect_wind_out, max_cooldown,
                 move_to_top, maxtimeout);

private:
    void Enter(CombatingState);
    void After(float seconds, void (CombatCamera::*next)());
    void ZoomIn();
    void Combating();
    void Acting();
    void ZoomOut();
    void OnSchema(bool isActive);
    void OnMask(bool isActive);
    void GoOn();

    Service::Timmer::Timer combat_time;
    std::vector<std::function<void()>> waiting;  // callbacks that wait for this close-up
    engine::Ref<PlayingData> m_playing;
    Service::Formula m_event;
    CombatingState state{};
    std::int32_t cooldown = 0;
    bool first_hit = false;
    float timeout = 0;  // seconds in this stage
};
