/*
 * Works out what a finished match pays: resources, items, and progress in rank, pass and levels.
 * OnGameOverReward runs one Calculation per match, whose steps share a set of amounts and a
 * result. Amounts start from the feats, are raised by passives and the win streak, then capped,
 * and only at the end filtered by the launch mode and turned into rewards. Unless the match is
 * paid in full, isLimitReward and GetLimitReward cut the rewards before the levels are computed.
 * The player's record is only read here.
 */
#include "player/reward/EndgameReward.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/Random.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/SeasonRankData.h"
#include "gamedata/shop/ItemBagData.h"
#include "player/record/UserProperty.h"
#include "player/views/Inventory.h"
#include "player/views/Resource.h"
#include "player/views/Stat.h"

namespace GameReward::Endgame {

namespace {

using GameResource::ResourceType;
using LaunchModeData = LaunchMode::LaunchModeData;
using LevelData = ProgressSystem::LevelData;
constexpr const char *gift = "material_gift", *flagItem = "material_flag", *killItem = "material_kill";

const GameConfigData::EndgameReward& Config() { return GameConfigData::endgameReward; }
// Cuts toward zero: 2.9 gives 2 and -2.9 gives -2. The clamp keeps large values inside the range
// of int32, where the cast is defined.
std::int32_t Whole(double value) { return std::int32_t(std::clamp(std::trunc(value), -2e9, 2e9)); }

// The amounts, before they become rewards.
struct Amounts {
    // giftsOfFeats keeps the gifts as counted from feats, while gifts is raised and capped later.
    // rankBonus is already contained in rank, so the two must not be added up.
    std::int32_t rampage = 0, gifts = 0, giftsOfFeats = 0, flags = 0, coins = 0, exp = 0, heroExp = 0, rank = 0, rankBonus = 0, pass = 0;
};

// Borrows the player and the match by reference, so both must outlive it.
class Calculation {
public:
    Calculation(const User::UserData& player, const MatchResult& match)
        : player(player),
          match(match),
          launch(match.launchMode ? match.launchMode : LaunchMode::Find(LaunchMode::LaunchType::PRACTICE)),
          hero(player.Inventory->FindCharacter(match.characterID)) {
        result.Match = match;
        // The steps below still reach the passive through the match reference; only the copy
        // inside the result loses it.
        result.Match.passive = MatchResult().passive;  // valid only during the match, which the result outlives
        result.CharacterID = match.characterID;
        result.isCharacterExp = bool(hero);
        // A blessing counts only with a hero the player owns; with a rented one the rewards can
        // still be reduced.
        result.isBlessing = hero && match.isBlessing;
        // The state before the match. Rank room, rank-up and level progress are all measured from
        // these values.
        result.Previous = {player.Resource->Coin(), player.Resource->Gem(), player.m_userproperty->GameData.Progression.Exp,
                           hero ? hero.CharacterExp() : 0, std::int32_t(player.Stat->RankExp())};
    }

    // The order matters. Experience and materials depend on gifts before FindCoins applies the
    // gift passive, the streak bonus is a share of the rank points already found, and the caps
    // must see all bonuses.
    EndgameRewardData Run() {
        CountFeats();
        FindExperience();
        const RewardData::List materials = DrawMaterials();
        FindRankPoints();
        FindCoins();
        AddStreak();
        Cap();
        Give(materials);
        // A member isn't moved on return by itself. Afterwards the result is spent, so this runs
        // once per object.
        return std::move(result);
    }

private:
    std::int32_t Passive(PassiveAbility ability, std::int32_t value) const { return match.passive ? match.passive(ability, value) : value; }
    LaunchModeData::Reward Rules() const { return launch ? launch->reward : LaunchModeData::Reward(); }

    void CountFeats() {
        a.rampage = result.AllRampagePoints = Passive(PassiveAbility::RampageBonus, match.rampagePoints);
        a.flags = match.Feat(RampageType::Flag);
        // Each flag counts here as gifts, and again in FindRankPoints and as an item of its own.
        a.gifts = a.giftsOfFeats = match.Feat(RampageType::PlayEnd) * Config().giftcoin_playend +
                                   match.Feat(RampageType::Win) * Config().giftcoin_win + a.flags * Config().giftcoin_flag;
    }

    void FindExperience() {
        if (Rules().ExpCalType == LaunchModeData::Reward::CalType::FixedByPlayMode) {
            const PlayModeData* mode = PlayModeData::GetPlayModeData(match.modeID);
            // A win earns the mode's full experience, a defeat 15% per gift up to 70%. With 3
            // gifts and ExpPlayer 200, a defeat brings 90; from the fifth gift on the limit holds.
            const float share = match.isWin() ? 1 : std::min(float(a.gifts) * 0.15f, 0.7f);
            a.exp = mode ? Whole(share * float(mode->ExpPlayer)) : 0;
            a.heroExp = mode && hero ? Whole(share * float(mode->ExpCharacter)) : 0;
        } else {
            // Rampage divided by per is the base, and each gift adds the share perGift of it. With
            // 1000 rampage, per 10, perGift 0.5 and 2 gifts: 100 * 1 + 100 = 200. A per of 0 or
            // less switches the experience off instead of dividing by it.
            const auto byRampage = [&](double per, double perGift) {
                return per > 0 ? std::max(0, Whole(a.rampage / per * (perGift * a.gifts) + a.rampage / per)) : 0;
            };
            a.exp = byRampage(Config().exp_player_cal_rampage, Config().exp_player_cal_gift);
            a.heroExp = byRampage(Config().exp_character_cal_rampage, Config().exp_character_cal_gift);
        }
        a.exp = Whole(float(a.exp) * Rules().ExpGrantValue);
        a.heroExp = Whole(float(a.heroExp) * Rules().ExpGrantValue);
    }

    RewardData::List DrawMaterials() const {
        const LaunchModeData::Reward rules = Rules();
        const auto between = [](const std::vector<std::int32_t>& range) {
            return range.size() < 2 ? 0 : engine::RandomWhole(range[0], range[1]);
        };
        // The chance grows with the gifts: a rate of 10 and 3 gifts needs a draw below 30. Without
        // gifts nothing drops.
        if (!rules.isMaterial || engine::RandomWhole(0, 100) >= rules.MaterialDropRate * a.gifts) return {};
        const auto found = ItemBag::ItemBagData::Specific::GetMaterialsData({between(rules.MaterialsRate)});
        const std::int32_t count = between(rules.MaterialsCount);
        // AnyOf needs a list that isn't empty, and a range with fewer than two numbers gives a
        // count of 0.
        if (found.empty() || count < 1) return {};
        return {{*engine::AnyOf(found), count}};
    }

    // The higher the rank, the less a win brings and a defeat costs. Flags make up for a defeat.
    void FindRankPoints() {
        if (!match.isPublic) return;
        const std::int32_t points = result.Previous.RankExp, distance = RankData::MaxExp - points;
        if (match.isWin()) {
            // With rank_winpoint 0.125 and 800 points left to MaxExp, a win brings 100. Close to
            // MaxExp the share shrinks toward 0, and rank_min_win takes over.
            a.rank = std::max(Whole(Config().rank_winpoint * distance), Whole(Config().rank_min_win));
        } else {
            std::int32_t loss = Whole(Config().rank_losepoint * distance);
            // Near MaxExp the share is truncated to 0; this keeps a defeat from becoming free
            // there.
            if (loss == 0) loss = Whole(Config().rank_min_lose);
            loss = Passive(PassiveAbility::ProtectRank, loss);
            // Comes after the minimum and the passive, so neither can bring a loss back for
            // players with few points. With no loss there is no flag bonus either.
            if (Config().rank_losepoint_minimum * RankData::MaxExp > points) loss = 0;
            // Each flag gives back one whole loss. With a loss of -20, one flag makes it 0 and two
            // flags make it +20.
            a.rankBonus = std::abs(loss) * a.flags;
            a.rank = loss + a.rankBonus;
        }
    }

    void FindCoins() {
        a.coins = std::max(0, Whole(Config().reward_percent_coin * a.rampage));
        // Passives are asked only about amounts that aren't 0, so a bonus can't create a reward
        // out of nothing.
        if (a.coins) a.coins = Passive(PassiveAbility::CoinBonus, a.coins);
        if (a.exp) a.exp = Passive(PassiveAbility::ExpBonus, a.exp);
        if (a.gifts) a.gifts = Passive(PassiveAbility::GiftCoinBonus, a.gifts);
        // Uses the gifts of feats, so the gift passive just applied doesn't raise pass points.
        a.pass = Whole(Config().bppoint_cal_gift * a.giftsOfFeats);
    }

    void AddStreak() {
        const GameConfigData::WinStreak& table = GameConfigData::winStreak;
        // Counts this win on top of the stored streak, so the bonus starts with the third win in a
        // row.
        const std::size_t streak = std::size_t(player.Stat->WinStreak()) + 1;
        if (!match.isWin() || !launch || !launch->gameplay.isWinStreak || streak < 3 || table.RampageCoin.empty()) return;
        // The length of RampageCoin sets the last step. With 5 entries, a streak of 3 reads index
        // 2 and a streak of 9 stays at index 4. Shorter rows repeat their last entry.
        const std::size_t at = std::min(streak, table.RampageCoin.size()) - 1;
        const auto entry = [at](const std::vector<double>& row) { return row.empty() ? 0 : row[std::min(at, row.size() - 1)]; };
        // The gift bonus only fills the space below max_giftcoin: with a maximum of 50, 45 gifts
        // and a table value of 10, it is 5. It must be worked out before the gifts are raised
        // below.
        const EndgameRewardData::WinningStreakRewardData bonus{.RankExp = std::max(1, Whole(entry(table.RankPoint) * a.rank)),
                                                               .BattlePass = Whole(entry(table.BattlePass)),
                                                               .MissionBonus = Whole(entry(table.MissionBonus)),
                                                               .GiftCoin = std::clamp(Whole(Config().max_giftcoin) - a.gifts, 0,
                                                                                      Whole(entry(table.RampageCoin)))};
        a.gifts += bonus.GiftCoin;
        a.pass += bonus.BattlePass;
        a.rank += bonus.RankExp;
        result.WinningStreakReward = bonus;
    }

    void Cap() {
        a.coins = std::min(a.coins, Whole(Config().max_coin));
        a.gifts = std::min(a.gifts, Whole(Config().max_giftcoin));
        a.exp = std::min(a.exp, Whole(Config().max_exp));
        a.heroExp = std::min(a.heroExp, Whole(Config().max_characterexp));
        // Limits gains only; a negative rank change passes through unchanged.
        a.rank = std::min(a.rank, Whole(Config().max_rank));
        const std::int32_t room = std::max(0, GameConfigData::player.max_mmr - result.Previous.RankExp);
        // At 4990 points with a max_mmr of 5000, a gain of 25 becomes 10. The flag bonus is
        // dropped, since it may no longer fit into the shortened total.
        if (a.rank > room) {
            a.rank = room;
            a.rankBonus = 0;
        }
    }

    // The launch mode decides which of these are paid.
    void Give(const RewardData::List& materials) {
        const LaunchModeData::Reward rules = Rules();
        if (!rules.isExpPlayer) a.exp = 0;
        if (!rules.isExpCharacter) {
            a.heroExp = 0;
            result.isCharacterExp = false;
        }
        const auto addResource = [&](ResourceType type, std::int32_t amount) { if (amount) result.Resources.emplace_back(type, amount); };
        // The grant value is applied after the caps, so the payment can exceed them: at 2, a
        // capped 500 pays 1000.
        addResource(ResourceType::Coin, rules.isCoin ? Whole(rules.RewardGrantValue * float(a.coins)) : 0);
        addResource(ResourceType::Exp, a.exp);
        addResource(ResourceType::CharacterExp, a.heroExp);
        result.Resources.insert(result.Resources.end(), match.resources.begin(), match.resources.end());
        result.Resources = RewardData::MergeResourceBytype(result.Resources);

        const auto addItem = [&](const char* id, std::int32_t amount) {
            const auto* item = ItemBag::ItemBagData::ItemBagDatas.Find(id);
            // An item that isn't in the tables is left out without an error.
            if (item && amount > 0) result.ItemBag.emplace_back(*item, amount);
        };
        result.ItemBag = match.items;
        addItem(gift, rules.isGiftCoin ? Whole(rules.RewardGrantValue * float(a.gifts)) : 0);
        addItem(flagItem, rules.isFlagReward ? a.flags : 0);
        addItem(killItem, rules.isKillReward ? match.kills : 0);
        result.ItemBag.insert(result.ItemBag.end(), materials.begin(), materials.end());
        result.ItemBag = RewardData::MergeItembagRewards(result.ItemBag);
        // Comes after merging, because the limits work entry by entry, and before Progress, which
        // needs the reduced experience.
        if (!IsPaidInFull()) Reduce();
        Progress(rules);
    }

    bool IsPaidInFull() const {
        if (GameSetting::setting().isFixBlessing || result.isBlessing) return true;
        // Before blessings are unlocked, modes that use them pay in full, so new players aren't
        // cut for something they can't have yet.
        return launch && launch->gameplay.isBlassing && !FeatureUnlocking::isUnlockedBlessing();  // blessings are not unlocked yet
    }
    void Reduce() {
        for (RewardData::List* list : {&result.ItemBag, &result.Resources})
            for (RewardData& one : *list) one.Amount = GetLimitReward(one);
        // Level progress is computed from these two, so they are read back from the reduced list.
        a.exp = RewardData::GetTotalResource(result.Resources, ResourceType::Exp);
        a.heroExp = RewardData::GetTotalResource(result.Resources, ResourceType::CharacterExp);
        if (result.WinningStreakReward) result.WinningStreakReward->GiftCoin = 0;
    }

    void Progress(const LaunchModeData::Reward& rules) {
        auto& progress = result.ProgressReward;
        const bool isSeason = SeasonRankData::isHaveAvailableSeasonRank();
        // Needs both a running season and a launch mode that pays rank; otherwise even a loss is
        // dropped.
        progress.RankExp = isSeason && rules.isRank ? a.rank : 0;
        progress.RankExp_Bonus = isSeason && rules.isRank ? a.rankBonus : 0;
        progress.BattlePass = BattlePassSeasonInfo::isHaveAvailableBattlePass() && rules.isBattlePass ? a.pass : 0;
        // Points without a rank read as -1, so reaching a first rank counts as a rank-up.
        const auto rankAt = [](std::int32_t points) { return RankData::GetRank(points) ? RankData::GetRank(points)->RankPoint : -1; };
        progress.isRankUp = rankAt(result.Previous.RankExp + progress.RankExp) > rankAt(result.Previous.RankExp);
        if (auto& bonus = result.WinningStreakReward) {  // it is part of the totals, so it can't exceed them
            // With a streak bonus of 8 but only 5 points gained after the cap, 5 is shown.
            bonus->RankExp = std::clamp(progress.RankExp, 0, bonus->RankExp);
            bonus->BattlePass = std::clamp(progress.BattlePass, 0, bonus->BattlePass);
        }
        progress.LvPlayer = LevelData::UpdateExp(result.Previous.Exp, a.exp, ProgressSystem::ProgressType::player);
        progress.LvCharacter = LevelData::UpdateExp(result.Previous.CharacterExp, a.heroExp, ProgressSystem::ProgressType::character);
        const std::int32_t level = LevelData::GetLvData(result.Previous.Exp, ProgressSystem::ProgressType::player).Level;
        // Comes last, since it is handed the whole result. The level is the one before this match.
        if (a.exp > 0 && FeatureUnlocking::isSwapReward(level)) FeatureUnlocking::SwapEndgameReward(level, result);
    }

    const User::UserData& player;
    const MatchResult& match;
    // Still null when there is no PRACTICE mode either; Rules then falls back to default rules,
    // and the other uses check it first.
    const LaunchModeData* launch;
    const User::Inspector::UserCharacter hero;  // none: rented
    Amounts a;
    EndgameRewardData result;
};

}  // namespace

EndgameRewardData OnGameOverReward(const User::UserData& player, const MatchResult& match) { return Calculation(player, match).Run(); }

// Tells which rewards shrink without a blessing: the gift item, coins and both kinds of
// experience. Flags, kill items and materials keep their amount.
bool isLimitReward(const RewardData& reward) {
    if (reward.Type == RewardType::ItemBag) return reward.ItemBagData && reward.ItemBagData->ID == gift;
    return reward.Type == RewardType::Resource && (reward.ResourceType == ResourceType::Coin || reward.ResourceType == ResourceType::Exp ||
                                                   reward.ResourceType == ResourceType::CharacterExp);
}
// Gifts are limited to a fixed number, the resources to a share. With a gift limit of 5, 12 gifts
// become 5 and 3 stay 3; with a coin rate of 0.5, 75 coins become 37.
std::int32_t GetLimitReward(const RewardData& reward) {
    if (!isLimitReward(reward)) return reward.Amount;
    if (reward.Type == RewardType::ItemBag) return std::min(reward.Amount, Config().blessing_downramount_gift);
    const double share = reward.ResourceType == ResourceType::Coin ? Config().blessing_downrate_coin
                         : reward.ResourceType == ResourceType::Exp ? Config().blessing_downrate_exp
                                                                    : Config().blessing_downrate_characterexp;
    return Whole(share * reward.Amount);
}

}  // namespace GameReward::Endgame
