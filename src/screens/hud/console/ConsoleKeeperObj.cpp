/*
 * Carries one gain from the spot where it appears to its target and reports when it is done. Take
 * stores the callback and starts the coroutine Fly, which waits, pops the icon up, lets it rest,
 * flies it and destroys the node. Fly never runs the callback itself: Disabled does, so that
 * landing and being cut short end in the same way. Setting isRush ends the waits and the pop-up
 * early, but the flight still plays.
 */
#include "screens/hud/console/ConsoleKeeperObj.h"

#include <cmath>
#include <utility>

#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/motion/Moves.h"
#include "foundation/sound/Sound.h"

void ConsoleKeeperObj::Take(engine::Texture* picture, std::function<engine::Vec3()> born, engine::Node* target, float delay,
                            std::function<void()> onfinish) {
    icon->texture = picture;
    m_target = target;
    m_onfinish = std::move(onfinish);
    Run(Fly(std::move(born), delay));
}

// Asks for the place only after the delay, since the camera may move meanwhile.
engine::Routine ConsoleKeeperObj::Fly(std::function<engine::Vec3()> place, float delay) {
    engine::Node& node = *GetNode();
    const engine::Vec3 drift{engine::RandomReal(randomposition[0].x, randomposition[1].x),
                             engine::RandomReal(randomposition[0].y, randomposition[1].y), 0};
    node.SetLocalScale({});
    for (float t = 0; t < delay && !isRush; t += engine::GameStep()) co_await engine::NextFrame();
    node.SetPosition(place());
    // Read back in local space, because the drift below is added to the local position.
    const engine::Vec3 born = node.GetLocalPosition();

    if (!isQuiet) Sound::Play(Sound::Playlist().sfx_get_reward);
    for (float t = 0; t < 1 && !isRush; t += engine::GameStep() / popSeconds) {
        const float share = engine::Curve(engine::Ease::backOut).At(t);
        node.SetLocalPosition(born + drift * share);
        node.SetLocalScale({share, share, 1});
        node.SetLocalEuler({0, 0, 12 * std::sin(t * 9)});
        co_await engine::NextFrame();
    }
    node.SetLocalScale({1, 1, 1});
    node.SetLocalEuler({});
    if (!isRush && !isQuiet) Sound::Play(Sound::Playlist().sfx_reward_lvup);
    for (float t = 0; t < waitmove && !isRush; t += engine::GameStep()) co_await engine::NextFrame();

    bub->SetActive(false);
    if (!isQuiet) Sound::Play(Sound::Playlist().sfx_movepage);
    const engine::Vec3 from = node.GetPosition();
    // Without a target the flight stops where it is, and the node is still destroyed below.
    for (float t = 0; t < 1 && m_target; t += engine::GameStep() / flightSeconds) {
        const float along = t * t * (3 - 2 * t);
        node.SetPosition(from + (m_target->GetPosition() - from) * along);
        // The arc is zero at both ends and highest halfway: at t = 0.5 with height 160 it adds 4 *
        // 160 * 0.25 = 160. The line above sets the position afresh, so the lift does not add up
        // over frames.
        node.SetLocalPosition(node.GetLocalPosition() + engine::Vec3{0, 4 * height * (t - t * t), 0});
        co_await engine::NextFrame();
    }
    Sound::Play(Sound::Playlist().sfx_energyMovefinish);
    if (m_target) engine::ShakeScale(m_target.Get(), {0.15f, 0.15f, 0}, 0.3f);
    engine::Destroy(GetNode());
}

// It has landed, or nobody can see it any more.
void ConsoleKeeperObj::Disabled() {
    // Emptied before the call, so a second Disabled finds no callback and the gain cannot count
    // twice.
    const auto finished = std::exchange(m_onfinish, {});
    engine::Destroy(GetNode());
    if (finished) finished();
}
