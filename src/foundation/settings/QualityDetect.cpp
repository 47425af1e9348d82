/*
 * Lists the detectors that have started, so that a change of the graphics level can show or hide
 * their nodes together.
 */
#include "foundation/settings/QualityDetect.h"

#include "engine/Node.h"
#include "foundation/settings/SettingTools.h"

void QualityDetect::SetActiveAll() {
    // Setup switches nodes on and off, and Start and Removed change the list; the copy keeps this
    // loop valid if they run meanwhile.
    const auto all = QualityDetects;
    for (const auto& each : all)
        if (each) each->Setup();
}

void QualityDetect::Setup() {
    const bool shown[] = {Low, Normal, High};
    GetNode()->SetActive(shown[int(SettingTools::deviceGraphic)]);
}

void QualityDetect::Start() {
    QualityDetects.push_back(this);
    Setup();
}
void QualityDetect::Removed() {
    std::erase_if(QualityDetects, [](const auto& each) { return !each; });
}
