// The procedures of the game server, POST /game/call/<name>: what each is sent, and what it answers when that is more than {}.
// services/game/Procedures.cpp carries them out.
#pragma once
#include "wire/Game.h"

namespace wire::game {

struct SendNotification {
    std::string userId, subject;
    std::int32_t code = 0;
    core::Json content;  // an object
    bool persistent = false;
    FIELDS(userId, subject, code, content, persistent);
};

struct UpdateMetadata {
    std::string userId;
    core::Json metadata;  // the player's profile
    FIELDS(userId, metadata);
};

// ---- Players by name

struct FindAccount {
    std::string displayName, operation = "equal";
    FIELDS(displayName, operation);
};
struct FoundUser {
    std::string displayName, avatarUrl, userId, username;
    bool online = false;
    std::string customId;  // always empty
    core::JsonText metadata;
    FIELDS(displayName, avatarUrl, userId, username, online, customId, metadata);
};
struct FoundAccount {
    FoundUser user;
    core::JsonText wallet{"{}"};
    FIELDS(user, wallet);
};
struct FoundAccounts {
    bool success = true;
    std::vector<FoundAccount> userIds;
    FIELDS(success, userIds);
};

// ---- Boards

struct WriteLeaderboard {  // a vote for or against another player
    std::string leaderboardId, tragetId;
    std::int64_t score = 0, subscore = 0;
    FIELDS(leaderboardId, tragetId, score, subscore);
};

struct ListLeaderboard {
    std::string leaderboardId;
    std::int32_t limit = 100;
    FIELDS(leaderboardId, limit);
};
struct ListedRecord {
    std::string leaderboard_id, owner_id, display_name, avatar_url, username;
    std::int64_t score = 0, subscore = 0;
    FIELDS(leaderboard_id, owner_id, display_name, avatar_url, username, score, subscore);
};
struct ListedRecords {
    bool success = true;
    std::vector<ListedRecord> records;
    FIELDS(success, records);
};

struct CreateLeaderboard {  // operators only
    std::string name, sort, opt, reset;
    bool authoritative = false;
    FIELDS(name, sort, opt, reset, authoritative);
};

// ---- Mail

struct ClaimReward {
    std::string userId, collection, key;
    std::vector<std::string> mailKeys;
    FIELDS(userId, collection, key, mailKeys);
};

struct AddEmail {  // operators only
    std::string userId, collection, key;
    core::Dict<Mail> values;
    FIELDS(userId, collection, key, values);
};

}  // namespace wire::game
