// The bubble that explains a reward: what it is, and how many of it the player has; or a booster, with the time left.
//
//     InfoRewardContent::ExplainHeld(*icon->GetNode(), [reward, icon] { InfoRewardContent::Open(reward, icon->GetNode()); });
#pragma once
#include "engine/widgets/Label.h"
#include "gamedata/reward/GameReward.h"
#include "player/views/UserBooster.h"

class InfoRewardContent : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> widget;
    engine::Ref<engine::Label> lb_name, lb_description, lb_remaining;

    static void Open(const GameReward::RewardData&, engine::Node* target);
    static void Open(const User::Inspector::UserBooster&, engine::Node* target);

    // Calls back whenever a pointer rests on the node or a finger stays there. The bubble closes when they leave.
    static void ExplainHeld(engine::Node&, std::function<void()> open);
    static void ExplainHeld(engine::Node&, const std::string& text);  // in a few words

    FIELDS_AFTER(engine::Behaviour, widget, lb_name, lb_description, lb_remaining);

private:
    void Init(const GameReward::RewardData&);
    void Init(const User::Inspector::UserBooster&);
    template <class Data> static void Show(const Data&, engine::Node* target);
};
