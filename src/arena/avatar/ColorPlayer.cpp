/*
 * Looks up a colour by shade and team in the game settings and writes it to the listed widgets,
 * renderers, materials and sprites; the static forms find the ColorPlayer of a node, or those of
 * its descendants, and pass the team on.
 */
#include "arena/avatar/ColorPlayer.h"

#include "foundation/settings/GameSetting.h"

engine::Color ColorPlayer::Of(ColorShade shade, std::int32_t team) {
    const GameSetting& setting = GameSetting::setting();
    // In the order of ColorShade, whose value is the index: a new shade needs its table at the
    // same place. With 4 colours in a table, teams 0 to 3 find theirs, while -1 and 4 give grey.
    const std::vector<engine::Color>* const tables[] = {&setting.ColorSeats, &setting.ColorSeatsBase, &setting.ColorSeatsLight,
                                                        &setting.ColorSeatsDark};
    const std::vector<engine::Color>& colors = *tables[std::size_t(shade)];
    return team >= 0 && team < std::int32_t(colors.size()) ? colors[std::size_t(team)] : engine::Color{0.5f, 0.5f, 0.5f, 1};
}

void ColorPlayer::Set(engine::Color color) {
    for (const auto& each : texture)
        if (each) each->color = color;
    for (const auto& each : label)
        if (each) each->color = color;
    for (const auto& each : render)
        if (each) each->seat = color;
    for (const auto& each : material)
        if (each) each->SetColor(color);
    for (const auto& each : spriteRenderer)
        if (each) each->color = color;
}

void ColorPlayer::Set(engine::Node* root, std::int32_t team) {
    if (auto* colored = root ? root->Get<ColorPlayer>() : nullptr) colored->Set(team);
}
void ColorPlayer::Sets(engine::Node* root, std::int32_t team) {
    for (engine::Node* node : root->GetDescendants()) Set(node, team);
}
