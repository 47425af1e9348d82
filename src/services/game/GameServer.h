// The game server: accounts, saves, boards and friends behind "/game", realtime events behind "/game/socket".
//
// Each call is a function that runs at a Desk, in one transaction (see Accounts.h and its neighbours); AddCalls() names them all,
// and Reception takes them in.
#pragma once
#include "services/game/Reception.h"
#include "services/game/accounts/Mailer.h"
#include "services/game/realtime/Realtime.h"

namespace services::game {

class GameServer : public Reception {
public:
    GameServer(const DataFolder&, Clock&, const Settings&, Log&, Front&);
    ~GameServer() override;
    void Stop() override;

    Realtime& Sockets() { return realtime; }

private:
    void AddCalls();
    void BeginSignIn(const CallPtr&);
    void BeginLink(const CallPtr&);
    void BeginReset(const CallPtr&);
    bool IsFull() const override { return realtime.isFull; }
    void Ended(const std::string& sessionId) override { realtime.End(sessionId); }

    Realtime realtime;
    Mailer mailer;
};

}  // namespace services::game
