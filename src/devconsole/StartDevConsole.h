#pragma once

void StartDevConsole();  // names the behaviours of the developers' console, and opens its reports to the match
