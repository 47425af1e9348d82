// Registers the developers' console for use in templates, and lets the match open its reports. Players can't reach any of it.
#pragma once

void StartDevConsole();
