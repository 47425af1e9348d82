// The ways into a match (ranked, casual, practice, as a party) and the settings of each. Authored in the registry.
//
//     const LaunchMode::LaunchModeData* rules = LaunchMode::Find(LaunchMode::LaunchType::CASUAL);
//     if (rules && rules->reward.isRank) ...
#pragma once
#include <string>
#include <vector>

#include "core/Fields.h"

struct LaunchMode {
    ENUM_IN_CLASS(LaunchType, NONE, COMPETE, CASUAL, PRACTICE, PARTY)

    struct LaunchModeData {
        struct Connecting {
            ENUM_IN_CLASS(Network, Online, Offline)
            Network network{};
            FIELDS(network);
        };
        struct Lobby {
            ENUM_IN_CLASS(FilterType, Ignore, Simple, FullFilter)
            bool isLobbySql = false;
            FilterType FilterSql{};  // which opponents match: any, those in the same mode, or also of a suitable level and rank
            bool isHostControl = false, isCancelMatchmaking = false, isOpenLobbyRoomPage = false, isShowRoomCode = false,
                 isAutoAddBot = false, isShowBtnAddBot = false;
            bool isAutoLetgoIFFullPlayer = false, isInviteFriends = false, isBuyPocket = false;
            FIELDS(isLobbySql, FilterSql, isHostControl, isCancelMatchmaking, isOpenLobbyRoomPage, isShowRoomCode, isAutoAddBot,
                   isShowBtnAddBot, isAutoLetgoIFFullPlayer, isInviteFriends, isBuyPocket);
        };
        struct GamePlay {
            std::vector<std::string> ModeOfMatchMaking;  // IDs of play modes; empty: all
            bool isSummaryBoard = false, isBlassing = false, isWinStreak = false, isPlayAgain = false, isContinueToPreparing = false,
                 isSaveGameRecord = false;
            FIELDS(ModeOfMatchMaking, isSummaryBoard, isBlassing, isWinStreak, isPlayAgain, isContinueToPreparing, isSaveGameRecord);
        };
        struct Reward {
            ENUM_IN_CLASS(CalType, Calculate, FixedByPlayMode)
            bool isCoin = false, isGem = false, isGiftCoin = false, isJigsaw = false, isBattlePass = false, isFlagReward = false,
                 isKillReward = false;
            float RewardGrantValue = 1;  // factor on coins and gift coins
            CalType ExpCalType{};
            bool isExpPlayer = false, isExpCharacter = false;
            float ExpGrantValue = 1;
            bool isRank = false, isMaterial = false;
            std::int32_t MaterialDropRate = 0;  // in per cent
            std::vector<std::int32_t> MaterialsRate, MaterialsCount;  // from (inclusive), to (exclusive)
            bool isGemByPlayerEvent = false;
            std::int32_t GemByKill = 0, GemByHit = 0;  // of another human player
            FIELDS(isCoin, isGem, isGiftCoin, isJigsaw, isBattlePass, isFlagReward, isKillReward, RewardGrantValue, ExpCalType, isExpPlayer,
                   isExpCharacter, ExpGrantValue, isRank, isMaterial, MaterialDropRate, MaterialsRate, MaterialsCount, isGemByPlayerEvent,
                   GemByKill, GemByHit);
        };

        std::string LanguageKey;
        LaunchType launchType{};
        Connecting connecting;
        Lobby lobby;
        GamePlay gameplay;
        Reward reward;

        std::string Name() const;
        FIELDS(LanguageKey, launchType, connecting, lobby, gameplay, reward);
    };

    static const LaunchModeData* Find(LaunchType);  // none when there are no rules for it
};
