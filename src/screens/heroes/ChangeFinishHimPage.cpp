/*
 * Fills a grid with the finishing shots and marks the player's default one. The same method serves
 * that first mark and every tap: it highlights the cell, stores its ID as the default and tells
 * the opener, so nothing is left to do on closing.
 */
#include "screens/heroes/ChangeFinishHimPage.h"

#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "player/tools/AllTools.h"
#include "player/views/PlayerEntity.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"

ChangeFinishHimPage* ChangeFinishHimPage::OpenPage(engine::Node* root, std::function<void()> changed) {
    auto* page = dynamic_cast<ChangeFinishHimPage*>(Page::Open(source, OpenAmount::once, root));
    if (page) page->changed = std::move(changed);
    return page;
}

void ChangeFinishHimPage::OnInit() {
    Sound::Play(Sound::Playlist().sfx_movepage);
    if (!Owner::User) return onClose();
    ResourcePage::OpenPage(*this, LanguageTools::LoadName("finish_title"), engine::Bound(this, [this] { onClose(); }), layer::ContentPage,
                           ResourcePage::Style::OnlyResourse, {});
    // Copied before the grid is filled, because marking the matching cell writes the same setting
    // while the grid is still being filled.
    const std::string chosen = Owner::User->PlayerEntity->FinishHimDefaultID();
    FillList(*grid, p_Obj, DurableData::GetDurableDatas(DurableData::DurableType::FinishingShot), [&](Obj& cell, const DurableData* row) {
        cell.data = row->ID;
        cell.icon->texture = row->Icon();
        cell.label_header->text = row->Name();
        cell.Onclick = [this](Obj& tapped) { SelectThisAvatar(tapped); };
        if (row->ID == chosen) SelectThisAvatar(cell);
    });
}

void ChangeFinishHimPage::SelectThisAvatar(Obj& cell) {
    Choice::Choose(cell);
    // Also runs for the mark made while filling, when the ID is unchanged.
    Owner::Tools()->PlayerEntity->SetFinishHimDefaultID(cell.data);
    if (changed) changed();
}
