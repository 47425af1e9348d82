// What enhancing a costume with an iron can yield: the chances that the enhancement page shows, and the draw itself.
#pragma once
#include <vector>

struct AbilityData;
namespace ItemBag {
struct ItemBagData;
}

namespace Costume {

struct CostumeData;

struct Random {
    struct Rate {
        AbilityData* ability;
        double weight;
    };
    struct UpgradeCostumeData {
        AbilityData* ability = nullptr;
        double volume = 0;  // how much of it the costume gains
    };

    static std::vector<Rate> GetRandomRate(const CostumeData&, const ItemBag::ItemBagData* iron);  // no iron: all 0
    static UpgradeCostumeData GetRandomCostumeAbilityByIron(const CostumeData&, const ItemBag::ItemBagData& iron);
};

}  // namespace Costume
