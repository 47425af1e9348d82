/*
 * Builds a hero under a preview node and lets that node's own camera draw it into an image. The
 * Start overloads reduce their input to a hero, a costume and accessories, or take an existing
 * avatar; Init then ties avatar, camera, image and dragging together and enters the preview in a
 * shared list, where Find and Des look it up by ID. Init has to run before the costume, the angles
 * or the setup of the avatar are used, because these go through m_avatar.
 */
#include "screens/shared/CharacterPreview.h"

#include "foundation/scene/GameObj.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/store/Store.h"
#include "match/player/PlayingInfo.h"
#include "player/views/PlayerEntity.h"
#include "screens/shared/CameraPicture.h"
#include "ui/widgets/DragToSpin.h"

namespace {

constexpr std::int32_t layer = 8;  // what only the cameras of previews see

}  // namespace

CharacterPreview* CharacterPreview::Create() {
    engine::Node* made = Service::GameObj::Created(Store::Character().pPreview.gameObject());
    return made ? made->Get<CharacterPreview>() : nullptr;
}

CharacterPreview* CharacterPreview::Start(const Character::CharacterData& hero, const std::string& costumeID, const Texts& accessories,
                                          engine::Image& image, std::int32_t seat) {
    CharacterPreview* preview = Create();
    AvatarObj* avatar = preview ? AvatarObj::Create(hero.ID, preview->t_character.Get()) : nullptr;
    // Without an avatar the preview just created has to go too, or an empty node would stay
    // behind.
    if (!avatar) {
        if (preview) preview->Close();
        return nullptr;
    }
    // Detail follows the size shown: a height of 500 still takes the menu version, 501 the
    // portrait one.
    avatar->body->fineness = image.GetHeight() > 500 ? ".portrait" : ".menu";
    avatar->animation->isIdelAnim = true;
    avatar->Init();
    preview->Init(*avatar, image);
    preview->UpdateCharacter(costumeID, accessories, seat);
    return preview;
}

CharacterPreview* CharacterPreview::Start(const Character::CharacterData& hero, const Playing::Compact& compact, engine::Image& image,
                                          std::int32_t seat) {
    return Start(hero, compact.Stored().CostumeID, compact.Stored().AccessorieIDs, image, seat);
}

CharacterPreview* CharacterPreview::Start(const User::Inspector::UserCharacter& hero, engine::Image& image, std::int32_t seat) {
    // An unknown hero is replaced by the default character in its default costume, while the
    // accessories are still taken from the record if there is one.
    const bool isKnown = hero && !hero.CharacterID().empty() && hero.CharacterData();
    const Character::CharacterData* row = isKnown ? hero.CharacterData() : Character::CharacterData::GetDefaultCharacter();
    return row ? Start(*row, isKnown ? hero.CostumeID() : std::string(), hero ? hero.AccessorieUsing() : Texts(), image, seat) : nullptr;
}

CharacterPreview* CharacterPreview::Start(const Costume::CostumeData& costume, engine::Image& image) {
    const Character::CharacterData* hero = WhoWears(costume);
    const bool isSkin = costume.CostumeType == Costume::CostumeType::Skin;
    // A skin is worn as the costume itself. Anything else becomes the single accessory over the
    // default costume.
    return hero ? Start(*hero, isSkin ? costume.ID : "", isSkin ? Texts() : Texts{costume.ID}, image, -1) : nullptr;
}
// A skin names its own hero. Other items fit no particular one, so they go on the signed-in
// player's default hero, or on the general default when nobody is signed in. The result can be
// null, which Start checks.
const Character::CharacterData* CharacterPreview::WhoWears(const Costume::CostumeData& costume) {
    if (costume.CostumeType == Costume::CostumeType::Skin) return costume.CharacterData();
    return Owner::User ? Owner::User->PlayerEntity->CharacterDefault().CharacterData() : Character::CharacterData::GetDefaultCharacter();
}

CharacterPreview* CharacterPreview::Start(AvatarObj& avatar, engine::Image& image) {
    CharacterPreview* preview = Create();
    if (!preview) return nullptr;
    // The avatar now hangs under the preview's node, so closing the preview destroys it as well.
    // Its rotation is cleared because turning is done on t_character.
    Service::GameObj::Parent(avatar.GetNode(), preview->t_character.Get());
    avatar.GetNode()->SetLocalRotation({});
    avatar.animation->isIdelAnim = true;
    avatar.Init();
    avatar.body->ReLayer(layer);
    avatar.body->Clean();
    preview->Init(avatar, image);
    return preview;
}

// Replaces an avatar held from before by destroying its node, so the preview owns one at a time.
// References to previews that have since been destroyed are dropped here, just before the new one
// is added.
void CharacterPreview::Init(AvatarObj& avatar, engine::Image& image) {
    if (m_avatar) engine::Destroy(m_avatar->GetNode());
    m_avatar = &avatar;
    cam->GetNode()->GetOrAdd<CameraPicture>()->ShowIn(image);
    auto* spin = image.GetNode()->GetOrAdd<DragToSpin>();
    spin->target = t_character.Get();
    spin->speedFactor = 1;
    CameraPicture::KeepApart(*GetNode());
    UpdateRotate(RotateStyleType::None);
    SetCameraPosition();
    std::erase_if(CharacterPreviews, [](const auto& one) { return !one; });
    CharacterPreviews.emplace_back(this);
}

// The list may still hold references to destroyed previews, as they are only swept in Init, hence
// the test of each. When several previews share an ID, the oldest one is found.
CharacterPreview* CharacterPreview::Find(std::string_view id) {
    for (const auto& one : CharacterPreviews)
        if (one && one->ID == id) return one.Get();
    return nullptr;
}
void CharacterPreview::Des(std::string_view id) {
    if (CharacterPreview* preview = Find(id)) preview->Close();
}

// An empty costume ID means the default costume. Old accessories come off first, so the given list
// replaces them instead of adding to them, and an empty list leaves none. The layer is set last,
// after the body has changed, so that the preview cameras see the new parts too.
void CharacterPreview::UpdateCharacter(const std::string& costumeID, const Texts& accessories, std::int32_t seat) {
    costumeID.empty() ? m_avatar->body->OnEquipDefaultCostume() : m_avatar->body->OnEquipCostume(costumeID);
    m_avatar->body->OnUnEquipAccessories();
    m_avatar->body->OnEquipAccessories(accessories);
    if (seat != -1) m_avatar->body->ChangePlayerColorOnTexture(seat);
    m_avatar->body->ReLayer(layer);
}
void CharacterPreview::UpdateCharacter(const User::Inspector::UserCharacter& hero, std::int32_t seat) {
    UpdateCharacter(hero.CostumeID(), hero.AccessorieUsing(), seat);
}
void CharacterPreview::UpdateCharacter(const Texts& accessories) {
    m_avatar->body->OnUnEquipAccessories();
    m_avatar->body->OnEquipAccessories(accessories);
    m_avatar->body->ReLayer(layer);
}

void CharacterPreview::UpdateRotate(RotateStyleType wanted) {
    const auto style = std::ranges::find(RotateStyles, wanted, &RotateStyle::rotateStyleType);
    // A style missing from the list falls back to the first entry, and an empty list to 180
    // degrees.
    UpdateRotate(style != RotateStyles.end() ? style->value : RotateStyles.empty() ? 180 : RotateStyles.front().value);
}

// Falls back to default preview data when there is no avatar or it has no setup. The fallback is
// static, so the returned reference stays valid.
const StoreAnimation::PreviewData& CharacterPreview::Setup() const {
    static const StoreAnimation::PreviewData usual;
    const StoreAnimation::ChatacterStep* setup = m_avatar ? m_avatar->characterSetup() : nullptr;
    return setup ? setup->Preview : usual;
}
void CharacterPreview::FixPreviewScalePerfectSize() { t_character->SetLocalScale(engine::Vec3{1, 1, 1} * Setup().previewSize); }
void CharacterPreview::SetCameraPosition() {
    // Without a custom view, scale and camera stay as the template placed them.
    if (!Setup().isCustomCameraView) return;
    FixPreviewScalePerfectSize();
    cam->GetNode()->SetLocalPosition(Setup().previewCameraPosition);
    cam->GetNode()->SetLocalEuler(Setup().previewCameraRotate);
}

// The flag is needed because an empty reference alone can't tell a parent that was destroyed from
// one that was never set. Passing null therefore closes the preview at its next Step.
void CharacterPreview::SetParentDestory(engine::Node* parent) {
    watched = parent;
    isWatching = true;
}
void CharacterPreview::Step() {
    if (isWatching && !watched) Close();
}
void CharacterPreview::Close() { engine::Destroy(GetNode()); }
