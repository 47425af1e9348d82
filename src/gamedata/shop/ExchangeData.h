// Offers to exchange materials for something better, a row each. Several rounds can be exchanged at once. Some offers exist
// only during a season or a festival.
//
//     if (exchange->IsCanExchange(3)) exchange->Exchange(3);
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/reward/RewardCell.h"

namespace Shop {

struct ExchangeData : GameDataTools {
    using RewardData = GameReward::RewardData;

    struct ExchangeRound {  // several rounds at once
        const ExchangeData& m_data;
        std::int32_t Round;
        RewardData::List Materials() const;
        RewardData Reward() const;
    };

    std::int32_t LimitPerDay = 0;  // rounds; 0: no limit
    std::int32_t UnlockLevel = 0;  // of the player
    std::string Category;          // its place on the page: "tab/category"
    std::string During;            // the season or festival; none: always
    bool IsEvent = false;

    struct Path {
        std::string tab, category;
    };
    Path CategoryPath() const;  // without a tab it is listed only on the tab of all offers

    const std::string& ExchangeID() const { return ID; }
    const RewardData* Request() const { return m_Request.One(); }  // a costume or durable that the player must own
    const RewardData* Reward() const { return m_Reward.One(); }
    const RewardData::List& Materials() const { return m_Materials.All(); }
    ExchangeRound GetExchangeRound(std::int32_t rounds) const { return {*this, rounds}; }
    bool isRequiredMaterial(std::string_view itemId) const;
    std::int32_t PurchasedCountOfDay() const;  // rounds

    bool IsOffered() const;
    std::optional<Service::DateTime> End() const;  // none for permanent offers
    bool IsLevelReached() const;
    bool IsRequirementMet() const;
    // Whether it is on offer, unlocked and affordable, and the player can receive the reward: things that can be owned only once are
    // refused if owned already, or for several rounds. Only Exchange checks today's limit.
    bool IsCanExchange(std::int32_t rounds) const;
    bool Exchange(std::int32_t rounds) const;  // false: failed, nothing has changed

    static inline Records<ExchangeData> ExchangeDatas{"ExchangeID"};
    static void InitDataTable(const GameDataTable& table) { ExchangeDatas.Load(table); }
    static ExchangeData* GetExchangeData(std::string_view id) { return ExchangeDatas.Find(id); }
    static ExchangeData* GetExchangeDataByRequest(std::string_view itemId);  // the first that needs the item

    COLUMNS(LimitPerDay, UnlockLevel, Category, During, m_Request, m_Reward, m_Materials);
    bool PushData(const GameData&);

private:
    RewardCell m_Request, m_Reward, m_Materials;
};

}  // namespace Shop
