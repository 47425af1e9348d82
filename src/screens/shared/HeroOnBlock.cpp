/*
 * Keeps at most one live preview in its picture. Both public Show methods clear the former one,
 * start another and hand it to the private Show, which scales and turns it and ties its life to
 * this node.
 */
#include "screens/shared/HeroOnBlock.h"

#include "foundation/scene/GameObj.h"
#include "player/views/UserCharacter.h"

void HeroOnBlock::Clear() {
    if (shown) shown->Close();
    picture->texture = nullptr;
}
void HeroOnBlock::Show(const User::Inspector::UserCharacter& hero) {
    Clear();
    Show(CharacterPreview::Start(hero, *picture, -1));
}
void HeroOnBlock::Show(const Costume::CostumeData& costume) {
    Clear();
    Show(CharacterPreview::Start(costume, *picture));
}

void HeroOnBlock::Show(CharacterPreview* preview) {
    shown = preview;
    if (!preview) return;
    preview->FixPreviewScalePerfectSize();
    preview->UpdateRotate(CharacterPreview::RotateStyleType::Right);
    preview->SetParentDestory(GetNode());
    // The copied block goes under the preview's node, so it disappears with the preview.
    if (ground) Service::GameObj::Created(ground.Get(), preview->GetNode())->SetActive(true);
}
