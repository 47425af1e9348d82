/*
 * Builds a tree of nodes and behaviours from XML, guided by the field descriptions of each type.
 * Read() parses, rejects excessive depth, creates nodes and fills fields, then completes omitted
 * references, binds the queued ones and asks the new behaviours for faults. Faults are collected
 * so that one run reports many, and a single one discards the tree. The members node, owner and
 * field say where reading stands and serve mainly for messages; made lists the behaviours created
 * from this text, and read the fields already written.
 */
#include "engine/TemplateReader.h"

#include <algorithm>
#include <charconv>
#include <cstring>

#include "core/Json.h"
#include "core/NumberText.h"
#include "engine/Copier.h"
#include "engine/Template.h"
#include "engine/World.h"

namespace engine {
namespace {

using core::Field;
using core::Kind;
using core::Trimmed;
using core::Type;

const Field* FindField(const Type& type, std::string_view name) {
    for (const Field& f : type.fields)
        if (f.name == name) return &f;
    return nullptr;
}
void* At(void* record, const Field& f) { return static_cast<char*>(record) + f.offset; }
// Field offsets count from the start of the complete object. With several base classes the
// Behaviour part may lie elsewhere in it, and dynamic_cast to void* finds the start.
void* Whole(Behaviour* b) { return dynamic_cast<void*>(b); }

template <class T> bool ReadNumber(void* to, std::string_view text) {
    T value{};
    // The whole text must be the number: "12px", an empty text, a leading space or "+" and values
    // out of range all fail, and the target keeps its value. The later check is needed because
    // from_chars accepts "inf" and "nan".
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc{} || end != text.data() + text.size()) return false;
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(value)) return false;
    *static_cast<T*>(to) = value;
    return true;
}

// "a b c" or "a b; c d".
std::vector<std::string_view> Split(std::string_view s, bool atSemicolons) {
    std::vector<std::string_view> parts;
    const std::string_view ends = atSemicolons ? ";" : " \t\r\n";
    // Empty parts are dropped, so "1;;2" gives two. The last part has no separator after it, hence
    // the limits to the size of the rest.
    while (!s.empty()) {
        const std::size_t end = std::min(s.find_first_of(ends), s.size());
        if (const auto part = Trimmed(s.substr(0, end)); !part.empty()) parts.push_back(part);
        s.remove_prefix(std::min(end + 1, s.size()));
    }
    return parts;
}

// Recursive functions use some of the stack for each level.
constexpr int mostLevels = 250;

// Walks the tree in a loop, since recursion is what too deep a tree would break. The root has
// level 0, so 250 levels below it pass and the first item at level 251 is returned; an empty
// result means that all is well.
pugi::xml_node FindTooDeep(pugi::xml_node root) {
    int level = 0;
    for (pugi::xml_node at = root; at;) {
        if (level > mostLevels) return at;
        if (at.first_child()) {
            at = at.first_child();
            ++level;
            continue;
        }
        // After a leaf, climbs until there is a next sibling. Back at the root, the walk is over.
        while (at && at != root && !at.next_sibling()) {
            at = at.parent();
            --level;
        }
        if (!at || at == root) break;
        at = at.next_sibling();
    }
    return {};
}

// A node without children gives 0, one with a child and a grandchild gives 2.
int LevelsBelow(const Node* node) {
    int levels = 0;
    for (std::size_t i = 0; i < node->GetChildCount(); ++i) levels = std::max(levels, 1 + LevelsBelow(node->GetChild(i)));
    return levels;
}
// Counts the node itself, so the root gives 1 and no node gives 0. Added to LevelsBelow() of a
// tree to be attached, that is the level of its deepest node, counted as in FindTooDeep().
int LevelsAbove(const Node* node) {
    int levels = 0;
    for (; node; node = node->GetParent()) ++levels;
    return levels;
}

std::string WhatIsWanted(const Type& type) {
    switch (type.kind) {
        case Kind::asset: return "the name of a " + std::string(type.name);
        case Kind::flag: return "true or false";
        case Kind::i32:
        case Kind::i64: return "a whole number";
        case Kind::f32:
        case Kind::f64: return "a number";
        case Kind::custom: return std::string(type.name);
        case Kind::list: return "a list";
        case Kind::json: return "JSON";
        default: return "something else";
    }
}

}  // namespace

// The parser writes into text, ending names and values with zeros, so original keeps the untouched
// characters for counting rows and columns.
TemplateReader::TemplateReader(std::string f, std::string t, bool a)
    : file(std::move(f)), text(std::move(t)), original(text), withAssets(a), references([this](const char* at, std::string what) {
          AddFault(at, std::move(what));
      }) {}

Node* TemplateReader::Read() {
    // Parsing in place leaves names and values pointing into text. That is how a plain character
    // pointer can serve as the position of a fault.
    const auto result = document.load_buffer_inplace(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) {
        AddFault(text.data() + result.offset, result.description());
        return nullptr;
    }
    if (const Element deep = FindTooDeep(document.document_element())) {
        AddFault(deep.name(), "elements are nested too deeply");
        return nullptr;
    }
    Node* root = ReadNode(document.document_element(), nullptr);
    // Waits until all nodes exist, because an omitted reference may mean a node further down.
    // Behaviours that came with a used template are not in made; they were completed when their
    // own file was read.
    for (const Made& m : made) {
        node = m.behaviour->GetNode();
        owner = m.behaviour->GetType().name;
        Complete(Whole(m.behaviour), m.behaviour->GetType(), m.at, node, false);
    }
    references.Bind();
    // Comes after binding, so that a behaviour judges itself with its references in place.
    for (const Made& m : made)
        if (const std::string fault = m.behaviour->GetFault(); !fault.empty()) {
            node = m.behaviour->GetNode();
            AddFault(m.at, Place({}) + fault);
        }
    if (root && !faults.empty()) World::Get().Discard(std::exchange(root, nullptr));
    return root;
}

std::vector<std::string> TemplateReader::GetFaults() const {
    // Faults arrive pass by pass, not in the order of the text. Sorted, they need a single walk
    // through it, and those at the same position keep their order.
    auto sorted = faults;
    std::stable_sort(sorted.begin(), sorted.end(), [](const Fault& a, const Fault& b) { return a.at < b.at; });
    std::vector<std::string> lines;
    std::size_t row = 1, column = 1, at = 0;
    for (const Fault& f : sorted) {
        for (; at < f.at; ++at) {
            if (original[at] == '\n') {
                ++row;
                column = 1;
            } else {
                // In UTF-8 the further bytes of a letter have the form 10xxxxxx. An "é" is c3 a9:
                // c3 counts, a9 doesn't, and the column grows by one.
                column += (original[at] & 0xc0) != 0x80;  // letters, not bytes
            }
        }
        lines.push_back(file + ':' + std::to_string(row) + ':' + std::to_string(column) + ": " + f.what);
    }
    return lines;
}

void TemplateReader::AddFault(const char* at, std::string what) {
    // For something absent the parser returns an empty string of its own, outside the text; such a
    // fault is put at the start of the file.
    const bool isInside = at >= text.data() && at <= text.data() + text.size();
    faults.push_back({isInside ? std::size_t(at - text.data()) : 0, std::move(what)});
}
std::string TemplateReader::Place(std::string_view field) const {
    // There is no node yet while the root is being created, so its path is left out.
    std::string place = node ? node->GetPath() + ": " : "";
    if (!field.empty()) place += std::string(owner) + '.' + std::string(field) + ": ";
    return place;
}
void TemplateReader::AddFieldFault(const char* at, std::string_view field, std::string_view what) {
    AddFault(at, Place(field) + std::string(what));
}

// ---- nodes

Node* TemplateReader::ReadNode(Element x, Node* parent) {
    if (!std::strcmp(x.name(), "Use")) return ReadUse(x, parent);
    const char* name = x.attribute("name").value();
    // Reading goes on without a name, to find the other faults in the same run.
    if (!*name) AddFault(x.name(), Place({}) + "a node needs a name");
    Node* n = World::Get().Create(name, parent, true);
    references.AddNode(n->name, n);
    node = n;
    // Any tag but Node names a behaviour. For an unknown one main stays null, and the children are
    // still read.
    Behaviour* main = std::strcmp(x.name(), "Node") ? AddBehaviour(x, n) : nullptr;
    ReadInside(x, n, main);
    return n;
}

Node* TemplateReader::ReadUse(Element x, Node* parent) {
    const Attribute from = x.attribute("template");
    // This may read another file in the middle of this one. Without a result the element is
    // skipped with everything inside it.
    const Template* used = from ? Load<Template>(from.value()) : nullptr;
    if (!used) {
        AddFault(from ? from.value() : x.name(),
                 Place({}) + (from ? "no template " + Quoted(from.value()) + ", or it has faults or uses this one"
                                   : "Use needs the name of a template"));
        return nullptr;
    }
    // The depth check of the document can't see what a used template brings along. With 200 levels
    // down to the parent and 51 below the template's root, the sum 251 is too much; this is tested
    // before anything is copied.
    if (LevelsAbove(parent) + LevelsBelow(used->GetRoot()) > mostLevels) {
        AddFault(from.value(), Place({}) + "nodes are nested too deeply");
        return nullptr;
    }
    Copier copier;
    Node* n = copier.Copy(used->GetRoot(), parent);
    // Without a name here, the copy keeps that of the template's root. Either way it is registered
    // under its final name.
    if (const Attribute name = x.attribute("name")) n->name = name.value();
    references.AddNode(n->name, n);
    node = n;
    ReadInside(x, n, nullptr);
    return n;
}

void TemplateReader::ReadChange(Element x, Node* top) {
    const Attribute which = x.attribute("node");
    // Searches the nodes below the copy, so the change doesn't reach the used template itself.
    Node* n = top->FindBelow(which.value());
    if (!n) return AddFault(which ? which.value() : x.name(), Place({}) + "there is no node " + Quoted(which.value()) + " to change");
    ReadInside(x, n, nullptr);
}

// The attributes and children of a node's element. Main is the behaviour that the element is named after.
void TemplateReader::ReadInside(Element x, Node* n, Behaviour* main) {
    // Nested elements move node to their own; it is set again for each child and restored at the
    // end, so that messages and queued references name the right place.
    const Node* outer = node;
    node = n;
    ReadNodeAttributes(x, n, main);
    for (const Element c : x.children()) {
        if (c.type() != pugi::node_element) continue;
        node = n;
        const std::string_view tag = c.name();
        // A child element is tried as a field of main first, but a tag that is also a behaviour's
        // name never counts as one. Next come Change and nodes, recognized by their tag or a name
        // attribute; what remains is a further behaviour of this node.
        const Field* field = main && !FindBehaviourKind(tag) ? FindField(main->GetType(), tag) : nullptr;
        if (field) ReadField(Whole(main), main->GetType(), *field, c);
        else if (tag == "Change") ReadChange(c, n);
        else if (tag == "Use" || tag == "Node" || c.attribute("name")) ReadNode(c, n);
        else ReadBehaviour(c, n);
    }
    node = outer;
}

void TemplateReader::ReadBehaviour(Element x, Node* n) {
    Behaviour* b = nullptr;
    // Behaviours in made come from this text, so a second element of the same kind adds another
    // one instead of changing the first. If several from the template match, the last is taken.
    for (Behaviour* own : n->GetBehaviours())  // a behaviour from the used template is changed
        if (own->GetType().name == x.name() && std::none_of(made.begin(), made.end(), [&](const Made& m) { return m.behaviour == own; }))
            b = own;
    if (!b) b = AddBehaviour(x, n);
    if (b) ReadRecord(Whole(b), b->GetType(), x);
}

Behaviour* TemplateReader::AddBehaviour(Element x, Node* n) {
    const BehaviourKind* kind = FindBehaviourKind(x.name());
    if (!kind) {
        AddFault(x.name(), Place({}) + "there is no behaviour named " + x.name());
        return nullptr;
    }
    Behaviour* b = World::Get().Add(n, *kind);
    // The position is kept because faults found in the later passes have no element at hand.
    made.push_back({b, x.name()});
    return b;
}

void TemplateReader::ReadNodeAttributes(Element x, Node* n, Behaviour* main) {
    const std::string_view tag = x.name();
    const bool isUse = tag == "Use", isChange = tag == "Change", isPlain = isUse || isChange || tag == "Node";
    // On an element named after a behaviour, attributes go to that one alone. On Use, Change and
    // Node, the first behaviour of the node that has the field takes it.
    const auto takers = main ? std::vector<Behaviour*>{main} : n->GetBehaviours();
    for (const Attribute a : x.attributes()) {
        const std::string_view name = a.name();
        const auto takes = [&](const Behaviour* b) { return FindField(b->GetType(), name); };
        const auto taker = std::ranges::find_if(takers, takes);
        // Looking up by name gives the first attribute of that name, so a different one here is a
        // repetition. Place attributes come before fields: "active" means the node even if the
        // behaviour has a field of that name. An unknown tag was reported already, so its unknown
        // attributes are not.
        if (x.attribute(a.name()) != a)
            AddFault(a.name(), Place({}) + std::string(name) + " appears here twice");  // the parser accepts it
        else if (name == (isChange ? "node" : "name") || (isUse && name == "template")) continue;
        else if (name == "id" && !isChange) references.AddNode(a.value(), n);
        else if (ReadPlace(a, n)) continue;
        else if (taker != takers.end()) ReadField(Whole(*taker), (*taker)->GetType(), *takes(*taker), a);
        else if (name == "size") ReadSize(a, n);
        else if (main || isPlain) AddUnknownField(a.name(), main ? &main->GetType() : nullptr, "name id at size turn scale layer active");
    }
}

bool TemplateReader::ReadPlace(Attribute a, Node* n) {
    const std::string_view name = a.name(), value = a.value();
    // The result says whether the attribute belongs to the place at all. An unreadable value is
    // reported here and still gives true, so the caller doesn't try it as a field.
    bool isRead = true;
    Vec3 v;
    if (name == "at") {
        isRead = ReadNumbers(value, &v.x, 2) || ReadNumbers(value, &v.x, 3);
        if (isRead) n->SetLocalPosition(v);
    } else if (name == "turn") {
        // One number turns around z, as is usual in two dimensions; three are x, y and z.
        isRead = ReadNumbers(value, &v.z, 1) || ReadNumbers(value, &v.x, 3);
        if (isRead) n->SetLocalEuler(v);
    } else if (name == "scale") {
        // Starts from 1 so that an omitted depth doesn't flatten the node: "2" gives 2 2 2, and "2
        // 3" gives 2 3 1.
        v = {1, 1, 1};
        if (ReadNumbers(value, &v.x, 1)) v = {v.x, v.x, v.x};
        else isRead = ReadNumbers(value, &v.x, 2) || ReadNumbers(value, &v.x, 3);
        if (isRead) n->SetLocalScale(v);
    } else if (name == "layer") {
        // A text that isn't a number is looked up as a layer's name. An unknown name gives -1 and
        // fails the same test as a negative number.
        if (!ReadNumber<std::int32_t>(&n->layer, value)) n->layer = FindLayer(value);
        isRead = n->layer >= 0;
    } else if (name == "active") {
        isRead = value == "true" || value == "false";
        n->SetActive(value != "false");
    } else {
        return false;
    }
    if (!isRead) {
        owner = "Node";
        AddFieldFault(a.value(), name, "cannot read " + Quoted(value));
    }
    return true;
}

// Without a field named size, it sets the behaviour of the node that has a width and height.
void TemplateReader::ReadSize(Attribute a, Node* n) {
    const auto parts = Split(a.value(), false);
    for (Behaviour* b : n->GetBehaviours()) {
        const Type& type = b->GetType();
        const Field *width = FindField(type, "width"), *height = FindField(type, "height");
        if (!width || !height) continue;
        // The first behaviour with both fields takes the size, and the search ends there even if
        // the text is faulty. "1280 720" sets width 1280 and height 720.
        if (parts.size() != 2 || !ReadValue(At(Whole(b), *width), *width->type, parts[0]) ||
            !ReadValue(At(Whole(b), *height), *height->type, parts[1])) {
            owner = type.name;
            AddFieldFault(a.value(), "size", "expected width and height");
        }
        return;
    }
    owner = "Node";
    AddFieldFault(a.name(), "size", "nothing on this node has a size");
}

// ---- fields

bool TemplateReader::MarkRead(const void* record, const Field& f, const char* at) {
    // A field counts as read by its record's address and its description, so an attribute and a
    // child element for the same field collide here. Complete() uses the same set to leave written
    // references alone, which requires that records don't move while reading.
    if (read.emplace(record, &f).second) return true;
    AddFieldFault(at, f.name, "is set twice");
    return false;
}

void TemplateReader::AddUnknownField(const char* at, const Type* type, std::string known) {
    owner = type ? type->name : "Node";
    if (type)
        for (const Field& f : type->fields) known += (known.empty() ? "" : " ") + std::string(f.name);
    AddFieldFault(at, at, "no such field; there are " + known);
}

void TemplateReader::ReadField(void* record, const Type& type, const Field& f, Attribute a) {
    owner = type.name;
    if (!MarkRead(record, f, a.name())) return;
    // Reading may report a more exact fault itself; the general message follows only if the number
    // of faults hasn't grown.
    const std::size_t before = faults.size();
    field = f.name;
    if (f.type->kind == Kind::record) AddFieldFault(a.name(), f.name, "is a record: write it as an element");
    else if (TemplateReferences::IsOne(*f.type)) references.Add({At(record, f), f.type, a.value(), node, Place(f.name)});
    else if (!ReadValue(At(record, f), *f.type, a.value()) && faults.size() == before) {
        std::string wanted = WhatIsWanted(*f.type);
        if (f.type->kind == Kind::enumeration) {
            wanted = "one of";
            for (const core::Enumerator& e : f.type->enumerators) wanted += ' ' + std::string(e.name);
        }
        AddFieldFault(a.value(), f.name, "cannot read " + Quoted(a.value()) + ", expected " + wanted);
    }
}

void TemplateReader::ReadField(void* record, const Type& type, const Field& f, Element x) {
    owner = type.name;
    if (MarkRead(record, f, x.name())) ReadValue(At(record, f), *f.type, x);
    // Records inside have changed owner, and what follows belongs to this type again.
    owner = type.name;
}

void TemplateReader::ReadRecord(void* record, const Type& type, Element x) {
    for (const Attribute a : x.attributes()) {
        if (const Field* f = FindField(type, a.name())) ReadField(record, type, *f, a);
        else AddUnknownField(a.name(), &type, {});
    }
    for (const Element c : x.children()) {
        if (c.type() != pugi::node_element) continue;
        if (const Field* f = FindField(type, c.name())) ReadField(record, type, *f, c);
        else AddUnknownField(c.name(), &type, {});
    }
}

void TemplateReader::ReadValue(void* to, const Type& type, Element x) {
    std::vector<Element> items;
    for (const Element c : x.children())
        if (c.type() == pugi::node_element) items.push_back(c);

    if (type.kind == Kind::record) return ReadRecord(to, type, x);
    // Creates the optional value first, then reads into it.
    if (type.kind == Kind::maybe) return ReadValue(type.box->add(to, {}), *type.element, x);
    if ((type.kind == Kind::list && !items.empty()) || type.kind == Kind::dict) {
        // Replaces what a used template or a default put there instead of adding to it.
        type.box->clear(to);
        for (Element& item : items) {  // adds all of them before reading one: references inside must not move
            const Attribute key = item.attribute("key");
            // For a dict, an existing key adds no entry. Keys a, b, a leave 2 entries for 3
            // elements, which the size test below reports.
            type.box->add(to, key.value());
            if (type.kind == Kind::dict && !key) AddFieldFault(item.name(), x.name(), "an entry needs a key");
            // Otherwise a record read from this element would reject the key as an unknown field.
            if (type.kind == Kind::dict) item.remove_attribute(key);
        }
        if (type.box->size(to) != items.size()) return AddFieldFault(x.name(), x.name(), "a key appears here twice");
        for (std::size_t i = 0; i < items.size(); ++i) ReadValue(type.box->at(to, i), *type.element, items[i]);
        return;
    }
    const char* written = x.text().get();
    // Spaces around the value are dropped, except for a text field, which keeps them as written.
    if (TemplateReferences::IsOne(type)) references.Add({to, &type, Trimmed(written), node, Place(x.name())});
    else if (!items.empty() || x.first_attribute() || !ReadValue(to, type, type.kind == Kind::text ? written : Trimmed(written)))
        AddFieldFault(*written ? written : x.name(), x.name(), "expected " + (type.kind == Kind::text ? "text" : WhatIsWanted(type)));
}

bool TemplateReader::ReadValue(void* to, const Type& type, std::string_view s) {
    switch (type.kind) {
        case Kind::flag:
            *static_cast<bool*>(to) = s == "true";
            return s == "true" || s == "false";
        case Kind::i32: return ReadNumber<std::int32_t>(to, s);
        case Kind::i64: return ReadNumber<std::int64_t>(to, s);
        case Kind::f32: return ReadNumber<float>(to, s);
        case Kind::f64: return ReadNumber<double>(to, s);
        case Kind::text:
            *static_cast<std::string*>(to) = s;
            return true;
        case Kind::maybe: return ReadValue(type.box->add(to, {}), *type.element, s);
        case Kind::asset:
            // A check loads the asset to find out whether it is there. Ordinary reading skips this
            // and goes straight on to the type's own reader.
            if (withAssets && !s.empty() && detail::HasLoader(type.name) && !detail::Load(type.name, s)) return false;
            [[fallthrough]];
        case Kind::custom: return type.text->read(to, s);
        case Kind::list: return ReadList(to, type, s);
        case Kind::node:
            // The node may come later in the text, so the name is just queued, and true doesn't
            // mean that it exists: Bind() settles that.
            references.Add({to, &type, s, node, Place(field)});
            return true;
        case Kind::json:
            try {
                *static_cast<core::Json*>(to) = core::Json::Parse(s);
                return true;
            } catch (const std::exception&) {
                return false;
            }
        case Kind::enumeration:
            for (const core::Enumerator& e : type.enumerators)
                if (e.name == s) {
                    *static_cast<std::int32_t*>(to) = std::int32_t(e.value);
                    return true;
                }
            return false;
        default: return false;
    }
}

bool TemplateReader::ReadList(void* to, const Type& type, std::string_view s) {
    const Type& element = *type.element;
    type.box->clear(to);
    const bool hasSemicolons = s.find(';') != s.npos;
    // Where one element consists of several numbers, "1 2 3" may be a single element, so the whole
    // text is tried as one first. If that fails, the attempt is cleared and the text split; with
    // semicolons, as in "0 0; 10 5", it is split at once into two.
    if (!hasSemicolons && element.kind == Kind::custom && ReadValue(type.box->add(to, {}), element, s)) return true;  // one vector
    type.box->clear(to);
    const auto parts = Split(s, hasSemicolons);
    // Adds all elements before reading the first, because queued references hold their addresses
    // and a growing list could move them.
    for (std::size_t i = 0; i < parts.size(); ++i) type.box->add(to, {});
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (!ReadValue(type.box->at(to, i), element, parts[i])) return false;
    return true;
}

// ---- references

// A reference that is not written means the only node of the field's own name. There must be one, unless it is optional.
void TemplateReader::Complete(void* record, const Type& type, const char* at, const Node* n, bool isInList) {
    for (const Field& f : type.fields) {
        const Type& t = *f.type;
        if (t.kind == Kind::record) Complete(At(record, f), t, at, n, isInList);
        // Records in a list get no guess by name, since every one of them would end up with the
        // same node. Their required references must be written.
        if (t.kind == Kind::list && t.element->kind == Kind::record)
            for (std::size_t i = 0; i < t.box->size(At(record, f)); ++i) Complete(t.box->at(At(record, f), i), *t.element, at, n, true);
        // A written reference is skipped even if its name turns out to be wrong, so it isn't
        // reported as missing as well.
        if (t.kind != Kind::node || read.contains({record, &f})) continue;
        Object* target = isInList ? nullptr : references.Find(f.name, t.name);
        if (target) *static_cast<AnyRef*>(At(record, f)) = target;
        else if (!t.isOptional) {
            owner = type.name;
            AddFieldFault(at, f.name, "has to be set");
        }
    }
}

}  // namespace engine
