/*
 * Copies a tree in two passes. The first creates the nodes and behaviours and records the twin of
 * each original; the second fills the behaviours' fields by walking their type descriptions.
 * Filling has to wait because a field may refer to a node that is created later in the walk. The
 * twins stay available afterwards through FindTwin().
 */
#include "engine/Copier.h"

#include <cstring>

#include "core/Json.h"
#include "engine/CallList.h"
#include "engine/World.h"

namespace engine {

Node* Copier::Copy(const Node* source, Node* parent) {
    Node* copy = Make(source, parent);
    for (auto [to, from] : behaviours) {
        to->SetEnabled(from->IsEnabled());
        // Field offsets count from the start of the complete object; dynamic_cast to void* gives
        // that address even if Behaviour isn't its first base.
        FillFields(dynamic_cast<void*>(to), dynamic_cast<const void*>(from), from->GetType());
    }
    return copy;
}

Object* Copier::FindTwin(const Object* o) const {
    const auto found = twins.find(o);
    return found == twins.end() ? nullptr : found->second;
}

Node* Copier::Make(const Node* source, Node* parent) {
    World& world = World::Get();
    Node* n = world.Create(source->name, parent, true);
    twins.emplace(source, n);
    n->layer = source->layer;
    n->SetLocalPosition(source->GetLocalPosition());
    n->SetLocalRotation(source->GetLocalRotation());
    n->SetLocalScale(source->GetLocalScale());
    n->SetActive(source->IsActiveSelf());
    for (const Behaviour* from : source->GetBehaviours()) {
        Behaviour* to = world.Add(n, from->GetKind());
        twins.emplace(from, to);
        behaviours.emplace_back(to, from);
    }
    for (const Node* child : source->GetChildren()) Make(child, n);
    return n;
}

void Copier::FillFields(void* to, const void* from, const core::Type& type) {
    for (const core::Field& f : type.fields) Fill(static_cast<char*>(to) + f.offset, static_cast<const char*>(from) + f.offset, *f.type);
}

void Copier::Fill(void* to, const void* from, const core::Type& type) {
    using core::Kind;
    const core::Box* box = type.box;
    switch (type.kind) {
        case Kind::flag:
        case Kind::i32:
        case Kind::i64:
        case Kind::f32:
        case Kind::f64:
        case Kind::enumeration: std::memcpy(to, from, type.size); break;
        case Kind::text: *static_cast<std::string*>(to) = *static_cast<const std::string*>(from); break;
        case Kind::json: *static_cast<core::Json*>(to) = *static_cast<const core::Json*>(from); break;
        case Kind::jsonText: *static_cast<core::JsonText*>(to) = *static_cast<const core::JsonText*>(from); break;
        case Kind::record: FillFields(to, from, type); break;
        case Kind::list:
        case Kind::maybe:
        case Kind::dict:
            // The new behaviour's constructor may already have put items in, and these must not
            // mix with the copied ones.
            box->clear(to);
            for (std::size_t i = 0, n = box->size(from); i < n; ++i) {
                // Only containers with keys have a key function; the others get an empty key.
                void* item = box->add(to, box->key ? box->key(from, i) : std::string_view{});
                Fill(item, box->at(const_cast<void*>(from), i), *type.element);
            }
            break;
        case Kind::node: {
            Object* target = static_cast<const AnyRef*>(from)->Get();
            // A reference out of the tree keeps its target, and an empty one stays empty because
            // null is never recorded as a twin.
            Object* twin = FindTwin(target);
            *static_cast<AnyRef*>(to) = twin ? twin : target;
            break;
        }
        case Kind::asset:
        case Kind::custom:
            if (type.text->copy) {
                type.text->copy(to, from);
            } else {
                // Types without a copy function go through their text form.
                std::string text;
                type.text->write(from, text);
                type.text->read(to, text);
            }
            if (&type != &core::Typed<CallList>::value) break;
            auto& entries = static_cast<CallList*>(to)->entries;
            // The copy function brought over all entries, including code that may have captured
            // the original.
            std::erase_if(entries, [](const CallList::Entry& e) { return bool(e.run); });  // code is never copied
            // The cast holds because the twin of a behaviour is always a behaviour. Targets
            // outside the tree remain as they are.
            for (CallList::Entry& e : entries)
                if (Object* twin = FindTwin(e.target.Get())) e.target = static_cast<Behaviour*>(twin);
    }
}

}  // namespace engine
