// What the fields and calls of one template refer to. They name nodes of the same file, so they can only be bound when all
// nodes exist. Used by TemplateReader.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Node.h"

namespace engine {

std::string Quoted(std::string_view);

class TemplateReferences {
public:
    using AddFault = std::function<void(const char* at, std::string what)>;
    explicit TemplateReferences(AddFault f) : addFault(std::move(f)) {}

    // Whether a field of this type refers to something: to a node, a behaviour or, as a list of calls, to operations.
    static bool IsOne(const core::Type&);

    // All texts point into the file.
    struct Reference {
        void* to;
        const core::Type* type;
        std::string_view text;
        const Node* from;
        std::string place;  // for messages
    };
    void AddNode(std::string_view name, Node* node) { nodes[name].push_back(node); }
    void Add(Reference reference) { all.push_back(std::move(reference)); }
    void Bind();

    // The only node of this name, or its behaviour of this type; none when there is none, or more than one node.
    Object* Find(std::string_view name, std::string_view typeName) const;

private:
    struct Found {
        Node* node = nullptr;
        std::string fault;
    };
    struct Call {
        std::string_view target, operation, arguments;  // without a target, the nearest behaviour above that has the operation
    };
    Found FindNode(std::string_view reference) const;
    void BindObject(const Reference&);
    void BindCalls(const Reference&);
    void BindCall(const Reference&, const Call&);

    AddFault addFault;
    std::unordered_map<std::string_view, std::vector<Node*>> nodes;
    std::vector<Reference> all;
};

}  // namespace engine
