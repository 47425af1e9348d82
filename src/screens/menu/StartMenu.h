// Makes the menu and its pages known to templates, and fills in the functions through which others return to it.
#pragma once

void StartMenu();
