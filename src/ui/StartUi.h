// Registers the pages and their behaviours for use in templates, and calls StartGameData(). Called once at start-up, after
// engine::StartEngine().
#pragma once

void StartUi();
