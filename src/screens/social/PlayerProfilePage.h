// A player's profile: hero, name and level, best results, the last matches. It shows the signed-in player, anybody else whose record
// the game server has, and bots, which have only a name and a picture.
//
//     PlayerProfilePage::Open(Owner::User);
//     PlayerProfilePage::Open(playerID);          // opens when the record has come, unless something else has happened by then
//     PlayerProfilePage::OpenPrivte("Biscuit", avatarID);
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Slider.h"
#include "player/UserData.h"
#include "screens/account/AccountInput.h"
#include "screens/progression/missions/AchievementContent.h"
#include "screens/shared/HeroOnBlock.h"
#include "screens/social/MatchHistoryObj.h"
#include "screens/social/ProfileOverview.h"
#include "ui/Screen.h"
#include "ui/lists/Choice.h"
#include "ui/lists/ReuseScrollView.h"

class SummaryBoardPage;

namespace Playing {
class PlayingInfo;
}

class PlayerProfilePage : public Screen<PlayerProfilePage> {
public:
    static constexpr std::string_view source = "pages/PlayerProfilePage";
    using Player = std::shared_ptr<User::UserData>;

    struct Profile {
        engine::Ref<HeroOnBlock> ui_imgCharacter;
        engine::Ref<engine::Image> ui_imgPlayerProfile;  // shown when there is no hero
        engine::Ref<engine::Label> ui_txtPlayerName, ui_txtLevel;
        engine::Ref<engine::Node> level;
        FIELDS(ui_imgCharacter, ui_imgPlayerProfile, ui_txtPlayerName, ui_txtLevel, level);
    };
    struct Self {
        engine::Ref<engine::Slider> bar;  // on the way to the next level
        engine::Ref<engine::Node> t_zone, pencil, btn_avatar;
        engine::Ref<AccountInput> ui_input;  // the new name
        FIELDS(bar, t_zone, pencil, btn_avatar, ui_input);
    };
    struct Friend {
        engine::Ref<engine::Node> t_zone, t_friend, t_nonfriend;
        engine::Ref<engine::Label> ui_txtStatus;
        FIELDS(t_zone, t_friend, t_nonfriend, ui_txtStatus);
    };
    engine::Ref<engine::Node> behind, t_lock, historyTab, achievementTab, t_notifAchievement, empty;
    engine::Ref<engine::Grid> tabs;
    engine::Ref<Choice> generalTab;
    engine::Ref<AchievementContent> achievement;
    Profile profile;
    Self self;
    Friend other;
    engine::Ref<ProfileOverview> general;
    engine::Ref<ReuseScrollView> historyScrollView;

    static PlayerProfilePage* Open(const Player&);
    static void Open(const std::string& playerID);
    static PlayerProfilePage* OpenInGame(Playing::PlayingInfo&);  // none: it opens later
    static PlayerProfilePage* OpenPrivte(const std::string& name, const std::string& picture);

    void OnInit() override;
    void InitProfile();
    void UpdateAchievementNotif();  // something was claimed

    void OnHistory();  // its tab has opened
    void OnEditname();
    void OnCheckLenghtName();
    void OnLeaveName();
    void OnRename();
    void OnAddFriend();
    void OnAvatar();
    void OnFinishHim();
    void OnReward();

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, behind, t_lock, historyTab, achievementTab, achievement, t_notifAchievement, empty, tabs, generalTab, profile, self,
                 other, general, historyScrollView);
    CALLS_AFTER(Page, OnHistory, OnEditname, OnCheckLenghtName, OnLeaveName, OnRename, OnAddFriend, OnAvatar, OnFinishHim, OnReward);

private:
    void LieOver(const SummaryBoardPage&);
    void InitCharacter();
    void InitAchievement();
    void InitHistory();
    void InitFriend();
    void GoBelow(Page*);

    static inline std::int32_t asked = 0;  // counts requests for records: only the last one opens the page
    Player m_userData;                     // none: only a name and a picture
    std::string m_name, m_picture;
    std::vector<User::Model::MatchHistory> matches;  // the latest first
};
