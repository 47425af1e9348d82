// What a character of a match asks of the figure that shows it. By default nothing is shown and every callback comes at
// once: rules wait for these callbacks, so an implementation calls each of them exactly once, and soon.
#pragma once
#include <functional>
#include <memory>
#include <string>

struct ActionData;
class BlockObj;
class PlayingData;

struct CharacterLook {
    using Done = std::function<void()>;

    enum class Sight { visible, ghost, hidden };  // ghost: hidden from other teams, seen by the own one

    struct Move {
        BlockObj* target = nullptr;
        std::int32_t anim = -1;      // an AnimState; -1 plays nothing
        float speed = 0, height = 0;  // speed 0: it is there at once
        bool isJump = false;  // thrown into the air
        bool isWarp = false;  // carried away on wings
    };

    virtual ~CharacterLook() = default;

    virtual void Stand(BlockObj&) {}                       // appears there, without a walk
    virtual void FocusDir(BlockObj&) {}                    // turns to it
    virtual void Run(const Move&, Done onArrived) { onArrived(); }
    virtual void StopRun() {}                              // the current run ends at its target; its callback is not waited for
    virtual void TakeAction(std::int32_t animState, const std::string& weapon, BlockObj& target, Done onTake) { onTake(); }
    virtual void TakeActionFinish() {}
    virtual void Anim(std::int32_t animState) {}           // at once, whatever the figure does
    virtual void WaitForCue(std::int32_t animState, const std::string& cue, Done then) {
        then();
    }  // called by the clip of this state; maybe never
    virtual void Hit(bool isDamage) {}
    virtual void Show(Sight) {}
    virtual void SetTurn(bool isActive) {}                 // the player's turn began or ended
    virtual void Dead(const std::string& finishHimID, Done onFinished) { onFinished(); }
    virtual void AddProp(const std::string& model, const std::string& id) {}  // replaces the one of that id
    virtual void DesProp(const std::string& id) {}         // an empty id: all of them
    virtual void PushToObject(bool isInside) {}            // into water, a shelter
};
