#include "app/PlayerLine.h"

#include "app/MatchLine.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/time/Time.h"
#include "frontend/SplashScreenDisplay.h"
#include "frontend/WelcomeScreen.h"
#include "gamedata/match/PlayModeData.h"
#include "match/player/PlayingCompact.h"
#include "match/view/MatchDoors.h"
#include "player/analytics/AnalyticsTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketSocial.h"
#include "player/api/BucketUserData.h"
#include "player/save/LocalMachine.h"
#include "player/tools/AllTools.h"
#include "player/views/Account.h"
#include "player/views/Inventory.h"
#include "player/views/Profile.h"
#include "player/views/Record.h"
#include "ui/flow/GameUtility.h"
#include "ui/popups/ErrorHandle.h"
#include "ui/popups/PopupPage.h"

namespace {

std::shared_ptr<online::ServerLines> lines;

void Receive() { lines ? lines->Receive() : void(); }
void Flush() { lines ? lines->Flush() : void(); }

void Tell(std::string_view key) {
    PopupPage::Open(PopupType::Message, {.Header = LanguageTools::LoadName(key), .Message = LanguageTools::LoadDescription(key)});
    if (WelcomeScreen::Instant) WelcomeScreen::Instant->Content->SetActive(true);
}

// While there is neither a login page nor a menu, the title leads a guest to practice.
void GoOnAsGuest() {
    PlayerLine::EnterAsGuest([](bool isIn) {
        if (!isIn) return Tell("notice_nologin");
        GameSetting::setting().isGameOffline = true;
        GameUtility::GotoMainMenu("guest");
    });
}

}  // namespace

void PlayerLine::EnterAsGuest(std::function<void(bool)> done) {
    const AccountInformation guest{.username = NakamaService::masterCurrentIdentity(), .loginType = std::string(AccountInformation::LoginType::Guest), .isGuest = true};
    Bucket::Authen::OnLogin(guest, [done = std::move(done), begin = engine::RealTime()](const auto& answer) {
        if (!answer.IsSuccess()) return done(false);
        EngineAnalytics::Account::OnLogin(Bucket::Authen::PlayerID());
        Bucket::UserData::GetOwnerUserData([done, begin](const auto& user) {
            if (!user) return done(false);
            EngineAnalytics::Account::OnSuccessfulLogin(begin);
            if (user->Account->IsFirstTime()) EngineAnalytics::Account::OnFirstLogin(Bucket::Authen::PlayerID());
            GameUtility::FirstTimeReward([] {});  // as on the way to the menu
            GameUtility::DailyReset([] {});
            Bucket::UserData::PrivateSave();
            done(true);
        });
    });
}

void PlayerLine::Open(const online::ServerAddress& server) {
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
    PlayerConfigs::Specific::signedInUser = [] { return Owner::User ? Owner::User->m_userproperty->UserID : std::string(); };
    GameApiOperator::onDuplicateLogin = [] { ErrorHandle::Database::Error(ErrorHandle::Database::ErrorType::DuplicateLogin, "duplicate login"); };

    MatchDoors::Get().countMemo = [](const std::string& path, double amount) { AnalyticsTools::SaveMemoArena(path, amount); };
    UtilsMemo::presentMatch = [] {
        const auto& ticket = PlayingCompact::CurrentPreparingData;
        return ticket ? UtilsMemo::Place{ticket->ucharacter.CharacterID, ticket->modeData ? ticket->modeData->ID : ""} : UtilsMemo::Place();
    };

    FlowParts::Account& account = FlowParts::Get().account;
    account.isLogined = [] { return FlowParts::Get().screens.OpenMainMenu && Bucket::Authen::isLogined(); };
    account.OnVerify = [](auto answer) {
        Bucket::Authen::OnVerify([answer](auto status, const std::string& key) { answer(status == Bucket::Authen::verifyStatus::success, key); });
    };
    account.GetOwnerUserData = [](const auto& done) { Bucket::UserData::GetOwnerUserData([done](const auto&) { done(); }); };
    account.Save = Bucket::UserData::Save;
    account.Logout = [] { Bucket::Authen::OnLogout({}); };
    account.ClearAllJobManager = Bucket::ClearAllJobManager;
    account.reportLogout = EngineAnalytics::Account::OnLogout;
    SplashScreenDisplay::reportShowTime = EngineAnalytics::TimeStatistics::OnCloseSplashscreen;
    FlowParts::Get().screens.OpenLogin = GoOnAsGuest;

    // What the menu does when he comes, and with each new day. It opens only for a player who is signed in.
    FlowParts::Record& record = FlowParts::Get().record;
    record.IsFirstTime = [] { return Owner::User && Owner::User->Account->IsFirstTime(); };
    record.isCreatedAtUnknown = [] { return Owner::User && Owner::User->m_userproperty->Profile.CreateAt == 0; };
    record.UpdateCreateAt = [] { Owner::Tools()->Profile->UpdateCreateAt(); };
    record.SetFirstCharacterAsDefault = [] {
        if (const auto& heroes = Owner::User->Inventory->Characters; !heroes.empty()) heroes.front().SetDefaultCharacter();
    };
    record.TimeReset = [] { return Owner::User ? Owner::User->Record->DailyLogin().TimeReset() : Service::Time::TimeServer::master.Time().AddDays(1); };
    record.NewDayLogin = [](const auto& now) { Owner::Tools()->DailyLogin->NewDayLogin(now); };
    record.ClearStamina = [] { Owner::Tools()->Stamina->ClearStamina(); };
    record.ResetMissions = [] { Owner::Tools()->Mission->ResetPerDay(); };
    record.ResetPurchases = [] { Owner::Tools()->UserPurchase->ResetPerDay(); };
    record.DisplayName = [] { return Owner::User ? Owner::User->Profile->DisplayName() : std::string(); };
    UtilsProfile::UploadProfile = [] { Bucket::Profile::UploadProfile(); };
}
