// What a player has done: counters, matches, lessons, purchases, blocked players.
#pragma once
#include "core/Json.h"
#include "player/record/MailBox.h"
#include "player/record/UserShopPurchase.h"

namespace User::Model {

struct EventRewards {
    std::string EventID;
    std::int64_t Timestamp = 0;  // unix seconds of the claim
    FIELDS(EventID, Timestamp);
};
struct MatchHistory {
    std::int64_t DateTime = 0;  // unix seconds of the match's end
    std::string Mode;
    bool Win = false;
    std::int32_t PlayerCount = 0;
    std::string CharacterID;
    std::int32_t KillCount = 0, FlagCount = 0, Rampage = 0;
    std::string Mvp;  // the title won, or empty
    FIELDS(DateTime, Mode, Win, PlayerCount, CharacterID, KillCount, FlagCount, Rampage, Mvp);
};
struct BlackList {
    std::string DisplayName, UserID;
    std::int64_t Timestamp = 0;  // unix seconds
    FIELDS(DisplayName, UserID, Timestamp);
};
struct DailyLogin {
    bool IsClaim = false;        // today's bonus
    std::int64_t Timestamp = 0;  // unix seconds of the last day that counted
    std::int32_t Value = 0;      // days counted
    FIELDS(IsClaim, Timestamp, Value);
};

struct MailClaim {  // sent to the game server; the mails are the player's once it has agreed
    std::string RequestID;
    std::vector<MailBox> Mails;
    FIELDS(RequestID, Mails);
};

struct Record {
    core::JsonText Memo;               // the tree of counters: {"meta":{"social":{"vote":2.0}}}
    core::Dict<std::string> Contacts;  // personal details. Only the player may read them, and they never enter a log
    core::Dict<std::string> TutorialLessons;  // by lesson: "finish", or "current#" and the step
    std::vector<Model::EventRewards> EventRewards;
    std::vector<Model::MatchHistory> MatchHistory;  // the last 20 after a flush
    std::vector<Model::BlackList> BlackList;
    User::UserShopPurchase UserShopPurchase;
    Model::DailyLogin DailyLogin;
    std::vector<MailClaim> MailClaims;
    std::vector<std::string> PaidMatches;  // the latest matches that have paid their rewards: each pays once
    FIELDS(Memo, Contacts, TutorialLessons, EventRewards, MatchHistory, BlackList, UserShopPurchase, DailyLogin, MailClaims, PaidMatches);
};

}  // namespace User::Model
