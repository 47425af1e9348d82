// Grass that closes over a hero who hides in it, and parts when the hero leaves.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "foundation/time/Timmer.h"
#include "gamedata/store/StoreArena.h"

class vg_GrassHideObj : public engine::Behaviour {
public:
    engine::Ref<engine::ClipPlayer> anim;

    void In(const StoreArena::BlockStyle::GrassSet&);
    void Out(const StoreArena::BlockStyle::GrassSet&, std::function<void()> finish);

    FIELDS_AFTER(engine::Behaviour, anim);

private:
    void StopWaiting();
    Service::Timmer::Timer time;
};
