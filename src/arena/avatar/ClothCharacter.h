// A piece of cloth that hangs from a costume: a cape, the ends of a band. It sways with the clips of its critter, and is
// hidden while that would look wrong: in water, in the air, after defeat.
#pragma once
#include "foundation/time/Timmer.h"

class AvatarBody;

class ClothCharacter : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Node> cloth, trans;  // what is shown and hidden
    float timerefresh = 0.05f;               // seconds that it stays hidden when it restarts

    void Display(bool display, bool stop);  // once stopped, it doesn't restart by itself
    void OnRestart();
    void Start() override { OnRestart(); }

    static void DisableAllCloth(const AvatarBody&);
    static void UndisableAllCloth(const AvatarBody&);

    FIELDS_AFTER(engine::Behaviour, cloth, trans, timerefresh);
    CALLS(OnRestart);

private:
    bool isStop = false;
    Service::Timmer::Timer refresh;
};
