/*
 * Spreads a list of passives over a fixed row of places and gives each used place a popup. The
 * version for a hero first turns the hero's formula entries into such a list and then calls the
 * other one. There ExplainHeld ties a place to ExplainOne for a single passive, or to ListAll for
 * the remainder, and both build their panel through Open.
 */
#include "screens/shared/details/HeroPassiveDisplay.h"

#include "engine/widgets/Grid.h"
#include "engine/widgets/Root.h"
#include "foundation/scene/GameObj.h"
#include "gamedata/store/Store.h"
#include "match/player/OwnLoadout.h"
#include "screens/shared/details/PassiveDetail_Obj.h"
#include "screens/shared/rewards/InfoRewardContent.h"
#include "ui/overlays/PopupInfoService.h"

using Passives = HeroPassiveDisplay::Passives;

namespace {

constexpr std::int32_t rowHeight = 65;

// Makes the panel under the root and fills it before the popup service gets it, so that its
// content and height are already set. Without a root or a new node nothing opens, and `fill` isn't
// called.
void Open(const StoreObject& original, engine::Node& target, const std::function<void(engine::Node&)>& fill) {
    const engine::Root* root = engine::Root::Get();
    engine::Node* made = root ? Service::GameObj::Created(original.gameObject(), root->GetNode()) : nullptr;
    if (!made) return;
    fill(*made);
    PopupInfoService::OpenPopupInfoWidget(made->Get<engine::Widget>(), made, &target, PopupInfoService::OpenType::hover);
}

void ExplainOne(const PassiveManager::PassiveData& passive, engine::Node& target) {
    Open(Store::GUI().PassiveDetail, target, [&](engine::Node& made) { made.Get<PassiveDetail_Obj>()->AddPassiveData(passive); });
}

void ListAll(const Passives& rest, engine::Node& target) {
    Open(Store::GUI().OtherPassiveDetail_Grid, target, [&](engine::Node& made) {
        // The panel grows with the list: 3 passives make it 3 * 65 = 195 high.
        made.Get<engine::Widget>()->SetHeight(std::int32_t(rest.size()) * rowHeight);
        engine::Grid* list = made.FindBelow("list")->Get<engine::Grid>();
        for (const auto& passive : rest)
            Store::GUI().OtherPassiveDetail.CreatedAt(list->GetNode())->Get<PassiveDetail_Obj>()->AddPassiveData(passive);
        list->LayOut();
    });
}

}  // namespace

void HeroPassiveDisplay::Displays(const Passives& passives) {
    const std::size_t places = objs_passive.size();
    // The last place gives way to the counter, so its own passive counts too: with 6 places and 8
    // passives, five are shown and the sixth says "+3".
    const bool isTooMany = passives.size() > places;
    for (std::size_t i = 0; i < places; ++i) {
        Obj& place = *objs_passive[i];
        engine::Node* node = place.GetNode();
        const bool isRest = isTooMany && i + 1 == places;
        node->SetActive(i < passives.size());
        place.icon->SetEnabled(!isRest);
        place.label_header->SetEnabled(isRest);
        // Places beyond the list are hidden above and have no passive to read below.
        if (i >= passives.size()) continue;
        if (isRest) {
            // A copy for the handler, because the caller's list may be gone by the time it runs.
            const Passives rest(passives.begin() + std::ptrdiff_t(i), passives.end());
            place.label_header->text = '+' + std::to_string(rest.size());
            InfoRewardContent::ExplainHeld(*node, [rest, node] { ListAll(rest, *node); });
        } else {
            place.icon->texture = passives[i].ability->AbilityIcon();
            InfoRewardContent::ExplainHeld(*node, [passive = passives[i], node] { ExplainOne(passive, *node); });
        }
    }
}

void HeroPassiveDisplay::Displays(const User::Inspector::UserCharacter& hero) {
    Passives passives;
    // Without a user or a hero the list version still runs, on an empty formula, so the places
    // don't keep an earlier hero's passives.
    const Service::Formula levels = Owner::User && hero ? PlayingCompact::GetPassiveFormula(*Owner::User, hero) : Service::Formula();
    for (const auto& level : levels.GetFormulaDatas())
        if (AbilityData* ability = AbilityData::GetAbilityData(level->Name)) passives.push_back({ability, level->Value});
    Displays(passives);
}
