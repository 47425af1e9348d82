// Numbers that tune the game, in groups. The table ConfigData fills them while the tables load; what it does not name
// keeps the value written here. They do not change afterwards.
//
//     if (level >= GameConfigData::player.max_lv) ...
#pragma once
#include <array>
#include <functional>
#include <optional>

#include "core/Above.h"
#include "foundation/formula/Formula.h"
#include "gamedata/GameDataTable.h"
#include "gamedata/delivery/AppVersion.h"
#include "gamedata/reward/RawReward.h"

namespace GameConfigData {

using AppVersion = ::AppVersion;

struct Player {
    std::int32_t timedif_resetperday = 0;  // hours after midnight at which a new day of the game begins
    std::int32_t max_lv = 50, max_characterlv = 10, max_mmr = 4000;
    std::int32_t max_stamina_perDay = 7;   // blessings of each character
    std::int32_t min_energy = 6, max_energy = 12;
    FIELDS(timedif_resetperday, max_lv, max_characterlv, max_mmr, max_stamina_perDay, min_energy, max_energy);
};
struct DiviceLimitQuality {  // megabytes from which a device draws at the normal level
    double cpu_mamory_minimum = 2048, gpu_mamory_minimum = 1024;
    FIELDS(cpu_mamory_minimum, gpu_mamory_minimum);
};
struct FirstTime {
    std::vector<RawReward> rewards;  // for a new account
    FIELDS(rewards);
};
struct Timimg {  // seconds
    float time_refreshupdate_waitingroom = 1, timeout_arena_loading = 30;
    float timeout_add_percent_another_turnplaying = 0.1f;  // how much longer others wait for the end of a turn than its owner
    float timeout_partyfinding = 60;
    FIELDS(time_refreshupdate_waitingroom, timeout_arena_loading, timeout_add_percent_another_turnplaying, timeout_partyfinding);
};
struct BotJoin {
    std::string permission;
    double firsttime_add = 0, time_addbot_min = 0, time_addbot_max = 0, percent_spawn_bot_inroom = 0;
    FIELDS(permission, firsttime_add, time_addbot_min, time_addbot_max, percent_spawn_bot_inroom);
};
struct BotLogic {  // in per cent; pairs are for ordinary and for perfect choices
    using Pair = std::vector<double>;
    double player_lv_to_hard = 5;
    std::vector<double> dump{100, 0, 0}, normal{0, 60, 40}, hard{0, 20, 80};  // random, normal and perfect choices
    Pair angry_random_atk_start{20, 0}, angry_random_atk_percount{3, 0}, hackweapon{25, 45};
    double random_oldstay = 80;
    Pair nearflag{35, 40}, ignore_flag_border{50, 100}, cutout_oldstay{70, 100}, canstay_border{60, 70};
    FIELDS(player_lv_to_hard, dump, normal, hard, angry_random_atk_start, angry_random_atk_percount, hackweapon, random_oldstay, nearflag,
           ignore_flag_border, cutout_oldstay, canstay_border);
};
struct EndgameReward {
    static constexpr double lessened = 0.3f;  // 0.3 rounded to a float, so that 100 coins become 30
    double blessing_downrate_exp = lessened, blessing_downrate_characterexp = lessened, blessing_downrate_coin = lessened;
    std::int32_t blessing_downramount_gift = 1, blessing_downramount_gem = 3, giftcoin_playend = 3, giftcoin_win = 2, giftcoin_flag = 1;
    double reward_percent_coin = 0.012, exp_player_cal_rampage = 1000, exp_player_cal_gift = 0.1, exp_character_cal_rampage = 500,
           exp_character_cal_gift = 0.1;
    double rank_winpoint = 0.02, rank_losepoint = -0.01, rank_losepoint_minimum = 0.25, rank_min_win = 2, rank_min_lose = -1,
           bppoint_cal_gift = 1;
    double max_coin = 1000, max_exp = 1000, max_characterexp = 500, max_rank = 100, max_giftcoin = 8;
    FIELDS(blessing_downrate_exp, blessing_downrate_characterexp, blessing_downrate_coin, blessing_downramount_gift,
           blessing_downramount_gem, giftcoin_playend, giftcoin_win, giftcoin_flag, reward_percent_coin, exp_player_cal_rampage,
           exp_player_cal_gift, exp_character_cal_rampage, exp_character_cal_gift, rank_winpoint, rank_losepoint, rank_losepoint_minimum,
           rank_min_win, rank_min_lose, bppoint_cal_gift, max_coin, max_exp, max_characterexp, max_rank, max_giftcoin);
};
struct Recycle {  // pieces for a costume: start, plus a number for each star
    double common_start = 5, common_plus = 2, uncommon_start = 20, uncommon_plus = 3, rare_start = 60, rare_plus = 5;
    double character_already_jigsaw = 100, character_already_expertise = 50;  // given instead of a hero that the player already owns
    FIELDS(common_start, common_plus, uncommon_start, uncommon_plus, rare_start, rare_plus, character_already_jigsaw,
           character_already_expertise);
};
struct Gacha {
    double commonBase = 20, uncommonBase = 10, rareBase = 5, epicBase = 1;
    std::vector<std::int32_t> rateVolume{40, 30, 15, 11, 4};  // by tier, the lowest first
    FIELDS(commonBase, uncommonBase, rareBase, epicBase, rateVolume);
};
struct CostumeAbilityRate {
    std::int32_t CommounRate = 10, UncommounRate = 25, RareRate = 45, AccessorieRate = 30, EnhanceIronRequest = 1,
                 EnhanceCoinCostRequest = 2000;
};
struct CharacterUpgrade {
    std::vector<double> cost{0, 100, 200, 450, 800, 1200, 2200, 3800, 6000, 8000, 10000};  // coins, by the level that is reached
    FIELDS(cost);
};
struct WinStreak {  // bonuses by the length of the streak
    std::vector<double> RankPoint, MissionBonus, BattlePass, RampageCoin;
    FIELDS(RankPoint, MissionBonus, BattlePass, RampageCoin);
};
struct MissionConfig {
    std::int32_t max_missionpertimes = 5;
    float max_challengemissionpertimes = 2, challengeRate = 0.3f;
    std::int32_t durationpertimes = 3600;
    FIELDS(max_missionpertimes, max_challengemissionpertimes, challengeRate, durationpertimes);
};
struct MissionBonus {
    std::int32_t max_missionrate = 0, max_bonuspoint = 0, mission_bonuspoint = 0;
    std::vector<RawReward> rewards;
    FIELDS(max_missionrate, max_bonuspoint, mission_bonuspoint, rewards);
};

inline std::optional<AppVersion> appversion;  // none: no configuration allows this build
inline Player player;
inline DiviceLimitQuality diviceLimitQuality;
inline FirstTime firstTime;
inline Timimg timimg;
inline BotJoin botJoin;
inline BotLogic botLogic;
inline EndgameReward endgameReward;
inline Recycle recycle;
inline Gacha gacha;
inline const CostumeAbilityRate costumeAbilityRate;
inline CharacterUpgrade characterUpgrade;
inline WinStreak winStreak;
inline MissionConfig missionConfig;
inline MissionBonus missionBonus;

// The table's reader. Throws std::runtime_error, with the key, for a cell that cannot be read.
void InitDataTable(const GameDataTable&);

inline core::Above<void(std::vector<Service::Formula>)> readNews;  // set by the screen that shows them

}  // namespace GameConfigData
