/*
 * Switches the overlay of grass on and off around its two clips, with one timer that hides it
 * after the second.
 */
#include "arena/block/vg_GrassHideObj.h"

#include "foundation/sound/Sound.h"

void vg_GrassHideObj::StopWaiting() {
    if (time) time->StopAndDelete();
}

void vg_GrassHideObj::In(const StoreArena::BlockStyle::GrassSet& grass) {
    // A timer left from Out would otherwise hide the grass while the hero is inside.
    StopWaiting();
    Sound::Play(Sound::Playlist().sfx_leaf);
    grass.EffLeaveBig.CreatedAt(GetNode(), 4);
    anim->GetNode()->SetActive(true);
    anim->Stop();
    anim->Play("grass_anim_in");
}

void vg_GrassHideObj::Out(const StoreArena::BlockStyle::GrassSet& grass, std::function<void()> finish) {
    StopWaiting();
    anim->Stop();
    anim->Play("grass_anim_out");
    grass.EffLeave.CreatedAt(GetNode(), 4);
    // Hiding waits half a second so that the clip can be seen.
    time = Service::Timmer::Wait(0.5f, GetNode(), [this, finish = std::move(finish)] {
        anim->GetNode()->SetActive(false);
        if (finish) finish();
    });
}
