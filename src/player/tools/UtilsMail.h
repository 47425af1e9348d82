// The player's mails. Those from the server are in the record, those of this device among its saved values.
#pragma once
#include <map>
#include <set>

#include "core/Above.h"
#include "player/OwnerTools.h"
#include "player/record/List.h"
#include "player/views/UserMailBox.h"

class UtilsMail : public OwnerTools::ObjectUtility {
public:
    using UserMailBox = User::Inspector::UserMailBox;
    using List = std::vector<UserMailBox>;

    ObjectUtility* Initialize(User::UserData&) override;
    void Init();                                                  // reads them again
    void Init(User::Model::List<User::Model::MailBox> received);  // what the server has now

    List& Mails() const;
    UserMailBox AddLocal(const User::Model::MailBox&);
    void Remove(const List&);           // server mails leave the record when it is read next

    static bool IsLocal(const User::Model::MailBox&);
    static std::chrono::seconds TimeLeft(const UserMailBox&);  // negative once it has passed
    static bool isExpired(const UserMailBox&);
    static bool isExpireSoon(const UserMailBox&);  // within two hours, or already

    static inline core::Above<void()> UpdateNotifOnMainMenu;  // the badge on the mail button

    // Callbacks that wait for the game server, by request ID. Two requests at a time would both pay.
    std::map<std::string, std::vector<std::function<void(const GameReward::RewardData::Given&)>>> asked;

private:
    std::set<std::string> taken;  // claimed mails, which a list that was read meanwhile may still contain
};
