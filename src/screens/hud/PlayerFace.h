// A player's hero on the colour of the seat, as close-ups and the end of a match show players.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"

struct PlayingData;

class PlayerFace : public engine::Behaviour {
public:
    engine::Ref<engine::Piece> frame;
    engine::Ref<engine::Image> picture;
    engine::OptionalRef<engine::Label> playerName;

    void Init(const PlayingData&);
    FIELDS_AFTER(engine::Behaviour, frame, picture, playerName);
};
