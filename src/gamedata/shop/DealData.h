// Special offers of the shop, a row each: one thing at a price, for a limited time, a limited number of times per player.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/reward/RewardCell.h"

namespace Shop {

struct DealData : GameDataTools {
    std::int32_t NewPrice = 0;
    GameResource::ResourceType Currency{};
    Service::DateTime ExpireDate;  // 1970: never
    std::int32_t LimitCount = 0;   // in total, not per day; below 1: no limit

    const std::string& DealID() const { return ID; }
    const GameReward::RewardData* Reward() const { return m_Reward.One(); }
    engine::Texture* Icon() const;
    std::int32_t PurchasedCountOfDay() const;  // counts all days
    bool IsOver() const;                       // it has expired

    static inline Records<DealData> DealDatas{"DealID"};
    static void InitDataTable(const GameDataTable& table) { DealDatas.Load(table); }
    static bool IsHave() { return std::ranges::any_of(DealDatas.All(), [](const auto* deal) { return !deal->IsOver(); }); }
    static DealData* GetDealData(std::string_view id) { return DealDatas.Find(id); }

    COLUMNS(NewPrice, Currency, LimitCount, m_Reward);
    bool PushData(const GameData&);

private:
    RewardCell m_Reward;
};

}  // namespace Shop
