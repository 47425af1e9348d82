/*
 * Turns game data into keys that the interface shows as words, colours and signs. TagsOf makes
 * chips from an action's enum values, and FullStatOf reuses them for the first rows of its table.
 * The PropertiesOf versions give the signs of an action, an activity or a list of stored keys. A
 * tag holds only its key; its name and colour are looked up when they are asked for.
 */
#include "screens/shared/details/Properties.h"

#include <algorithm>
#include <cctype>

#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/store/Store.h"

namespace Properties {
namespace {

constexpr std::int32_t melee = 2;  // blocks

// Makes a lower-case key from the value's name: AreaType::single becomes "tag_single". The
// characters pass as unsigned because tolower is undefined for negative values.
template <class Value> std::string TagKey(Value value) {
    std::string key = "tag_" + std::string(core::NameOf(value));
    std::ranges::transform(key, key.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return key;
}

std::string YesOrNo(bool is) { return LanguageTools::LoadName(is ? "yes" : "no"); }

}  // namespace

std::string Tag::Name() const { return LanguageTools::LoadName(key); }
engine::Color Tag::TagColor() const {
    const auto& known = Store::Game().actTags;
    const auto found = std::ranges::find(known, key, &MatchLooks::ActTag::Key);
    // An unknown key takes the colour of the first tag in the catalogue, or the default colour if
    // the catalogue is empty.
    return found != known.end() ? found->TagColor : known.empty() ? engine::Color() : known.front().TagColor;
}

// The tags passed in stay in front, and without an action they come back unchanged. The order
// after them is type, reach, area; FullStatOf relies on it.
std::vector<Tag> TagsOf(const ActionData* action, std::vector<Tag> tags) {
    if (!action) return tags;
    if (action->ActionType == ActionType::Buff) tags.push_back({action->isDefine(DefineType::weaken) ? "tag_weaken" : "tag_support"});
    else tags.push_back({TagKey(action->ActionType)});
    tags.push_back({TagKey(action->ActionLengthType())});
    if (action->TargetArea.areaType != AreaType::none) tags.push_back({TagKey(action->TargetArea.areaType)});
    return tags;
}

std::string FullStatOf(const ActionData& action) {
    std::string text;
    const auto add = [&](std::string_view key, const std::string& value) {
        if (!text.empty()) text += '\n';
        text += "[7F7F7F]" + LanguageTools::LoadName(key) + ":[-] " + value;
    };
    const std::vector<Tag> tags = TagsOf(&action);
    // Headings in the order in which TagsOf adds its tags. An action without an area yields two
    // tags, so the third row is left out.
    constexpr const char* kinds[] = {"stat_actiontype", "stat_rangetype", "stat_areatype"};
    for (std::size_t i = 0; i < std::min(tags.size(), std::size(kinds)); ++i) add(kinds[i], tags[i].Name());
    if (action.ActionTargetType != ActionTargetType::none) add("stat_affectto", Tag{TagKey(action.ActionTargetType)}.Name());
    // The width of the ring, not its outer edge: min 1 and max 3 show 2.
    if (action.TargetArea.max > 0) add("stat_affectradius", std::to_string(action.TargetArea.max - action.TargetArea.min));
    add("stat_reveal", YesOrNo(action.isShow));
    add("stat_hitstone", YesOrNo(action.Formula["hitstone"].Status));
    return text;
}

std::vector<Property> PropertiesOf(const ActionData& action) {
    const bool isNear = action.ActionLenght.max < melee;
    // A single-target reach stays "TargetExclusively" at whatever distance. Otherwise distance and
    // area are joined: a maximum of 4 with a target area that isn't single gives "TargetRangeAOE",
    // and a maximum of 1 gives "TargetAroundAOE".
    std::string reach = "TargetExclusively";
    if (action.ActionLenght.areaType != AreaType::single)
        reach = std::string(isNear ? "TargetAround" : "TargetRange") + (action.TargetArea.areaType == AreaType::single ? "" : "AOE");
    return {{std::string(core::NameOf(action.ActionType))}, {action.isShow ? "Show" : "Hide"}, {reach}};
}

std::vector<Property> PropertiesOf(const GameActivityData& activity) {
    const auto with = [](const char* key, double value) {
        // The fraction is cut off, not rounded: 2.9 is shown as 2.
        return Property{key, LanguageTools::LoadDescription(key, {std::to_string(std::int32_t(value))})};
    };
    return {with("Time", activity.Duration), with("TargetAround", activity.Value), with("TargetRandom", activity.Percent)};
}

std::vector<Property> PropertiesOf(const std::vector<std::string>& keys, const std::vector<std::string>& defines) {
    std::vector<Property> all;
    for (const std::string& key : keys) all.push_back({key, {}, key == "Show" && std::ranges::count(defines, "Hide") > 0});
    return all;
}

}  // namespace Properties
