// A mail, as the player reads it.
#pragma once
#include <chrono>
#include <optional>

#include "gamedata/reward/GameReward.h"
#include "player/record/MailBox.h"
#include "player/views/Entry.h"

namespace User::Inspector {

class UserMailBox : public Entry<Model::MailBox> {
public:
    using Entry::Entry;

    const std::string& InstantID() const { return entry->InstantID; }
    const std::string& From() const { return entry->From; }
    const std::string& ImgUrl() const { return entry->ImgUrl; }
    std::int64_t Expire() const { return entry->Expire; }
    std::string Header() const, Message() const;  // in the player's language, if there is a text
    std::optional<GameReward::RewardData> Reward() const;
    bool isLocal() const, isExpireSoon() const, isExpired() const;
    std::chrono::seconds TimeLeft() const;

    bool isRead = false;  // the mail pages set it
};

}  // namespace User::Inspector
