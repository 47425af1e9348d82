// The one way for everything that a player claims: missions, gifts, levels, ranks, passes, mails. While a server has to be asked, the
// curtain covers the screen, and it opens whatever the answer. Then the player sees what was really given.
//
//     Claims::Take(*this, Bucket::UserProgression::CliamMission(mission), [this](const Claims::Given&) { ShowMissions(); });
//     Claims::Take(*this, [&](auto answer) { Bucket::UserMail::ClaimMail({mail}, answer); }, [this](const Claims::Given&) { ... });
//
// `then` runs in any case, also when nothing was given, unless the page, or the row that asked, no longer exists.
#pragma once
#include "engine/Behaviour.h"
#include "player/api/Claim.h"

struct Claims {
    using Given = Bucket::Given;
    using Answer = std::function<void(const Given&)>;
    using Ask = std::function<void(Answer)>;

    static void Take(engine::Behaviour& asker, const Given&, const Answer& then = {});  // from the record, which answers at once
    static void Take(engine::Behaviour& asker, const Ask&, const Answer& then = {});    // answered later; a second answer is ignored

    // A line for one thing, a popup with cards for a hero, a costume or several things.
    static void Show(const GameReward::RewardData::List&);
};
