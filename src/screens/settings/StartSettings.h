// The page of settings.
#pragma once

void StartSettings();
