// The player's friends, blocked players, and a way to find others by their names.
//
//     FriendslistPage::AddFriend(playerID, [this] { ShowWhoIsAFriend(); });      // from anywhere; runs whether it worked or not
//
// What is known is listed at once and read anew meanwhile. Only the answer to the last request is shown.
#pragma once
#include "engine/widgets/TextEntry.h"
#include "player/api/BucketSocial.h"
#include "screens/shared/HeroOnBlock.h"
#include "ui/Screen.h"
#include "ui/lists/Choice.h"
#include "ui/lists/ReuseScrollView.h"

class FriendslistPage : public Screen<FriendslistPage> {
public:
    static constexpr std::string_view source = "pages/FriendslistPage";
    using Friend = User::Inspector::UserFriend;
    using List = std::vector<Friend>;

    engine::Ref<engine::Node> behind, t_loading;
    engine::Ref<HeroOnBlock> hero;  // the player's own hero waves
    engine::Ref<engine::Label> lb_textCallbackMessage;
    engine::Ref<engine::TextEntry> ui_input;
    engine::Ref<Choice> game, unban, facebook;  // the tabs; the last one where the platform knows friends too
    engine::Ref<ReuseScrollView> reuseScrollView;

    static void AddFriend(const std::string& playerID, std::function<void()> done = {});
    static bool IsOwner(const std::string& playerID);
    static bool IsCanInvite(const Friend&);  // not in the room yet

    void OnInit() override;
    void SelectPlatform(FriendPlatform);
    void OnSelectPlatform(const engine::Cause&);
    void OnFind();
    void Add(const std::string& playerID);
    void Unban(const Friend&);

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, behind, t_loading, hero, lb_textCallbackMessage, ui_input, game, unban, facebook, reuseScrollView);
    CALLS_AFTER(Page, OnSelectPlatform, OnFind);

private:
    void RefreshFriendObjs(List, const char* keyWhenEmpty);
    std::function<void(std::optional<List>)> Ask(std::function<void(const List&)> show);

    List friends;  // as listed
    FriendPlatform current_platform = FriendPlatform::game;
    std::int32_t request = 0;  // the last one
};
