/*
 * Builds the set of joints for one body and keeps each joint hanging from its skeleton point, or
 * some levels above it. Setup() creates the set, Init() names the joints and LoadByLocal() places
 * them, first plainly at their points and then by the hero's row in the database. Every change of
 * level goes through RefreshJoint(), which starts again from the point. SaveToLocal() writes the
 * same keys that LoadByLocal() reads.
 */
#include "arena/avatar/AvatarJoint.h"

#include <algorithm>

#include "arena/avatar/AvatarBody.h"
#include "arena/avatar/AvatarDatabase.h"
#include "arena/avatar/AvatarObj.h"
#include "engine/Scene.h"
#include "foundation/scene/GameObj.h"
#include "foundation/text/Parse.h"
#include "foundation/text/String.h"
#include "gamedata/store/Store.h"

namespace {

constexpr char database[] = "characterjoint";

}  // namespace

AvatarJoint* AvatarJoint::Setup(AvatarBody& body, bool isNormalize) {
    const engine::Node* original = Store::Character().pJointSetup.gameObject();
    // Without an authored set the new one has no joints, and Find() returns none for every name.
    engine::Node* made = original ? Service::GameObj::Created(original, body.GetNode()) : engine::CreateNode("joints", body.GetNode());
    auto* set = made->GetOrAdd<AvatarJoint>();
    set->Init(body);
    if (isNormalize) set->Normalize();
    return set;
}

void AvatarJoint::Init(AvatarBody& body) {
    // Must be set before LoadByLocal(), which finds both the hero and the skeleton points through
    // the body.
    avatarBody = &body;
    for (const AvatarJointData& data : AvatarJointDatas)
        if (data.Joint) data.Joint->name = "custom-joint : " + std::string(core::NameOf(data.body)).substr(2);
    LoadByLocal();
}

void AvatarJoint::Normalize() {
    for (AvatarJointData& data : AvatarJointDatas) {
        if (!data.Joint) continue;
        // The bare node is created below the old joint, so it starts from its place, and is moved
        // out before that joint is destroyed; otherwise it would go with it.
        engine::Node* bare = engine::CreateNode(data.Joint->name, data.Joint.Get());
        bare->SetParent(data.Joint->GetParent());
        engine::Destroy(data.Joint);
        data.Joint = bare;
    }
    isNormalize = true;
}

void AvatarJoint::Des() {
    // Joints hang from the skeleton and not from this node, so destroying the node alone would
    // leave them behind.
    for (const AvatarJointData& data : AvatarJointDatas) engine::Destroy(data.Joint);
    engine::Destroy(GetNode());
}

// ---- Places ----

void AvatarJoint::LoadByLocal() {
    // Every joint is put at its point first, so a hero without a row in the table still gets
    // usable joints.
    for (const AvatarJointData& data : AvatarJointDatas) RefreshJoint(data, true);
    const AvatarObj* avatar = avatarBody ? avatarBody->GetNode()->Get<AvatarObj>() : nullptr;
    const Service::Formula book = AvatarDatabase::Get(database);
    if (!avatar || !book[avatar->ID].isHave) return;
    const Service::Formula places = book[avatar->ID].SubFormula();
    for (AvatarJointData& data : AvatarJointDatas) {
        if (!data.Joint) continue;
        const Service::Formula place = places[core::NameOf(data.body)].SubFormula();
        // The level is read before RefreshJoint(), which climbs by it. Position, scale and
        // rotation follow after, because the reset would wipe them and they are relative to the
        // parent reached by the climb.
        data.up = place["up"].ValueInt();
        data.Joint->name += std::to_string(data.up);
        RefreshJoint(data, true);
        data.Joint->SetLocalPosition(Service::String::PassStringToVector3(place["position"].Text));
        data.Joint->SetLocalScale(place["scale"].isHave ? Service::String::PassStringToVector3(place["scale"].Text)
                                                        : engine::Vec3{1, 1, 1});
        data.Joint->SetLocalEuler(Service::String::PassStringToVector3(place["rotation"].Text));
    }
}

void AvatarJoint::SaveToLocal() const {
    const AvatarObj* avatar = avatarBody ? avatarBody->GetNode()->Get<AvatarObj>() : nullptr;
    if (!avatar) return;
    Service::Formula places;
    for (const AvatarJointData& data : AvatarJointDatas) {
        if (!data.Joint) continue;
        Service::Formula place;
        // Local values mean something only together with the parent they were taken from, which is
        // why the level is saved with them.
        place.AddFormula("position", Service::String::VectorToString(data.Joint->GetLocalPosition()));
        place.AddFormula("scale", Service::String::VectorToString(data.Joint->GetLocalScale()));
        place.AddFormula("rotation", Service::String::VectorToString(data.Joint->GetLocalEuler()));
        place.AddFormula("up", data.up);
        places.AddFormula(core::NameOf(data.body), place);
    }
    AvatarDatabase::Get(database).AddOrUpdateFormula(avatar->ID, places);
}

void AvatarJoint::RefreshJoint(const AvatarJointData& data, bool isReset) {
    if (!data.Joint) return;
    // These three are not looked up on the skeleton: they get no parent and do not climb.
    const bool isOnBody = data.body != avatarbody::f_base && data.body != avatarbody::f_rotate && data.body != avatarbody::f_root;
    engine::Node* point = avatarBody && isOnBody ? avatarBody->FindHierarchy(data.body) : nullptr;
    data.Joint->SetParent(point, !isReset);
    if (isReset) data.Joint->ResetPlace();
    // Climbs only after the reset, which therefore happens directly at the point. Level 0 leaves
    // the joint below the point itself, level 1 puts it below the point's parent.
    if (point) data.Joint->SetParent(GetRoot(data.up, point));
}

void AvatarJoint::UpJoint(AvatarJointData& data) {
    // Levels count from the skeleton point, not from the present parent: going from 2 to 3 hangs
    // the joint below GetRoot(3, point).
    ++data.up;
    RefreshJoint(data, false);
}
void AvatarJoint::OnReset(AvatarJointData& data, bool isReposition) {
    // Set before the refresh, so the joint returns to the point itself. Its offset is cleared only
    // with isReposition.
    data.up = 0;
    RefreshJoint(data, isReposition);
}
void AvatarJoint::ResetAll(bool isReposition) {
    for (AvatarJointData& data : AvatarJointDatas) OnReset(data, isReposition);
}

engine::Node* AvatarJoint::Find(std::string_view name) const {
    // If two entries share a body part, the first one counts.
    const auto found = std::ranges::find(AvatarJointDatas, name, [](const AvatarJointData& d) { return core::NameOf(d.body); });
    return found == AvatarJointDatas.end() ? nullptr : found->Joint.Get();
}
engine::Node* AvatarJoint::Find(avatarbody part) const { return Find(core::NameOf(part)); }

// Goes up this many levels, but not beyond the top of the scene.
engine::Node* AvatarJoint::GetRoot(std::int32_t levels, engine::Node* node) {
    while (levels-- > 0 && node->GetParent()) node = node->GetParent();
    // In a chain a, b, c from the top down, two levels from c give a, and so do five. Zero or less
    // gives the node itself.
    return node;
}

// ---- Names ----

std::vector<std::string> AvatarJoint::Perfix::GetPerfixs(const engine::Node* node) {
    std::vector<std::string> keys;
    for (const std::string_view part : Service::String::Split(node->name, '_')) {
        // A part must have something after "pf", so a bare "pf" is no tag. "hat_pfwing_2" splits
        // into "hat", "pfwing" and "2", and only the second passes.
        if (part.size() < 3 || !part.starts_with("pf")) continue;
        std::string key(part);
        Service::String::ReplaceAll(key, "pf", "");
        keys.push_back(std::move(key));
    }
    return keys;
}
bool AvatarJoint::Perfix::IsHasPerfixs(const engine::Node* node, std::string_view key) {
    // The quick search saves splitting names without any tag. Keys are compared whole, so
    // "pfwings" does not count as "wing".
    return node->name.find("pf") != std::string::npos && std::ranges::count(GetPerfixs(node), key);
}
