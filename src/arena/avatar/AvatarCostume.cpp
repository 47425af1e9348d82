/*
 * Collects what a costume's nodes draw, simulate and emit, hangs its pieces on the body, and reads
 * or writes where those pieces sit. OnReference() fills the list of pieces and has to run before
 * Init(), which works from that list. Skins and accessories then part ways: a skin changes the
 * critter's mesh and texture, while an accessory goes to the joints and takes its places from the
 * database. Pieces may leave the costume's own node for good, so later steps go through the list
 * of pieces rather than the node tree.
 */
#include "arena/avatar/AvatarCostume.h"

#include "arena/avatar/AvatarBody.h"
#include "arena/avatar/AvatarDatabase.h"
#include "arena/avatar/AvatarObj.h"
#include "arena/avatar/FigurePiece.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "foundation/scene/GameObj.h"
#include "foundation/text/Parse.h"

namespace {

constexpr char clothTimer[] = "ActiveClothCharacters", anyAccessory[] = "acc_accessoire_template";

}  // namespace

// May run again on the same costume: the lists are emptied first, so nothing is gathered twice.
// The nodes are listed before SnapToBody() moves any piece away.
void AvatarCostume::Init(AvatarBody& body) {
    m_body = &body;
    Renderers.clear();
    UnchangeRenderers.clear();
    ClothCharacters.clear();
    ParticleSystems.clear();
    std::vector<engine::Node*> nodes = GetNode()->GetDescendants();
    // A piece that an earlier Init() moved to a joint is no longer a descendant of the costume.
    // Without this step its renderers, cloth and particles would be missing from the lists.
    for (const auto& piece : AvatarCostumeObjs)  // including pieces that already hang from a joint
        if (piece && !piece->GetNode()->IsBelow(GetNode())) {
            nodes.push_back(piece->GetNode());
            for (engine::Node* node : piece->GetNode()->GetDescendants()) nodes.push_back(node);
        }
    for (engine::Node* node : nodes) Gather(*node);

    const bool isSkin = CostumeType == Costume::CostumeType::Skin;
    if (isSkin) body.Wear(dressed);
    // Load() comes after this, because it writes the stored places to pieces that already hang
    // from their joints.
    SnapToBody(body);
    if (isSkin)
        body.ChangeTexture(texture_color.Get());
    else if (body.GetAvatarObj())
        Load(body.GetAvatarObj()->ID);
    for (engine::Node* node : nodes)
        if (auto* drawn = node->Get<FigurePiece>(); drawn && body.figure) drawn->Init(*body.figure);
}

// A node with particles is not looked at for a mesh renderer, and particles marked "unchange"
// enter no list. Cloth is tested on its own, so one node can be in both a renderer list and the
// cloth list.
void AvatarCostume::Gather(engine::Node& node) {
    const bool isUnchanged = node.name.find("unchange") != std::string::npos;
    if (auto* particles = node.Get<engine::Particles>()) {
        if (!isUnchanged) ParticleSystems.emplace_back(particles);
    } else if (auto* renderer = node.Get<engine::MeshRenderer>()) {
        (isUnchanged ? UnchangeRenderers : Renderers).emplace_back(renderer);
    }
    if (auto* cloth = node.Get<ClothCharacter>()) ClothCharacters.emplace_back(cloth);
}

void AvatarCostume::SnapToBody(AvatarBody& body) {
    const bool isSkin = CostumeType == Costume::CostumeType::Skin;
    for (const auto& piece : AvatarCostumeObjs) {
        if (!piece) continue;
        // Tells the piece its costume before it moves; from a joint it could not find the costume
        // through its parent.
        piece->Init(this);
        if (piece->position.empty()) continue;
        engine::Node* place = isSkin ? body.FindCostumeHierarchy(piece->position) : body.avatarJoint().Find(piece->position);
        // With no such place on this body, the piece stays where it is.
        if (place) Service::GameObj::Parent(piece->GetNode(), place);
    }
}

// Finds only pieces that are still below the costume, so it belongs before SnapToBody();
// afterwards it would lose those that hang from joints.
void AvatarCostume::OnReference() {
    AvatarCostumeObjs.clear();
    for (engine::Node* node : GetNode()->GetDescendants())
        if (auto* piece = node->Get<AvatarCostumeObj>()) AvatarCostumeObjs.emplace_back(piece);
}

void AvatarCostume::Hide(AvatarCostumeObj::CostumeObjectType type) {
    // None is the kind of pieces that are not to be covered, so it must not reach the comparison
    // below. Kinds match exactly: Hide(Head), which is 10, leaves a Hat, which is 12, visible.
    if (type == AvatarCostumeObj::CostumeObjectType::None) return;
    for (const auto& piece : AvatarCostumeObjs)
        if (piece && piece->costumeObjectType == type) piece->Hide(true);
}
// Shows every piece, whatever hid it, so kinds that are still covered need another Hide()
// afterwards.
void AvatarCostume::UnHide() {
    for (const auto& piece : AvatarCostumeObjs)
        if (piece) piece->Hide(false);
}

AvatarBody* AvatarCostume::body() const { return m_body.Get(); }

// Pieces that hang from the body would survive the costume's node, so each is destroyed by itself
// first.
void AvatarCostume::Des() {
    for (const auto& piece : AvatarCostumeObjs)
        if (piece) engine::Destroy(piece->GetNode());
    engine::Destroy(GetNode());
}

void AvatarCostume::CallbackToCostume(std::string_view InCase, std::string_view Data) {
    for (const auto& piece : AvatarCostumeObjs)
        if (piece) piece->CallbackToCostume(InCase, Data);
}

void AvatarCostume::ActiveClothCharacters(bool isOn, float wait) {
    // Stops a call that is still waiting, so when switching on and off in quick succession the
    // later call decides.
    Service::Timmer::StopAndDelete(clothTimer);
    const auto apply = [this, isOn] {
        // The list is read when the wait is over, not when the timer starts. Cloth is restarted
        // only after its node is active.
        for (ClothCharacter* cloth : GetClothCharacterss()) {
            cloth->GetNode()->SetActive(isOn);
            if (isOn) cloth->OnRestart();
        }
    };
    Service::Timmer::Wait(wait, engine::Bound(this, apply))->ID = clothTimer;
}

std::vector<ClothCharacter*> AvatarCostume::GetClothCharacterss() const {
    std::vector<ClothCharacter*> list;
    Add(ClothCharacters, list);
    return list;
}
std::vector<engine::Particles*> AvatarCostume::GetParticleSystems() const {
    std::vector<engine::Particles*> list;
    Add(ParticleSystems, list);
    return list;
}

// ---- Places ----

void AvatarCostume::Load(std::string_view characterId) {
    // The costume's own row goes before the row shared by accessories, and this is decided for
    // each piece by its node name. If the own row has "hat" and the shared one has "hat" and
    // "bag", the hat is placed by the first and the bag by the second. A piece in neither keeps
    // its place.
    const Service::Formula own = LoadAccessorie(characterId, CostumeID), any = LoadAccessorie(characterId, anyAccessory);
    for (const auto& piece : AvatarCostumeObjs) {
        if (!piece) continue;
        const std::string& name = piece->GetNode()->name;
        const Service::FormulaData& place = own[name].isHave ? own[name] : any[name];
        if (!place.isHave) continue;
        // Caught for each piece, so one unreadable text is logged and the remaining pieces are
        // still placed.
        try {
            Service::String::StringToTransform(place.Text, *piece->GetNode());
        } catch (const std::exception& e) {
            engine::LogError("accessorie: " + std::string(characterId) + '/' + CostumeID + '/' + name + ": " + e.what());
        }
    }
}

Service::Formula AvatarCostume::LoadAccessorie(std::string_view characterId, std::string_view costumeId) const {
    // The table is nested: hero, then costume, then piece. An empty costumeId stands for this
    // costume.
    return AvatarDatabase::Get("accessorie")[characterId].SubFormula()[costumeId.empty() ? CostumeID : costumeId].SubFormula();
}

void AvatarCostume::Save(std::string_view characterId, std::string_view costumeId) const {
    Service::Formula places;
    for (const auto& piece : AvatarCostumeObjs)
        if (piece) places.AddFormula(piece->GetNode()->name, Service::String::TransformToString(*piece->GetNode()));
    Service::Formula database = AvatarDatabase::Get("accessorie");
    // The hero's row has to exist before the costume's row can be put into it.
    if (!database[characterId].isHave) database.AddFormula(characterId, Service::Formula());
    database[characterId].SubFormula().AddOrUpdateFormula(costumeId, places);
}
