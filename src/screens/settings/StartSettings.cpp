/*
 * Registers the settings page's behaviour kind and fills the hook through which FlowParts opens it
 * in a given mode.
 */
#include "screens/settings/StartSettings.h"

#include "screens/flow/FlowParts.h"
#include "screens/settings/SettingsMenuPage.h"

void StartSettings() {
    engine::AddBehaviourKinds<SettingsMenuPage>();
    FlowParts::Get().screens.OpenSettings = [](SettingTools::SettingMode mode) { SettingsMenuPage::OpenPage(mode); };
}
