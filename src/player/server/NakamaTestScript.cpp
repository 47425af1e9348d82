#include "player/server/NakamaTestScript.h"

#include "engine/Log.h"
#include "engine/Node.h"

void NakamaTestScript::Start() {
    using Link = NakamaService::AccountLink;
    if (GetNode()->Get<NakamaService>()) {
        Nakama = NakamaService::Instance();
        isDone = true;
        return;
    }
    Nakama = NakamaService::CreateInstance();
    const auto done = engine::Bound(this, [this](bool success, NakamaService::ErrorCode) {
        isDone = success;
        engine::LogInfo("NakamaService Instance Done.");
    });
    if (loginType == Link::guest) Nakama->Login(loginType, NakamaService::masterCurrentIdentity(), {}, done);
    if (loginType == Link::username) Nakama->Login(loginType, Email, Password, done);
    if (loginType == Link::custom) Nakama->Login(loginType, UserID, {}, done);
}
