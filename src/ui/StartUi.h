// Makes the pages and their behaviours known to templates, with all that StartGameData() does. Once at start-up, after
// engine::StartEngine().
#pragma once

void StartUi();
