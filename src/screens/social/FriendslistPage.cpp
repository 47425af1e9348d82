/*
 * Lists friends, blocked players or search results in one list of reused rows. Choosing a tab
 * shows what the local record holds, then asks the server; both results pass through the same
 * display step and end in RefreshFriendObjs, which replaces `friends` before the rows are rebuilt
 * from it. A running request number lets late answers be dropped. The static part adds a friend
 * from anywhere, whether or not the page is open.
 */
#include "screens/social/FriendslistPage.h"

#include "gamedata/language/LanguageTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketAuthen.h"
#include "player/tools/UtilsBlackList.h"
#include "player/tools/UtilsFriend.h"
#include "player/views/PlayerEntity.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/frontend/platform/PlatformBehaviour.h"
#include "screens/social/FriendslistObj.h"
#include "screens/social/Surroundings.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

using Told = EngineAnalytics::FriendList;

namespace {

void Tell(const char* key) { PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadDescription(key)}); }

// The friends that are in the record.
FriendslistPage::List KnownFriends(FriendPlatform platform) {
    // Stays empty without an owner and on the facebook tab, which therefore has nothing to list
    // until the server answers.
    FriendslistPage::List known;
    if (!Owner::User || platform == FriendPlatform::facebook) return known;
    if (platform == FriendPlatform::unban) return Owner::Tools()->BlackList->GetFriendsBlackList();
    for (const auto& [id, each] : Owner::Tools()->Friend->Friends)
        if (each.Profile) known.push_back(each);
    return known;
}

}  // namespace

// ---- for everybody

void FriendslistPage::AddFriend(const std::string& playerID, std::function<void()> done) {
    // `playerID` and `done` are captured by value, because the answer may come after the caller's
    // own variables are gone.
    Bucket::Friend::AddFriend(playerID, [playerID, done = std::move(done)](const Friend& added) {
        if (added) {
            Told::OnFriendListChange(playerID, false, Told::FriendListChangeType::Add);
            PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadName("friend_added")});
            if (Instant) Instant->reuseScrollView->Update(true);  // the friend's row, when that was done on the profile
        }
        // A failed request stays silent when the record already holds this player as a friend,
        // since the wanted state is reached anyway. `done` runs in either case.
        if (!added && Owner::User && !Owner::Tools()->Friend->IsFriend(playerID)) Tell("error_soft");
        if (done) done();
    });
}
bool FriendslistPage::IsOwner(const std::string& playerID) {
    // Without an owner the test stops before the profile is read and gives false.
    return Owner::User && playerID == Owner::User->Profile->PlayerID();
}
bool FriendslistPage::IsCanInvite(const Friend& one) { return !WaitingRoom::IsInRoom(one.ID); }

// ---- the page

void FriendslistPage::OnInit() {
    using enum GameResource::ResourceType;
    Surroundings::Show(*this, *behind, {Coin, Gem});
    // The list pulls its rows through these two callbacks, so `friends` and current_platform must
    // be up to date before ReloadData is called.
    reuseScrollView->OnGetNumberOfRow = [this](auto&) { return std::int32_t(friends.size()); };
    reuseScrollView->OnItemForRowAtIndex = [this](auto&, engine::Node& row, std::int32_t index) {
        row.Get<FriendslistObj>()->Init(friends[std::size_t(index)], current_platform == FriendPlatform::unban);
    };
    ui_input->hint = LanguageTools::LoadName("friend_hint");
    const auto own = Owner::User ? Owner::User->PlayerEntity->CharacterDefault() : User::Inspector::UserCharacter();
    if (own && own.CharacterData()) hero->Show(own);
    if (hero->preview()) hero->preview()->avatar()->animation->OnAnimState(AnimState::hello);
    facebook->GetNode()->SetActive(PlatformService::Behaviour::Current().HasFriends(FriendPlatform::facebook));
    // Comes last, because it fills the list at once and needs the callbacks above in place.
    SelectPlatform(FriendPlatform::game);
}

void FriendslistPage::OnSelectPlatform(const engine::Cause& tapped) {
    // A tab text that names no platform falls back to the game's own friends.
    SelectPlatform(core::ValueOf<FriendPlatform>(tapped.text).value_or(FriendPlatform::game));
}

void FriendslistPage::SelectPlatform(FriendPlatform platform) {
    current_platform = platform;
    const bool isBlocked = platform == FriendPlatform::unban;
    (isBlocked ? unban : platform == FriendPlatform::facebook ? facebook : game)->Choose();
    ui_input->SetText("");
    // Used for the record and for the server's answer, so blocked players are taken out of both.
    // On the blocked tab the filter is off, as it would empty the list. The list comes by value
    // because it is edited here.
    const auto show = [this, isBlocked](List list) {
        std::erase_if(list, [&](const Friend& one) {
            return !isBlocked && Owner::User && Owner::Tools()->BlackList->IsBlackList(one.ID);
        });
        RefreshFriendObjs(std::move(list), isBlocked ? "noblacklist" : "nofriend");
    };
    // Must come before Ask: RefreshFriendObjs hides the loading sign, and Ask turns it on again
    // for the wait.
    show(KnownFriends(platform));
    if (!Bucket::Authen::isLogined()) return;
    const auto answer = Ask(show);
    Bucket::Friend::GetPlatformFriends(platform, [answer](auto, std::optional<List> found) { answer(std::move(found)); });
}

void FriendslistPage::OnFind() {
    const std::string name = ui_input->GetText();
    // An empty search leads back to the tab that is current.
    if (name.empty()) return SelectPlatform(current_platform);
    Bucket::Friend::FindFriend(name, Ask([this](const List& found) {
        // The tab changes only when the answer is there. Until then the old rows stay, and they
        // still need the old platform to be drawn as blocked or not.
        current_platform = FriendPlatform::game;
        game->Choose();
        RefreshFriendObjs(found, "notfound");
    }));
}

// Only the last request counts. Without an answer the list stays as it is.
std::function<void(std::optional<FriendslistPage::List>)> FriendslistPage::Ask(std::function<void(const List&)> show) {
    t_loading->SetActive(true);
    // The number is raised when the request is made, not when it is answered. With requests 4 and
    // 5 under way, answer 4 finds that 4 is not 5 and returns, leaving the loading sign on for
    // answer 5.
    return engine::Bound(this, [this, asked = ++request, show = std::move(show)](const std::optional<List>& found) {
        if (asked != request) return;
        t_loading->SetActive(false);
        // No value means the request failed; an empty list is a proper answer and gets the notice
        // for empty lists.
        found ? show(*found) : Tell("error_severunavailable");
    });
}

void FriendslistPage::RefreshFriendObjs(List list, const char* keyWhenEmpty) {
    friends = std::move(list);
    t_loading->SetActive(false);
    lb_textCallbackMessage->text = friends.empty() ? LanguageTools::LoadName(keyWhenEmpty) : "";
    reuseScrollView->ReloadData();
    reuseScrollView->MoveToIndex(0);
}

void FriendslistPage::Add(const std::string& playerID) {
    LoadingPage::Inner().OnCloseScreen({});
    // AddFriend calls this on success and on failure, so the loading screen is lifted either way.
    // The page is held by a Ref and tested, as it may have been closed meanwhile.
    AddFriend(playerID, [page = engine::Ref<FriendslistPage>(this)] {
        LoadingPage::Inner().OnOpenScreen(false, {});
        if (page) page->SelectPlatform(FriendPlatform::game);
    });
}

void FriendslistPage::Unban(const Friend& one) {
    // Takes a copy of `one`, since `friends` may be replaced while the popup waits for the player.
    const auto confirm = engine::Bound(this, [this, one] {
        Bucket::UserPlayerEntity::RemoveBlackList(one.ID);
        Told::OnFriendListChange(*one.Profile, false, Told::FriendListChangeType::BlackList);
        SelectPlatform(current_platform);
    });
    PopupPage::Open(PopupType::Confirm, {.Message = LanguageTools::LoadDescription("unban_confirm"), .Confirm = confirm});
}

std::vector<Page::Sample> FriendslistPage::GetSamples() {
    const auto later = [this](std::function<void()> run) { return [this, run] { engine::Later(this, run); }; };
    return {
        {"", [] {}},
        {"blocked", later([this] { SelectPlatform(FriendPlatform::unban); })},
        {"found", later([this] {
             const auto profile = [](const char* id, const char* name) {
                 return Friend{
                     .ID = id,
                     .Profile = std::make_shared<User::Inspector::Profile>(User::Model::Profile{.PlayerID = id, .DisplayName = name})};
             };
             RefreshFriendObjs({profile("stranger", "Mochi [b]the[/b] very long name"), profile("sample-friend-0", "Mika")}, "notfound");
         })},
        {"empty", later([this] { RefreshFriendObjs({}, "notfound"); })}};
}
