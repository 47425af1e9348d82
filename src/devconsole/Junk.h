// Makes a scene one for tests by developers: the game does not start its services there. It also has the label into which
// DebugInput writes how long things take.
//
// `!loadscene junk` opens the one with a hero and the wardrobe.
#pragma once
#include "engine/Node.h"
#include "engine/widgets/Label.h"

class Junk : public engine::Behaviour {
public:
    bool isJunked = false;
    engine::OptionalRef<engine::Label> lbdebug;
    engine::OptionalRef<engine::Node> stage;  // where a hero stands who can be dressed

    static Junk* j();  // of the scene that is loaded

    void Start() override;
    void Step() override;  // T: time runs; Y: it stands
    FIELDS_AFTER(engine::Behaviour, isJunked, lbdebug, stage);
};
