// What a player's state in the match (PlayerDisplayObj) asks of the card that shows it. By default there is none.
#pragma once
#include <cstdint>

class PlayingData;

struct CardLook {
    virtual ~CardLook() = default;

    virtual void Refresh() {}                    // hearts, flags, colour, buffs
    virtual void StartTurn() {}
    virtual void EndTurn() {}
    virtual void SetTime(float left, float of) {}  // during the player's turn
    virtual void SetAfk(bool isAfk) {}
    virtual void HitEffect(std::int32_t hp) {}   // the heart of this number breaks
    virtual void HealEffect(std::int32_t hp) {}
    virtual void Dead(bool isDead) {}  // false: the player lives after all
    virtual void Disconnect() {}
    virtual void SetHide(bool isHidden) {}
};
