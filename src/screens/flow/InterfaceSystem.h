// The interface as a whole: its camera, what lies over every screen, and what happens when the game loses focus, gets it back or quits.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/widgets/Root.h"
#include "foundation/time/Timmer.h"

class InterfaceSystem : public engine::Behaviour {
public:
    engine::Ref<engine::Root> root;
    engine::OptionalRef<engine::Camera> UiCamera;
    engine::OptionalRef<engine::Node> viewVignette, EffectPool, t_maskNotClick;
    engine::OptionalRef<engine::Node> waiting;  // shown while there is no world behind the interface
    std::int32_t side = 0;  // of the test popup

    static InterfaceSystem* instan();  // of the scene that is loaded
    static void Init(InterfaceSystem* system) { system->SetClearsColor(true); }

    void OnReady();  // opens the black curtain; the world shows behind the interface
    void OnReset();  // and closes it
    void EnableUICamera(bool);
    void NotClickAll(bool isMasked);  // no tap reaches anything

    // Darkens all but a place that moves.
    void OnOpenVignetteView(engine::Node* target, float x, float y, float z, bool isAnimate);
    void OnCloseVignetteView();

    // Short effects over the screens, and cells of lists. With a lifetime of 0 they stay.
    void EnableEffectPool(bool);
    engine::Node* CreatedUIPool(const engine::Node* source, engine::Node* parent, float lifetime);
    engine::Node* DrawEffect(const engine::Node* source, engine::Node* position, float lifetime);

    void OnSheck(float time, float force);
    void OpenPopup(engine::Node* target);
    void ClosePopup();

    // The player's record is saved when the game loses focus in the menu.
    void FocusChanged(bool hasFocus) override;
    void PauseChanged(bool isPaused) override;
    void Quitting() override;
    void Wake() override;
    FIELDS_AFTER(engine::Behaviour, root, UiCamera, viewVignette, EffectPool, t_maskNotClick, waiting, side);

private:
    void SetClearsColor(bool);
    Service::Timmer::Timer timeVignette, timeSheck;
    engine::Ref<engine::Node> popup;
    std::int64_t m_unfocusTime = 0;  // milliseconds of the wall clock; 0: never
};
