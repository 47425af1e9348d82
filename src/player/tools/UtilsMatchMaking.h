// The match that was played last, for the menu that offers to go on together. It is not saved.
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
        JoinType joinType = JoinType::created;  // how he comes into the next room
        std::string playmodeID, code, mapID, characterID;  // the code of its room
        Service::DateTime dateTime;
        bool isCreator = false;
        std::int32_t team = -1, bots = 0;  // as they stood
        std::optional<GameReward::Endgame::EndgameRewardData> endgameRewards;
        std::shared_ptr<PlayingCompact::PreparingData> preparing;
        std::any playings;  // the match's own records of its seats
        std::vector<PartyData> partyDatas;
    };

    void OnEnterLobby(const std::string& playmodeID, const std::string& code);
    void OnGameArena(std::any playings, std::shared_ptr<PlayingCompact::PreparingData>);
    void OnGameOver(const GameReward::Endgame::EndgameRewardData&);

    void EventOnResumeGame(Content content) { onresumecontent = std::move(content); }
    // The main menu asks at its opening. With the developers' switch for it there is a match to go on with, made up for him.
    void OnMainmenu(const User::UserData&);
    void ClearOnResumeGame() { onresumecontent.reset(); }
    void ClearAll() { onlastgamecontent.reset(), onresumecontent.reset(); }
    bool isHaveResumeEvent() const { return onresumecontent && onresumecontent->resumeEvent == ResumeEvent::Replay; }
    const std::optional<Content>& GetContentLastGame() const { return onlastgamecontent; }
    const std::optional<Content>& GetContentOnResume() const { return onresumecontent; }

    std::string UserID;

private:
    std::optional<Content> onlastgamecontent, onresumecontent;
};
