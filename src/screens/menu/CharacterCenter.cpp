/*
 * Fills the middle of the menu with one hero: the one passed in, else the signed-in player's
 * current one. Each update closes the old preview and blanks picture and name first, so when no
 * hero is found the place stays empty and null comes back. Show relies on m_character being set by
 * then.
 */
#include "screens/menu/CharacterCenter.h"

#include "foundation/scene/GameObj.h"
#include "player/tools/AllTools.h"
#include "player/views/PlayerEntity.h"

CharacterPreview* CharacterCenter::UpdateCharacterCenter(const User::Inspector::UserCharacter* shown) {
    if (Owner::User) Owner::Tools()->Rent->RestoreRentHeroTimeOut();
    // Read before the old preview closes: a hero says hello when none stood here before, not when
    // it replaces another.
    const bool isFirst = !currentCharacterPreview;
    if (currentCharacterPreview) currentCharacterPreview->Close();
    const auto hero = shown ? *shown : Owner::User ? Owner::User->PlayerEntity->CharacterDefault() : User::Inspector::UserCharacter();
    m_character = hero ? hero.CharacterData() : nullptr;
    t_EnterCharacter->SetActive(m_character);
    ui_imgCharacter->texture = nullptr;
    ui_textName->text = "";
    if (!m_character) return nullptr;

    Show(hero);
    if (currentCharacterPreview && isFirst) currentCharacterPreview->avatar()->animation->OnAnimState(AnimState::hello);
    return currentCharacterPreview.Get();
}

void CharacterCenter::Show(const User::Inspector::UserCharacter& hero) {
    ui_textName->text = m_character->Name();
    const ProgressSystem::LevelData progress = hero.ProgressCharacter();
    ui_textLv->text = std::to_string(progress.Level);
    ui_imgBarExp->SetValue(hero.IsMaxedLevelProgress() ? 1 : progress.Subtract.Percent);

    CharacterPreview* preview = CharacterPreview::Start(hero, *ui_imgCharacter, -1);
    currentCharacterPreview = preview;
    // Name, level and bar are filled in by now; without a preview just the figure and its fade are
    // missing.
    if (!preview) return;
    preview->ID = previewID;
    preview->FixPreviewScalePerfectSize();
    preview->UpdateRotate(CharacterPreview::RotateStyleType::Right);
    preview->SetParentDestory(GetNode());
    Service::GameObj::CreatedPerfabReference(ground.Get(), preview->GetNode())->SetActive(true);
    // Each preview is new and has to be told the voice setting that was kept from the last
    // SetVoice.
    SetVoice(isVoiceHeard);
    fadeIn->SetEnabled(true);
    fadeIn->ResetToBeginning();
    fadeIn->PlayForward();
}

void CharacterCenter::SetVoice(bool isHeard) {
    isVoiceHeard = isHeard;
    if (currentCharacterPreview) currentCharacterPreview->avatar()->animation->OnCharacterVoiceActive(isHeard);
}
