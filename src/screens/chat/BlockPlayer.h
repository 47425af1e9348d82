// Asks whether to block a player of the match, and blocks them.
#pragma once
#include <functional>

class PlayingData;

void AskToBlock(const PlayingData&, std::function<void()> onSuccess);
