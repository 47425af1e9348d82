/*
 * Fills a row with an ability, its chance and the gain it can bring. GainOf reads the kind of gain
 * from the ability's formula and the range from the iron's. It returns an empty text when the two
 * give nothing to show, and Init then clears the label.
 */
#include "screens/bag/RateRow.h"

#include <cmath>

#include "core/Letters.h"
#include "engine/widgets/Paint.h"
#include "gamedata/language/LanguageTools.h"
#include "match/buffs/PassiveManager.h"

namespace {

// "4% - 7%"; an ability that is either on or off has a single value.
std::string GainOf(const AbilityData& ability, const ItemBag::ItemBagData& iron) {
    const std::string& enhance = ability.Formula()["enhance"].Text;
    if (enhance == "active") return PassiveManager::GetPercentValueIncrease(ability, 1);
    const std::vector<double>& range = iron.Formula()["range"].Range();
    if (enhance != "volume" || range.size() < 2) return {};
    // A range of 1 to 3 gives the increase for 1, a dash, and the increase for 3.
    return PassiveManager::GetPercentValueIncrease(ability, range[0]) + " - " + PassiveManager::GetPercentValueIncrease(ability, range[1]);
}

}  // namespace

void RateRow::Init(const AbilityData& ability, double percent, const ItemBag::ItemBagData* iron) {
    icon->texture = ability.AbilityIcon();
    header->text = ability.Name();
    content->text = ability.Description();
    // Rounds to one decimal: 12.34 becomes 123.4, then 123, and is shown as 12.3.
    chance->text = LanguageTools::LoadName("chance") + ' ' + core::NumberText(std::round(percent * 10) / 10) + '%';
    chance->color = engine::Load<engine::Paint>(percent > 0 ? "ink" : "bad")->face;
    const std::string gain = iron && percent > 0 ? GainOf(ability, *iron) : "";
    increase->text = gain.empty() ? "" : LanguageTools::LoadName("increase") + ' ' + gain;
}
