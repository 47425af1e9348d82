// Registers the settings, the registry and the behaviours of foundation and gamedata for use in templates. Called once at
// start-up, after engine::StartEngine().
#pragma once

void StartGameData();
