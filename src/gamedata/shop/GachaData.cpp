/*
 * Reads the boxes, chests, sachets and recipes from their table and answers questions about them.
 * PushData reads the plain columns first, then the options that depend on the kind of box, then
 * the list of chances, which is scaled to 100 per cent. Nothing is drawn here: the entries of
 * ChanceDatas only describe what an opening can give.
 */
#include "gamedata/shop/GachaData.h"

#include "gamedata/SignedInPlayer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/shop/ItemBagData.h"

namespace Gacha {
namespace {

using GameReward::RewardType;

// The options of a chest come from the row's formula. Without a specificID the chest is
// represented by the item with the row's own ID.
std::optional<GachaData::ChestData> ReadChest(const Service::Formula& formula, const std::string& id) {
    const std::string& specificID = formula["specificID"].Text;
    return GachaData::ChestData{
        .chestType = formula["chest"].Enum(ChestType::none),
        .duration = formula["duration"].ValueInt(),
        .lvunlock = formula["lvunlock"].ValueInt(),
        .stackable = formula["stackable"].ValueInt(),
        .available = formula["available"].Status,
        .isFestival = formula["isFestival"].Status,
        .notenoughkey = formula["notenoughkey"].Text,
        .requestkey = formula["requestkey"].Text,
        .icon = formula["icon"].Text,
        .specificID = specificID.empty() ? id : specificID,
    };
}

}  // namespace

GachaData::ChanceData::ChanceData(const Service::Formula& entry) {
    const auto cell = [&](std::string_view name) { return entry.GetFormulaAnyCase(name); };
    kind = cell("kind")->Enum(Kind::specific);
    // A missing rewardType leaves the member at its zero value; the ItemBag default is passed only
    // when the cell exists.
    if (const auto type = cell("rewardType"); type->isHave) rewardType = type->Enum(RewardType::ItemBag);
    resourceType = cell("resourceType")->Enum(GameResource::ResourceType::Coin);
    // Read after resourceType, so a currency code replaces it when both are given.
    if (const auto code = cell("currency"); code->isHave)
        resourceType = GameResource::GetResourceCurrency(GameResource::GetVirtualCurrency(code->Text));
    itemType = cell("itemType")->Enum(ItemBag::ItemBagType::None);
    rarity = cell("rarity")->Enum(Costume::Rarity::none);
    costumeType = cell("costumeType")->Enum(Costume::CostumeType::none);
    specificID = cell("specificID")->Text;
    rate = cell("rate")->Range();
    values = cell("values")->Range();
    value = cell("value")->ValueInt();
    chance = cell("chance")->Value;
    isOnetime = cell("isOnetime")->Status;
    isJackpot = cell("isJackpot")->Status;
}

bool GachaData::PushData(const GameData& row) {
    initData(row, "GachaID");
    if (!isEnable) return false;
    ReadColumns(row);
    // GachaType has just been set by ReadColumns, so these two lines must stay below it.
    if (GachaType == Gacha::GachaType::Chest) option.ChestData = ReadChest(Formula(), ID);
    if (GachaType == Gacha::GachaType::Recipe) option.RecipeData = {Formula()["recipeType"].Enum(RecipeType::none)};
    ReadChances(row.GetValue("Rewards"));
    return true;
}

void GachaData::ReadChances(const std::string& json) {
    if (json.empty()) return;
    double sum = 0;
    // The raw chances are added up while the entries are stored, since the scale is known only
    // after the last one.
    for (const Service::Formula& entry : Service::Formula::JsonToFormulas(json)) sum += ChanceDatas.emplace_back(entry).chance;
    // Weights of 1, 1 and 2 add up to 4, so each is multiplied by 25 and they become 25, 25 and 50
    // per cent. With a sum of 0 they stay as they are, which avoids a division by zero.
    if (sum > 0)
        for (ChanceData& one : ChanceDatas) one.chance *= 100 / sum;
}

// A box and its item in the bag share one ID.
ItemBag::ItemBagData* GachaData::ItemBagData() const { return ItemBag::ItemBagData::GetItemBagData(ID); }
std::int32_t GachaData::OpenedCountOfDay() const {
    return SignedInPlayer::Get().PurchaseCount(SignedInPlayer::PurchaseType::GachaOpening, ID);
}
engine::Texture* GachaData::GachaIcon() const { return LoadAssetsCenter::LoadItemBagImage(ItemBag::ItemBagType::Gacha, ID); }

std::string GachaData::notEnoughKey() const {
    const Service::Formula formula = Formula();
    // A box without a text of its own uses the common one.
    return formula["notenoughkey"].isHave ? formula["notenoughkey"].Text : "notenough_gacha";
}

// The first entry that could have given the reward decides.
bool GachaData::isRewardOfTheJackpot(const GameReward::RewardData& reward) const {
    for (const ChanceData& one : ChanceDatas) {
        if (one.rewardType != reward.Type) continue;
        if (reward.Type == RewardType::ItemBag && reward.ItemBagData && one.specificID == reward.ItemBagData->ID) return one.isJackpot;
        // Amounts aren't compared: of two entries with the same resource, the first answers for
        // both.
        if (reward.Type == RewardType::Resource && one.resourceType == reward.ResourceType) return one.isJackpot;
    }
    return false;
}

GachaData* GachaData::GetGachaDataByRequest(std::string_view itemId) {
    // Boxes are tried in the order of the table, and the price's ID is compared, which for a
    // resource is its currency key.
    for (GachaData* gacha : GachaDatas.All())
        if (gacha->Request().Information().ID() == itemId) return gacha;
    return nullptr;
}

}  // namespace Gacha
