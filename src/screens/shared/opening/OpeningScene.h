// Shared by the scenes in which something opens: a tap speeds them up, and however they end, `finish` runs once.
#pragma once
#include "engine/Time.h"
#include "foundation/sound/Sound.h"
#include "ui/Screen.h"

template <class T> class OpeningScene : public Screen<T> {
public:
    using Action = std::function<void()>;

    void Des() {
        if (std::exchange(isFinish, true)) return;
        if (this->IsAlive()) this->ClosePage();
        if (const Action finish = std::exchange(onfinish, {})) finish();
    }
    void OnClose() override { Des(); }

protected:
    engine::Routine Pause(float seconds) {  // none after a skip
        const double end = engine::RealTime() + seconds;
        const auto isOver = [this, end] { return isSkip || engine::RealTime() >= end; };
        co_await engine::Until(isOver);
    }
    void PlayUnlessSkipped(const SoundData& sound) const {
        if (!isSkip) Sound::Play(sound);
    }

    Action onfinish;
    bool isSkip = false;

private:
    bool isFinish = false;
};
