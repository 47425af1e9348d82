/*
 * Turns the names collected through AddNode and Add into object pointers and call lists. Bind
 * takes the references in order and sends each by its type to BindObject or BindCalls. Both look
 * nodes up through FindNode, which gives either a node or the text of a fault; a behaviour on that
 * node is then chosen by class name or by operation. What cannot be resolved goes to addFault with
 * a pointer into the file's text, so that text must stay in place until Bind is done.
 */
#include "engine/TemplateReferences.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <memory>

#include "core/NumberText.h"
#include "engine/CallList.h"

namespace engine {

std::string Quoted(std::string_view text) { return '"' + std::string(text) + '"'; }

namespace {

// Whether the class, or one that it derives from, has the name.
bool Derives(const std::type_info* type, std::string_view name) {
    // Template arguments are cut off before the last colon is sought, since they may contain
    // colons too: "engine::List<core::Item>" gives "List".
    const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(type->name(), nullptr, nullptr, nullptr), std::free);
    std::string_view own = readable ? readable.get() : "";
    own = own.substr(0, own.find('<'));
    if (own.substr(own.rfind(':') + 1) == name) return true;
    // The runtime describes a single plain base by one class and several or virtual bases by
    // another. A class without bases is neither, which ends the search.
    if (auto* one = dynamic_cast<const abi::__si_class_type_info*>(type)) return Derives(one->__base_type, name);
    if (auto* many = dynamic_cast<const abi::__vmi_class_type_info*>(type))
        for (unsigned i = 0; i < many->__base_count; ++i)
            if (Derives(many->__base_info[i].__base_type, name)) return true;
    return false;
}

bool IsKind(const Object* o, std::string_view name) {
    // Reading type names is slow, so the result is kept by the object's actual class and the name
    // asked for.
    static std::map<std::pair<const std::type_info*, std::string>, bool> known;
    const auto [at, isNew] = known.try_emplace({&typeid(*o), std::string(name)});
    if (isNew) at->second = Derives(&typeid(*o), name);
    return at->second;
}

// The node itself, or the first of its behaviours that is of the type.
Object* FindOn(Node* node, std::string_view typeName) {
    if (typeName == "Node") return node;
    for (Behaviour* b : node->GetBehaviours())
        if (IsKind(b, typeName)) return b;
    return nullptr;
}

Behaviour* FindTaker(const Node* node, std::string_view operation) {
    for (Behaviour* b : node->GetBehaviours())
        for (const core::Action& a : b->GetType().calls)
            if (a.name == operation) return b;
    return nullptr;
}

}  // namespace

bool TemplateReferences::IsOne(const core::Type& type) { return type.kind == core::Kind::node || &type == &core::Typed<CallList>::value; }

// Whatever is not of the node kind is cast to a CallList, so Add may only be given types for which
// IsOne holds.
void TemplateReferences::Bind() {
    for (const Reference& r : all) r.type->kind == core::Kind::node ? BindObject(r) : BindCalls(r);
}

Object* TemplateReferences::Find(std::string_view name, std::string_view typeName) const {
    Node* node = FindNode(name).node;
    return node ? FindOn(node, typeName) : nullptr;
}

// In "shop/list/row" the first name is looked up among all named nodes and must be unique there;
// "list" is then sought below that node, and "row" below the result. When "list" is missing, the
// message quotes "list/row".
TemplateReferences::Found TemplateReferences::FindNode(std::string_view reference) const {
    const std::size_t slash = reference.find('/');
    const auto found = nodes.find(reference.substr(0, slash));
    if (found == nodes.end()) return {nullptr, "there is no node " + Quoted(reference)};
    if (found->second.size() > 1)
        return {nullptr, std::to_string(found->second.size()) + " nodes are named " + Quoted(reference) + "; give the one you mean an id"};
    Node* n = found->second.front();
    while (reference.find('/') != reference.npos && n) {
        reference.remove_prefix(reference.find('/') + 1);
        n = n->FindBelow(reference.substr(0, reference.find('/')));
    }
    return {n, n ? "" : "there is no node " + Quoted(reference)};
}

void TemplateReferences::BindObject(const Reference& r) {
    AnyRef& to = *static_cast<AnyRef*>(r.to);
    // Emptied first, so that a failed lookup leaves none instead of an earlier value.
    to = {};
    if (r.text.empty()) return;  // explicitly none
    const auto [node, fault] = FindNode(r.text);
    if (!node) return addFault(r.text.data(), r.place + fault);
    to = FindOn(node, r.type->name);
    if (!to.Get()) addFault(r.text.data(), r.place + "node " + Quoted(r.text) + " has no " + std::string(r.type->name));
}

// "page.OnClose shop.Buy(12, fast)"
void TemplateReferences::BindCalls(const Reference& r) {
    static_cast<CallList*>(r.to)->Clear();
    // For the text above, the first round ends at 12 and splits at the last dot into "page" and
    // "OnClose". The second stops at the bracket at 8, and the first ) after it closes the
    // arguments "12, fast". Spaces and semicolons between calls are skipped alike.
    for (std::string_view rest = core::Trimmed(r.text); !rest.empty(); rest = core::Trimmed(rest)) {
        std::size_t end = std::min(rest.find_first_of(" \t\r\n;("), rest.size());
        const std::string_view written = rest.substr(0, end);
        const std::size_t dot = written.rfind('.');
        Call call{written.substr(0, dot == written.npos ? 0 : dot), written.substr(dot == written.npos ? 0 : dot + 1), {}};
        if (end < rest.size() && rest[end] == '(') {
            const std::size_t close = rest.find(')', end);
            if (close == rest.npos) return addFault(rest.data(), r.place + "a ) is missing");
            call.arguments = rest.substr(end + 1, close - end - 1);
            end = close + 1;
        }
        BindCall(r, call);
        rest.remove_prefix(std::min(rest.find_first_not_of("; \t\r\n", end), rest.size()));
    }
}

// Without a target the search climbs from the node that holds the field, itself included; with
// one, only the named node is asked. An empty target still points to where the call is written, so
// faults get their position from it.
void TemplateReferences::BindCall(const Reference& r, const Call& call) {
    Behaviour* taker = nullptr;
    if (call.target.empty()) {
        for (const Node* n = r.from; n && !taker; n = n->GetParent()) taker = FindTaker(n, call.operation);
    } else {
        const auto [node, fault] = FindNode(call.target);
        if (!node) return addFault(call.target.data(), r.place + fault);
        taker = FindTaker(node, call.operation);
    }
    if (taker) static_cast<CallList*>(r.to)->Add(taker, call.operation, call.arguments);
    else addFault(call.target.data(), r.place + "no behaviour there has the operation " + Quoted(call.operation));
}

}  // namespace engine
