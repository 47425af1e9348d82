// What a match asks of cameras, light and music. By default there is no stage, and every callback that is waited for comes
// at once.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "foundation/formula/Formula.h"

struct ActionData;
namespace engine {
class Texture;
}
class BlockObj;
class PlayingData;

struct Stage {
    using Done = std::function<void()>;

    virtual ~Stage() = default;

    virtual void Open() {}                                             // cameras, background, music
    virtual void PlayIntro(const std::string& introID, Done finished) { finished(); }
    virtual void FirstTurn() {}
    virtual void Refresh() {}                                          // adapts to how tense the match is now
    virtual void Stop() {}                                             // the match is over; its board is still shown
    virtual void Close() {}

    // Close-ups: the acting client decides and writes it into the event, all clients play it.
    virtual void CalCombat(PlayingData&, ActionData&, BlockObj& target, const Service::Formula& event) {}
    virtual void PlayCombat(PlayingData&, const Service::Formula& event, Done goOn) { goOn(); }
    virtual void FinishCombat(Done goOn) { goOn(); }
    virtual void StopCombat() {}
    virtual bool IsCombat() const { return false; }

    virtual void ShowDeath(BlockObj* at) {}  // null: it is over

    // Shows an action, and reports when its hits may count.
    struct ActionShow {
        std::string model;
        BlockObj* under = nullptr;    // where it appears
        BlockObj* shootTo = nullptr;  // where its shot flies
        Done landed;
        float waiting = -1;           // seconds until it is over; negative: as its template says
        bool isWaitAfterLanding = false;
        bool isSeen = true;           // false: not for the local player, but it takes as long
    };
    virtual void ShowAction(const ActionShow& show, Done finished) {
        if (show.landed) show.landed();
        finished();
    }
    virtual float WaitingTime(const std::string& model) const { return 0; }  // seconds that this action's hits wait
    // By its name in the registry, the model of an action, or an option of such a model: "Eff_wing", "stomp", "magnet/stealhit".
    virtual void DrawEffect(std::string_view effect, BlockObj&, float seconds) {}
    virtual void DrawEffectOn(std::string_view effect, PlayingData&, float seconds) {}  // it moves along with the player
    virtual void Shoot(std::string_view effect, BlockObj& from, BlockObj& to, Done landed, bool isMute = false) { if (landed) landed(); }
    virtual void Carry(std::string_view effect, engine::Texture* picture, BlockObj& from, BlockObj& to) {
    }  // the same, with a picture of what it brings
    // A little machine of this player's settles beside the start, and jumps from there.
    virtual void Hop(std::string_view effect, const PlayingData& maker, BlockObj& from, BlockObj& to, Done landed) { landed(); }
    // Over the whole island. It rains until it stops; a cannon fires at one block after another.
    virtual void StartRain(const std::string& model) {}
    virtual void StopRain() {}
    virtual void Barrage(const std::string& model, const std::vector<BlockObj*>& targets, std::function<void(BlockObj&)> landed,
                         Done finished) {
        for (BlockObj* target : targets) landed(*target);
        finished();
    }
    virtual void SheckCamera() {}
    virtual void PlaySound(std::string_view sound) {}
};
