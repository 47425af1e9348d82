// A table cell that holds one reward or a list. It is parsed at its first use, since it may name rows of tables that are
// loaded later.
#pragma once
#include "gamedata/reward/GameReward.h"

class RewardCell {
public:
    RewardCell() = default;
    explicit RewardCell(std::string j) : json(std::move(j)) {}

    const GameReward::RewardData::List& All() const;
    const GameReward::RewardData* One() const { return All().empty() ? nullptr : &All().front(); }  // none for an empty cell

private:
    std::string json;
    mutable std::optional<GameReward::RewardData::List> rewards;
};

template <> struct core::TypeOf<RewardCell> {
    static constexpr TextForm text{[](void* to, std::string_view json) {
                                       *static_cast<RewardCell*>(to) = RewardCell(std::string(json));
                                       return true;
                                   },
                                   nullptr};
    static constexpr Type Make() { return {.kind = Kind::custom, .size = sizeof(RewardCell), .name = "RewardCell", .text = &text}; }
};
