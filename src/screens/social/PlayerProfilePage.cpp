/*
 * Shows the profile of the player, of somebody else, or of one known only by name and picture.
 * m_userData decides which: null means name and picture only, and isOwner separates the player's
 * own page, with its editing, from that of others. The opening functions set these fields, and
 * OnInit builds everything from them. Profiles of others are fetched first, and `asked` makes sure
 * that a late answer doesn't open over a newer request. Pages opened from here lie above this one,
 * which comes back to the top when they close.
 */
#include "screens/social/PlayerProfilePage.h"

#include <algorithm>

#include "engine/widgets/Backdrop.h"
#include "engine/widgets/Written.h"
#include "foundation/scene/Manager.h"
#include "gamedata/language/LanguageTools.h"
#include "match/player/PlayingInfo.h"
#include "player/api/BucketProgression.h"
#include "player/api/BucketUserData.h"
#include "player/record/UserProperty.h"
#include "player/tools/UtilsAchievement.h"
#include "player/tools/UtilsFriend.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Profile.h"
#include "player/views/Record.h"
#include "screens/account/RenamePage.h"
#include "screens/heroes/ChangeAvatarPage.h"
#include "screens/heroes/ChangeFinishHimPage.h"
#include "screens/hud/end/SummaryBoardPage.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/progression/levels/LevelRewardPage.h"
#include "screens/shared/Claims.h"
#include "screens/shared/profile/AvatarProfileData.h"
#include "screens/social/FriendslistPage.h"
#include "screens/social/LocalDate.h"
#include "screens/social/Surroundings.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

// Left offsets of the name: beside the level if there is a record, at the margin if there is no
// level to show.
constexpr float besideLevel = 130, margin = 40;
constexpr std::int32_t aboveLine = -4;  // above the progress, or the time of the last visit

// ---- opening

PlayerProfilePage* PlayerProfilePage::Open(const Player& player) {
    // Makes any answer still on its way out of date, so it can't replace this page.
    ++asked;
    PlayerProfilePage* page = player ? OpenPage() : nullptr;
    if (page) page->m_userData = player;
    return page;
}

void PlayerProfilePage::Open(const std::string& playerID) {
    // The player's own record is at hand and needs no fetching.
    if (FriendslistPage::IsOwner(playerID)) return void(Open(Owner::User));
    LoadingPage::Inner().OnCloseScreen({});
    // The lambda remembers the number of this request and the state of the game. If A is asked for
    // as 1 and then B as 2, the answer for A finds 1 != 2 and is dropped.
    Bucket::UserData::GetOtherUserData(playerID, [mine = ++asked, state = Manager::gameState](const Player& player) {
        // The loading screen is taken away before the check, so that a dropped answer doesn't
        // leave it standing.
        LoadingPage::Inner().OnOpenScreen(false, {});
        if (mine != asked || state != Manager::gameState) return;
        if (player) return void(Open(player));
        // Only a request that is still wanted reports its failure.
        PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadDescription("error_severunavailable")});
    });
}

PlayerProfilePage* PlayerProfilePage::OpenInGame(Playing::PlayingInfo& info) {
    // A bot has no record to fetch, only the name and picture from its seat.
    if (info.isBot()) return OpenPrivte(info.username(), info.playingCompact.Stored().AvatarUrl);
    const std::string& userID = info.playingCompact.Stored().UserID;  // the seat has another ID
    if (FriendslistPage::IsOwner(userID)) return Open(Owner::User);
    Open(userID);
    // The page opens when the answer is in, so there is none to return yet.
    return nullptr;
}

PlayerProfilePage* PlayerProfilePage::OpenPrivte(const std::string& name, const std::string& picture) {
    ++asked;
    PlayerProfilePage* page = OpenPage();
    if (!page) return nullptr;
    // A record left here would win over the name and picture, as the Init methods look at
    // m_userData first.
    page->m_userData = nullptr;
    page->m_name = name;
    page->m_picture = picture;
    return page;
}

void PlayerProfilePage::OnInit() {
    using enum GameResource::ResourceType;
    const bool isOwn = m_userData && m_userData->isOwner();
    if (const SummaryBoardPage* last = SummaryBoardPage::Instant.Get()) LieOver(*last);
    // Currencies are shown only on the player's own page.
    Surroundings::Show(*this, *behind, isOwn ? ResourcePage::Currencies{Coin, Gem, LeafPoint, Jigsaw} : ResourcePage::Currencies());
    generalTab->Choose();
    historyTab->SetActive(bool(m_userData));
    achievementTab->SetActive(bool(m_userData));
    // Comes after the tabs are switched on or off, so the layout counts only those that are there.
    tabs->LayOut();
    general->GetNode()->SetActive(bool(m_userData));
    t_lock->SetActive(!m_userData);
    InitProfile();
    InitCharacter();
    // What follows reads the record without checking for it.
    if (!m_userData) return;
    general->Init(*m_userData);
    InitAchievement();
    InitHistory();
}

// Over the last page of a match the island isn't drawn any more: there is one picture of it.
void PlayerProfilePage::LieOver(const SummaryBoardPage& last) {
    // Takes the layer of the match's last page and borrows its picture in place of this page's own
    // backdrop, which is switched off.
    OnUpdateLayer(last.pageLayer);
    behind->Get<engine::Backdrop>()->SetEnabled(false);
    behind->Get<engine::Image>()->texture = last.behind->GetNode()->Get<engine::Image>()->texture;
    behind->SetActive(true);
}

// ---- achievements

void PlayerProfilePage::InitAchievement() {
    // Handed to the achievement list, which calls it with a goal and with what to do when that is
    // claimed. The list is updated first, then the badge is counted again.
    const auto claim = [this](const User::Inspector::UserAchievementData& goal, const std::function<void()>& done) {
        Claims::Take(*this, Bucket::UserProgression::CliamAchievement(goal), [this, done](const Claims::Given&) {
            done();
            UpdateAchievementNotif();
        });
    };
    achievement->Init(*m_userData, claim);
    UpdateAchievementNotif();
}
void PlayerProfilePage::UpdateAchievementNotif() {
    // Goals of other players can't be claimed from here, so their pages have no badge.
    t_notifAchievement->SetActive(m_userData && m_userData->isOwner() && m_userData->Tools->Achievement->AchivementNotifCount() > 0);
}

// ---- the player

void PlayerProfilePage::InitProfile() {
    // Runs at opening and again after a new name, a new avatar or a new friend, so it sets each
    // part for every kind of player instead of relying on its last state.
    const bool isOwn = m_userData && m_userData->isOwner();
    engine::ShowWritten(*profile.ui_txtPlayerName, m_userData ? m_userData->Profile->DisplayName() : m_name);
    profile.ui_txtPlayerName->left.offset = m_userData ? besideLevel : margin;
    // The player's own name makes room for the progress bar below it. Others start at -32, and
    // InitFriend lifts them to -4 if there is a last visit to show.
    profile.ui_txtPlayerName->top.offset = isOwn ? aboveLine : -32;  // or alone
    profile.level->SetActive(bool(m_userData));
    self.t_zone->SetActive(isOwn);
    self.bar->GetNode()->SetActive(isOwn);
    self.pencil->SetActive(isOwn);
    // Closes the name input too, which is how the line goes away after an accepted name.
    self.ui_input->GetNode()->SetActive(false);
    other.t_zone->SetActive(m_userData && !isOwn);
    if (!m_userData) return;
    const ProgressSystem::LevelData level = m_userData->Profile->Lv();
    profile.ui_txtLevel->text = std::to_string(level.Level);
    if (!isOwn) return InitFriend();
    self.bar->SetValue(level.Subtract.Percent);
    AvatarProfileData::SetAvatarUITexture(*m_userData->Profile, self.btn_avatar->GetBelow<engine::Image>());
}

void PlayerProfilePage::InitFriend() {
    const std::int64_t last = m_userData->Profile->UnixLastUpdate();
    // A time of 0 means that no visit is known: the status stays empty and the name keeps its
    // place.
    other.ui_txtStatus->text = last ? LanguageTools::LoadName("lastactive") + ' ' + LocalDate::Time(last) : "";
    if (last) profile.ui_txtPlayerName->top.offset = aboveLine;
    // Without a loaded record of one's own nobody counts as a friend.
    const bool isFriend = Owner::Tools() && Owner::Tools()->Friend->IsFriend(m_userData->Profile->PlayerID());
    other.t_friend->SetActive(isFriend);
    other.t_nonfriend->SetActive(!isFriend);
}

// A player who has never played has no hero; a bot has only a picture.
void PlayerProfilePage::InitCharacter() {
    // Clears first, so that a player without a hero doesn't keep the one shown before.
    profile.ui_imgCharacter->Clear();
    const auto hero = m_userData ? m_userData->PlayerEntity->CharacterDefault() : User::Inspector::UserCharacter();
    if (hero && hero.CharacterData()) profile.ui_imgCharacter->Show(hero);
    // Asked after Show, because the flat picture stands in only when no hero has come up.
    profile.ui_imgPlayerProfile->GetNode()->GetParent()->SetActive(!profile.ui_imgCharacter->preview());
    if (m_userData) AvatarProfileData::SetAvatarUITexture(*m_userData->Profile, profile.ui_imgPlayerProfile.Get());
    else AvatarProfileData::SetAvatarUITexture(m_picture, profile.ui_imgPlayerProfile.Get());
}

// ---- the last matches

void PlayerProfilePage::InitHistory() {
    matches = m_userData->Record->MatchHistory();
    // Newest first; matches with the same time keep their stored order.
    std::ranges::stable_sort(matches, std::greater(), &User::Model::MatchHistory::DateTime);
    empty->SetActive(matches.empty());
    // Both functions read `matches` when the table asks, so the number of rows and their content
    // come from the same sorted list. Nothing is drawn until OnHistory reloads the table.
    historyScrollView->OnGetNumberOfRow = [this](auto&) { return std::int32_t(matches.size()); };
    historyScrollView->OnItemForRowAtIndex = [this](auto&, engine::Node& row, std::int32_t index) {
        row.Get<MatchHistoryObj>()->Init(matches[std::size_t(index)]);
    };
}
void PlayerProfilePage::OnHistory() {
    historyScrollView->ReloadData();
    // Starts at the newest match each time.
    historyScrollView->MoveToIndex(0);
}

// ---- buttons

void PlayerProfilePage::OnEditname() {
    if (!m_userData || !m_userData->isOwner()) return;
    engine::Node* line = self.ui_input->GetNode();
    // The same button opens and closes the line; only opening it goes on to fill in the current
    // name.
    line->SetActive(!line->IsActiveSelf());
    if (!line->IsActiveSelf()) return;
    self.ui_input->SetText(m_userData->Profile->DisplayName());
    self.ui_input->entry->Select();
}
void PlayerProfilePage::OnLeaveName() { self.ui_input->GetNode()->SetActive(false); }
void PlayerProfilePage::OnCheckLenghtName() {
    const std::string typed = self.ui_input->GetText(), name = RenamePage::ValidateLenghtName(typed);
    // Writes back only when the check has changed the text, so ordinary typing isn't disturbed.
    if (name != typed) self.ui_input->SetText(name);
}
void PlayerProfilePage::OnRename() {
    // InitProfile shows the new name and closes the input, then the bar with the currencies is
    // refreshed. A refused name leaves the input open and passes it the reason.
    const auto accepted = [this](const std::string&) {
        InitProfile();
        ResourcePage::UpdateResourcePage();
    };
    const auto refused = [this](const std::string& why) { self.ui_input->Awake(why); };
    RenamePage::IsVerifyDisplayname(self.ui_input->GetText(), engine::Bound(this, accepted), engine::Bound(this, refused));
}

void PlayerProfilePage::OnAddFriend() {
    LoadingPage::Inner().OnCloseScreen({});
    // Holds a Ref and not a bare pointer, since the page may be gone when the answer comes. The
    // loading screen is removed in any case, and the profile is redrawn only if the page still has
    // a record.
    FriendslistPage::AddFriend(m_userData->Profile->PlayerID(), [page = engine::Ref<PlayerProfilePage>(this)] {
        LoadingPage::Inner().OnOpenScreen(false, {});
        if (page && page->m_userData) page->InitProfile();
    });
}

void PlayerProfilePage::OnAvatar() {
    // The avatar is redrawn through InitProfile as soon as another is chosen.
    GoBelow(ChangeAvatarPage::OpenPage(GetNode(), engine::Bound(this, [this] { InitProfile(); })));
}
void PlayerProfilePage::OnFinishHim() { GoBelow(ChangeFinishHimPage::OpenPage(GetNode(), {})); }
void PlayerProfilePage::OnReward() {
    MainMenuPage::LeaveMenu([] { return LevelRewardPage::OpenPage(); });
    // The page is opened through the menu, so it is taken from Instant here; if it didn't open,
    // GoBelow does nothing.
    GoBelow(LevelRewardPage::Instant.Get());
}

// Keeps this page below the other one until that has closed.
void PlayerProfilePage::GoBelow(Page* page) {
    // Without another page nothing would ever bring this one back up, so its depth must stay as it
    // is.
    if (!page) return;
    manageDepth(0);
    page->AfterClose.Add("profile", true, engine::Bound(this, [this] { OnSendToTop(); }));
}

std::vector<Page::Sample> PlayerProfilePage::GetSamples() {
    const auto show = [this](const Player& player) { return [this, player] { m_userData = player; }; };
    const auto stranger = [this] {
        if (!Owner::User) return;
        // Works on a copy, so that the changes below don't touch the player's own record.
        auto record = std::make_shared<User::UserProperty>(*Owner::User->m_userproperty);
        record->Profile.PlayerID = "stranger";
        record->Profile.DisplayName = "[b]Captain[/b] Buttercup the Third";
        // Any time but 0 makes InitFriend show the line with the last visit.
        record->Profile.LastUpdate = 1'798'000'000;
        m_userData = User::UserData::Make(record, false);
    };
    const auto newcomer = [this] {
        m_userData = User::UserData::Make(std::make_shared<User::UserProperty>(User::UserProperty::Fresh("new")), false);
    };
    const auto bot = [this] {
        // Without a record the page takes its name from m_name, as it does for a bot in a match.
        m_userData = nullptr;
        m_name = "Waffle";
    };
    return {{"", show(Owner::User)},
            {"matches", [this, show] {
                 m_userData = Owner::User;
                 // OnInit chooses the general tab, so the other tab has to be chosen after it. The
                 // table is filled by calling OnHistory directly.
                 engine::Later(this, [this] {
                     historyTab->Get<Choice>()->Choose();
                     OnHistory();
                 });
             }},
            {"goals", [this, show] {
                 // Waits for OnInit as well, for the same reason.
                 m_userData = Owner::User;
                 engine::Later(this, [this] { achievementTab->Get<Choice>()->Choose(); });
             }},
            {"other", stranger},
            {"new", newcomer},
            {"bot", bot}};
}
