// Makes the developers' console known to templates, and opens its reports to the match. Players find nothing of it.
#pragma once

void StartDevConsole();
