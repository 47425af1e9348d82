// The one road for all that a player claims: missions, gifts, levels, ranks, passes, mails. While somebody has to be asked the
// curtain lies over the screen, and it lifts whatever the answer. Then he hears and sees what he was really given.
//
//     Claims::Take(*this, Bucket::UserProgression::CliamMission(mission), [this](const Claims::Given&) { ShowMissions(); });
//     Claims::Take(*this, [&](auto answer) { Bucket::UserMail::ClaimMail({mail}, answer); }, [this](const Claims::Given&) { ... });
//
// What comes after runs in any case, also when he was given nothing, unless the page, or the row that asked, has gone.
#pragma once
#include "engine/Behaviour.h"
#include "player/api/Claim.h"

struct Claims {
    using Given = Bucket::Given;
    using Answer = std::function<void(const Given&)>;
    using Ask = std::function<void(Answer)>;

    static void Take(engine::Behaviour& asker, const Given&, const Answer& then = {});  // from the record, which answers at once
    static void Take(engine::Behaviour& asker, const Ask&, const Answer& then = {});    // from whoever answers later, or never twice

    // A line for one thing, a popup with cards for a hero, a costume or several things.
    static void Show(const GameReward::RewardData::List&);
};
