// News of the game, from its configuration: a picture that links into the game or to the web. Some bring a gift, which comes by mail.
//
//     for (const NewsData* each : NewsData::GetNewsAvailableOnNewsBoard()) ...
//
// What the player has read is remembered on this device, the gift in the player's record.
#pragma once
#include <optional>
#include <vector>

#include "engine/Math.h"
#include "gamedata/reward/GameReward.h"

namespace Service {
class Formula;
}

struct NewsText {  // as the configuration has it, besides `dir` and `reward`
    std::string newsID;  // the key of its header, too
    std::string header, imageURL, imageRatio, pathDir, define;
    std::string during;  // the season or festival that it is about; none: always shown
    bool isSuperNews = false, isLoadFromResources = false, isHideFromNewsPage = false;
    std::int64_t expire = 0;  // unix seconds; below 1 never
    FIELDS(newsID, header, imageURL, imageRatio, pathDir, define, during, isSuperNews, isLoadFromResources, isHideFromNewsPage, expire);
};

struct NewsData : NewsText {
    ENUM_IN_CLASS(DirectType, none, url, ui)
    ENUM_IN_CLASS(DirectUI, none, shop, shopExchange, shopCharacter, shopSkin, character)

    DirectType direct{};
    DirectUI directUI{};
    engine::Vec2 Ratio{4, 3};
    std::optional<GameReward::RewardData> rewardData;

    static inline std::vector<NewsData> NewsDatas;
    static void InitDataFromFomula(const std::vector<Service::Formula>&);  // an item that can't be read is left out

    using List = std::vector<const NewsData*>;
    static List GetNewsAvailable(), GetNewsAvailableOnNewsBoard(), GetNewsAvailableSuper();

    bool isAvailable() const;
    std::string Header() const;
    bool isRead() const;
    void Read() const;
    bool isCanClaimReward() const;
    void ClaimReward() const;

private:
    std::string Mark() const;  // under which it is remembered; a festival brings the same news anew each year
};
