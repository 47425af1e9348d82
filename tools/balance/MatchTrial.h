// One match without a window: heroes and island come from its seed, and what happens goes into Facts.
#pragma once
#include <map>
#include <random>
#include <string>
#include <vector>

#include "balance/Thinker.h"
#include "match/effects/ArenaReward.h"
#include "match/view/MatchView.h"

namespace Character {
struct CharacterData;
}
namespace engine {
class Bench;
}
class PlayerEventData;

class MatchTrial : public BattleConsole {
public:
    MatchTrial(engine::Bench& b, std::uint64_t s) : bench(b), seed(s), draw(s * 7919) {}

    void Play();

    // Calls from the match.
    bool IsChoosing() const override { return true; }  // the trial itself continues the turn
    void OpenGameOver(std::int32_t who) override {
        isOver = true;
        winner = who;
    }
    void Said(std::string_view event, const Service::Formula& f) override;
    void ShowRampage(const RampageData& row, PlayingData& player, BlockObj*) override;
    void Hear(const PlayerEventData& e);

private:
    static std::vector<Character::CharacterData*> Heroes();

    // Gives the player a random hero, with two of the hero's abilities.
    void Cast(PlayingData& player);

    static void Gain(PlayingData& player, int energy);
    static void GiveEnergy(PlayingData& player, PassiveAbility passive);
    void Keep(PlayingData& player, const ArenaReward::Drops& drops, bool isDug);

    void HearRecord(const Service::FormulaData& record, const std::string& cause = {});

    void Drive();

    void StartTurn(PlayingData& player, Mind& mind);

    // Does what RuneManager does for the local player.
    static void RollRune(const PlayingData& player, Mind& mind);
    void TakeRune(PlayingData& player, Mind& mind, int blockID);

    // The rewards on a block that a player enters.
    ArenaReward::Drops GiftsOn(const BlockObj& block) const;
    void EndOfWalk();

    void Act(PlayingData& player, Mind& mind);

    // A random idea: its outcome shows the value of the action, independent of the player's own estimate.
    static Thinker::Idea Try(const std::vector<Thinker::Idea>& ideas, Mind& mind);

    void Pay(PlayingData& player, Mind& mind, const Thinker::Idea& idea);

    // Gauges are read from the local player's console, so this makes `player` the local player during the call.
    Service::Formula Decide(PlayingData& player, Mind& mind, ActionData& action, BlockObj& target);

    // The effects that only the player's own console would track: finds, energy, stolen cards.
    void Harvest(PlayingData& player, Mind& mind, ActionData& action, BlockObj& target, const Service::Formula& event);

    void Judge();

    // The standing after half of the turns.
    void JudgeHalf(const std::vector<PlayingData*>& players);

    void JudgePlayer(const PlayingData& p);

    struct Standing {
        std::vector<int> hearts, flags;
    };

    engine::Bench& bench;
    std::uint64_t seed;
    std::minstd_rand draw;
    std::string island, lastHit;
    std::vector<Mind> minds;
    std::vector<Standing> history;
    std::vector<int> starts, neighbours;
    std::map<std::string, int> feats, happened;
    int firstFlag = -1;
    int turns = 0, seenTurn = -1, firstDeath = -1, firstDeathRound = 0, winner = -1, goal = -1;
    double begin = 0;
    bool isOver = false, isActed = false, isFlagFresh = true;
    PlayingData* walker = nullptr;
    ArenaReward::Drops gain;
};
