/*
 * Fills one row of the friends list and passes its buttons on to the page, the profile or the
 * waiting room. Init keeps its own copy of the player, which the button handlers use later, so it
 * has to run before them.
 */
#include "screens/social/FriendslistObj.h"

#include "engine/widgets/Written.h"
#include "foundation/scene/Manager.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/ProgressData.h"
#include "match/room/PlayingRoom.h"
#include "player/api/BucketGame.h"
#include "player/tools/UtilsFriend.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/shared/profile/AvatarProfileData.h"
#include "screens/social/FriendslistPage.h"
#include "screens/social/PlayerProfilePage.h"

void FriendslistObj::Init(const User::Inspector::UserFriend& shown, bool isBlocked) {
    friendData = shown;
    User::Inspector::Profile& profile = *friendData.Profile;
    engine::ShowWritten(*ui_textName, profile.DisplayName());
    AvatarProfileData::SetAvatarUITexture(profile, ui_imgProfile.Get());
    // A blocked player is treated as offline, whatever their real state.
    const bool isOnline = !isBlocked && friendData.IsOnline();
    ground->paint = engine::Load<engine::Paint>(isOnline ? "sky" : "track");
    t_gamecontent->SetActive(!isBlocked && !friendData.IsNotZarnikPlayer);  // a platform knows neither level nor rank
    t_status->SetActive(!isBlocked);
    ui_imgStatus->color = engine::Load<engine::Paint>(isOnline ? "leaf" : "slate")->face;
    ui_textStatus->color = engine::Load<engine::Paint>(isOnline ? "good" : "faded")->face;
    ui_textStatus->text = LanguageTools::LoadName(isOnline ? "friend_online" : "friend_away");
    ui_textLv->text = std::to_string(profile.Lv().Level);
    const RankData* rank = RankData::GetRank(profile.Rank());
    // GetRank can give null; the picture is then hidden and its texture left alone.
    ui_imgRank->GetNode()->SetActive(rank);
    if (rank) ui_imgRank->texture = rank->Icon();
    GetNode()->Get<engine::Button>()->isEnabled = !friendData.IsNotZarnikPlayer;  // only the platform knows this player
    ShowWhatCanBeDone(isBlocked);
}

// The conditions exclude each other, so at most one of the four shows: unban needs a blocked
// player, add one who is no friend, and the other two a friend.
void FriendslistObj::ShowWhatCanBeDone(bool isBlocked) {
    const bool isFriend = Owner::Tools() && Owner::Tools()->Friend->IsFriend(friendData.ID);
    const bool isOwn = FriendslistPage::IsOwner(friendData.ID);
    const bool isInRoom = Manager::gameState == Manager::GameState::waitingroom;
    // While the owner waits in a room, a player who can't be invited counts as already there.
    const bool isHere = isInRoom && !FriendslistPage::IsCanInvite(friendData);
    bt_unban->SetActive(isBlocked);
    bt_invite->SetActive(!isBlocked && isFriend && isInRoom && !isHere);
    bt_addfriend->SetActive(!isBlocked && !isFriend && !isOwn && !friendData.IsNotZarnikPlayer);
    t_done->SetActive(!isBlocked && !isOwn && isFriend && isHere);
}

void FriendslistObj::OnSelectMe() {
    // Passes the loaded data if there is any, otherwise only the ID.
    if (friendData.UserData) PlayerProfilePage::Open(friendData.UserData);
    else PlayerProfilePage::Open(friendData.ID);
}
// The row must sit below a FriendslistPage, as the result is used unchecked.
void FriendslistObj::OnAdd() { GetNode()->GetAbove<FriendslistPage>()->Add(friendData.ID); }
void FriendslistObj::OnUnban() { GetNode()->GetAbove<FriendslistPage>()->Unban(friendData); }
void FriendslistObj::OnInvite() {
    if (WaitingRoom::Instant) WaitingRoom::Instant->LetIn(friendData.ID);
    Bucket::Game::SendInvite(friendData.ID, PlayingRoom::Info::RoomName.Text());
    // The row switches to "invited" at once, without waiting for an answer.
    bt_invite->SetActive(false);
    t_done->SetActive(true);
    lb_done->text = LanguageTools::LoadName("friend_invited");
}
