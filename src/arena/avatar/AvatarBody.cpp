/*
 * Dresses a figure, changes its looks and hangs things on it. Costume and accessories are created
 * from templates, and the styles and colours are then applied to the renderers that GetRenderers
 * gathers from the figure and its clothes. Changes of clothes end in FinishChange, which swaps the
 * material style at once and schedules a refresh of the covered pieces a moment later. Hit and
 * Scale run over time, so each first stops what an earlier call left running. Weapons go to named
 * points of the figure or to nodes of the owner.
 */
#include "arena/avatar/AvatarBody.h"

#include <algorithm>
#include <utility>

#include "arena/avatar/AvatarObj.h"
#include "arena/avatar/ColorPlayer.h"
#include "arena/avatar/TextureCombile.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/motion/Moves.h"
#include "foundation/scene/GameObj.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/store/Store.h"

namespace {

using Piece = AvatarCostumeObj::CostumeObjectType;
using Costume::CostumeData;
using Costume::CostumeType;

constexpr std::size_t styleLayer = 0, paletteLayer = 1;  // of a renderer's materials: a new style keeps the colours
constexpr char scaleTimer[] = "OnPushToObject";

// Lists the costume pieces that an accessory hides. A face mask hides the other face pieces listed
// here as well as its own kind; other accessories hide just the piece of their own type.
std::vector<Piece> CoveredBy(Piece accessory) {
    if (accessory == Piece::None) return {};
    if (accessory != Piece::FaceMask) return {accessory};
    return {Piece::FaceMask, Piece::FaceGlasses, Piece::FaceEye, Piece::FaceCheek, Piece::FaceBeard, Piece::FaceStick};
}

// A row of another type counts as not found, so the id of an accessory cannot be worn as a skin.
const CostumeData* FindCostume(std::string_view id, CostumeType type) {
    const CostumeData* row = id.empty() ? nullptr : CostumeData::GetCostumeData(id);
    return row && row->CostumeType == type ? row : nullptr;
}

}  // namespace

void AvatarBody::Wake() {
    // Remembers the starting mesh, which Wear puts back when a costume names none.
    if (figure) fur = figure->mesh;
}

void AvatarBody::Init(AvatarOwner* owner, AvatarObj& avatar) {
    character = owner;
    avatarObj = &avatar;
    UpdateModel();
}

AvatarObj* AvatarBody::GetAvatarObj() const { return avatarObj.Get(); }

void AvatarBody::UpdateModel() {
    ChangeMaterialStyleToMaster();
    RefreshHideAsset();
}

// ---- Costumes ----

AvatarCostume* AvatarBody::OnEquipCostume(const engine::Template* original) {
    if (m_avatarCostume) m_avatarCostume->Des();
    m_avatarCostume = nullptr;
    // The bare mesh returns and hidden pieces show again before the new costume is made, so a null
    // template simply leaves the figure undressed.
    Wear({});
    if (original) {
        m_avatarCostume = Service::GameObj::Created(original->Get<AvatarCostume>(), GetNode());
        if (m_avatarCostume) m_avatarCostume->Init(*this);
    }
    FinishChange();
    return m_avatarCostume.Get();
}

AvatarCostume* AvatarBody::OnEquipCostume(std::string_view costumeId) {
    // An id that is empty, unknown or not a Skin passes null on, which takes the present costume
    // off.
    const CostumeData* row = avatarObj ? FindCostume(costumeId, CostumeType::Skin) : nullptr;
    return OnEquipCostume(row ? StoreCharacter::FindCostume(avatarObj->ID, row->ID) : nullptr);
}

AvatarCostume* AvatarBody::OnEquipDefaultCostume() {
    // A default set on the body wins over the table's default for this avatar's ID. With neither,
    // the empty id undresses the figure.
    if (costumeDefault) return OnEquipCostume(costumeDefault.Get());
    const CostumeData* first = avatarObj ? CostumeData::DefaultCostume(avatarObj->ID) : nullptr;
    return OnEquipCostume(first ? first->ID : "");
}

std::vector<AvatarCostume*> AvatarBody::OnEquipAccessories(const std::vector<std::string>& costumeIds) {
    std::vector<AvatarCostume*> made;
    // Ids that yield no accessory are left out, so the result can be shorter than the input. The
    // version for a single id does not call FinishChange; here one call after the loop serves them
    // all.
    for (const std::string& id : costumeIds)
        if (AvatarCostume* accessory = OnEquipAccessories(id)) made.push_back(accessory);
    FinishChange();
    return made;
}

AvatarCostume* AvatarBody::OnEquipAccessories(std::string_view costumeId) {
    const CostumeData* row = FindCostume(costumeId, CostumeType::Accessorie);
    const engine::Template* original = row ? StoreCharacter::FindAccessories(row->ID) : nullptr;
    AvatarCostume* accessory = original ? Service::GameObj::Created(original->Get<AvatarCostume>(), GetNode()) : nullptr;
    if (!accessory) return nullptr;
    m_avatarAccessories.emplace_back(accessory);
    accessory->Init(*this);
    return accessory;
}

void AvatarBody::OnUnEquipAccessories(std::string_view costumeId) {
    // Only the first accessory with this id is taken off; wearing two of the same needs two calls.
    const auto found = std::ranges::find_if(m_avatarAccessories, [&](const auto& a) { return a && a->CostumeID == costumeId; });
    if (found != m_avatarAccessories.end()) {
        (*found)->Des();
        m_avatarAccessories.erase(found);
    }
    FinishChange();
}

void AvatarBody::OnUnEquipAccessories() {
    // The member is emptied before the loop, so code reached through Des already finds no
    // accessories listed.
    for (const auto& accessory : std::exchange(m_avatarAccessories, {}))
        if (accessory) accessory->Des();
    FinishChange();
}

std::vector<AvatarCostume*> AvatarBody::avatarAccessories() const {
    std::vector<AvatarCostume*> list;
    for (const auto& accessory : m_avatarAccessories)
        if (accessory) list.push_back(accessory.Get());
    return list;
}

void AvatarBody::FinishChange() {
    ChangeMaterialStyleToMaster();
    RefreshHideAsset();
}

void AvatarBody::RefreshGetRender() {
    if (m_avatarCostume) m_avatarCostume->Init(*this);
    for (AvatarCostume* accessory : avatarAccessories()) accessory->Init(*this);
}

// Several changes in one frame are followed by one refresh.
void AvatarBody::RefreshHideAsset() {
    // The pending timer is replaced, so HideCovered runs 0.01 seconds after the last change and
    // sees the final set of accessories.
    if (TimeHideAsset) TimeHideAsset->StopAndDelete();
    TimeHideAsset = Service::Timmer::Wait(0.01f, GetNode(), [this] { HideCovered(); });
}

void AvatarBody::HideCovered() {
    if (figure) figure->SetEnabled(true);
    if (!m_avatarCostume) return;
    // Showing everything first brings back pieces whose accessory has been taken off; the loop
    // then hides what the present ones cover.
    m_avatarCostume->UnHide();
    for (const AvatarCostume* accessory : avatarAccessories())
        for (const Piece covered : CoveredBy(accessory->CostumeObjectType)) m_avatarCostume->Hide(covered);
}

void AvatarBody::CallbackToCostume(std::string_view InCase, std::string_view Data) {
    if (m_avatarCostume) m_avatarCostume->CallbackToCostume(InCase, Data);
    for (AvatarCostume* accessory : avatarAccessories()) accessory->CallbackToCostume(InCase, Data);
}

void AvatarBody::Wear(const engine::Asset<engine::Mesh>& dressed) {
    if (!figure) return;
    // The choice goes by the asset's name, and fineness is a suffix to it: "cat" with "_low" loads
    // "cat_low".
    const engine::Asset<engine::Mesh>& chosen = dressed.GetName().empty() ? fur : dressed;
    figure->mesh = fineness.empty() ? chosen : engine::Asset<engine::Mesh>(chosen.GetName() + fineness);
    figure->hiddenPieces = 0;
}

// ---- Looks ----

AvatarBody::Renderers AvatarBody::GetRenderers(bool isWithUnchange) const {
    Renderers list;
    const auto add = [&](const AvatarCostume& costume) {
        costume.AddRenderers(list);
        if (isWithUnchange) costume.AddUnchangeRenderers(list);
    };
    // The figure has to stay first in the list, because GetAllRender removes it by dropping the
    // first entry.
    if (figure) list.push_back(figure.Get());
    if (m_avatarCostume) add(*m_avatarCostume);
    for (const AvatarCostume* accessory : avatarAccessories()) add(*accessory);
    return list;
}

AvatarBody::Renderers AvatarBody::GetAllRender() const {
    Renderers list = GetRenderers(false);
    if (figure) list.erase(list.begin());
    return list;
}

std::vector<ClothCharacter*> AvatarBody::GetAllCloth() const {
    std::vector<ClothCharacter*> list;
    if (m_avatarCostume) list = m_avatarCostume->GetClothCharacterss();
    for (const AvatarCostume* accessory : avatarAccessories())
        std::ranges::copy(accessory->GetClothCharacterss(), std::back_inserter(list));
    return list;
}

// Changes only renderers whose style layer now has the shader of "from", so other special shaders
// stay and a repeated call does nothing. Nodes with the singleface prefix take toSingleFace
// instead of "to". A renderer without a material is treated as having the shader "solid".
void AvatarBody::ChangeStyle(const engine::Asset<engine::Material>& from, const engine::Asset<engine::Material>& to,
                             const engine::Asset<engine::Material>& toSingleFace) {
    for (engine::MeshRenderer* renderer : GetRenderers(true)) {
        const bool isSingleFace = AvatarJoint::Perfix::IsHasPerfixs(renderer->GetNode(), AvatarJoint::Perfix::ContsKey::singleface);
        const engine::Material* target = (isSingleFace ? toSingleFace : to).Get();
        const engine::Material* now = renderer->GetMaterial(styleLayer);
        const std::string shader = now ? now->shader : "solid";
        if (!from || !target || shader == target->shader || shader != from->shader) continue;
        engine::Material* own = renderer->GetOwnMaterial(styleLayer);
        own->shader = target->shader;
        own->CopyProperties(*target);
    }
}

void AvatarBody::ChangeMaterialStyleToMaster() {
    const StoreCharacter& store = Store::Character();
    ChangeStyle(store.MasterDefault, store.MasterChange, store.MasterChangeSingleFace);
}
void AvatarBody::ChangeMaterialStyleToMasterCapture() {
    const StoreCharacter& store = Store::Character();
    // This starts from the shader of MasterChange, so it takes effect only on renderers that
    // ChangeMaterialStyleToMaster has already switched.
    ChangeStyle(store.MasterChange, store.MasterChapture, store.MasterChapture);
}

// Has to run before ChangeMaterial if RestoreMaterial is to bring the old materials back. A
// renderer already listed keeps its first entry, so a later call does not record a replacement as
// the default.
void AvatarBody::RegisDefaultMaterial() {
    for (engine::MeshRenderer* renderer : GetRenderers(true))
        if (std::ranges::none_of(matsDefault, [&](const auto& known) { return known.first.Get() == renderer; }))
            matsDefault.emplace_back(renderer, renderer->GetMaterial(styleLayer));
}
void AvatarBody::RestoreMaterial() {
    for (const auto& [renderer, material] : matsDefault)
        if (renderer) renderer->SetMaterial(material.Get(), styleLayer);
}
void AvatarBody::ChangeMaterial(engine::Material* material) {
    for (engine::MeshRenderer* renderer : GetRenderers(true)) renderer->SetMaterial(material, styleLayer);
}

void AvatarBody::ChangeColor(engine::Color color, bool isFinishHim) {
    // Once isDead is set, only calls with isFinishHim still change the colour, and refused ones
    // leave currentColor alone too.
    if (isDead && !isFinishHim) return;
    currentColor = color;
    for (engine::MeshRenderer* renderer : GetRenderers(true)) renderer->color = color;
}
// Resets the figure and the costume's ordinary renderers; accessories, unchanging renderers and
// currentColor keep what they have.
void AvatarBody::Clean() {
    if (figure) figure->color = {};
    if (!m_avatarCostume) return;
    Renderers list;
    m_avatarCostume->AddRenderers(list);
    for (engine::MeshRenderer* renderer : list) renderer->color = {};
}

void AvatarBody::ChangeTexture(engine::Texture* palette) {
    // A null palette is passed on only if the layer already has a material, so clearing does not
    // create one for nothing.
    if (figure && (palette || figure->GetMaterial(paletteLayer))) figure->GetOwnMaterial(paletteLayer)->SetTexture(palette);
}

void AvatarBody::ChangePlayerColorOnTexture(std::int32_t team) {
    ChangePlayerColorOnTexture(ColorPlayer::Of(ColorPlayer::ColorShade::ColorSeatsBase, team), team);
}
void AvatarBody::ChangePlayerColorOnTexture(engine::Color color, std::int32_t team) {
    if (!avatarObj) return engine::LogError("AvatarBody.TextureCombile : [avatarObj == null] !!!");
    // The texture is delivered through a callback, so a caller cannot count on the new palette
    // being in place on return.
    TextureCombile::Instant()->Capture(color, *avatarObj, engine::Bound(this, [this](engine::Texture* t) { ChangeTexture(t); }), team);
}

void AvatarBody::ReLayer(std::int32_t layer) {
    for (engine::Node* node : GetNode()->GetDescendants()) node->layer = layer;
}

// ---- Hits and scaling ----

void AvatarBody::Hit() {
    if (character) character->OnHitShown(true);
    engine::Stop(corohit);
    // A second hit can arrive during the flashing, when currentColor is grey or plain. The colour
    // saved by the first hit is then kept, or the figure would stay in a flash colour.
    if (!colorBeforeHit) colorBeforeHit = currentColor;
    // An inactive node gets no routine; EndFlash follows directly, so the owner is still told that
    // the hit is over.
    if (GetNode()->IsActive())
        corohit = Run(Flash());
    else
        EndFlash();
}

engine::Routine AvatarBody::Flash() {
    constexpr engine::Color grey{0.5f, 0.5f, 0.5f, 1};
    if (avatarObj) avatarObj->animation->OnAnimForce(AnimState::hit);
    // Twelve rounds of 0.05 seconds grey and 0.05 plain make 1.2 seconds.
    for (int i = 0; i < 12; ++i) {
        ChangeColor(grey);
        co_await engine::Seconds(0.05);
        ChangeColor({});
        co_await engine::Seconds(0.05);
    }
    EndFlash();
}

void AvatarBody::EndFlash() {
    // colorBeforeHit also marks that a hit is being shown; when it is empty there is no colour to
    // restore.
    if (!colorBeforeHit) return;
    ChangeColor(*std::exchange(colorBeforeHit, {}));
    if (character) character->OnHitShown(false);
}

// Hiding ends the flashing routine, so the colour is restored here.
void AvatarBody::Disabled() {
    if (IsAlive() && colorBeforeHit) ChangeColor(*std::exchange(colorBeforeHit, {}));
}

void AvatarBody::Scale(bool Down, bool isForce) {
    if (!character || !character->t_body) return;
    engine::Node* node = character->t_body.Get();
    // The earlier move and its timer have to end first, or the old finish would set its own end
    // size in the middle of the new change.
    engine::EndMoves(node);
    Service::Timmer::StopAndDelete(scaleTimer);
    // Cloth is switched off before the body shrinks, and on again only when it has grown to full
    // size.
    if (Down && m_avatarCostume) m_avatarCostume->ActiveClothCharacters(false, 0);
    // Down goes from 1 to 0 and up from 0 to 1, as "to" is one minus "from". With isForce the end
    // size is set at once, without move or timer.
    const engine::Vec3 from = Down ? engine::Vec3{1, 1, 1} : engine::Vec3{}, to = engine::Vec3{1, 1, 1} - from;
    node->SetLocalScale(isForce ? to : from);
    if (isForce) return;
    engine::ScaleTo(node, to, 1);
    // The node is captured as a reference and tested, because it may be destroyed during the
    // second of waiting.
    const auto finish = [this, node = engine::Ref(node), Down, to] {
        if (node) node->SetLocalScale(to);
        if (!Down && m_avatarCostume) m_avatarCostume->ActiveClothCharacters(true, 0);
    };
    Service::Timmer::Wait(1, engine::Bound(this, finish))->ID = scaleTimer;
}

// ---- Weapons and carried things ----

WeaponObj* AvatarBody::OnTakeWeapon(const std::string& name) {
    // The old weapon goes even if the new name is empty or unknown, so an empty name just puts it
    // away.
    if (m_weapon) engine::Destroy(m_weapon->GetNode());
    m_weapon = nullptr;
    const engine::Template* original = name.empty() ? nullptr : Store::Action().FindWeapon(name);
    const auto* weapon = original ? original->Get<WeaponObj>() : nullptr;
    if (!weapon) return nullptr;
    // Carried weapons are hidden only now that a template is found; a failed call leaves them as
    // they were.
    OnPortableWeapon(false);
    engine::LogInfo("Weapon : " + name);
    // A weapon for f_rotate hangs on the owner's turning node, others on a point of the figure. If
    // that place is missing, the body's own node takes the weapon.
    const bool isTurning = weapon->weapon_position == avatarbody::f_rotate && character;
    engine::Node* hand = isTurning ? character->t_rotate.Get() : FindHierarchy(weapon->weapon_position);
    m_weapon = Service::GameObj::Created(weapon, hand ? hand : GetNode());
    m_weapon->GetNode()->SetLocalRotation({});
    // The weapon disappears by itself after three seconds, which is why other methods test
    // m_weapon before using it.
    engine::DestroyAfter(m_weapon->GetNode(), 3);
    return m_weapon.Get();
}

void AvatarBody::OnClearWeapon() {
    OnPortableWeapon(true);
    if (m_weapon) engine::Destroy(m_weapon->GetNode());
}

void AvatarBody::OnPortableWeapon(bool display) {
    for (const auto& weapon : portable_weapon)
        if (weapon) weapon->SetActive(display);
}

// The three cases are nodes of the owner and give null without one. Other parts are looked up on
// the figure by the name of the enum value.
engine::Node* AvatarBody::OnFindParentBody(avatarbody part) const {
    switch (part) {
        case avatarbody::f_base: return character ? character->t_hero.Get() : nullptr;
        case avatarbody::f_rotate: return character ? character->t_rotate.Get() : nullptr;
        case avatarbody::f_root: return character ? character->GetNode() : nullptr;
        default: return FindHierarchy(part);
    }
}

void AvatarBody::OnParentBody(engine::Node* node, avatarbody part) { OnParentBody(node, OnFindParentBody(part)); }
void AvatarBody::OnParentBody(engine::Node* node, engine::Node* parent) { Service::GameObj::Parent(node, parent); }
void AvatarBody::OnDesParentBody(std::string_view name, avatarbody part) {
    if (engine::Node* place = OnFindParentBody(part)) engine::Destroy(place->FindChild(name));
}

engine::Node* AvatarBody::FindHierarchy(avatarbody part) const { return FindCostumeHierarchy(core::NameOf(part)); }
engine::Node* AvatarBody::FindCostumeHierarchy(std::string_view name) const {
    // Null is a normal answer here, for a missing figure or an empty name, so OnTakeWeapon and
    // AvatarAnim::Body fall back to a node of their own.
    return figure && !name.empty() ? figure->GetPoint(name) : nullptr;
}

// Sets the joint up at the first call and reuses it later, while SetupJoint removes the present
// one and builds another.
AvatarJoint& AvatarBody::avatarJoint() {
    if (!m_avatarJoint) m_avatarJoint = AvatarJoint::Setup(*this, true);
    return *m_avatarJoint;
}
void AvatarBody::SetupJoint() {
    DesJoint();
    m_avatarJoint = AvatarJoint::Setup(*this, false);
}
void AvatarBody::DesJoint() {
    if (m_avatarJoint) m_avatarJoint->Des();
}
