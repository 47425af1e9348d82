// The island behind the title: hexagonal blocks after a drawing in letters, and critters who live there.
#pragma once
#include <string>
#include <vector>

#include "engine/Behaviour.h"

class TitleWorld : public engine::Behaviour {
public:
    // Row by row from the far end, each with the column of its first block: "-3 ..o.s". A dot is lawn, f flowers, o a
    // pond, s sand, g tall grass, r stones, _ nothing.
    std::vector<std::string> rows;
    std::string terrain = "green";

    void Wake() override;
    FIELDS_AFTER(engine::Behaviour, rows, terrain);

private:
    void PutRow(int row, const std::string& text);
    void Put(const std::string& model, float x, float y, float z, float yaw);
};

// Plays one of its player's clips now and then, and the first of them soon: a greeting.
class Lively : public engine::Behaviour {
public:
    std::vector<std::string> clips;
    float first = 1;                   // seconds until then
    float pauseFrom = 3, pauseTo = 8;  // in between

    void Start() override { Run(Live()); }
    void Voice() {}  // here they move without a sound
    FIELDS_AFTER(engine::Behaviour, clips, first, pauseFrom, pauseTo);
    CALLS(Voice);

private:
    engine::Routine Live();
};
