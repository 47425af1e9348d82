// Signing in, registering and names.
#pragma once

void StartAccount();
