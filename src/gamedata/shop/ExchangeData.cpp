/*
 * Decides whether the player can trade materials for a reward, and carries out the trade.
 * ExchangeRound multiplies the costs and the reward of a row by the number of rounds, and
 * IsCanExchange combines the tests of season, level, requirement and stock. Exchange runs these
 * tests again itself and adds the daily limit before it takes the materials and gives the reward.
 */
#include "gamedata/shop/ExchangeData.h"

#include <algorithm>
#include <limits>

#include "foundation/settings/GameSetting.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/progress/Occasion.h"

namespace Shop {
namespace {

using GameReward::RewardData;
using PurchaseType = SignedInPlayer::PurchaseType;

// Things that can be owned only once stay at one; amounts are capped, so that they can't overflow.
RewardData Times(RewardData reward, std::int32_t rounds) {
    // The product is formed in 64 bits: 1,500,000,000 times 2 is 3,000,000,000, too much for 32
    // bits, and becomes 2,147,483,647.
    if (!reward.isOnce())
        reward.Amount =
            std::int32_t(std::min<std::int64_t>(std::int64_t(reward.Amount) * rounds, std::numeric_limits<std::int32_t>::max()));
    return reward;
}

}  // namespace

bool ExchangeData::PushData(const GameData& row) {
    initData(row, "ExchangeID");
    if (!isEnable) return false;
    ReadColumns(row);
    row.GetValue("isEvent", IsEvent);
    return true;
}

ExchangeData::Path ExchangeData::CategoryPath() const {
    const std::size_t first = Category.find('/');
    // "a/b/c" gives tab "a" and category "c", as the middle is dropped; "c" alone gives an empty
    // tab and category "c".
    return first == Category.npos ? Path{"", Category} : Path{Category.substr(0, first), Category.substr(Category.rfind('/') + 1)};
}

RewardData::List ExchangeData::ExchangeRound::Materials() const {
    RewardData::List materials;
    for (const RewardData& one : m_data.Materials()) materials.push_back(Times(one, Round));
    return materials;
}
RewardData ExchangeData::ExchangeRound::Reward() const { return m_data.Reward() ? Times(*m_data.Reward(), Round) : RewardData(); }

// Compares the IDs shown to the player's side of the code, so a material that is a resource is
// found by its currency key.
bool ExchangeData::isRequiredMaterial(std::string_view itemId) const {
    return std::ranges::any_of(Materials(), [&](const RewardData& one) { return one.Information().ID() == itemId; });
}
std::int32_t ExchangeData::PurchasedCountOfDay() const { return SignedInPlayer::Get().PurchaseCount(PurchaseType::ExchangeItem, ID); }

// The setting puts every offer on show regardless of its season; End() still reports the real end.
bool ExchangeData::IsOffered() const { return GameSetting::setting().isIgnoreTimeExchange || Occasion::IsOn(During); }
std::optional<Service::DateTime> ExchangeData::End() const { return Occasion::EndOf(During); }
bool ExchangeData::IsLevelReached() const { return SignedInPlayer::Get().Level() >= UnlockLevel; }
bool ExchangeData::IsRequirementMet() const {
    const RewardData* request = Request();
    // The request is a condition only if it is known and of the same type as the reward; otherwise
    // it counts as met. A costume request thus holds back a costume, but not an item.
    if (!request || !Reward() || !request->isKnown() || request->Type != Reward()->Type) return true;
    const std::string id = request->Information().ID();
    if (request->CostumeData) return SignedInPlayer::Get().HasCostume(id);
    // A request that is neither a costume nor a durable passes.
    return !request->DurableData || SignedInPlayer::Get().HasDurable(id);
}

bool ExchangeData::IsCanExchange(std::int32_t rounds) const {
    // Reward() is tested for null before it is followed, and rounds below 1 are refused before
    // anything is multiplied.
    if (rounds < 1 || !Reward() || !Reward()->isOfUse() || !IsOffered() || !IsLevelReached() || !IsRequirementMet()) return false;
    if (rounds > 1 && Reward()->isOnce()) return false;
    return RewardData::IsEnough(GetExchangeRound(rounds).Materials());
}

bool ExchangeData::Exchange(std::int32_t rounds) const {
    // MayBuy comes last, so the daily limit is looked at only for an exchange that passes all the
    // other tests.
    if (!IsCanExchange(rounds) || !SignedInPlayer::Get().MayBuy(PurchaseType::ExchangeItem, ID, rounds, LimitPerDay)) return false;
    RewardData::DesRewardsToLocal(GetExchangeRound(rounds).Materials());
    return RewardData::AddRewardsToLocal(GetExchangeRound(rounds).Reward(), GameReward::GetMethod::Exchange).has_value();
}

ExchangeData* ExchangeData::GetExchangeDataByRequest(std::string_view itemId) {
    // The season and level aren't tested here, so the offer found may not be open to the player.
    for (ExchangeData* exchange : ExchangeDatas.All())
        if (exchange->isRequiredMaterial(itemId)) return exchange;
    return nullptr;
}

}  // namespace Shop
