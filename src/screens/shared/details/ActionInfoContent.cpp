/*
 * Creates an information bubble from a template, fills it from an action or an ability and hands
 * it to the popup service, which closes it after a time. Both OpenDetial calls go through the same
 * Open, where overloading picks the matching Init. An active ability that has an action is shown
 * as that action plus its energy; other abilities use their own texts.
 */
#include "screens/shared/details/ActionInfoContent.h"

#include <algorithm>

#include "engine/widgets/Root.h"
#include "foundation/scene/GameObj.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "ui/overlays/PopupInfoService.h"

template <class Data> void ActionInfoContent::Open(const Data& data, engine::Node* target) {
    const engine::Root* root = engine::Root::Get();
    const auto* original = engine::Load<engine::Template>("ui/kit/ActionInformation");
    // Without a root or a template nothing is created, and the call ends quietly at the check
    // below.
    engine::Node* made = root && original ? Service::GameObj::Created(original->GetRoot(), root->GetNode()) : nullptr;
    auto* info = made ? made->Get<ActionInfoContent>() : nullptr;
    if (!info) return;
    info->Init(data);
    PopupInfoService::OpenPopupInfoWidget(info->widget.Get(), made, target, PopupInfoService::OpenType::closebytiming);
}
void ActionInfoContent::OpenDetial(const ActionData& action, engine::Node* target) { Open(action, target); }
void ActionInfoContent::OpenDetial(const AbilityData& ability, engine::Node* target) { Open(ability, target); }

void ActionInfoContent::Init(const ActionData& action) {
    lb_energyuse->GetNode()->SetActive(false);
    img_icon->texture = action.ActionIcon();
    lb_name->text = action.Name();
    lb_description->text = action.Description();
    // This word serves twice: as the key for the sign in the game's icon list and as the key for
    // the translated text. If no icon has that key, the image is hidden and the text remains.
    const std::string reveal = action.isShow ? "Show" : "Hide";
    const auto& icons = Store::Game().actIcons;
    const auto sign = std::ranges::find(icons, reveal, &MatchLooks::ActIcon::Key);
    img_revealicon->GetNode()->SetActive(sign != icons.end());
    if (sign != icons.end()) img_revealicon->texture = sign->Icon;
    lb_revealstatus->text = LanguageTools::LoadName(reveal);
    lb_revealstatus->color = action.isShow ? color_show : color_notshow;
    DisplayTags(Properties::TagsOf(&action));
    lb_fullstat->text = Properties::FullStatOf(action);
}

void ActionInfoContent::Init(const AbilityData& ability) {
    if (const ActionData* action = ability.AbilityType == AbilityType::Active ? ability.action() : nullptr) {
        // The order matters: Init for an action hides the energy label, so it can only be switched
        // on afterwards.
        Init(*action);
        lb_energyuse->GetNode()->SetActive(true);
        lb_energyuse->text = std::to_string(ability.EnergyCharge);
        return;
    }
    lb_energyuse->GetNode()->SetActive(false);
    img_revealicon->GetNode()->SetActive(false);
    img_icon->texture = ability.AbilityIcon();
    lb_name->text = ability.Name();
    lb_description->text = ability.Description();
    // Reveal status and full stats are filled only for actions. Clearing them keeps the template's
    // own texts from showing here.
    lb_revealstatus->text.clear();
    lb_fullstat->text.clear();
    std::vector<Properties::Tag> tags;
    if (ability.AbilityType == AbilityType::Passive) tags.push_back({"tag_passive"});
    DisplayTags(Properties::TagsOf(ability.action(), std::move(tags)));
}

void ActionInfoContent::DisplayTags(const std::vector<Properties::Tag>& tags) {
    // The chip is only a pattern and stays hidden; each copy is coloured, named and then switched
    // on.
    tagobj->SetActive(false);
    for (const Properties::Tag& tag : tags) {
        engine::Node* chip = Service::GameObj::Created(tagobj.Get(), table_tags->GetNode());
        chip->Get<engine::Widget>()->color = tag.TagColor();
        chip->GetBelow<engine::Label>(true)->text = tag.Name();
        chip->SetActive(true);
    }
    // Laid out once at the end, when all chips are active and have their texts.
    table_tags->LayOut();
}
