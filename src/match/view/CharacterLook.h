// What a character of a match asks of the figure that shows it. As it stands nothing is shown and everything answers at
// once: rules wait for these answers, so whoever draws gives each of them exactly once, and soon.
#pragma once
#include <functional>
#include <memory>
#include <string>

struct ActionData;
class BlockObj;
class PlayingData;

struct CharacterLook {
    using Done = std::function<void()>;

    enum class Sight { visible, ghost, hidden };  // ghost: hidden from others, seen by his own team

    struct Move {
        BlockObj* target = nullptr;
        std::int32_t anim = -1;      // an AnimState; -1 plays nothing
        float speed = 0, height = 0;  // speed 0: he is there at once
        bool isJump = false;  // thrown into the air
        bool isWarp = false;  // carried away on wings
    };

    virtual ~CharacterLook() = default;

    virtual void Stand(BlockObj&) {}                       // is there, without a move
    virtual void FocusDir(BlockObj&) {}                    // turns to it
    virtual void Run(const Move&, Done onArrived) { onArrived(); }
    virtual void StopRun() {}                              // the present run ends at its target; its answer is not waited for
    virtual void TakeAction(std::int32_t animState, const std::string& weapon, BlockObj& target, Done onTake) { onTake(); }
    virtual void TakeActionFinish() {}
    virtual void Anim(std::int32_t animState) {}           // at once, whatever he does
    virtual void WaitForCue(std::int32_t animState, const std::string& cue, Done then) {
        then();
    }  // told by the clip of this state; maybe never
    virtual void Hit(bool isDamage) {}
    virtual void Show(Sight) {}
    virtual void SetTurn(bool isActive) {}                 // his turn began or ended
    virtual void Dead(const std::string& finishHimID, Done onFinished) { onFinished(); }
    virtual void AddProp(const std::string& model, const std::string& id) {}  // replaces the one of that id
    virtual void DesProp(const std::string& id) {}         // an empty id: all of them
    virtual void PushToObject(bool isInside) {}            // into water, a shelter
};
