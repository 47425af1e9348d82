// A simulated player that weighs the results of all its cards and abilities, which the rules calculate. It can't bluff, and can't be
// fooled.
#pragma once
#include <vector>

#include "balance/Mind.h"
#include "match/board/BlockAreaSystem.h"
#include "match/player/PlayingData.h"

namespace Service {
class Formula;
class FormulaData;
}  // namespace Service

// The player's opponents.
std::vector<PlayingData*> Foes(const PlayingData& me);
int Steps(const BlockObj& from, const BlockObj& to);

class Thinker {
public:
    Thinker(PlayingData& p, Mind& m) : me(p), mind(m), home(*p.block()), foes(Foes(p)) {}

    struct Idea {
        ActionData* action = nullptr;
        AbilityData* ability = nullptr;
        BlockObj* target = nullptr;
        int recycled = 0;
        double worth = -1e9;
    };
    bool isReaching = false;  // a visible opponent can be hurt
    std::vector<Idea> ideas;  // the best use of each card and ability

    Idea Choose();

    BlockObj* Walk() const;

private:
    // Merges cards that are worth more together.
    void Merge();
    int Spare() const;

    void Consider(ActionData& action, AbilityData* ability = nullptr, int recycled = 0);

    // Blocks where the action can matter: those of visible players, else any.
    Blocks Targets(ActionData& action) const;
    // Hiding places near the block where an opponent was last seen or hit.
    Blocks Suspected() const;

    double Weigh(ActionData& action, BlockObj& target);

    double WorthOfFinds() const;
    // A block that breaks hurts the player on it, in addition to the blow.
    double WorthOfBreaking(const BlockObj& target, const Service::Formula& event) const;

    double WorthOfRecord(const Service::FormulaData& record, const BlockObj& target);

    PlayingData& me;
    Mind& mind;
    BlockObj& home;
    const std::vector<PlayingData*> foes;
    Idea best;
};
