// Gives all listed renderers the colour of a player.
#pragma once
#include "engine/draw/FlatSprite.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class ColorPlayer : public engine::Behaviour {
public:
    ENUM_IN_CLASS(ColorShade, ColorSeats, ColorSeatsBase, ColorSeatsLight, ColorSeatsDark)  // tables of the settings

    ColorShade colorShade{};
    std::vector<engine::Ref<engine::Image>> texture;
    std::vector<engine::Ref<engine::Label>> label;
    std::vector<engine::Ref<engine::MeshRenderer>> render;  // the parts of the model that show the player's colour
    std::vector<engine::Asset<engine::Material>> material;
    std::vector<engine::Ref<engine::FlatSprite>> spriteRenderer;

    static engine::Color Of(ColorShade, std::int32_t team);  // grey for a team that has none

    void Set(engine::Color);
    void Set(std::int32_t team) { Set(Of(colorShade, team)); }
    static void Set(engine::Node* root, std::int32_t team);   // does nothing without a ColorPlayer
    static void Sets(engine::Node* root, std::int32_t team);  // every ColorPlayer below it

    FIELDS_AFTER(engine::Behaviour, colorShade, texture, label, render, material, spriteRenderer);
};
