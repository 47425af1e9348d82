/*
 * Follows a match from the lobby to its end and writes the outcome into the player's record.
 * OnGameOver is the centre: it works out the rewards, lets TakeTurn decide whether this match may
 * still pay, then counts it, applies it and saves. Two memories guard against paying twice: the
 * last result held here, and the list of paid match IDs within the saved record. Vote counts are
 * cached per player and dropped when a match ends.
 */
#include "player/api/BucketGame.h"

#include <algorithm>

#include "engine/Log.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "player/analytics/AnalyticsTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketUserData.h"
#include "player/api/GameApiOperator.h"
#include "player/reward/EndgameReward.h"
#include "player/tools/MemoKey.h"
#include "player/tools/UtilMission.h"
#include "player/tools/UtilsBattlePass.h"
#include "player/tools/UtilsCharacter.h"
#include "player/tools/UtilsLocal.h"
#include "player/tools/UtilsMatchHistory.h"
#include "player/tools/UtilsMemo.h"
#include "player/tools/UtilsMvp.h"
#include "player/tools/UtilsSeasonRank.h"
#include "player/tools/UtilsStamina.h"
#include "player/tools/UtilsStat.h"

namespace Bucket {

namespace {

constexpr std::size_t rememberedMatches = 20;

// False if this match has already paid its rewards.
bool TakeTurn(const std::string& matchID) {
    // The list is part of the record, so it still stops a second payment when the result in memory
    // is gone, after a restart for example.
    auto& paid = Owner::User->m_userproperty->GameData.Record.PaidMatches;
    if (std::ranges::count(paid, matchID)) return false;
    paid.push_back(matchID);
    // The newest ID goes in at the back and the oldest leaves at the front: with 20 remembered,
    // the next match makes 21 and the first is dropped.
    if (paid.size() > rememberedMatches) paid.erase(paid.begin());
    return true;
}

// Missions and achievements count every match, whatever else it changes.
void CountMatch(const GameReward::Endgame::EndgameRewardData& endgame) {
    const MatchResult& match = endgame.Match;
    UtilsMemo& memo = *Owner::Tools()->Memo;
    const auto count = [&](std::string_view path, double value) { memo.AddArenaMemo(path, {}, value, match.characterID, match.modeID); };
    // Playing counts only with the PlayEnd feat, while rampage points below are added for every
    // match that gets here.
    if (match.Feat(RampageType::PlayEnd)) count(MemoKey::Arena::mode_play, 1);
    if (match.isWin()) count(MemoKey::Arena::mode_win, 1);
    count(MemoKey::Arena::rampage_total, endgame.AllRampagePoints);
    // The key is built from the mode, so a modeID of "Duel" counts under "WinDuel".
    if (match.isWin()) memo.AddMemo("Win" + match.modeID, 1);
    if (endgame.isBlessing) memo.AddMemo(MemoKey::Metagame::Record::endgameblessing, 1);
}

}  // namespace

void Game::OnEnterLobby(const std::string& playmodeID, const std::string& roomname) {
    GameApiOperator::OnGameActivity(GameApiOperator::Activity::WaittingRoom);
    // The activity above is reported even without a loaded record; only the matchmaking data needs
    // one.
    if (Owner::User) Owner::Tools()->Local->MatchMaking->OnEnterLobby(playmodeID, roomname);
}

void Game::OnStartGame(const std::string& characterID, bool isBlessing, std::any playings,
                       std::shared_ptr<PlayingCompact::PreparingData> preparing) {
    GameApiOperator::OnGameActivity(GameApiOperator::Activity::PlayGame);
    if (!Owner::User) return;
    Owner::Tools()->Local->MatchMaking->OnGameArena(std::move(playings), std::move(preparing));
    // Both conditions are needed: a blessing asked for before the feature is unlocked uses up no
    // stamina.
    if (isBlessing && FeatureUnlocking::isUnlockedBlessing()) Owner::Tools()->Stamina->UsingStamina(characterID, 1);
    Profile::UploadProfile();
}

Game::EndgameRewardData Game::OnGameOver(const MatchResult& match) {
    // Comes before the early return below, so even a repeated call makes GetVote ask the server
    // again.
    m_votestock.clear();
    GameApiOperator::OnGameActivity(GameApiOperator::Activity::EndGeme);
    // Matches without an ID would all look like the same one, so an empty ID never returns the
    // stored result.
    if (last && last->Match.matchID == match.matchID && !match.matchID.empty()) return *last;
    // Worked out before TakeTurn, so the caller has a result to show even if the match has already
    // paid. The record must be loaded, as Owner::User is read directly.
    last = GameReward::Endgame::OnGameOverReward(*Owner::User, match);
    Owner::Tools()->Local->MatchMaking->OnGameOver(*last);
    if (match.matchID.empty()) {
        engine::LogError("a match without an id gives no rewards");
    } else if (TakeTurn(match.matchID)) {
        CountMatch(*last);
        // Modes that don't save a game record still count for missions above, but change nothing
        // in Apply.
        if (match.launchMode && match.launchMode->gameplay.isSaveGameRecord) Apply(*last);
        EngineAnalytics::GameMatch::OnGameOver(*last);
    }
    UserData::Save(true);
    return *last;
}

void Game::Apply(const EndgameRewardData& endgame) {
    using GameReward::RewardData;
    OwnerTools& tools = *Owner::Tools();
    const auto& progress = endgame.ProgressReward;
    tools.MatchHistory->AddNewMatchHistory(endgame);
    if (!endgame.Match.mvpID.empty()) tools.Mvp->AddMvp(endgame.Match.mvpID, 1);
    tools.Stat->Batch(tools.Stat->NewRecord(endgame));
    tools.SeasonRank->UpdateSeasonRank();
    // No running season, or a match worth 0 points, leaves the pass alone.
    if (const auto* pass = BattlePassSeasonInfo::GetAvalibleBattlePassInfo(); pass && progress.BattlePass)
        tools.BattlePass->AddBattlePassPoint(*pass, progress.BattlePass);
    if (endgame.WinningStreakReward) tools.Mission->AddBonusPoint(endgame.WinningStreakReward->MissionBonus);
    // This one list is both given to the player and summed for the hero's experience below, so the
    // two can't differ.
    const RewardData::List rewards = endgame.GetSummaryRewards();
    RewardData::AddRewardsToLocal(rewards, GameReward::GetMethod::Match_Reward);
    // If the player has no such hero of their own, neither experience nor use count is added; the
    // other rewards stay.
    if (const auto hero = tools.Character->FindUserCharacter(endgame.CharacterID)) {
        if (endgame.isCharacterExp) hero.UpdateExp(RewardData::GetTotalResource(rewards, GameResource::ResourceType::CharacterExp));
        hero.UpdateUseCount();
    }
    // The uploads come last, after everything above has changed the record.
    Profile::UploadProfile();
    Leaderboard::Updateleadboard();
}

// ---- Votes

void Game::Vote(Text playerID) {
    operation().Vote(playerID, [](const auto&) { AnalyticsTools::Save(MemoKey::Metagame::Social::vote, 1); });
}
void Game::UnLike(Text playerID) { operation().Report(playerID, {}); }
void Game::SendInvite(Text playerID, Text roomname) {
    // GetInvitePackage returns an empty string until another part of the program replaces it, and
    // then no invitation is sent.
    if (const std::string package = GetInvitePackage(roomname); !package.empty()) operation().Invite(playerID, package);
}
void Game::GetVote(Text playerID, std::function<void(std::int32_t)> callback) {
    // For a known count the callback runs before GetVote returns; otherwise it runs when the
    // leaderboard answers, so callers must cope with both.
    if (const std::int32_t* known = m_votestock.Find(playerID)) return callback(*known);
    Friend::GetLeaderBoard("vote", playerID, [playerID, callback = std::move(callback)](std::int32_t count) {
        // A count of 0 is remembered, but -1 is only passed on, so the next call asks again.
        if (count >= 0) m_votestock[playerID] = count;
        callback(count);
    });
}

}  // namespace Bucket
