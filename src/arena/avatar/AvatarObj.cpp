/*
 * Creates a hero, dresses it once and makes copies of it. Init() sets up animation and body, then
 * takes the outfit from the owner, or the default costume if there is none. Clone() relies on this
 * order: it dresses the copy through the owner and cuts the link afterwards.
 */
#include "arena/avatar/AvatarObj.h"

#include "arena/avatar/AvatarOwner.h"
#include "arena/staging/FinishHimObj.h"
#include "engine/Scene.h"
#include "foundation/scene/GameObj.h"
#include "gamedata/store/Store.h"

AvatarObj* AvatarObj::Create(std::string_view characterId, engine::Node* parent) {
    const engine::Template* original = Store::Character().FindAvatar(characterId);
    engine::Node* made = original ? Service::GameObj::Created(original->GetRoot(), parent) : nullptr;
    if (!made) return nullptr;
    made->SetLocalRotation({});
    return made->Get<AvatarObj>();
}

void AvatarObj::Init(AvatarOwner* owner) {
    // The flag is set before the work starts, so the later call from Start() does nothing. An
    // owner has to be given in the first call.
    if (std::exchange(isInit, true)) return;
    character = owner;
    animation->Init(owner, *this);
    body->Init(owner, *this);
    const AvatarOwner::Outfit outfit = owner ? owner->GetOutfit() : AvatarOwner::Outfit();
    if (outfit.CostumeID.empty())
        body->OnEquipDefaultCostume();
    else
        body->OnEquipCostume(outfit.CostumeID);
    if (owner) {
        body->ChangePlayerColorOnTexture(outfit.team);
        body->OnEquipAccessories(outfit.AccessorieIDs);
    }
    // Comes last, so the defaults are taken from the hero in full dress.
    body->RegisDefaultMaterial();
}

void AvatarObj::Ready() {
    GetNode()->SetActive(true);
    if (character) Service::GameObj::Parent(GetNode(), character->t_body.Get());
}

void AvatarObj::UnlinkOwnerCharacterObj() {
    character = nullptr;
    animation->character = nullptr;
    body->character = nullptr;
}

AvatarObj* AvatarObj::Clone(engine::Node* root, engine::Material* material, std::optional<engine::Color> color) const {
    AvatarObj* copy = Create(ID, root);
    if (!copy) return nullptr;
    // The root is reset before the copy gets its rotation; turning the root afterwards would turn
    // the copy too.
    Service::GameObj::ResetTransform(root);
    copy->GetNode()->SetRotation(GetNode()->GetRotation());
    copy->Init(character.Get());
    // Unlinked only after Init(), which needs the owner for its outfit. The other way round the
    // copy would wear the default costume.
    copy->UnlinkOwnerCharacterObj();
    for (engine::MeshRenderer* renderer : copy->GetNode()->GetAllBelow<engine::MeshRenderer>(true)) {
        if (material) renderer->SetMaterial(material);
        if (color) renderer->color = *color;
    }
    return copy;
}

const StoreAnimation::ChatacterStep* AvatarObj::characterSetup() const { return Store::Animation().Find(ID); }

void AvatarObj::Dead(const std::string& FinishHimID, std::function<void()> done) {
    // Lets a hero that had shrunk into an object grow out again before the finishing move opens.
    body->Scale(false, true);
    FinishHimObj::Open(FinishHimID, *this, std::move(done));
}
