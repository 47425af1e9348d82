// Signing in and out: checking credentials, and the tokens that follow. All of this runs at a Desk.
//
// A password is hashed by a worker before the call's turn comes, with the salt that SaltFor() returns.
#pragma once
#include "services/game/Desk.h"

namespace services::game {

// A session, as the network thread needs it to recognise callers.
struct KnownSession {
    std::string accessDigest, userId, sessionId, userName;
    std::int64_t until = 0;  // by the real date
};

struct SignedIn {
    wire::game::Session answer;
    KnownSession session;
};

bool NeedsPassword(const wire::game::SignIn&);
// Throws while signing in is blocked. Unknown accounts get a salt too, so that their answer takes as long.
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
