// Makes the menu and its pages known to templates, and fills the doors through which others come back to it.
#pragma once

void StartMenu();
