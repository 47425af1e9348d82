#include "gamedata/SignedInPlayer.h"

SignedInPlayer SignedInPlayer::nobody;
SignedInPlayer* SignedInPlayer::place = &SignedInPlayer::nobody;
