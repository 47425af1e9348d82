// A player who weighs what each of his cards and abilities would bring about: the rules calculate every use for him. He can't bluff,
// and nobody fools him.
#pragma once
#include <vector>

#include "balance/Mind.h"
#include "match/board/BlockAreaSystem.h"
#include "match/player/PlayingData.h"

namespace Service {
class Formula;
class FormulaData;
}  // namespace Service

// Those who stand against him.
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
    bool isReaching = false;  // somebody whom he sees can be hurt
    std::vector<Idea> ideas;  // the best use of each thing that he has

    Idea Choose();

    BlockObj* Walk() const;

private:
    // Cards that bring more together than alone.
    void Merge();
    int Spare() const;

    void Consider(ActionData& action, AbilityData* ability = nullptr, int recycled = 0);

    // Where it can matter: at those whom he sees, else somewhere.
    Blocks Targets(ActionData& action) const;
    // Where somebody may hide who was seen or hit a moment ago.
    Blocks Suspected() const;

    double Weigh(ActionData& action, BlockObj& target);

    double WorthOfFinds() const;
    // A block that opens hurts whoever stands there, besides the blow.
    double WorthOfBreaking(const BlockObj& target, const Service::Formula& event) const;

    double WorthOfRecord(const Service::FormulaData& record, const BlockObj& target);

    PlayingData& me;
    Mind& mind;
    BlockObj& home;
    const std::vector<PlayingData*> foes;
    Idea best;
};
