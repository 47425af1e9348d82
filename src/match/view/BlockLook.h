// What a block of the board asks of the object that shows it, and what an environment on it asks. By default nothing is
// shown.
#pragma once
#include <functional>
#include <string>

#include "core/Fields.h"

ENUM(blockstatus, none, walk, selecttakeaction, atk, buff, ping, deadping)  // how a block is marked

struct ActionData;
struct BlockData;
class BlockObj;
class PlayingData;
namespace engine {
class Node;
}

struct BlockLook {
    virtual ~BlockLook() = default;

    virtual engine::Node* StandPoint() const { return nullptr; }  // on which figures stand and effects burst

    virtual void SetStyle(const BlockData&, std::int32_t level) {}
    virtual void ShowGround(bool isShown) {}               // false: as if the block were gone
    virtual void RiseUp(float delay) {}                    // into its place, at the first turn
    virtual void Mark(blockstatus) {}                      // it may be chosen
    virtual void MarkArea(blockstatus) {}                  // it would be hit
    virtual void ReadyToBreak() {}
    virtual void Break(float waiting, bool isWaitTake) {}  // isWaitTake: somebody digs, and it resists for a moment
    virtual void Warn(float seconds) {}                    // the edge is near; -1: until it is cancelled, 0: cancels it
    virtual bool IsWarning() const { return false; }
    virtual void RedAlert(const std::string& sound, float seconds) {}  // 0: none any more
    virtual void Pin(bool isShown) {}
    virtual bool IsPin() const { return false; }
    virtual void NotMove(float seconds) {}
    virtual void Sheck(float force) {}
    virtual void SolfSheck(float seconds) {}
    virtual void CutGrass() {}
    virtual void Dig() {}                                  // earth flies
    virtual bool Hint(bool isHint) { return false; }       // the grass was touched; true when something changed
    virtual void GrassHiding(bool isHidden) {}             // around the local player
    virtual void Snorkel(bool isShown) {}
    virtual void Hit(std::int32_t kind, bool isDamage) {}

    // Only the local player sees runes. Their look says which ways of reaching them collect them.
    struct RuneWays {
        bool OnHit = true, OnCheckIn = true, OnOpenBlock = false;
        FIELDS(OnHit, OnCheckIn, OnOpenBlock);
    };
    virtual RuneWays PutRune(std::int32_t runeType, const ActionData*) { return {}; }
    virtual void TakeRune(bool isKept) {}
};

struct EnvironmentLook {
    virtual ~EnvironmentLook() = default;

    virtual void Turn(float degrees) {}
    virtual void ShowBody(bool isShown) {}                        // of what hides: traps
    virtual void ShowDuration(std::int32_t turns, bool isOnlyForMaker) {}
    virtual void ShowPart(std::string_view part, bool isShown) {}
    virtual void CarryFigures(std::string_view part) {}           // figures on the block stand on this part of it; empty: on the ground
    virtual void StepIn(PlayingData&, bool isIn) {}               // somebody hides inside, or leaves
    virtual void Mute() {}                                        // goes without a sound
    virtual void Play(std::string_view clip, std::function<void()> done = {}) { if (done) done(); }
    virtual void StopPlay() {}
    virtual void FocusDir(BlockObj&) {}                           // what can turn looks there
    virtual void ShowCopy(PlayingData&, bool isGhost, bool isLeaping = false) {}  // the player's likeness stands on it, or leaps there
    virtual void Act(std::int32_t animState) {}                   // and moves
    virtual void Update() {}                                      // the block was refreshed
    virtual void Des(bool isSilent, bool isRevealed) {}           // removes it; nothing is called afterwards
};
