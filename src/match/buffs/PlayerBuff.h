// The buffs of one player: given, counted, taken away, alike on every client.
//
//     player.buffs()->AddBuff(*stun, &maker);
//     if (player.buffs()->IsAffect(Affect::unmove)) ...
//
// The entries in the room are authoritative; next to them is what this client knows of each. "duration" counts rounds, in which
// every living player has a turn; a buff that has run out is removed after each event and at each start of a turn.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "foundation/formula/Formula.h"
#include "gamedata/match/BuffData.h"

class PlayingData;

class PlayerBuff {
public:
    explicit PlayerBuff(PlayingData& p) : player(p) {}

    // A buff that the player has, as this client knows it.
    struct Held {
        BuffData& data;
        std::string given;                       // when, and by whom
        std::vector<std::string> AffectOptions;  // what it does besides its row
        Service::Formula values;                 // whatever its rule keeps
    };

    // Replaces the same buff; does nothing for players who are dead or out of the world. It counts from this turn on: the
    // current one, unless an event of another turn brings it.
    void AddBuff(BuffData&, PlayingData* maker, std::int32_t turn = -1);
    void DesBuff(const BuffData&);
    void UpdateBuff(const BuffData&, std::string_view key, std::string_view value);

    // Brings the list in line with the room, and ends what has run out.
    void OnUpdate();
    // The room may differ from this client: the player gets the buffs that are stored there, and each rule shows them again.
    void OnReturn();

    bool isHave(const BuffData&) const;
    bool IsAffect(Affect) const;
    void AddSpecialAffect(const BuffData&, Affect);
    void RemoveSpecialAffect(const BuffData&, Affect);
    Service::Formula::Entry GetBuffPlayingData(const BuffData&) const;  // null if the player doesn't have it
    PlayingData* Maker(const BuffData&) const;                          // null if nobody gave it

    std::int32_t GetDuration(const BuffData&) const;  // turns left
    bool isTimeOut(const BuffData&) const;
    bool isHaveDuration(const BuffData&) const;
    static void OnFall(const PlayingData&);  // called before the player is marked as dead: from then on rounds are a turn shorter

    // For reactions that come once: true the first time within one calculation. The mark is sent with the event.
    bool IsBuffOnceTime(const BuffData&);
    static void ForgetUses();  // what was calculated has been sent, or dropped

    std::vector<BuffData*> GetBuffData() const;       // those that take part in calculations
    std::vector<BuffData*> GetBuffLocalData() const;  // those that take part in what is shown
    Held* Find(std::string_view buffID);
    const std::vector<std::shared_ptr<Held>>& All() const { return held; }

private:
    void EndTimedOut();
    void Wear(const BuffData&, bool isWorn);  // its model, and whether it hides the player

    PlayingData& player;
    std::vector<std::shared_ptr<Held>> held;
};
