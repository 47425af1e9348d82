// The island behind the title: hexagonal blocks, laid out as a drawing in letters.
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
