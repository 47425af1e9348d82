/*
 * Lays out the pictures a player can use, the platform account's first when there is one and then
 * the game's own, and marks the one in use. Each tap goes through SelectThisAvatar, which changes
 * the profile and tells the opener at once. The change is sent only on closing: OnInit notes the
 * picture in currentUrl, and OnClose compares the profile with it.
 */
#include "screens/heroes/ChangeAvatarPage.h"

#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"
#include "player/api/BucketSocial.h"
#include "player/tools/AllTools.h"
#include "player/views/Profile.h"
#include "player/views/Progression.h"
#include "screens/frontend/platform/PlatformBehaviour.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/lists/Choice.h"

ChangeAvatarPage* ChangeAvatarPage::OpenPage(engine::Node* root, std::function<void()> changed) {
    auto* page = dynamic_cast<ChangeAvatarPage*>(Page::Open(source, OpenAmount::once, root));
    if (page) page->changed = std::move(changed);
    return page;
}

void ChangeAvatarPage::OnInit() {
    Sound::Play(Sound::Playlist().sfx_movepage);
    if (!Owner::User) return onClose();
    ResourcePage::OpenPage(*this, LanguageTools::LoadName("avatar_title"), engine::Bound(this, [this] { onClose(); }), layer::ContentPage,
                           ResourcePage::Style::OnlyResourse, {});
    const auto& profile = *Owner::User->Profile;
    playerName->text = profile.DisplayName().empty() ? profile.UserName() : profile.DisplayName();
    playerLevel->text = std::to_string(Owner::User->Progression->Lv().Level);
    currentUrl = profile.AvatarUrl();

    // The template sits in the same grid, and Add copies it, so it is spared.
    for (engine::Node* old : gridAvatars->GetNode()->GetChildren())
        if (old != p_avatarImageObj->GetNode()) engine::Destroy(old);
    const std::string account = PlatformService::Behaviour::Current().AvatarProfileUrl();
    const auto& own = Store::Game().Avatars;
    // A profile without a picture counts as having the game's first one. Selecting it below writes
    // it to the profile, so OnClose finds a difference and sends it even if nothing was tapped.
    const std::string chosen = currentUrl.empty() && !own.empty() ? own.front().ID : currentUrl;
    if (!account.empty()) {
        AvatarImageObj& cell = Add();
        cell.avatarProfileData.ID = account;  // also if it never arrives
        cell.Init(account, true);
        if (account == chosen) SelectThisAvatar(cell);
    }
    for (const auto& picture : own) {
        AvatarImageObj& cell = Add();
        cell.Init(AvatarProfileData(picture));
        if (picture.ID == chosen) SelectThisAvatar(cell);
    }
    gridAvatars->LayOut();
}

AvatarImageObj& ChangeAvatarPage::Add() {
    AvatarImageObj* cell = Service::GameObj::Created(p_avatarImageObj.Get(), gridAvatars->GetNode());
    cell->GetNode()->SetActive(true);
    cell->onSelect = [this](AvatarImageObj& tapped) { SelectThisAvatar(tapped); };
    return *cell;
}

void ChangeAvatarPage::SelectThisAvatar(AvatarImageObj& cell) {
    const std::string& chosen = cell.avatarProfileData.ID;
    Choice::Choose(cell);
    AvatarProfileData::SetAvatarUITexture(chosen, shown.Get());
    // Stops here when OnInit marks the picture already in use, so that opening the page writes
    // nothing and calls nobody back.
    if (Owner::User->Profile->AvatarUrl() == chosen) return;
    Owner::Tools()->Profile->ChangeAvatar(chosen);
    if (changed) changed();
}

// Others see the new picture from now on. An unchanged one isn't sent.
void ChangeAvatarPage::OnClose() {
    if (!Owner::User) return;
    // currentUrl stays as it was on opening: going from A to B and back to A sends nothing.
    if (const std::string chosen = Owner::User->Profile->AvatarUrl(); chosen != currentUrl)
        Bucket::Profile::ChangeAvatar(chosen, [](bool) {});
}
