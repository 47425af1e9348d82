/*
 * Shows one invitation at a time and counts it down in Step. A filled unikey means that one is
 * showing. CloseInvite moves it to cliamkeys, whether the time ran out, the player closed or
 * accepted it, or a newer one took its place, and that list keeps the same id from returning until
 * InitInvite empties it.
 */
#include "screens/menu/InviteBanner.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/text/Markup.h"
#include "foundation/time/Time.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/PlayModeData.h"
#include "match/player/PlayingCompact.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/menu/Playzone.h"
#include "ui/motion/AwakeREUItween.h"
#include "ui/popups/PopupPage.h"
#include "wire/Relay.h"

void InviteBanner::InitInvite() {
    CloseInvite();
    // Cleared after the close, which may just have added the last id.
    cliamkeys.clear();
}

void InviteBanner::NewInvite(const std::string& name, const std::string& key, const std::string& id, std::int64_t sentAt,
                             std::shared_ptr<PlayingCompact::PreparingData> ticket) {
    // Sent at 1000, an invitation is accepted up to 1030 and refused from 1031. Once accepted it
    // stays the full 30 seconds, counted from its arrival.
    const bool isOld = Service::Time::TimeServer::master.UnixTime() > sentAt + std::int64_t(timeDuration);
    if (isOld || id == unikey || std::ranges::count(cliamkeys, id)) return;
    CloseInvite();
    root->SetActive(true);
    AwakeREUItween::ReAllTween(*root, true);
    lb_name->text = engine::EscapeMarkup(name);
    unikey = id;
    invitekey = key;
    invitepreparing = std::move(ticket);
    timeInvite = timeDuration;
    if (MainMenuPage::Instant->IsAway())  // the player is on another page and wouldn't see the banner
        PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadName("invited", "name", lb_name->text)});
}

void InviteBanner::Step() {
    if (timeInvite <= 0) return;
    timeInvite -= engine::GameStep();
    // The last step may go below zero: 0.01 seconds less a step of 0.016 gives -0.006, which is
    // shown as 0.
    img_time->fill = std::max(timeInvite / timeDuration, 0.f);
    if (timeInvite <= 0) CloseInvite();
}

void InviteBanner::CloseInvite() {
    // With nothing showing no id is added, so closing twice does no more than closing once.
    if (!unikey.empty()) cliamkeys.push_back(std::exchange(unikey, {}));
    timeInvite = 0;
    root->SetActive(false);
}

void InviteBanner::OnEnterInvite() {
    // A copy of its own, so the ticket lives on if a new invitation replaces the member. An
    // invitation without a ticket can be shown but not entered.
    const auto invitation = invitepreparing;
    if (unikey.empty() || !invitation) return;
    engine::LogInfo("OnEnterInvite : " + invitekey);
    const auto tell = [](online::OperationResponse refusal) {
        using wire::relay::Code;  // the player has typed no code that could be wrong
        if (refusal.returnCode == std::int32_t(Code::noSuchRoom)) refusal.returnCode = std::int32_t(Code::closed);
        ErrorHandle::Photon::ConnectError(refusal);
    };
    const auto launch = invitation->launchmode ? invitation->launchmode->launchType : LaunchMode::LaunchType::NONE;
    const auto ticket = Playzone::OnGotoWaittingRoom({.roomname = invitekey,
                                                      .modeID = invitation->modeData ? invitation->modeData->ID : "",
                                                      .joinType = JoinType::joinbyroomname,
                                                      .permission = invitation->permission,
                                                      .launchType = launch,
                                                      .failure = tell});
    // Closed even when no ticket came back, so a failed attempt uses up the invitation as well.
    CloseInvite();
    if (!ticket) return;
    ticket->IsInvite = true;
    ticket->partyID = invitation->partyID;
}
