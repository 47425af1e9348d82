// Makes the settings, the registry and the behaviours of foundation and gamedata known to templates. Once at start-up,
// after engine::StartEngine().
#pragma once

void StartGameData();
