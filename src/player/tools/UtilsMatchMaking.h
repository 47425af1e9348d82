// The last match played, for the menu's offer to go on together. It is not saved.
#pragma once
#include <any>

#include "gamedata/match/JoinType.h"
#include "gamedata/reward/EndgameRewardData.h"
#include "player/OwnerTools.h"

namespace PlayingCompact {
struct PreparingData;
}

class UtilsMatchMaking : public OwnerTools::ObjectUtility {
public:
    ENUM_IN_CLASS(ResumeEvent, None, Replay, Lobby)
    struct Content {
        struct PartyData {
            std::string DisplayName, Icon;
        };
        ResumeEvent resumeEvent{};
        LaunchMode::LaunchType launch{};
        JoinType joinType = JoinType::created;  // how to enter the next room
        std::string playmodeID, code, mapID, characterID;  // the code of its room
        Service::DateTime dateTime;
        bool isCreator = false;
        std::int32_t team = -1, bots = 0;  // as in that match
        std::optional<GameReward::Endgame::EndgameRewardData> endgameRewards;
        std::shared_ptr<PlayingCompact::PreparingData> preparing;
        std::any playings;  // the match's own records of its seats
        std::vector<PartyData> partyDatas;
    };

    void OnEnterLobby(const std::string& playmodeID, const std::string& code);
    void OnGameArena(std::any playings, std::shared_ptr<PlayingCompact::PreparingData>);
    void OnGameOver(const GameReward::Endgame::EndgameRewardData&);

    void EventOnResumeGame(Content content) { onresumecontent = std::move(content); }
    // Called when the main menu opens. A developers' switch makes up a match to go on with.
    void OnMainmenu(const User::UserData&);
    void ClearOnResumeGame() { onresumecontent.reset(); }
    void ClearAll() {
        onlastgamecontent.reset();
        onresumecontent.reset();
    }
    bool isHaveResumeEvent() const { return onresumecontent && onresumecontent->resumeEvent == ResumeEvent::Replay; }
    const std::optional<Content>& GetContentLastGame() const { return onlastgamecontent; }
    const std::optional<Content>& GetContentOnResume() const { return onresumecontent; }

    std::string UserID;

private:
    std::optional<Content> onlastgamecontent, onresumecontent;
};
