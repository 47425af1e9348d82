/*
 * Turns one entry of a box's chances into a row. Init picks the branch by reward type and by
 * whether the entry names a whole group or one specific item, and each branch passes its texts and
 * picture to Show. The rate and the jackpot marking are then set in the same way for all kinds.
 * The helpers above Init write the numbers.
 */
#include "screens/boxes/GachaBarObj.h"

#include <algorithm>
#include <cmath>

#include "foundation/text/function_string.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/shop/ItemBagData.h"

using Chance = Gacha::GachaData::ChanceData;

namespace {

// std::to_string writes six decimals, and the trailing zeros are cut: 2.500000 becomes 2.5. For
// 10.000000 the cut stops at the point, which keeps the zero of the 10, and the point is then
// removed.
std::string Number(double value) {  // "1", "2.5"
    std::string text = std::to_string(value);
    text.erase(text.find_last_not_of('0') + 1);
    return text.ends_with('.') ? text.substr(0, text.size() - 1) : text;
}
// A rate of 1 and 3 is written as 1-3, and 2 and 2 as a single 2. With fewer than two numbers the
// text is empty, and Show then centres the header.
std::string Grades(const std::vector<double>& rate) {
    if (rate.size() < 2) return {};
    return LanguageTools::LoadName("material_rate") + ' ' + Number(rate[0]) + (rate[0] == rate[1] ? "" : '-' + Number(rate[1]));
}
// Two values form a range, such as 100-500; with fewer, the single value counts. Fractions are cut
// off, not rounded.
std::string AmountText(const Chance& chance) {
    const auto write = [](double amount) { return function_string::WithGroups(std::int64_t(amount)); };
    return chance.values.size() < 2 ? write(chance.value) : write(chance.values[0]) + '-' + write(chance.values[1]);
}
std::string Percent(double chance) {
    const std::int64_t hundredths = std::llround(chance * 100);
    const std::string rest = std::to_string(hundredths % 100);
    return std::to_string(hundredths / 100) + (rest.size() < 2 ? ".0" : ".") + rest + '%';
}

}  // namespace

void GachaBarObj::Show(const std::string& header, const std::string& detail, const engine::Asset<engine::Texture>& icon) {
    lb_header->text = header;
    lb_detail->text = detail;
    img_icon->texture = icon;
    if (detail.empty()) lb_header->top.Hold(nullptr, 0.5f, 27);  // in the middle
}

void GachaBarObj::Init(const Chance& chance, const std::vector<DetailData>& groups) {
    using GameReward::RewardType;
    // The same key finds the name and the picture. A group without an entry in the list still gets
    // its name, with an empty picture.
    const auto group = [&](std::string_view name, const std::string& detail) {
        const std::string key = "category_" + std::string(name);
        const auto found = std::ranges::find(groups, key, &DetailData::key);
        Show(LanguageTools::LoadName(key), detail, found == groups.end() ? engine::Asset<engine::Texture>() : found->Icon);
    };
    const auto currency = [&](GameResource::ResourceType type) {
        Show(GameResource::GetDisplayNameCurrency(type), AmountText(chance), GameResource::GetIconCurrencyReward(type));
    };
    // At most one of the branches below applies, as they differ in reward type or in this flag.
    // Resources and expertise ignore it.
    const bool isGroup = chance.kind == Chance::Kind::group;
    if (chance.rewardType == RewardType::Resource) currency(chance.resourceType);
    if (chance.rewardType == RewardType::Expertise) currency(GameResource::ResourceType::CharacterExp);
    if (chance.rewardType == RewardType::Costume && isGroup)
        group(core::NameOf(chance.costumeType), LanguageTools::LoadName(core::NameOf(chance.rarity)));
    if (chance.rewardType == RewardType::ItemBag && isGroup) group(core::NameOf(chance.itemType), Grades(chance.rate));
    if (chance.rewardType == RewardType::Costume && !isGroup)
        if (const auto* costume = Costume::CostumeData::GetCostumeData(chance.specificID))
            Show(costume->Name(), costume->RarityName(), costume->CostumeIcon());
    if (chance.rewardType == RewardType::ItemBag && !isGroup)
        if (const auto* item = ItemBag::ItemBagData::GetItemBagData(chance.specificID)) Show(item->Name(), {}, item->Icon());
    lb_rate->text = Percent(chance.chance);
    jackpot->SetActive(chance.isJackpot);
    img_rate->paint = engine::Load<engine::Paint>(chance.isJackpot ? "own" : "white");
    img_rate->ring = chance.isJackpot ? 5 : 0;
}
