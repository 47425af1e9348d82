// Keeps a match alive when this client loses its connection: the seat is held, the turn's clock stands still here, and an
// attempt follows every 3 s. Back in the room the match is brought in line with what the others played meanwhile.
#pragma once
#include <functional>

#include "online/RelayRoom.h"

struct Reconnect {
    using callback = std::function<void()>;

    static void InitArena();   // from here on a seat is held
    static void CloseArena();

    // Reports of the relay: the connection broke, another player is gone for good.
    static void OnErrorNetworking(const callback& otherwise);
    static void OnDisconnected(const online::RelayPlayerPtr&, const callback& tell);
    // A value of the room was asked for outside of any room.
    static void OnRoomError(const callback& tell);

    static void StartReconnect();
    static void StopRecontent();
    static void ConnectToArena();
    // From the lost connection until the match goes on.
    static bool IsAway() { return isAway; }
    // This client has missed events: until the next turn its match may differ from that of the others.
    static bool IsBack() { return isBack; }
    static void OnMissed() { isBack = true; }
    static void OnCaughtUp() { isBack = false; }

    static inline bool IsActive = false, isReconnecting = false;

private:
    static inline bool isAway = false, isBack = false;
};
