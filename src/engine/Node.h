// Node: an object in the scene. It has a name, a place, children and behaviours.
//
//     Node* hat = engine::CreateNode("hat", head);
//     hat->SetPosition({0, 1, 0});
//     auto* spinner = hat->Add<Spinner>();
//     engine::Destroy(hat);               // references read none at once, the memory is freed at the end of the frame
//
// Every lookup returns a snapshot, so re-parenting or destroying while walking through it is safe; what is not
// found is nullptr. Lookups below a node see inactive nodes too unless they say otherwise.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/Math.h"

namespace engine {

class Node final : public Object {
public:
    std::string name;
    std::int32_t layer = 0;  // which cameras draw it, and all below it without a layer of their own; see Layers in Scene.h
    std::int32_t GetLayer() const;  // its own, or that of the nearest node above with one

    // Activity. An inactive node and all below it take no steps, end their routines and are not drawn.
    void SetActive(bool);
    bool IsActiveSelf() const { return isActiveSelf; }
    bool IsActive() const { return isActive; }  // with all its ancestors

    // The tree. A new parent keeps the node's place in the world, or resets it to position 0, no rotation, scale 1.
    Node* GetParent() const { return parent; }
    void SetParent(Node*, bool keepPlace = true);
    std::vector<Node*> GetChildren() const { return children; }
    std::size_t GetChildCount() const { return children.size(); }
    Node* GetChild(std::size_t i) const { return i < children.size() ? children[i] : nullptr; }
    std::size_t GetIndex() const;
    void SetIndex(std::size_t);
    void SetFirst() { SetIndex(0); }
    void SetLast() { SetIndex(std::size_t(-1)); }
    bool IsBelow(const Node* ancestor) const;  // true for itself
    std::string GetPath() const;               // "root/child/name", for messages

    // Lookups in the tree.
    Node* FindChild(std::string_view name) const;
    Node* FindBelow(std::string_view name) const;  // first descendant of that name, depth first
    std::vector<Node*> GetDescendants() const;     // depth first, without itself

    // Behaviours; derived types count.
    template <class T> T* Add() { return static_cast<T*>(AddBehaviour(KindOf<T>())); }
    template <class T> T* Get() const {
        for (Behaviour* b : behaviours)
            if (T* t = As<T>(b)) return t;
        return nullptr;
    }
    template <class T> T* GetOrAdd() {
        T* t = Get<T>();
        return t ? t : Add<T>();
    }
    template <class T> std::vector<T*> GetAll() const { return Collect<T>({const_cast<Node*>(this)}); }
    template <class T> std::vector<T*> GetAllBelow(bool inactiveToo = false) const {  // itself included
        return Collect<T>(SelfAndBelow(inactiveToo));
    }
    template <class T> T* GetBelow(bool inactiveToo = false) const {
        for (Node* n : SelfAndBelow(inactiveToo))
            if (T* t = n->Get<T>()) return t;
        return nullptr;
    }
    template <class T> T* GetAbove() const {  // its own first
        for (const Node* n = this; n; n = n->parent)
            if (T* t = n->Get<T>()) return t;
        return nullptr;
    }
    Behaviour* AddBehaviour(const BehaviourKind&);
    // The list itself: copy it before any call that may add or destroy behaviours.
    const std::vector<Behaviour*>& GetBehaviours() const { return behaviours; }

    // Place. "Local" is relative to the parent, the rest to the world.
    Vec3 GetLocalPosition() const { return localPosition; }
    Quat GetLocalRotation() const { return localRotation; }
    Vec3 GetLocalEuler() const { return localRotation.Euler(); }
    Vec3 GetLocalScale() const { return localScale; }
    void SetLocalPosition(Vec3 v) {
        localPosition = v;
        Moved();
    }
    void SetLocalRotation(Quat q) {
        localRotation = q;
        Moved();
    }
    void SetLocalEuler(Vec3 degrees) { SetLocalRotation(Quat::FromEuler(degrees)); }
    void SetLocalScale(Vec3 v) {
        localScale = v;
        Moved();
    }
    void ResetPlace() {
        localPosition = {};
        localRotation = {};
        localScale = {1, 1, 1};
        Moved();
    }

    Vec3 GetPosition() const { return GetMatrix().Position(); }
    Quat GetRotation() const;
    Vec3 GetEuler() const { return GetRotation().Euler(); }
    Vec3 GetScale() const;
    void SetPosition(Vec3);
    void SetRotation(Quat);
    void SetEuler(Vec3 degrees) { SetRotation(Quat::FromEuler(degrees)); }
    void LookAt(Vec3 point, Vec3 up = {0, 1, 0});
    void Turn(Vec3 degrees) { SetLocalRotation(localRotation * Quat::FromEuler(degrees)); }

    const Mat4& GetMatrix() const;  // from here to the world
    Vec3 ToWorld(Vec3 local) const { return GetMatrix().Point(local); }
    Vec3 ToLocal(Vec3 world) const { return GetMatrix().Inverse().Point(world); }
    // Increases whenever the place in the world may have changed, so that others can cache values that depend on it.
    std::uint32_t GetPlaceVersion() const { return placeVersion; }

private:
    friend class World;
    explicit Node(std::string name) : name(std::move(name)) {}
    ~Node() override;

    std::vector<Node*> SelfAndBelow(bool inactiveToo) const;
    template <class T> static std::vector<T*> Collect(const std::vector<Node*>& nodes) {
        std::vector<T*> found;
        for (const Node* n : nodes)
            for (Behaviour* b : n->behaviours)
                if (T* t = As<T>(b)) found.push_back(t);
        return found;
    }
    void Moved();

    Node* parent = nullptr;
    std::vector<Node*> children;
    std::vector<Behaviour*> behaviours;
    Vec3 localPosition, localScale{1, 1, 1};
    Quat localRotation;
    mutable Mat4 matrix;
    mutable bool isMatrixOld = false;
    std::uint32_t placeVersion = 0;
    bool isActiveSelf = true, isActive = true, isBuilding = false, isKept = false;
};

}  // namespace engine
