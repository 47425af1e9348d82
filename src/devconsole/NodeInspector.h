// Lists the nodes of the scene, and shows the fields of the selected node's behaviours. Their buttons for developers work here.
#pragma once
#include "core/Fields.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextEntry.h"
#include "foundation/tools/RuntimeBtn.h"

class NodeInspector;

class NodeInspectorRow : public engine::Behaviour {  // a node, or a button of the selected one
public:
    engine::Ref<engine::Label> caption;
    std::function<void()> press;
    void OnSelect() { press(); }
    FIELDS_AFTER(engine::Behaviour, caption);
    CALLS(OnSelect);
};

class NodeInspector : public engine::Behaviour {
public:
    engine::Ref<engine::TextEntry> filter;
    engine::Ref<engine::Grid> nodes, buttons;
    engine::Ref<NodeInspectorRow> node, button;
    engine::Ref<engine::Label> fields;

    void Refresh();  // lists the nodes whose path contains the filter
    void Choose(engine::Node&);
    void Close() { GetNode()->SetActive(false); }
    void Enabled() override;
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, filter, nodes, buttons, node, button, fields);
    CALLS(Refresh, Close);

private:
    void ShowFields();

    engine::Ref<engine::Node> chosen;
    double nextReading = 0;
};
