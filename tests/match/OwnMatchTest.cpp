// A player's record goes into a match, and the results of the match come back into it.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/shop/ItemBagData.h"
#include "match/counted/MatchEvent.h"
#include "match/counted/MatchOutcome.h"
#include "match/counted/RampageManager.h"
#include "match/event/EventService.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/player/OwnLoadout.h"
#include "player/UserModel.h"
#include "player/api/BucketGame.h"
#include "player/tools/AllTools.h"
#include "player/views/Inventory.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Stat.h"

namespace {

// Follows a player's record into a match and the match's results back out of it. The fixture makes
// a fresh local user, and Ticket() turns whatever the record holds at that moment into the data
// that a match starts from, so a test has to change the record before it asks for a ticket. On the
// way back, MatchOutcome::Book() sums up what the match has counted so far, and
// Bucket::Game::OnGameOver() writes such a result into the record. The destructor clears the user
// while the MatchBench still stands, since members go only after its body has run.
struct OwnMatch : testing::Test {
    OwnMatch() {
        me = User::UserData::Make(std::make_shared<User::UserProperty>(User::UserProperty::Fresh("fox")), true);
        me->m_userproperty->Profile.DisplayName = "Mochi";
    }
    ~OwnMatch() override { User::UserData::Clear(); }

    // Reads Owner::User while the tests edit the record through me, so it counts on both being the
    // same user.
    static std::shared_ptr<PlayingCompact::PreparingData> Ticket() {
        return PlayingCompact::Init(*Owner::User, "mode_ffa", JoinType::offline, RoomPermission::Private, "",
                                    LaunchMode::LaunchType::PRACTICE);
    }

    MatchBench match;
    std::shared_ptr<User::UserData> me;
};

TEST_F(OwnMatch, TheHeroBringsTheChosenCostumeAndAbilities) {
    // This has to be asked before any hero is added, because from the first AddNewCharacter on
    // there is a hero of the player's own to bring.
    EXPECT_EQ(Ticket()->ucharacter.CharacterID, Character::CharacterData::GetDefaultCharacter()->ID)
        << "a player without a hero borrows one";

    const Character::CharacterData& cat = *Character::CharacterData::GetCharacterData("cha_2");
    OwnerTools& tools = *me->Tools;
    const auto hero = tools.Character->AddNewCharacter(cat);
    // A second hero makes the choice a real one: cha_2 has to come because SetDefaultCharacter
    // picked it, not because it is the only hero or the one added last.
    tools.Character->AddNewCharacter(*Character::CharacterData::GetDefaultCharacter());
    hero.SetDefaultCharacter();
    std::vector<const AbilityData*> passives;
    for (const AbilityData* ability : AbilityData::AbilityDatas.All())
        if (ability->AbilityType == AbilityType::Passive) passives.push_back(ability);
    // Stops the test before it indexes the passives below, in case the ability table holds too few
    // of them.
    ASSERT_GE(passives.size(), 3u);
    tools.Character->AddNewAbilities(hero, passives[0]->ID);
    // The hero's third ability is learned and then put to use. The first two are expected in the
    // match without any call for them here.
    tools.Character->AddNewAbilities(hero, cat.AbilityDatas()[2]->ID);
    tools.Character->AddAbilityUsing(hero, cat.AbilityDatas()[2]->ID);
    // Far above what is let through: the costume asks for 2.5 of passives[1], and the match is
    // expected to get 1.
    tools.Costume->Upgrade(hero.UserCostume(), *passives[1], 2.5);
    const auto accessory = Costume::CostumeData::GetCostumes(Costume::CostumeType::Accessorie, true).front();
    tools.Costume->EquipAccessorie(hero, tools.Costume->AddCostume(*accessory));
    // The accessory must be owned by now, since Find looks up the player's copy by its ID. Its 0.5
    // is added to the level of passives[0] that was learned above.
    tools.Costume->Upgrade(tools.Costume->Find(accessory->ID), *passives[0], 0.5);

    const auto ticket = Ticket();
    // No match is opened here; seating the ticket is enough to fill PlayingData::player.
    PlayingModel::PlayerOffline(1, *ticket);
    const Playing::RawData& brought = PlayingData::player->playingInfo().playingCompact.Stored();
    EXPECT_EQ(brought.CharacterID, "cha_2");
    EXPECT_EQ(brought.NickName, "Mochi");
    EXPECT_EQ(brought.CostumeID, cat.DefaultCostume()->ID);
    EXPECT_THAT(brought.AccessorieIDs, testing::ElementsAre(accessory->ID));
    // ElementsAre checks the order as well as the contents, so the learned ability must come after
    // the first two.
    EXPECT_THAT(brought.AbilityIDs(),
                testing::ElementsAre(cat.AbilityDatas()[0]->ID, cat.AbilityDatas()[1]->ID, cat.AbilityDatas()[2]->ID));
    // 1 from learning plus 0.5 from the accessory makes 1.5. Both halves are exact in binary, so
    // comparing for equality works.
    EXPECT_EQ(brought.Passive[passives[0]->ID].Number(), 1.5) << "learned, and sewn in";
    EXPECT_EQ(brought.Passive[passives[1]->ID].Number(), 1) << "no costume gives more";

    EXPECT_EQ(PlayingCompact::Choose(*Character::CharacterData::GetCharacterData("cha_5")).CharacterID, "cha_5")
        << "somebody else's hero may be tried";
}

TEST_F(OwnMatch, ItsRewardsAreInTheRecordOnceItIsOver) {
    me->Tools->Character->AddNewCharacter(*Character::CharacterData::GetDefaultCharacter());
    match.Open(Ticket(), 4);
    ASSERT_TRUE(match.PlayToEnd());
    const auto brought = MatchOutcome::Book();
    ASSERT_TRUE(brought);
    // Either outcome will do: the test doesn't arrange who wins, it only wants the result to agree
    // with the bench.
    EXPECT_EQ(brought->Match.isWin(), match.winner == PlayingData::player->userTeam());
    EXPECT_EQ(brought->Match.Feat(RampageType::PlayEnd), 1);
    EXPECT_EQ(brought->Match.kills, std::int32_t(MatchEvent::Get("kill")));
    EXPECT_GT(GameReward::RewardData::GetTotalResource(brought->Resources, GameResource::ResourceType::Exp), 0);
    // The ID is what tells one match from another when the result is entered into the record, so
    // it must not be empty.
    EXPECT_FALSE(brought->Match.matchID.empty());

    // There is no game server here: these are its calls on the record.
    Bucket::Game::OnGameOver(brought->Match);
    // The same result arrives twice, and the second must change nothing: one play, one line of
    // history, and the experience of one reward instead of two.
    Bucket::Game::OnGameOver(brought->Match);
    const auto& record = me->m_userproperty->GameData;
    EXPECT_EQ(me->Stat->PlayCount(), 1);
    EXPECT_EQ(record.Record.MatchHistory.size(), 1u);
    // A fresh record starts without experience, so its total equals what this one match brought.
    EXPECT_EQ(record.Progression.Exp, GameReward::RewardData::GetTotalResource(brought->Resources, GameResource::ResourceType::Exp));
    EXPECT_EQ(me->Inventory->Characters.front().UseCount(), 1);
    // The memo's path is made of the hero, the mode and what is counted, here one play of cha_0 in
    // mode_ffa.
    EXPECT_EQ(me->Tools->Memo->GetMemoValue("arena/cha_0/mode_ffa/play"), 1);
}

TEST_F(OwnMatch, ItIsRememberedWhenEnoughFlagsAreTaken) {
    match.Open(Ticket(), 4);
    match.FirstTurn();
    const std::int32_t wanted = PlayingSetting::maxWinnerPoint();
    // Books a result after each flag, although the match is still going on. PerfectWin has to stay
    // 0 until the last flag and then become 1; with a goal of 3 it would read 0, 0, 1.
    for (std::int32_t taken = 1; taken <= wanted; ++taken) {
        Service::Formula flag;
        flag.AddFormula(EventService::CreateEvent::UpdateFlagPoint(*PlayingData::player));
        PlayerEventManager::OnUpdate(&*PlayingData::player, flag);
        MatchResult result = MatchOutcome::Book()->Match;
        // Each result needs an ID of its own, as a repeated one is entered only once.
        result.matchID = std::to_string(taken);
        Bucket::Game::OnGameOver(result);
        EXPECT_EQ(me->Stat->PerfectWin(), taken == wanted);
    }
}

TEST_F(OwnMatch, OnlyBeatingPeopleEarnsGems) {
    match.Open(Ticket(), 3);
    match.FirstTurn();
    PlayingRoom::Info::launchtype.Set("COMPETE");
    PlayingData &player = *PlayingData::player, &person = *PlayingData::players[1], &bot = *PlayingData::players[2];
    // Only isBot is named in the update. It turns this seat into a person, while players[2] stays
    // a bot for comparison.
    person.playingInfo().Update({.isBot = false});
    // Books anew at each call, so it reports the gems for everything counted up to then.
    const auto gems = [] {
        return GameReward::RewardData::GetTotalResource(MatchOutcome::Book()->Match.resources, GameResource::ResourceType::Gem);
    };
    // Kills and hits are reported straight to the RampageManager, so nobody has to be hurt for
    // them to count.
    RampageManager::SaveRampage(RampageType::Kill, player, player.block(), &bot);
    EXPECT_EQ(MatchEvent::Get("killonlyplayer"), 0);
    RampageManager::SaveRampage(RampageType::Kill, player, player.block(), &person);
    RampageManager::SaveRampage(RampageType::Hit_1, player, player.block(), &person);
    // The single gem is for killing the person; neither the bot's death nor the hit adds to it.
    EXPECT_EQ(gems(), 1) << "hits bring none in this kind of match";
    EXPECT_EQ(MatchEvent::Get("killonlyplayer"), 1);
    EXPECT_EQ(MatchEvent::Get("hitonlyplayer"), 1);
}

TEST_F(OwnMatch, FlagsAndTheVictoryCountForBotsToo) {
    match.Open(Ticket(), 2);
    match.FirstTurn();
    PlayingData& bot = *PlayingData::players[1];
    for (std::int32_t taken = 0; taken < PlayingSetting::maxWinnerPoint(); ++taken) {
        Service::Formula flag;
        flag.AddFormula(EventService::CreateEvent::UpdateFlagPoint(bot));
        PlayerEventManager::OnUpdate(&bot, flag);
    }
    // The flags are all taken by now, but the match has to run on before its winner can be read.
    match.bench.Run(10);
    EXPECT_EQ(match.winner, bot.userTeam());
    EXPECT_EQ(RampageManager::GetUserRampageType(bot, RampageType::Flag).Count, PlayingSetting::maxWinnerPoint());
    EXPECT_EQ(RampageManager::GetUserRampageType(bot, RampageType::Win).Count, 1);
}

TEST_F(OwnMatch, HurtingYourselfEarnsNoPoints) {
    match.Open(Ticket(), 4);
    match.FirstTurn();
    PlayingData& player = *PlayingData::player;
    // Attacker and target are the same player. The loop reads Hp right after each callback, so it
    // ends only because every blow takes effect at once.
    while (player.stateData->Hp.RemainPoint() > 0) {
        Service::Formula blow;
        blow.AddFormula(EventService::CreateEvent::Hit(&player, player, *ActionData::GetActionData("act_0")));
        EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, blow, -1);
    }
    match.bench.Run(3);
    // Without a death the zeros below would prove nothing, as they are also what a player who did
    // nothing has.
    ASSERT_TRUE(player.localdata.isDead);
    EXPECT_EQ(player.stateData->RampagePoint.Int(), 0);
    EXPECT_EQ(player.KillCount(), 0);
    EXPECT_EQ(player.stateData->MakeHitCount.Int(), 0);
}

}  // namespace
