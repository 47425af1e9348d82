/*
 * Owns the connections to the servers, shares them with the account and match code, and signs the
 * player in through them. Open has to come before EnterAsGuest, which otherwise reports false at
 * once. From then on messages are received in the sample phase of a frame and flushed at its end.
 * Introduce gives lower layers callbacks for what they need to know about the player, his ticket
 * and his statistics.
 */
#include "app/PlayerLine.h"

#include "app/MatchLine.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/time/Time.h"
#include "gamedata/match/PlayModeData.h"
#include "match/player/PlayingCompact.h"
#include "match/view/MatchDoors.h"
#include "player/analytics/AnalyticsTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketSocial.h"
#include "player/api/BucketUserData.h"
#include "player/api/GameApiOperator.h"
#include "player/save/LocalMachine.h"
#include "player/tools/AllTools.h"
#include "player/views/Account.h"
#include "player/views/Inventory.h"
#include "player/views/Profile.h"
#include "player/views/Record.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/SplashScreenDisplay.h"

namespace {

std::shared_ptr<online::ServerLines> lines;

// Receive and Flush read the pointer anew on each call, so after another Open they serve the new
// connections. Before the first Open they do nothing.
void Receive() { lines ? lines->Receive() : void(); }
void Flush() { lines ? lines->Flush() : void(); }

}  // namespace

// Each step runs in the callback of the one before: login, then the record. The first that fails
// ends the chain with done(false); done(true) comes only when the record is there.
void PlayerLine::EnterAsGuest(std::function<void(bool)> done) {
    if (!lines) return done(false);
    const AccountInformation guest{.username = NakamaService::masterCurrentIdentity(),
                                   .loginType = std::string(AccountInformation::LoginType::Guest),
                                   .isGuest = true};
    // The start time is taken as the login is sent and passed through both callbacks, so
    // OnSuccessfulLogin gets the start of the whole sign-in and not that of loading the record.
    Bucket::Authen::OnLogin(guest, [done = std::move(done), begin = engine::RealTime()](const auto& answer) {
        if (!answer.IsSuccess()) return done(false);
        EngineAnalytics::Account::OnLogin(Bucket::Authen::PlayerID());
        Bucket::UserData::GetOwnerUserData([done, begin](const auto& user) {
            if (!user) return done(false);
            EngineAnalytics::Account::OnSuccessfulLogin(begin);
            if (user->Account->IsFirstTime()) EngineAnalytics::Account::OnFirstLogin(Bucket::Authen::PlayerID());
            GameUtility::FirstTimeReward([] {});  // as when entering the menu
            GameUtility::DailyReset([] {});
            Bucket::UserData::PrivateSave();
            done(true);
        });
    });
}

void PlayerLine::Open(const online::ServerAddress& server) {
    // Both users of the connections must get the new object right here, or one of them would go on
    // with the former server.
    lines = std::make_shared<online::ServerLines>(server);
    NakamaService::UseLines(lines);
    MatchLine::UseLines(lines);
    engine::AddFrameWork(engine::Phase::sample, Receive);
    engine::AddFrameWork(engine::Phase::frameEnd, Flush);
}

void PlayerLine::StartAccount() {
    LocalMachine::Client::Init();
    Bucket::Init();
}

void PlayerLine::Introduce() {
    // Asked on each call, so the answer follows a later sign-in. Without an owner it is empty.
    PlayerConfigs::Specific::signedInUser = [] { return Owner::User ? Owner::User->m_userproperty->UserID : std::string(); };
    GameApiOperator::onDuplicateLogin = [] {
        ErrorHandle::Database::Error(ErrorHandle::Database::ErrorType::DuplicateLogin, "duplicate login");
    };

    MatchDoors::Get().countMemo = [](const std::string& path, double amount) { AnalyticsTools::SaveMemoArena(path, amount); };
    UtilsMemo::presentMatch = [] {
        const auto& ticket = PlayingCompact::CurrentPreparingData;
        // Without a ticket the place is empty; a ticket without mode data still gives the hero,
        // with an empty mode.
        return ticket ? UtilsMemo::Place{ticket->ucharacter.CharacterID, ticket->modeData ? ticket->modeData->ID : ""} : UtilsMemo::Place();
    };

    SplashScreenDisplay::reportShowTime = EngineAnalytics::TimeStatistics::OnCloseSplashscreen;
    UtilsProfile::UploadProfile = [] { Bucket::Profile::UploadProfile(); };
}
