/*
 * Lists the abilities that an iron can add to a costume with their weights, then draws one and its
 * volume. The draw uses the same list that GetRandomRate gives to others, so a change to the
 * weights affects both.
 */
#include "gamedata/heroes/CostumeRandom.h"

#include <algorithm>
#include <cmath>

#include "engine/Random.h"
#include "foundation/tools/CakeRandom.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/shop/ItemBagData.h"

namespace Costume {

std::vector<Random::Rate> Random::GetRandomRate(const CostumeData& costume, const ItemBag::ItemBagData* iron) {
    auto candidates = AbilityData::GetAbilityDataCostumeOption();
    const auto passives = costume.PassiveDatas();
    candidates.insert(candidates.end(), passives.begin(), passives.end());

    // Whole-number division: 7 candidates get 14 each. The count includes abilities that appear
    // twice.
    const double share = iron && !candidates.empty() ? double(100 / candidates.size()) : 0;
    const double special = iron ? iron->Formula()["specialchance"].Value : 0;
    std::vector<Rate> rates;
    // An ability may be both a costume option and a passive of this costume; it is listed once.
    // Passives that are not options have their share scaled by the iron: 0.5 * 14 = 7.
    for (AbilityData* ability : candidates)
        if (std::ranges::find(rates, ability, &Rate::ability) == rates.end())
            rates.push_back({ability, ability->isCostumeOption ? share : special * share});
    return rates;
}

Random::UpgradeCostumeData Random::GetRandomCostumeAbilityByIron(const CostumeData& costume, const ItemBag::ItemBagData& iron) {
    const std::vector<Rate> rates = GetRandomRate(costume, &iron);
    if (rates.empty()) return {};
    std::vector<double> weights;
    for (const Rate& rate : rates) weights.push_back(rate.weight);
    AbilityData* ability = rates[CakeRandom::ChooseRandomIndex(weights)].ability;

    const std::string& enhance = ability->Formula()["enhance"].Text;
    const std::vector<double>& range = iron.Formula()["range"].Range();
    // An "active" ability gains exactly 1. A "volume" one draws from the iron's range, rounded to
    // hundredths, so 0.456 becomes 0.46; without two bounds it stays 0.
    double volume = enhance == "active" ? 1 : 0;
    if (enhance == "volume" && range.size() > 1) volume = engine::RandomReal(float(range[0]), float(range[1]));
    return {ability, std::nearbyint(volume * 100) / 100};
}

}  // namespace Costume
