// Friends, letters, news, the guide, and who a player is.
#pragma once

void StartSocial();
