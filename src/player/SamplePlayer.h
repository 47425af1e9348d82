// Somebody who has played for some weeks: heroes, items, clothes, mails, missions, friends, matches. He is signed in for as long as
// this is there, and no server knows of him. Pictures of pages and tests show his things.
//
//     const SamplePlayer sample;
//     InventoryPage::OpenPage();        // Owner::User is he
//
// He gets what the loaded tables have, the same at each time.
#pragma once
#include <memory>

namespace User {
class UserData;
}

class SamplePlayer {
public:
    SamplePlayer();
    ~SamplePlayer();  // signs him out
    SamplePlayer(const SamplePlayer&) = delete;

private:
    void GiveThings(), GiveFriends(), GiveMails(), PlayMatches(), Progress();

    const std::shared_ptr<User::UserData> user;
};
