/*
 * Signs in an invented owner and fills the record, mostly through the player's own tools. The
 * constructor starts from a fresh record and then runs its steps in a fixed order: heroes and
 * items come first because the matches are played with heroes from the inventory, and missions and
 * rewards come last. Amounts follow from table rows and loop counters and not from chance, while
 * dates are counted from the server clock at the time of the call.
 */
#include "player/SamplePlayer.h"

#include <algorithm>

#include "foundation/settings/PlayerConfigs.h"
#include "foundation/time/Time.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/progress/TutorialLesson.h"
#include "player/tools/AllTools.h"
#include "player/views/Inventory.h"
#include "player/views/Stat.h"

namespace {

// In seconds, the unit of Unix time.
constexpr std::int64_t hour = 3600, day = 24 * hour;

std::int64_t Now() { return Service::Time::TimeServer::master.UnixTime(); }

std::shared_ptr<User::UserProperty> Newcomer() {
    User::UserProperty record = User::UserProperty::Fresh("sample");
    record.Enable = true;
    record.Profile.Username = record.Profile.DisplayName = "Nimble";
    record.Profile.CreateAt = Now() - 40 * day;
    return std::make_shared<User::UserProperty>(std::move(record));
}

// The first `count` entries.
template <class List> List First(List all, std::size_t count) {
    all.resize(std::min(all.size(), count));
    return all;
}

}  // namespace

// Passing true makes this player Owner::User at once, before the steps below run.
SamplePlayer::SamplePlayer() : user(User::UserData::Make(Newcomer(), true)) {
    PlayerConfigs::Specific::signedInUser = [] { return std::string("sample"); };
    const auto& levels = PlayerProgressData::Rows.All();
    // With 50 rows, 50 * 2 / 5 picks index 20, and 150 is added to that row's Exp. The index stays
    // below the size for any table that isn't empty.
    if (!levels.empty()) user->Tools->Progression->SetUserExp(levels[levels.size() * 2 / 5]->Exp + 150);
    GiveThings();
    PlayMatches();
    GiveFriends();
    GiveMails();
    Progress();
}
SamplePlayer::~SamplePlayer() {
    // Someone else may have become the owner in the meantime; that player stays signed in.
    if (user->isOwner()) User::UserData::Clear();
}

void SamplePlayer::GiveThings() {
    using enum GameResource::ResourceType;
    const OwnerTools& tools = *user->Tools;
    tools.Resources->UpdateResource(Coin, 12450);
    tools.Resources->UpdateResource(Gem, 380);
    tools.Resources->UpdateResource(LeafPoint, 64);
    tools.Resources->UpdateResource(Jigsaw, 27);

    for (const Character::CharacterData* hero : First(tools.Character->CharacterDatasNotHave(), 6)) {
        const auto own = tools.Character->AddNewCharacter(*hero);
        if (!own) continue;
        // The number of heroes now owned, which has to be at least 1 for the division below. Later
        // heroes get less: rank 1 gives 2400 Exp, rank 2 gives 1200, rank 5 gives 480.
        const std::int32_t rank = std::int32_t(user->Inventory->Characters.size());
        own.SetExp(2400 / rank);
        const auto tree = hero->AbilityDatas();
        // Skips the first two entries of the tree. Rank 1 adds indexes 2 to 5, rank 4 only index
        // 2, and from rank 5 on nothing. The comparison is signed because 7 - rank turns negative
        // from rank 8 on.
        for (std::size_t i = 2; i < tree.size() && std::int32_t(i) < 7 - rank; ++i) tools.Character->AddNewAbilities(own, tree[i]->ID);
        for (const auto type : {Costume::CostumeType::Skin, Costume::CostumeType::Accessorie})
            for (const Costume::CostumeData* row : First(Costume::CostumeData::GetCostumes_byCharacterID(hero->ID, type, true), 4))
                if (!tools.Costume->isHave(row->ID)) tools.Costume->AddCostume(*row);
    }
    // The default hero puts on the first accessory found, and the break leaves it at one.
    if (const auto hero = tools.Character->CharacterDefault())
        for (const auto& costume : tools.Costume->FindByCharacter(*hero.CharacterData()))
            if (costume.CostumeData()->CostumeType == Costume::CostumeType::Accessorie) {
                tools.Costume->EquipAccessorie(hero, costume);
                break;
            }

    std::int32_t count = 0;
    // The counts run 1, 2, 3, 4, 5 and then start again at 1, so neighbouring items show different
    // amounts.
    for (const ItemBag::ItemBagData* item : ItemBag::ItemBagData::ItemBagDatas.All())
        tools.ItemBag->AddItemBag(*item, count++ % 5 + 1, GameReward::GetMethod::Unknown);
    for (const DurableData* durable : DurableData::DurableDatas.All()) tools.Durable->AddDurable(*durable);
}

// Needs heroes in the inventory and does nothing without them or without modes. The twelve history
// entries and the totals further down are set independently: the 86 matches played aren't counted
// from the history.
void SamplePlayer::PlayMatches() {
    const auto& modes = PlayModeData::PlayModeDatas.All();
    const auto& heroes = user->Inventory->Characters;
    if (modes.empty() || heroes.empty()) return;
    using Key = User::Inspector::Stat::Key;
    auto& history = user->m_userproperty->GameData.Record.MatchHistory;
    for (std::int32_t i = 0; i < 12; ++i) {
        // Takes turns among at most the first three modes and all heroes. With three modes and
        // five heroes, match 7 uses mode 1 and hero 2.
        const std::string &mode = modes[std::size_t(i) % std::min<std::size_t>(modes.size(), 3)]->ID,
                          &hero = heroes[std::size_t(i) % heroes.size()].CharacterID();
        const bool isWin = i % 3 == 0;
        // Goes back in time: match 0 was ten minutes ago, match 11 was 55 hours and ten minutes
        // ago. Rampage falls with it from 4200 to 1670.
        history.push_back({.DateTime = Now() - i * 5 * hour - 600,
                           .Mode = mode,
                           .Win = isWin,
                           .PlayerCount = 4,
                           .CharacterID = hero,
                           .KillCount = i % 4,
                           .FlagCount = isWin ? 2 : i % 2,
                           .Rampage = 4200 - i * 230,
                           .Mvp = i % 2 ? "mvp_hawkeye" : "mvp_hunter"});
        user->Tools->Memo->AddArenaMemo(MemoKey::Arena::mode_play, {}, 1, hero, mode);
        // The bool passes as 1 for a won match and 0 for a lost one; matches 0, 3, 6 and 9 are
        // won.
        user->Tools->Memo->AddArenaMemo(MemoKey::Arena::mode_win, {}, isWin, hero, mode);
        user->Tools->Memo->AddArenaMemo(MemoKey::Arena::rampage_total, {}, 4200 - i * 230, hero, mode);
    }
    UtilsStat& stat = *user->Tools->Stat;
    stat.UpdateStat(Key::PlayCount, 86);
    stat.UpdateStat(Key::WinCount, 31);
    stat.UpdateStat(Key::KillCount, 74);
    stat.UpdateStat(Key::PerfectWin, 9);
    stat.UpdateStat(Key::BestRampage, 9650);
    std::int32_t won = 23;
    // Halves before each use, so the four titles get 11, 5, 2 and 1.
    for (const char* title : {"mvp_hunter", "mvp_hawkeye", "mvp_activist", "mvp_noob"}) user->Tools->Mvp->AddMvp(title, won /= 2);
    stat.UpdateStat(Key::WinStreak, 2);
    stat.UpdateStat(Key::WinStreakMaximum, 6);
    // Lands 20 points above the third rank's RankPoint, and is left out when the table has fewer
    // than three ranks.
    if (const auto& ranks = RankData::GetRanks(); ranks.size() > 2) stat.UpdateStat(Key::RankExp, ranks[2].RankPoint + 20);
}

void SamplePlayer::GiveFriends() {
    std::int32_t number = 0;
    for (const char* name : {"Mika", "ฟ้าใส", "도토리", "小河", "Captain Buttercup", "Jo"}) {
        // Everything follows from the number: friend 3 is offline, has 6600 Exp and a Rank of 450,
        // and was last updated 21 hours ago.
        User::Model::Profile profile{.Online = number % 2 == 0,
                                     .Username = "friend" + std::to_string(number),
                                     .PlayerID = "sample-friend-" + std::to_string(number),
                                     .DisplayName = name,
                                     .Exp = 300 + number * 2100,
                                     .Rank = number * 150,
                                     .LastUpdate = Now() - number * 7 * hour,
                                     .CreateAt = Now() - 90 * day};
        // Copied before the profile is moved away below, as its PlayerID can't be relied on
        // afterwards.
        const std::string id = profile.PlayerID;
        user->Tools->Friend->add(id, {.ID = id, .Profile = std::make_shared<User::Inspector::Profile>(std::move(profile))});
        ++number;
    }
    user->Tools->BlackList->AddBlackList("sample-rude", "Grump");
}

// The three mails cover different cases: one expires in six days, one within the hour, and one has
// neither an expiry nor a reward.
void SamplePlayer::GiveMails() {
    User::Model::List<User::Model::MailBox> mails;
    mails.Add({.InstantID = "sample-1",
               .Header = "Thank you for playing!",
               .Message = "A little something for your next adventure. See you on the island.",
               .From = "TheZarnik",
               .Expire = Now() + 6 * day,
               .Reward = {R"({"Type":"Resource","ID":"gem","Value":50})"}});
    mails.Add({.InstantID = "sample-2",
               .Header = "Last chance",
               .Message = "This box will be gone soon.",
               .From = "TheZarnik",
               .Expire = Now() + hour,
               .Reward = {R"({"Type":"ItemBag","ID":"box_toy","Value":2})"}});
    mails.Add({.InstantID = "sample-3",
               .Header = "The islands were swept",
               .Message = "The servers rest for ten minutes on Sunday morning. Matches that run then are played to their end.",
               .From = "TheZarnik"});
    user->Tools->Mail->Init(std::move(mails));
}

// Some goals are reached, some were claimed, most are under way.
void SamplePlayer::Progress() {
    const OwnerTools& tools = *user->Tools;
    for (const core::Enumerator& lesson : core::Enumerators<TutorialLesson>()) tools.Record->EndTutorial(std::string(lesson.name));
    using Row = Mission::MissionData;
    std::vector<const Row*> board;
    // Puts up to five missions on the board: two daily, two general and one challenge, fewer where
    // the table has fewer.
    for (const auto type : {Row::ChallengeType::daily, Row::ChallengeType::general, Row::ChallengeType::challenge})
        for (const Row* row : First(Row::GetMissionByChallengeType(type), type == Row::ChallengeType::challenge ? 1 : 2))
            board.push_back(row);
    tools.Mission->FixMissions(board, tools.Character->CharacterDefault() ? tools.Character->CharacterDefault().CharacterID() : "");
    tools.Mission->AddBonusPoint(GameConfigData::missionBonus.max_bonuspoint / 2);
    const auto missions = tools.Mission->MissionDatas();
    // Moves the starting point back instead of raising what was done. For a goal of 10, StartValue
    // drops by 10 in the first two missions and by 5 in the third. The first is then claimed, so
    // this has to come before ClaimMission().
    for (std::size_t i = 0; i < std::min<std::size_t>(missions.size(), 3); ++i)
        missions[i].Raw().StartValue -= missions[i].requestData().Value / (i < 2 ? 1 : 2);
    if (!missions.empty()) tools.Mission->ClaimMission(missions[0]);

    tools.DailyLogin->NewDayLogin(Service::Time::TimeServer::master.Time());
    tools.DailyLogin->AddDayLogin(3);
    tools.Progression->ClaimLevelReward(2);
    tools.Progression->ClaimLevelReward(3);
    tools.SeasonRank->UpdateSeasonRank();
    // Without a current pass this part is skipped. With 30 levels the points are those of index
    // 10, and they are set before the first level's reward is claimed.
    if (const auto* pass = BattlePassSeasonInfo::GetAvalibleBattlePassInfo()) {
        const auto levels = pass->BP_FreemiumDatas();
        if (!levels.empty()) tools.BattlePass->SetBattlePassPoint(*pass, levels[levels.size() / 3]->BPPoint);
        if (!levels.empty()) tools.BattlePass->ClaimReward(*pass, *levels.front());
    }
}
