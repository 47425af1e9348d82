// Draws a piece of a costume that is a part of the dressed critter's own mesh, as long as its node is active.
#pragma once
#include <string>

#include "engine/draw/Figure.h"

class FigurePiece : public engine::Behaviour {
public:
    std::string piece;  // "Hat"

    void Init(engine::Figure&);
    void Enabled() override;
    void Disabled() override;

    FIELDS_AFTER(engine::Behaviour, piece);

private:
    engine::Ref<engine::Figure> figure;
};
