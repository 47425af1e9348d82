/*
 * Makes a bubble from a template, fills it from a reward or a booster and hands it to the popup
 * service together with its target. ExplainHeld is the other half: it equips a node with a trigger
 * that runs an action on hover or hold and closes the bubble afterwards. Each opening makes a new
 * copy of the template, so no text carries over from the last one.
 */
#include "screens/shared/rewards/InfoRewardContent.h"

#include "engine/widgets/Root.h"
#include "foundation/scene/GameObj.h"
#include "foundation/text/function_string.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/language/LanguageTools.h"
#include "ui/overlays/PopupInfoService.h"
#include "ui/popups/PopupPage.h"
#include "ui/widgets/TimeCountDown.h"

using GameReward::RewardData;
using GameReward::RewardType;

// One body serves both kinds: the type of the data selects the Init overload. Without a root or a
// template nothing opens.
template <class Data> void InfoRewardContent::Show(const Data& data, engine::Node* target) {
    const engine::Root* root = engine::Root::Get();
    const auto* original = engine::Load<engine::Template>("ui/kit/RewardInformation");
    engine::Node* made = root && original ? Service::GameObj::Created(original->GetRoot(), root->GetNode()) : nullptr;
    auto* info = made ? made->Get<InfoRewardContent>() : nullptr;
    if (!info) return;
    info->Init(data);
    PopupInfoService::OpenPopupInfoWidget(info->widget.Get(), made, target, PopupInfoService::OpenType::hover);
}
void InfoRewardContent::Open(const RewardData& reward, engine::Node* target) { Show(reward, target); }
void InfoRewardContent::Open(const User::Inspector::UserBooster& booster, engine::Node* target) { Show(booster, target); }

void InfoRewardContent::Init(const RewardData& reward) {
    lb_name->text = reward.Information().Name();
    lb_description->text = reward.Information().Description();
    using GameResource::ResourceType;
    // This goes by the order of the enum: resources up to and including LeafPoint show a stock, so
    // the place of a new ResourceType decides whether it does too.
    const bool isMoney = reward.Type == RewardType::Resource && reward.ResourceType <= ResourceType::LeafPoint;
    const bool isItem = reward.Type == RewardType::ItemBag && reward.ItemBagData;
    lb_remaining->GetNode()->SetActive(isMoney || isItem);
    // The line for the stock is hidden by now. Going on would read ItemBagData, which may be null
    // for these rewards.
    if (!isMoney && !isItem) return;
    const SignedInPlayer& player = SignedInPlayer::Get();
    const std::int32_t has = isMoney ? player.GetResource(reward.ResourceType) : player.ItemCount(reward.ItemBagData->ID);
    lb_remaining->text = LanguageTools::LoadDescription("remain", {function_string::WithGroups(has)});
}

void InfoRewardContent::Init(const User::Inspector::UserBooster& booster) {
    lb_name->text = booster.ItemData()->Name();
    lb_description->text = booster.ItemData()->Description();
    TimeCountDown::InitLabelTimeExpire(lb_remaining.Get(), booster.Timeout());
}

void InfoRewardContent::ExplainHeld(engine::Node& node, std::function<void()> open) {
    // GetOrAdd keeps a single trigger on the node, however often a reused cell is set up.
    auto& trigger = *node.GetOrAdd<DeviceEventTriggerService>();
    trigger.distance_toExit = 20;
    trigger.trigger_pc = DeviceEventTriggerService::triggertype::onHover;
    trigger.trigger_mobile = DeviceEventTriggerService::triggertype::onHold;
    trigger.timehold_toComplete_pc = trigger.timehold_toComplete_mobile = 0.2f;
    trigger.Init(std::move(open), PopupInfoService::OnCloseInfo);
}
void InfoRewardContent::ExplainHeld(engine::Node& node, const std::string& text) {
    // The text is copied because the action runs later, when the caller's string may be gone. The
    // node can be a reference, since the trigger sits on that same node.
    ExplainHeld(node, [&node, text] {
        PopupPage::Open(PopupType::Information, {.Message = text, .timetoClose = 0, .targetTransform = &node, .isIgnoreBG = true});
    });
}
