// The seasons of ranked play, a row each: their dates, and the rewards of each rank, at the end and when it is first reached.
//
//     if (const SeasonRankData* season = SeasonRankData::GetAvalibleSeasonRankData()) ...
//
// The player's results are kept in the player's record (player/tools/UtilsSeasonRank.h).
#pragma once
#include <array>

#include "gamedata/GameDataTools.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/progress/RankData.h"

struct SeasonRankData : GameDataTools {
    using RewardList = GameReward::RewardData::List;

    class SeasonRankReward {  // a list for each rank
    public:
        SeasonRankReward() = default;
        explicit SeasonRankReward(std::string json, std::string prize = {}) : json(std::move(json)), prize(std::move(prize)) {}
        const RewardList* Get(RankData::Ranks) const;  // none for an invalid rank

    private:
        std::string json, prize;
        mutable std::optional<std::array<RewardList, 6>> lists;  // parsed at the first use
    };

    std::int32_t SeasonNumber = 0;
    Service::DateTime DatetimeStart, DatetimeEnd;  // both at 00:00: the end is the first day without it
    std::string m_Highlight, Prize;  // the item that exists only in this season; the costume that masters get at its end
    std::vector<std::string> m_SeasonalExchange;
    SeasonRankReward Rewards, FirsttimeRewards;

    const std::string& SeasonRankID() const { return ID; }
    bool isInEventTime() const;  // by the server's clock
    Costume::CostumeData* Highlight() const { return Costume::CostumeData::GetCostumeData(m_Highlight); }
    Costume::CostumeData::List SeasonalExchange() const { return Costume::CostumeData::GetCostumeDatas(m_SeasonalExchange); }
    engine::Texture* Banner() const;
    engine::Texture* HighlightItemIcon() const;

    static inline Records<SeasonRankData> SeasonRankDatas{"SeasonID"};
    static void InitDataTable(const GameDataTable& table) { SeasonRankDatas.Load(table); }
    static SeasonRankData* GetSeasonRankData(std::string_view id) { return SeasonRankDatas.Find(id); }
    // The current season; none while ranked play is still locked for the player, unless that is ignored.
    static SeasonRankData* GetAvalibleSeasonRankData(bool isIgnoreUnlockFeature = false);
    static bool isHaveAvailableSeasonRank() { return GetAvalibleSeasonRankData(); }
    static GameReward::RewardData::List GetRewardFirsttimeRankUp(const RankData*, const SeasonRankData*);

    COLUMNS(m_Highlight, Prize);
    bool PushData(const GameData&);
};
