/*
 * Announces one feat at a time and hides it after distime seconds. A new feat replaces the one
 * that is shown and starts the time anew.
 */
#include "screens/hud/alerts/GrandRampage.h"

#include "engine/widgets/Written.h"
#include "foundation/sound/Sound.h"
#include "gamedata/match/RampageData.h"
#include "match/player/PlayingData.h"
#include "screens/hud/SeatPaint.h"

void GrandRampage::OpenDisplay(const RampageData& rampage, PlayingData& player) {
    Sound::Play(Sound::Playlist().sfx_rampagepoint);
    textDetial->text = rampage.Name();
    imgIcon->texture = rampage.Icon();
    framePlayer->paint = SeatPaint(player.userTeam());
    engine::ShowWritten(*textPlayer, player.userName());
    // The name takes its colour from the paint of the frame, so the paint has to be set first.
    textPlayer->color = framePlayer->paint->text;
    t_page->SetActive(true);
    labelrun->Run(0, rampage.Point);
    anim->Stop();
    anim->Play();
    t_self->SetActive(player.isSelf());
    // The old timer would close the new feat too early: with 2.6 seconds each and a second feat
    // after 2, it would vanish after 0.6.
    if (hiding) hiding->StopAndDelete();
    hiding = Service::Timmer::Wait(distime, GetNode(), [this] { t_page->SetActive(false); });
}

void GrandRampage::Close() {
    if (hiding) hiding->StopAndDelete();
    t_page->SetActive(false);
}
