// The object server: a second back end, beside the game server and with players of its own. It keeps objects of named classes
// behind "/parse" and tells of changes over "/parse/socket". The game doesn't use it, so only programs that need it include it:
//
//     services::Host host(folder, settings, services::objects::Start);    // runs it when the settings ask for it
#pragma once
#include "services/game/Reception.h"
#include "services/objects/Watchers.h"

namespace services::objects {

class ObjectServer : public game::Reception {
public:
    ObjectServer(const DataFolder&, Clock&, const Settings&, Log&, Front&);
    ~ObjectServer() override;

private:
    void AddCalls();
    void CheckPassword(const CallPtr&, const std::string& username, const std::string& password, bool isNew);
    template <class Wanted> void AddSignIn(std::string name, game::SignedIn (*signIn)(game::Desk&, const Wanted&));

    Watchers watchers;
};

std::shared_ptr<void> Start(const DataFolder&, Clock&, const Settings&, Log&, Front&);

}  // namespace services::objects
