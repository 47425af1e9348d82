/*
 * Plays an account through a plan of days without any real match, to show how fast rewards,
 * purchases and ranks add up. Run makes a fresh user and moves the wall clock on day by day. On
 * each day present it collects the login bonus, feeds invented match results to the game's own
 * Bucket calls, claims what it can after every match and spends in the evening. Look copies the
 * account's totals at intervals, and three functions turn those snapshots into text. The account
 * and the clock are global, so a trial changes both for the whole process.
 */
#include "trial/SeasonTrial.h"

#include <algorithm>
#include <cstdio>

#include "engine/Random.h"
#include "engine/Time.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/AbilityUnlockData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/DailyLoginData.h"
#include "player/analytics/AnalyticsTools.h"
#include "player/api/BucketGame.h"
#include "player/api/BucketProgression.h"
#include "player/api/BucketShop.h"
#include "player/tools/AllTools.h"
#include "player/views/Inventory.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Record.h"
#include "player/views/Resource.h"
#include "player/views/Stat.h"

namespace {

using GameReward::RewardData;

// Run calls Begin, which makes the user, before it first comes here.
User::UserData& Me() { return *Owner::User; }
OwnerTools& Tools() { return *Owner::Tools(); }
// A share of 1 is used for what must happen, which counts on RandomUnit staying below 1.
bool Chance(double share) { return engine::RandomUnit() < share; }

// Starts from a fresh user named "trial", claims the first reward and dates the profile by the
// server clock.
void Begin() {
    User::UserData::Make(std::make_shared<User::UserProperty>(User::UserProperty::Fresh("trial")), true);
    Bucket::UserProgression::ClaimFirstTimeReward();
    Me().m_userproperty->Profile.CreateAt = Service::Time::TimeServer::master.UnixTime();
}

// What the menu does when a player opens the game.
void Come() {
    Bucket::UserProgression::DailyReset();
    // Login days go round in sevens: the 1st and the 8th login both give day 1, the 7th gives day
    // 7.
    if (const DailyLoginData* day = DailyLoginData::GetDailyLoginData((Me().Record->DailyLogin().Value() - 1) % 7 + 1))
        if (const RewardData* reward = day->Reward(Me().Record->DailyLogin().Value() / 7))
            Bucket::UserProgression::ClaimDailyBonus(*reward);
}

// No progress is tested here: each mission is put forward, and the claim call decides.
void ClaimMissions() {
    const std::int32_t places = GameConfigData::missionConfig.max_missionpertimes;
    Tools().Mission->GenerateMissions(places, false);
    // Walks a copy, because claiming may change the list.
    for (const auto& mission : std::vector(Tools().Mission->MissionDatas())) Bucket::UserProgression::CliamMission(mission);
    const auto& missions = Tools().Mission->MissionDatas();
    // all_of is true for an empty list, so without the first test an empty board would count as
    // completed and raise the rate.
    if (!missions.empty() && std::ranges::all_of(missions, [](const auto& mission) { return mission.IsClaimed(); })) {
        Tools().Mission->AddMissionRate();
        Tools().Mission->GenerateMissions(places, true);
    }
    // Repeats until a claim is refused, since several bonuses may be due at once.
    while (Bucket::UserProgression::ClaimBonusMission()) {}
}

// Tries every reward there is and lets each claim call refuse what is not due, so it can run after
// each match without knowing what changed.
void ClaimAll() {
    // A copy again; the inner loop takes several steps of one achievement if they have been
    // reached together.
    for (const auto& achievement : std::vector(Me().Progression->Achievements))
        while (Bucket::UserProgression::CliamAchievement(achievement)) {}
    for (const PlayerProgressData* level : PlayerProgressData::Rows.All()) {
        Bucket::UserProgression::CliamLevelUpReward(level);
        Bucket::UserProgression::CliamLevelUpMissionReward(level);
    }
    if (const auto* pass = BattlePassSeasonInfo::GetAvalibleBattlePassInfo())
        for (const BattlePassData* level : pass->BP_FreemiumDatas()) Bucket::UserProgression::ClaimBattlePass(*pass, *level);
    if (const auto season = Tools().SeasonRank->GetAvalibleUserSeasonRank())
        for (const RankData& rank : RankData::GetRanks()) Bucket::UserProgression::CliamRankUpReward(season, rank);
    // Separate from the rank rewards above: this one is left over from a season that has ended.
    if (const auto* over = Tools().SeasonRank->GetRemainingRewardSeasonRankData()) Bucket::UserProgression::CliamSeasonRankReward(*over);
}

void OpenBoxes() {
    // Only boxes paid for with an item are opened, so no coins or gems go here. Each kind is
    // opened until a call returns no rewards.
    for (const Gacha::GachaData* box : Gacha::GachaData::GachaDatas.All())
        while (box->Request().Type == GameReward::RewardType::ItemBag && !Bucket::UserItemBag::OpenGacha({.gachaData = box}).empty()) {}
}

// Buys a random affordable hero for coins, or else a costume for coins or gems.
void BuySomethingNew() {
    // A coin price decides alone: at 500 coins or 50 gems, a player with 400 coins cannot pay,
    // however many gems there are. Gems count only where the coin price is zero, and something
    // with neither price is never bought.
    const auto canPay = [](std::int32_t coins, std::int32_t gems) {
        return coins > 0 ? Me().Resource->Coin() >= coins : gems > 0 && Me().Resource->Gem() >= gems;
    };
    // Holds purchases not yet made, so that every candidate can be gathered and just one carried
    // out.
    std::vector<std::function<bool()>> wishes;
    for (const Character::CharacterData* hero : Tools().Character->CharacterDatasNotHave())
        if (hero->AvalibleOnShop() && hero->PriceCoin > 0 && canPay(hero->PriceCoin, 0))
            wishes.push_back([hero] {
                return !Bucket::UserCharacter::BuyUserCharacter(*hero, {GameResource::ResourceType::Coin, hero->PriceCoin}).empty();
            });
    // Must be read before the costume loop, which adds to the same list; tested inside the loop,
    // it would turn false after the first costume and shut out the rest.
    const bool isNoHero = wishes.empty();
    for (const Costume::CostumeData* costume : Costume::CostumeData::NotDefaultCostume())
        if (isNoHero && costume->AvalibleOnShop() && !costume->isHave() && canPay(costume->PriceCoin, costume->PriceGem) &&
            Tools().Character->IsHaveUserCharacter(costume->CharacterID))
            wishes.push_back([costume] { return Bucket::UserCostume::BuyUserCostume(*costume); });
    // Three wishes give an index of 0, 1 or 2, as the upper bound is left out.
    if (!wishes.empty()) wishes[std::size_t(engine::RandomWhole(0, std::int32_t(wishes.size())))]();
}

// First what is free, then abilities for the current hero, then something new, and sometimes a box.
void Spend() {
    for (const auto& offer : Tools().UserPurchase->GetDiscountDailyOffer())
        if (offer.Discount.Amount == 0) Bucket::UserShopping::BuyOffer(*offer.ItemData);
    const auto hero = Me().PlayerEntity->CharacterDefault();
    const auto tree = hero.CharacterData()->AbilityDatas();
    // The first two abilities of the tree are passed over.
    for (std::size_t i = 2; i < tree.size(); ++i) {
        // Row i gives the terms for ability i, and a tree longer than the table goes on with the
        // last row: with 10 rows, ability 12 uses row 9. The table needs at least one row.
        const AbilityUnlockData* place =
            AbilityUnlockData::AbilityUnlockDatas.All()[std::min(i, AbilityUnlockData::AbilityUnlockDatas.All().size() - 1)];
        // Only the level is tested here; a purchase that fails for another reason is ignored and
        // tried again the next evening.
        if (hero.Level() >= place->LvUnlock) Bucket::UserCharacter::UnlockNewAbilities(hero, *tree[i], place->GetRequest(tree[i]));
    }
    BuySomethingNew();
    // Bought on about one evening in ten, and before OpenBoxes, so that it can be opened the same
    // evening.
    if (const auto* box = ItemBag::ItemBagData::ItemBagDatas.Find("box_toy"); box && Chance(0.1)) Bucket::UserShopping::BuyItem(*box, 1);
    OpenBoxes();
    // Exchanges come last and repeat until refused, so what they bring in waits for the next
    // evening.
    for (const Shop::ExchangeData* exchange : Shop::ExchangeData::ExchangeDatas.All())
        if (exchange->Reward() && exchange->Reward()->Type == GameReward::RewardType::Resource)
            while (Bucket::UserShopping::ExchangeItem(*exchange, 1)) {}
}

// The figures are totals up to this day, not gains since the last look.
SeasonTrial::Week Look(std::int32_t day, std::int32_t matches) {
    const auto& me = Me();
    SeasonTrial::Week week{.day = day,
                           .matches = matches,
                           .wins = std::int32_t(me.Stat->WinCount()),
                           .level = SignedInPlayer::Get().Level(),
                           .coins = me.Resource->Coin(),
                           .gems = me.Resource->Gem(),
                           .leaves = me.Resource->LeafPoint(),
                           .jigsaws = me.Resource->Jigsaw(),
                           .heroes = std::int32_t(me.Inventory->Characters.size()),
                           .costumes = std::int32_t(Tools().Costume->GetCostumeNotDefault().size()),
                           .rankPoints = std::int32_t(me.Stat->RankExp()),
                           .missions = std::int32_t(Tools().Memo->GetMemoValue(MemoKey::Metagame::Progression::complete_mission)),
                           .loginDays = me.Record->DailyLogin().Value()};
    // Stays empty between seasons, which Seasons relies on.
    if (const auto* season = SeasonRankData::GetAvalibleSeasonRankData()) week.season = season->ID;
    // Adds one for each costume of epic rarity or above.
    for (const auto& costume : Tools().Costume->GetCostumeNotDefault())
        week.epics += costume.CostumeData() && costume.CostumeData()->Rarity >= Costume::Rarity::Epic;
    // Adds up the counts, so five keys of one kind are five items.
    for (const auto& item : me.Inventory->ItemBags) week.items += item.Count();
    // The hero level is that of the best hero, while abilities are summed over all heroes.
    for (const auto& hero : me.Inventory->Characters) {
        week.heroLevel = std::max(week.heroLevel, hero.Level());
        week.abilities += std::int32_t(hero.Abilities().size());
    }
    if (const auto* pass = BattlePassSeasonInfo::GetAvalibleBattlePassInfo())
        if (const auto own = Tools().BattlePass->FindUserBattlePass(pass->BattlePassMemberID())) week.passLevel = own.BPLevel();
    return week;
}

}  // namespace

// Rolls dice for the result of a match with the current hero.
MatchResult SeasonTrial::MakeMatch(double winRate) {
    MatchResult match{.matchID = "trial-" + std::to_string(engine::RandomWhole(0, 1'000'000'000)),
                      .modeID = "mode_ffa",
                      .launchMode = LaunchMode::Find(LaunchMode::LaunchType::COMPETE),
                      .playerCount = 4};
    const auto hero = Me().PlayerEntity->CharacterDefault();
    match.characterID = hero.CharacterID();
    match.isBlessing = hero.Stamina().isHave();
    match.feats[RampageType::PlayEnd] = 1;
    // Makes up to "most" independent tries, so the average is share times most: a winner's 8 tries
    // at 0.54 give 4.32 hits, a loser's at 0.35 give 2.8. A feat that never comes up still gets an
    // entry, with a count of zero.
    const auto happens = [&](RampageType feat, double share, std::int32_t most = 1) {
        for (std::int32_t i = 0; i < most; ++i) match.feats[feat] += Chance(share);
    };
    // Exactly one of the two is entered, and it has to come first because isWin sets the shares
    // below.
    happens(Chance(winRate) ? RampageType::Win : RampageType::Lose, 1);
    // Frequencies measured with try-matches.
    happens(RampageType::Hit_1, match.isWin() ? 0.54 : 0.35, 8);
    happens(RampageType::Kill, match.isWin() ? 0.34 : 0.12, 3);
    happens(RampageType::Flag, match.isWin() ? 0.62 : 0.22, 2);
    happens(RampageType::Trap, 0.15, 2);
    happens(RampageType::Airdrop, 0.3, 2);
    happens(RampageType::Recycle, 0.4, 4);
    happens(RampageType::DestoryEnvironment, 0.8, 4);
    happens(RampageType::FirstBlood, 0.4);
    happens(RampageType::PerfectSurvivor, 0.08);
    // Taken from the dice above, so the two figures agree; it lies between 0 and 3.
    match.kills = match.Feat(RampageType::Kill);

    // Set before the memos below are saved. The place is held by value, so the function stays
    // usable after this match is gone.
    UtilsMemo::presentMatch = [place = UtilsMemo::Place{match.characterID, match.modeID}] { return place; };
    AnalyticsTools::SaveMemoArena("arena/@character/action/useaction/", "act_5", engine::RandomWhole(2, 6));
    for (const auto& [feat, count] : match.feats) {
        match.rampagePoints += RampageData::GetRampageData(feat).Point * count;
        // Skips the zero entries that failed tries leave behind.
        if (count) AnalyticsTools::SaveMemoArena("arena/@character/rampage/", core::NameOf(feat), count);
    }
    return match;
}

// Returns the snapshots in order of days, the last day always among them.
std::vector<SeasonTrial::Week> SeasonTrial::Run(const Plan& plan) {
    Begin();
    std::vector<Week> weeks;
    std::int32_t matches = 0;
    // With 30 days and an absence from 10 until 17, 23 remain. Bounds that are equal or reversed
    // mean no absence.
    const std::int32_t daysThere = plan.days - std::max(0, plan.awayUntil - plan.awayFrom);
    const std::int64_t begin = engine::WallClock();
    for (std::int32_t day = 0, there = 0; day < plan.days; ++day) {
        // A day is 86,400,000 milliseconds. Counting from the fixed beginning keeps the steps
        // exact, and the clock moves before Come, so the daily reset sees the new day.
        engine::SetWallClock(begin + day * std::int64_t(86'400'000));
        // The first day away is awayFrom, and awayUntil is already a day back.
        if (day < plan.awayFrom || day >= plan.awayUntil) {
            Come();
            // Spreads the matches evenly by whole-number division. With 50 matches over 23 days
            // the running total is 2, 4, 6, 8, 10, 13 and so on, reaching exactly 50 on the last
            // day there. The max avoids division by zero.
            for (const std::int32_t until = ++there * plan.matches / std::max(daysThere, 1); matches < until; ++matches) {
                const MatchResult match = MakeMatch(plan.winRate);
                Bucket::Game::OnStartGame(match.characterID, match.isBlessing, {}, {});
                Bucket::Game::OnGameOver(match);
                // Claims follow every match, so new missions are in place before the next one.
                ClaimMissions();
                ClaimAll();
            }
            Spend();
            // Called without a test, so the plan has to hold a callable function.
            plan.evening();
        }
        // With lookEvery at 7 this reports days 7, 14 and so on, days away included, and the last
        // day once even if both conditions hold. lookEvery must not be zero.
        if (day % plan.lookEvery == plan.lookEvery - 1 || day + 1 == plan.days) weeks.push_back(Look(day + 1, matches));
    }
    return weeks;
}

std::string SeasonTrial::ToText(const std::vector<Week>& weeks) {
    // The headings are spaced by hand to fit the widths in the format below; change both together.
    std::string text =
        "day  matches wins  level hero  coins   gems leaves pieces  heroes costumes items abilities   rank  pass  missions logins\n";
    for (const Week& w : weeks) {
        char line[200];
        // snprintf cuts a line that is too long for the buffer instead of writing past it.
        std::snprintf(line, sizeof line, "%3d  %7d %4d  %5d %4d  %5d  %5d %6d %6d  %6d %8d %5d %9d  %5d  %4d  %8d %6d\n", w.day, w.matches,
                      w.wins, w.level, w.heroLevel, w.coins, w.gems, w.leaves, w.jigsaws, w.heroes, w.costumes, w.items, w.abilities,
                      w.rankPoints, w.passLevel, w.missions, w.loginDays);
        text += line;
    }
    return text;
}

// Counts entries as days, so it needs snapshots taken daily, with lookEvery at 1.
std::string SeasonTrial::Seasons(const std::vector<Week>& days) {
    std::string text;
    // Groups neighbours with the same season: A, A, A, none, B gives three lines, of 3, 1 and 1
    // days. The inner loop takes at least the first entry, so the outer one always moves on.
    for (std::size_t first = 0, next; first < days.size(); first = next) {
        std::int32_t rank = 0, pass = 0;
        for (next = first; next < days.size() && days[next].season == days[first].season; ++next) {
            // The highest value in the season is kept, not the last.
            rank = std::max(rank, days[next].rankPoints);
            pass = std::max(pass, days[next].passLevel);
        }
        text += (days[first].season.empty() ? "no season" : days[first].season) + ": " + std::to_string(next - first) + " days, " +
                std::to_string(rank) + " rank points, pass level " + std::to_string(pass) + '\n';
    }
    return text;
}

std::string SeasonTrial::Milestones(const std::vector<Week>& days) {
    std::string text;
    // Finds the first snapshot that meets the condition, so the day is only as exact as the looks:
    // with weekly ones, day 14 means somewhere from 8 to 14.
    const auto tell = [&](const char* what, auto&& has) {
        const auto first = std::ranges::find_if(days, has);
        text += std::string(what) + (first == days.end() ? ": not yet\n" : ": day " + std::to_string(first->day) + '\n');
    };
    tell("second hero", [](const Week& w) { return w.heroes >= 2; });
    tell("tenth level", [](const Week& w) { return w.level >= 10; });
    tell("first epic costume", [](const Week& w) { return w.epics > 0; });
    // Measures gaps between days on which the total passes its highest value so far, beginning at
    // day 0.
    std::int32_t longest = 0, last = 0, had = 0;
    for (const Week& day : days)
        if (const std::int32_t has = day.heroes + day.costumes + day.abilities; has > had) {
            longest = std::max(longest, day.day - last);
            last = day.day;
            had = has;
        }
    // Counts the wait still running at the end: gains on days 3 and 10 of 30 give gaps of 3, 7 and
    // 20, so the answer is 20.
    longest = std::max(longest, days.empty() ? 0 : days.back().day - last);
    return text + "longest wait for a hero, a costume or an ability: " + std::to_string(longest) + " days\n";
}
