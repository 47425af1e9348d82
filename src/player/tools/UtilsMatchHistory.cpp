/*
 * Adds finished matches to the record's history. The list is cut only when the user's OnUpdateRaw
 * callbacks run, so it may be longer in between.
 */
#include "player/tools/UtilsMatchHistory.h"

#include "foundation/time/Time.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"

OwnerTools::ObjectUtility* UtilsMatchHistory::Initialize(User::UserData& user) {
    // The callback holds this object, which therefore has to live as long as the user may call it.
    user.OnUpdateRaw.push_back([this] { Trim(); });
    return ObjectUtility::Initialize(user);
}

void UtilsMatchHistory::AddNewMatchHistory(const GameReward::Endgame::EndgameRewardData& endgame) {
    modify();
    const MatchResult& match = endgame.Match;
    User::Model::MatchHistory played{.DateTime = Service::Time::TimeServer::master.UnixTime(),
                                     .Win = match.isWin(),
                                     .KillCount = match.Feat(RampageType::Kill),
                                     .FlagCount = match.Feat(RampageType::Flag),
                                     .Rampage = endgame.AllRampagePoints,
                                     .Mvp = match.mvpID};
    // Other matches keep the default mode, player count and hero.
    if (match.isInRoom) {
        played.Mode = match.modeID;
        played.PlayerCount = match.playerCount;
        played.CharacterID = match.characterID;
    }
    m_userProperty().GameData.Record.MatchHistory.push_back(std::move(played));
}

void UtilsMatchHistory::Trim() {
    auto& matches = m_userProperty().GameData.Record.MatchHistory;
    if (matches.size() <= kept) return;
    // Newest first, so that the cut drops the oldest: of 23 matches, the three with the smallest
    // DateTime go. New matches are appended at the end all the same, so don't rely on the order
    // between two cuts.
    std::ranges::stable_sort(matches, std::greater{}, &User::Model::MatchHistory::DateTime);
    matches.resize(kept);
}
