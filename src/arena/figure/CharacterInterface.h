// The signs around a hero on the board: the player's name, the arrow and the light of the team, and for the local player the
// circle below the hero's feet.
#pragma once
#include <optional>

#include "engine/draw/MeshRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"

class CharacterInterface : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_selfonly, t_public, t_SelfActive, t_AreaCircle;
    engine::Ref<engine::Node> playername;
    engine::Ref<engine::Node> hidden;  // the sign that others can't see the hero
    engine::Ref<engine::MeshRenderer> t_RedArrow, light;
    engine::Ref<engine::ClipPlayer> botAnim;  // "selfactive" when the player's turn begins

    void Oninit(const std::string& name, std::int32_t seat, std::int32_t team, bool isSelf);
    void ArenaReady() { GetNode()->SetActive(true); }
    void CharacterReady(bool isReady) { Switch(t_AreaCircle, isReady); }
    void OnStartTurn();
    void OnEndTurn();
    void OnHide(bool isHidden) { Switch(hidden, isHidden); }
    void OnDead();
    void Step() override;  // keeps the name facing the camera, at a constant size on screen

    void SetStorey(int number) { storey = number; }  // names of heroes on the same block are stacked
    void OnSelfActive(bool isActive) { Switch(t_SelfActive, isActive); }

    FIELDS_AFTER(engine::Behaviour, t_selfonly, t_public, t_SelfActive, t_AreaCircle, playername, hidden, t_RedArrow, light, botAnim);

private:
    bool isSmall = false;
    int storey = 0;
    std::optional<engine::Vec3> nameAt;
    static void Switch(const engine::Ref<engine::Node>& node, bool isOn) {
        if (node) node->SetActive(isOn);
    }
    void SwitchTurnLight(bool isOn);
};
