#include "ui/layout/LayoutSaver.h"

#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/Toolkit.h"
#include "ui/layout/LayoutSnapshot.h"

using engine::Node;

namespace {

// Writes one look, with a line for each of its nodes.
void Write(std::string& text, const std::string& look, const std::vector<LayoutStyle::LayoutData>& nodes) {
    text += (text.empty() ? "{\n" : ",\n") + ("    \"" + look + "\": {\n");
    for (const auto& data : nodes) {
        text += "        \"" + data.ID + "\": " + core::ToJson(LayoutSnapshot::ToJson(data.Formula[look].SubFormula()));
        text += &data == &nodes.back() ? "\n" : ",\n";
    }
    text += "    }";
}

}  // namespace

std::string LayoutSaver::Save(const std::string& name) {
    // Old saved looks may name nodes that no longer exist, and the template would be refused because of them.
    LayoutStyle::ignoresLooks = true;
    engine::UnloadResources();
    const auto* looks = engine::Load<engine::Template>(name + ".looks");
    std::string text;
    for (const Node* variant : looks ? looks->GetRoot()->GetChildren() : std::vector<Node*>()) {
        Node* made = engine::Instantiate(variant);
        made->SetParent(engine::Root::Get()->GetNode(), false);
        engine::LayOutInterface();  // updates anchored edges
        if (auto* style = made->GetBelow<LayoutStyle>(true)) {
            engine::SetLogEnabled(false);
            LayoutStyle::Tools::Save(*style, variant->name);
            engine::SetLogEnabled(true);
            Write(text, variant->name, style->GetLayoutDatas());
        }
        engine::Destroy(made);
    }
    LayoutStyle::ignoresLooks = false;
    engine::UnloadResources();
    if (!text.empty()) return text + "\n}\n";
    engine::LogError(name + ".looks.prefab holds no template with a LayoutStyle");
    return {};
}
