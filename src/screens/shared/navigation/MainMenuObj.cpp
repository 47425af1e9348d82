/*
 * Draws a menu button from its stored Property and switches it between the chosen, normal and
 * locked looks. Init keeps the record and sets badge, lock and tag from it, so passing in a
 * changed record brings them up to date. OnSelectItem belongs after Init, which enables the button
 * again and puts its tag back.
 */
#include "screens/shared/navigation/MainMenuObj.h"

#include "engine/Template.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Piece.h"
#include "foundation/scene/GameObj.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/menu/MainMenuPage.h"
#include "ui/motion/AwakeREUItween.h"

void MainMenuObj::Wake() {
    if (!btn_menu) btn_menu = GetNode()->Get<engine::Button>();
}

void MainMenuObj::Init(Property property) {
    m_property = std::move(property);
    const std::string& name = m_property.title.empty() ? m_property.Id : m_property.title;
    if (lb_text && !name.empty()) lb_text->text = LanguageTools::LoadName(name);
    if (img_icon && m_property.icon) img_icon->texture = m_property.icon;
    UpdateNotifCount(m_property.notifCount);
    UpdateLockStatus();
    RemoveTag();
    if (!m_property.tag.empty()) AddTag(m_property.tag);
}

void MainMenuObj::UpdateNotifCount(std::int32_t count) {
    // Kept in the record as well, so that Refresh and OnSelectItem show this count and not an
    // older one.
    m_property.notifCount = count;
    t_imgRedNotif->SetActive(count > 0);
    if (count > 0) lb_NotifCount->text = std::to_string(count);
}

void MainMenuObj::UpdateLockStatus() {
    if (t_locked) t_locked->SetActive(m_property.isLock);
    btn_menu->isEnabled = !m_property.isLock;
}

void MainMenuObj::AddTag(std::string_view key) {
    RemoveTag();
    tag = Service::GameObj::CreatedPerfabReference(engine::Load<engine::Template>("ui/kit/NewTag")->GetRoot(), GetNode());
    // The tag takes the place of the badge.
    tag->SetLocalPosition(t_imgRedNotif->GetLocalPosition());
    auto* word = tag->GetBelow<engine::Label>(true);
    word->text = LanguageTools::LoadName(key);
    if (key != "free") return;  // other tags, such as "new", stay yellow
    tag->Get<engine::Piece>()->paint = engine::Load<engine::Paint>("news");
    word->color = engine::Color{1, 1, 1, 1};
}
void MainMenuObj::RemoveTag() {
    if (tag) engine::Destroy(tag.Get());
}

void MainMenuObj::OnSelectItem(bool isSelect) {
    if (m_property.isLock) return;
    UpdateNotifCount(m_property.notifCount);
    // The chosen button can't be pressed again until another one is chosen.
    btn_menu->isEnabled = !isSelect;
    if (layoutStyle) layoutStyle->LoadLayout(isSelect ? "active" : "normal");
    if (!isSelect) return;
    RemoveTag();
    AwakeREUItween::ReAllTween(*GetNode(), true);
    if (auto* anim = GetNode()->Get<engine::ClipPlayer>()) {
        // Stopped first, so that the clip starts over if it is still playing.
        anim->Stop();
        anim->Play();
    }
}

void MainMenuObj::OnClickmenu() {
    // Runs a copy, since the handler may replace `onclick` while it is running.
    if (const auto run = onclick) run(*this);
}
void MainMenuObj::OnClickSubmenu(const engine::Cause& clicked) {
    if (MainMenuPage::Instant) MainMenuPage::Instant->OpenSubmenu(clicked.text);
}
