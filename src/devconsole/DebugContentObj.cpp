/*
 * Copies a row's texts and icon into the widgets and passes clicks and frames on to the row's
 * functions. Init has to come before ReInit, which reads the row unchecked, while OnSelect and
 * Step do nothing without one.
 */
#include "devconsole/DebugContentObj.h"

#include "engine/Scene.h"

void DebugContentObj::Init(std::shared_ptr<DebugContentData> row) {
    data = std::move(row);
    data->Contentobj = this;
    ReInit();
}

void DebugContentObj::ReInit() {
    if (tHead) tHead->text = data->Head;
    if (tDescription) tDescription->text = data->Description;
    if (imgIcon) {
        imgIcon->texture = data->Icon;
        imgIcon->GetNode()->SetActive(bool(data->Icon));
    }
    if (!tContents) return;
    tContents->text.clear();
    // Empty lines leave no gap: "a", "" and "b" become two lines.
    for (const std::string& line : data->Contents)
        if (!line.empty()) tContents->text += line + '\n';
}

// A copy holds on to the row: the click may close this view.
void DebugContentObj::OnSelect() {
    if (const auto row = data; row && row->OnClick) row->OnClick();
}
void DebugContentObj::OnClose() { engine::Destroy(GetNode()); }
void DebugContentObj::Step() {
    if (const auto row = data; row && row->OnUpdate) row->OnUpdate();
}
