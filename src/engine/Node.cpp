#include "engine/Node.h"

#include "engine/World.h"

namespace engine {

Node::~Node() = default;

void Node::SetActive(bool active) {
    if (isActiveSelf == active) return;
    isActiveSelf = active;
    if (IsAlive()) World::Get().ApplyActivity(this);
}

void Node::SetParent(Node* to, bool keepPlace) {
    if (!IsAlive() || (to && to->IsBelow(this))) return;
    if (to && !to->IsAlive()) return World::Get().Destroy(this);  // a child of a destroyed node is destroyed, too
    if (to == parent) {
        if (!keepPlace) ResetPlace();
        return;
    }
    const Vec3 position = GetPosition(), scale = GetScale();
    const Quat rotation = GetRotation();
    World& world = World::Get();
    world.Detach(this);
    world.Attach(this, to);
    if (keepPlace) {
        const Vec3 outer = to ? to->GetScale() : Vec3{1, 1, 1};
        const auto share = [](float a, float b) { return std::abs(b) > 1e-12f ? a / b : a; };
        localScale = {share(scale.x, outer.x), share(scale.y, outer.y), share(scale.z, outer.z)};
        Moved();
        SetRotation(rotation);
        SetPosition(position);
    } else {
        ResetPlace();
    }
    world.ApplyActivity(this);
}

std::size_t Node::GetIndex() const {
    const auto& list = parent ? parent->children : World::Get().roots;
    return std::size_t(std::find(list.begin(), list.end(), this) - list.begin());
}

void Node::SetIndex(std::size_t index) {
    auto& list = parent ? parent->children : World::Get().roots;
    const auto at = std::find(list.begin(), list.end(), this);
    if (at == list.end()) return;
    ++World::Get().treeVersion;
    list.erase(at);
    list.insert(list.begin() + std::ptrdiff_t(std::min(index, list.size())), this);
}

bool Node::IsBelow(const Node* ancestor) const {
    const Node* n = this;
    while (n && n != ancestor) n = n->parent;
    return n;
}

std::int32_t Node::GetLayer() const {
    const Node* n = this;
    while (!n->layer && n->parent) n = n->parent;
    return n->layer;
}

std::string Node::GetPath() const { return parent ? parent->GetPath() + '/' + name : name; }

Node* Node::FindChild(std::string_view wanted) const {
    for (Node* c : children)
        if (c->name == wanted) return c;
    return nullptr;
}

Node* Node::FindBelow(std::string_view wanted) const {
    for (Node* c : children) {
        if (c->name == wanted) return c;
        if (Node* found = c->FindBelow(wanted)) return found;
    }
    return nullptr;
}

std::vector<Node*> Node::GetDescendants() const {
    auto all = SelfAndBelow(true);
    all.erase(all.begin());
    return all;
}

std::vector<Node*> Node::SelfAndBelow(bool inactiveToo) const {
    std::vector<Node*> all;
    const auto walk = [&](auto& self, const Node* n) -> void {
        if (!inactiveToo && !n->isActive) return;
        all.push_back(const_cast<Node*>(n));
        for (const Node* c : n->children) self(self, c);
    };
    walk(walk, this);
    return all;
}

Behaviour* Node::AddBehaviour(const BehaviourKind& kind) { return World::Get().Add(this, kind); }

Quat Node::GetRotation() const { return parent ? parent->GetRotation() * localRotation : localRotation; }

Vec3 Node::GetScale() const {
    const float* m = GetMatrix().m;
    const auto length = [&](int c) { return Vec3{m[c], m[c + 1], m[c + 2]}.Length(); };
    const Vec3 size{length(0), length(4), length(8)};
    const Vec3 s = localScale;  // signs cannot be read from the matrix
    return {s.x < 0 ? -size.x : size.x, s.y < 0 ? -size.y : size.y, s.z < 0 ? -size.z : size.z};
}

void Node::SetPosition(Vec3 p) { SetLocalPosition(parent ? parent->ToLocal(p) : p); }
void Node::SetRotation(Quat q) { SetLocalRotation(parent ? parent->GetRotation().Inverse() * q : q); }

void Node::LookAt(Vec3 point, Vec3 up) {
    const Vec3 way = point - GetPosition();
    if (way != Vec3{}) SetRotation(Quat::Look(way, up));
}

const Mat4& Node::GetMatrix() const {
    if (isMatrixOld) {
        matrix = Mat4::Place(localPosition, localRotation, localScale);
        if (parent) matrix = parent->GetMatrix() * matrix;
        isMatrixOld = false;
    }
    return matrix;
}

void Node::Moved() {
    isMatrixOld = true;
    ++placeVersion;
    for (Node* c : children) c->Moved();
}

}  // namespace engine
