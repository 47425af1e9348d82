// Friends, letters, news, the guide, and players' profiles.
#pragma once

void StartSocial();
