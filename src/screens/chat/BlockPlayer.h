// Asks whether somebody of the match shall be blocked, and blocks him.
#pragma once
#include <functional>

class PlayingData;

void AskToBlock(const PlayingData&, std::function<void()> onSuccess);
