// Makes the screens of the start known to templates, and fills in what the flow asks of them. After StartUi().
#pragma once

void StartFrontend();
