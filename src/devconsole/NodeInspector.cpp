/*
 * Walks the active nodes and reads their behaviours through type tables, a field being a type and
 * an offset from the object's start. Enabled leads to Refresh, a click on a listed node to Choose,
 * and Choose fills the buttons and calls ShowFields, which Step then repeats. Nodes can vanish
 * between a listing and a click, so what is kept of them is tested before use.
 */
#include "devconsole/NodeInspector.h"

#include "core/Json.h"
#include "devconsole/DebugInput.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "ui/lists/FillList.h"

namespace {

constexpr std::size_t mostNodes = 100;  // shown at most, after filtering

using Button = std::pair<engine::Ref<engine::Behaviour>, RuntimeBtn*>;

void* At(void* record, const core::Field& field) { return static_cast<char*>(record) + field.offset; }

// A reference to a behaviour is shown as the path of its node. Casting null gives null, so an
// empty reference passes both casts and ends as "none".
std::string TextOf(void* value, const core::Type& type) {
    if (type.kind == core::Kind::node) {
        const engine::Object* target = static_cast<engine::AnyRef*>(value)->Get();
        const auto* behaviour = dynamic_cast<const engine::Behaviour*>(target);
        const auto* node = behaviour ? behaviour->GetNode() : dynamic_cast<const engine::Node*>(target);
        return node ? node->GetPath() : "none";
    }
    if (type.kind == core::Kind::asset) {
        std::string name;
        type.text->write(value, name);
        return name;
    }
    return core::WriteJson(value, type, {.enumNames = true});
}

std::vector<Button> ButtonsOf(const engine::Node& node) {
    std::vector<Button> found;
    // dynamic_cast to void* gives the start of the whole object, from which At counts the offset.
    for (engine::Behaviour* behaviour : node.GetBehaviours())
        for (const core::Field& field : behaviour->GetType().fields)
            if (field.type == &core::Typed<RuntimeBtn>::value)
                found.emplace_back(behaviour, static_cast<RuntimeBtn*>(At(dynamic_cast<void*>(behaviour), field)));
    return found;
}

}  // namespace

void NodeInspector::Enabled() {
    if (!DebugInput::IsAllowed()) return Close();
    engine::Later(this, "Refresh");
}

void NodeInspector::Refresh() {
    std::vector<engine::Node*> shown;
    // An empty filter is found in every path, so it lets all nodes through. The inspector's own
    // nodes are left out.
    for (engine::Node* each : engine::GetActiveNodes())
        if (shown.size() < mostNodes && !each->IsBelow(GetNode()) && each->GetPath().find(filter->GetText()) != std::string::npos)
            shown.push_back(each);
    FillList(*nodes, node, shown, [this](NodeInspectorRow& row, engine::Node* each) {
        row.caption->text = each->GetPath();
        row.press = [this, target = engine::Ref<engine::Node>(each)] { target ? Choose(*target) : Refresh(); };
    });
}

void NodeInspector::Choose(engine::Node& target) {
    chosen = &target;
    FillList(*buttons, button, ButtonsOf(target), [](NodeInspectorRow& row, const Button& each) {
        row.caption->text = each.second->BtnName;
        row.press = [each] {
            // The button is a field inside the behaviour, so its pointer is good only while the
            // behaviour lives.
            if (each.first) each.second->Action(*each.second);
        };
    });
    ShowFields();
}

void NodeInspector::Step() {
    if (engine::RealTime() >= nextReading) ShowFields();
}

void NodeInspector::ShowFields() {
    // Set before the early return, so that Step also waits half a second when nothing is chosen.
    nextReading = engine::RealTime() + 0.5;
    if (!chosen) return void(fields->text.clear());
    std::string text = chosen->GetPath() + '\n';
    for (engine::Behaviour* behaviour : chosen->GetBehaviours()) {
        text.append("\n").append(behaviour->GetType().name) += '\n';
        for (const core::Field& field : behaviour->GetType().fields)
            text.append("    ").append(field.name).append(": ") += TextOf(At(dynamic_cast<void*>(behaviour), field), *field.type) + '\n';
    }
    fields->text = text;
}
