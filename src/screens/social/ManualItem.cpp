/*
 * Turns rows of several game tables into uniform guide entries and fills the cells that list them.
 * GroupsOfManual picks the tables for a tab, GroupOf keeps the rows that belong there, and ItemOf
 * converts each one. A tapped cell clears the choice in the other sections and hands its entry to
 * ManualPage.
 */
#include "screens/social/ManualItem.h"

#include "gamedata/language/LanguageTools.h"
#include "gamedata/manual/ManualData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/BlockData.h"
#include "gamedata/match/EnvironmentData.h"
#include "gamedata/match/GameActivityData.h"
#include "screens/shared/details/Properties.h"
#include "screens/social/ManualPage.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"

namespace {

// Being no template, this overload is preferred for actions; the other tables go through the
// template below.
ManualItem ItemOf(const ActionData& action, const ManualData& manual) {
    ManualItem item{.name = action.Name(), .description = action.Description(), .icon = action.ActionIcon(), .manual = &manual};
    for (const Properties::Tag& tag : Properties::TagsOf(&action)) item.words.push_back(tag.Name());
    item.paint = action.ActionType == ActionType::Atk ? "coral" : action.ActionType == ActionType::Buff ? "leaf" : "sky";
    return item;
}
template <class Row> ManualItem ItemOf(const Row& row, const ManualData& manual) {
    ManualItem item{.name = row.Name(), .description = row.Description(), .icon = row.Icon(), .manual = &manual};
    std::vector<Properties::Property> properties;
    // Game activities bring their properties in the row itself, while the other tables take them
    // from the guide entry.
    if constexpr (std::is_same_v<Row, GameActivityData>) {
        properties = Properties::PropertiesOf(row);
        if (row.Value < 1) std::erase_if(properties, [](const auto& each) { return each.key == "TargetAround"; });  // it reaches nobody
    } else properties = Properties::PropertiesOf(manual.m_Property, {});
    // A property that already has a message is shown with it; otherwise its key is looked up in
    // the language texts.
    for (const Properties::Property& each : properties)
        item.words.push_back(each.message.empty() ? LanguageTools::LoadName(each.key) : each.message);
    return item;
}

// Lists only rows that the guide has an entry for.
template <class Rows, class F> ManualGroup GroupOf(const char* header, const Rows& rows, F isIn) {
    ManualGroup group{header, {}};
    for (const auto* row : rows)
        if (const ManualData* manual = ManualData::ManualDatas.Find(row->ID); manual && isIn(*row))
            group.items.push_back(ItemOf(*row, *manual));
    return group;
}

}  // namespace

std::vector<ManualGroup> GroupsOfManual(std::string_view tab) {
    const auto all = [](const auto&) { return true; };
    const auto isAbility = [](const ActionData& action) { return action.isDropby(Dropby::ability); };
    // The two conditions are opposites, so an action with a guide entry lands in exactly one of
    // the groups.
    if (tab == "action")
        return {GroupOf("sub_item", ActionData::ActionDatas.All(), std::not_fn(isAbility)),
                GroupOf("sub_ability", ActionData::ActionDatas.All(), isAbility)};
    if (tab == "environment")
        return {GroupOf("sub_block", BlockData::BlockDatas.All(), [](const BlockData& block) { return block.BlockType != BlockType(); }),
                GroupOf("sub_envi", EnvironmentData::EnvironmentDatas.All(), all)};
    // Any other tab name ends up here too.
    return {GroupOf("sub_gameact", GameActivityData::GameActivityDatas.All(), all)};
}

void ManualSection::Init(const ManualGroup& group) {
    header->text = LanguageTools::LoadName(group.header);
    FillList(*cells, cell, group.items, [](ManualCell& each, const ManualItem& item) { each.Init(item); });
}

void ManualCell::Init(const ManualItem& shown) {
    // Keeps a copy, because the groups that OpenTap builds are gone when it returns.
    item = shown;
    picture->texture = item.icon;
    caption->text = item.name;
}
void ManualCell::OnSelectMe() {
    auto& page = *GetNode()->GetAbove<ManualPage>();
    // Each section has a grid of its own, so a choice made in another one has to be taken back
    // here. The tapped cell is skipped to keep its own choice.
    for (engine::Node* section : page.grid->GetNode()->GetChildren())  // one of all groups
        if (auto* cells = section->GetBelow<engine::Grid>())
            if (Choice* last = Choice::Of(*cells->GetNode()); last && last->GetNode() != GetNode()) last->Leave();
    page.ViewData(item);
}
