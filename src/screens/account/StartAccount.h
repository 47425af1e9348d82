// Who plays: signing in, names.
#pragma once

void StartAccount();
