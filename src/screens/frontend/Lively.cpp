/*
 * Runs a coroutine that waits, cross-fades to a clip, lets it play its length, fades out of it and
 * pauses for a random time, without end.
 */
#include "screens/frontend/Lively.h"

#include "engine/Node.h"
#include "engine/Random.h"
#include "engine/motion/ClipPlayer.h"

engine::Routine Lively::Live() {
    auto* player = GetNode()->Get<engine::ClipPlayer>();
    if (!player || clips.empty()) co_return;
    player->SetTime({}, engine::RandomReal(0, player->GetLength()));  // never in step with its neighbours
    co_await engine::Seconds(first);
    // Index 0 comes first; later ones are drawn at random, so a clip may repeat.
    for (std::size_t next = 0;; next = std::size_t(engine::RandomWhole(0, std::int32_t(clips.size())))) {
        const std::string clip = clips[next];
        player->CrossFade(clip, 0.2f);
        co_await engine::Seconds(player->GetLength(clip));
        player->CrossFade({}, 0.3f);
        co_await engine::Seconds(engine::RandomReal(pauseFrom, pauseTo));
    }
}
