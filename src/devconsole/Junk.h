// Marks a scene for developers' tests: the game doesn't start its services there. It also has the label in which DebugInput
// shows its timings.
//
// `!loadscene junk` opens such a scene, with a hero and the wardrobe.
#pragma once
#include "engine/Node.h"
#include "engine/widgets/Label.h"

class Junk : public engine::Behaviour {
public:
    bool isJunked = false;
    engine::OptionalRef<engine::Label> lbdebug;
    engine::OptionalRef<engine::Node> stage;  // where the hero to dress stands

    static Junk* j();  // the loaded scene's

    void Start() override;
    void Step() override;  // T resumes the time, Y stops it
    FIELDS_AFTER(engine::Behaviour, isJunked, lbdebug, stage);
};
