// A made-up player who has played for some weeks, with heroes, items, clothes, mails, missions, friends and matches. The player is
// signed in for as long as this object exists, and unknown to any server. Used in tests and for pictures of pages.
//
//     const SamplePlayer sample;
//     InventoryPage::OpenPage();        // Owner::User is the sample player
//
// Everything comes from the loaded tables, and is the same each time.
#pragma once
#include <memory>

namespace User {
class UserData;
}

class SamplePlayer {
public:
    SamplePlayer();
    ~SamplePlayer();  // signs the player out
    SamplePlayer(const SamplePlayer&) = delete;

private:
    void GiveThings(), GiveFriends(), GiveMails(), PlayMatches(), Progress();

    const std::shared_ptr<User::UserData> user;
};
