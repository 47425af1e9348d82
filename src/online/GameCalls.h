// The client of the game server: one function for each of its calls.
//
//     calls.SignIn({.kind = AccountLink::guest, .id = deviceId}, [](const Outcome<Session>& signedIn) {
//         if (signedIn) Welcome(signedIn->userId); else Show(signedIn.failure.reason);
//     });
#pragma once
#include "online/ServerCalls.h"

namespace online {

using wire::game::AccountLink;

class GameCalls : public ServerCalls {
public:
    explicit GameCalls(ServerAddress);

    void SignIn(const wire::game::SignIn&, Done<Session>);

    void Account(Done<wire::game::Account>);
    void UpdateAccount(const wire::game::UpdateAccount&, Done<Nothing>);
    void Link(const wire::game::Link&, Done<Nothing>);
    // For players who forgot their password, and are not signed in.
    void MailCode(const wire::game::MailCode&, Done<Nothing>);
    void CheckCode(const wire::game::CheckCode&, Done<Nothing>);
    void ResetPassword(const wire::game::ResetPassword&, Done<Nothing>);
    void Users(const wire::game::Users&, Done<wire::game::UserList>);

    void Write(const std::vector<wire::game::StoredObject>&, Done<Nothing>);  // all or none
    void Read(const wire::game::ReadObject&, Done<wire::game::ObjectList>);
    void List(const wire::game::ListObjects&, Done<wire::game::ObjectList>);

    void BoardWrite(const wire::game::BoardWrite&, Done<Nothing>);
    void BoardAround(const wire::game::BoardAround&, Done<wire::game::BoardRecords>);
    void BoardList(const wire::game::BoardList&, Done<wire::game::BoardRecords>);
    void Friends(const wire::game::Friends&, Done<wire::game::FriendList>);
    void AddFriend(const wire::game::AddFriend&, Done<Nothing>);

    // A procedure by its id; payload and reply are JSON.
    // With a requestId it counts once, even if it is repeated after a restart.
    void Call(const std::string& procedure, const std::string& payload, Done<std::string>, const std::string& requestId = {});

private:
    core::Dict<std::string> unanswered;  // request IDs of claims that got no answer, for the next try
};

}  // namespace online
