// A player's achievements, nearly completed ones first. Signed-in players can claim their own; the caller says how.
//
//     content->Init(*Owner::User, [this](const auto& achievement, auto done) {
//         Claims::Take(*this, Bucket::UserProgression::CliamAchievement(achievement), [done](const auto&) { done(); });
//     });
#pragma once
#include "screens/progression/missions/AchievementObj.h"
#include "ui/lists/ReuseScrollViewFixSize.h"

class AchievementContent : public engine::Behaviour {
public:
    using Claim = std::function<void(const User::Inspector::UserAchievementData&, std::function<void()> done)>;

    engine::Ref<ReuseScrollViewFixSize> reuseScrollViewFixSize;
    Claim claim;

    void Init(User::UserData& player, Claim);
    FIELDS_AFTER(engine::Behaviour, reuseScrollViewFixSize);
};
