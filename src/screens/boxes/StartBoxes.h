// Boxes and chests before they are opened.
#pragma once

void StartBoxes();
