// Reads the text of one template file into a tree outside the scene, and collects all its faults on the way.
// Template.h describes the format.
#pragma once
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "engine/TemplateReferences.h"

namespace engine {

class TemplateReader {
public:
    // withAssets: also loads the assets that the file names; a missing one is a fault.
    TemplateReader(std::string file, std::string text, bool withAssets);

    Node* Read();  // none when there are faults
    std::vector<std::string> GetFaults() const;

private:
    using Element = pugi::xml_node;
    using Attribute = pugi::xml_attribute;
    struct Fault {
        std::size_t at;
        std::string what;
    };
    struct Made {
        Behaviour* behaviour;
        const char* at;
    };

    void AddFault(const char* at, std::string what);
    void AddUnknownField(const char* at, const core::Type*, std::string known);
    void AddFieldFault(const char* at, std::string_view field, std::string_view what);
    std::string Place(std::string_view field) const;

    // Nodes.
    Node* ReadNode(Element, Node* parent);
    Node* ReadUse(Element, Node* parent);
    void ReadChange(Element, Node* top);
    void ReadInside(Element, Node*, Behaviour* main);
    void ReadBehaviour(Element, Node*);
    Behaviour* AddBehaviour(Element, Node*);
    void ReadNodeAttributes(Element, Node*, Behaviour* main);
    bool ReadPlace(Attribute, Node*);
    void ReadSize(Attribute, Node*);

    // Fields.
    void ReadField(void* record, const core::Type&, const core::Field&, Attribute);
    void ReadField(void* record, const core::Type&, const core::Field&, Element);
    void ReadRecord(void* record, const core::Type&, Element);
    void ReadValue(void* to, const core::Type&, Element);
    bool ReadValue(void* to, const core::Type&, std::string_view text);
    bool ReadList(void* to, const core::Type&, std::string_view text);
    bool MarkRead(const void* record, const core::Field&, const char* at);

    // After everything has been read.
    void Complete(void* record, const core::Type&, const char* at, const Node*, bool isInList);

    std::string file, text, original;  // the parser writes into `text`; pointers into it give the positions of names and values
    bool withAssets;
    pugi::xml_document document;
    std::vector<Fault> faults;
    TemplateReferences references;
    std::vector<Made> made;
    std::set<std::pair<const void*, const core::Field*>> read;
    const Node* node = nullptr;  // where we are, for messages
    std::string_view owner;      // the behaviour or record that we are in
    std::string_view field;      // whose list we read
};

}  // namespace engine
