// Signing in and out: proving who one is, and the tokens that follow from it. All of this runs at a Desk.
//
// A password is hashed by a worker before the call's turn comes; SaltFor() tells with which salt.
#pragma once
#include "services/game/Desk.h"

namespace services::game {

// A session as the network thread needs it to know callers.
struct KnownSession {
    std::string accessDigest, userId, sessionId, userName;
    std::int64_t until = 0;  // on the real date
};

struct SignedIn {
    wire::game::Session answer;
    KnownSession session;
};

bool NeedsPassword(const wire::game::SignIn&);
// Throws when signing in is shut for a while. Unknown accounts get a salt too, so that they take as long.
std::string SaltFor(Desk&, const wire::game::SignIn&);

SignedIn SignIn(Desk&, const wire::game::SignIn&);
SignedIn RefreshSession(Desk&, const wire::game::Refresh&);
void CheckLink(Desk&, const wire::game::Link&);  // before its password is hashed
void LinkIdentity(Desk&, const wire::game::Link&, const std::function<void(std::string sessionId)>& endSession);

std::string NewAccount(Desk&, const std::string& userName, const std::string& wantedId = {});
void CheckNewPassword(const std::string& password);

void EndSession(Desk&, const std::string& sessionId);
void EndOtherSessions(Desk&, const std::string& account, const std::string& exceptSession,
                      const std::function<void(std::string sessionId)>& endSession);
std::vector<KnownSession> SessionsThatLive(Database&, std::int64_t real);
void ForgetOldSessions(Desk&);

}  // namespace services::game
