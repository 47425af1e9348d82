/*
 * Asks the players for another round and prepares the room for it. Answers are kept in each
 * player's stateData: Tell writes the local one and announces it, and an announcement leads to
 * CallbackReplay, which reads the answers afresh and ignores the message's content. The first yes
 * starts a single Countdown, which ends in LetgoReplay for a player who has agreed and in
 * OnStopReplay for one who hasn't. NextRoom works out the new code from the old one alone, or with
 * the team for a party, so clients reach the same room without exchanging it. Init must run first,
 * as it registers the listeners.
 */
#include "screens/hud/end/SummaryReplay.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "match/event/Broadcast.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "match/relay/Reconnect.h"
#include "match/room/PlayingRoom.h"
#include "screens/flow/FlowParts.h"
#include "screens/hud/end/SummaryBoardPage.h"

namespace {

// Seconds of real time.
constexpr float timeToAnswer = 30;
constexpr std::string_view accepts = "replay-accept", stops = "replay-stop";

bool isTeamMode() { return PlayModeData::CurrentPlayModeData() && PlayModeData::CurrentPlayModeData()->TeamActive; }
// A team match launched as COMPETE. Its teams part afterwards, and each goes on in a party room of
// its own.
bool isParty() { return isTeamMode() && PlayingRoom::Info::LaunchType() == LaunchMode::LaunchType::COMPETE; }

// The client writes its player's answer into the room before it announces the answer.
void Tell(std::string_view what, bool isAccepted) {
    PlayingData* me = PlayingData::player.get();
    const bool isAnybodyThere = !GameSetting::setting().IsOffline() && PlayingRoom::RoomState() == RoomPlayingState::GameOver;
    if (!me || !me->stateData || !isAnybodyThere) return;
    me->stateData->isAcceptReplay.Set(isAccepted);
    EventRenderManager::Broadcast::Call(std::string(what), Service::Formula(EventKey::seat, me->userSeat()));
}

}  // namespace

std::vector<PlayingData*> SummaryReplay::Counted() {
    const auto here = RoomKey::line ? RoomKey::line->Players() : std::vector<online::RelayPlayerPtr>();
    const auto isAsked = [&](const PlayingData& player) {
        // Without a connection the list is empty, so a player with a relay player counts as gone.
        const bool isGone = player.m_photonplayer && !std::ranges::count(here, player.m_photonplayer);
        // Someone who has gone still counts after a yes, so the total doesn't shrink when players
        // move on. Bots are not asked, except that the local player counts in any case. In team
        // modes only the own team matters.
        return (!player.isBot() || player.isSelf()) && (!isGone || isAccepted(player)) && (!isTeamMode() || player.isTeam());
    };
    std::vector<PlayingData*> counted;
    for (const auto& player : PlayingData::players)
        if (player && isAsked(*player)) counted.push_back(player.get());
    return counted;
}
bool SummaryReplay::isAccepted(const PlayingData& player) { return player.stateData && player.stateData->isAcceptReplay.Flag(); }

bool SummaryReplay::IsCanReplay() const {
    return isAllowed && !GameSetting::setting().IsOffline() && PlayingRoom::RoomState() == RoomPlayingState::GameOver &&
           FeatureUnlocking::isUnlockedReplay() && FlowParts::Get().screens.OpenMainMenu;
}

void SummaryReplay::Init(bool isModeAllowed) {
    isAllowed = isModeAllowed;
    // Resets a previous round's state before CallbackReplay below can start a countdown.
    isAskToReplayed = isShown = hasAgreed = wasAway = false;
    t_root->SetActive(false);
    for (const std::string_view name : {accepts, stops})
        EventRenderManager::Broadcast::Add(std::string(name), this, [this](const Service::Formula&) { CallbackReplay(); });
    CallbackReplay();  // somebody may have answered already
}

void SummaryReplay::Show() {
    isShown = true;
    CallbackReplay();
}

// What was said while the connection was broken is lost: this repeats the player's yes, and reads the others' answers again.
void SummaryReplay::Step() {
    // The exchange stores the present state and returns the one before. The rest runs only on the
    // step from away to back: true before, false now.
    if (!std::exchange(wasAway, Reconnect::IsAway()) || wasAway) return;
    if (hasAgreed) Tell(accepts, true);
    CallbackReplay();
}

void SummaryReplay::OnAcceptReplay() {
    // Remembered here so that Step can repeat the yes after a broken connection.
    hasAgreed = true;
    PlayingRoom::ReplayAcceptCount.Add(1);
    Tell(accepts, true);
    CallbackReplay();
}

void SummaryReplay::OnStopReplay() {
    // Keeps CallbackReplay from starting a countdown again when another yes arrives after this no.
    isAskToReplayed = true;
    engine::Stop(counting);
    t_root->SetActive(false);
    Tell(stops, false);
}

void SummaryReplay::CallbackReplay() {
    if (!IsCanReplay()) return;
    const std::vector<PlayingData*> counted = Counted();
    // The flag is exchanged only if somebody has agreed, so the order of the two conditions
    // matters. It lets the countdown start just once.
    if (std::ranges::any_of(counted, [](const PlayingData* p) { return isAccepted(*p); }) && !std::exchange(isAskToReplayed, true))
        counting = Run(Countdown());
    ShowAnswers();
}

void SummaryReplay::ShowAnswers() {
    auto& page = *GetNode()->GetAbove<SummaryBoardPage>();
    for (const auto& card : page.allPlayer->avatarObjs)
        if (card) card->OnAcceptReplay();
    // Answered means an own yes, or a countdown that was started and no longer runs.
    const bool isAnswered = (PlayingData::player && isAccepted(*PlayingData::player)) || (isAskToReplayed && !counting);
    page.PlayAgain->isEnabled = !isAnswered && (isTeamMode() || !PlayingRoom::isReplayed.Flag());  // each team decides for itself
    t_root->SetActive(bool(counting));
    t_root->SetLocalPosition({isShown ? 0 : besideHero, 0, 0});
}

engine::Routine SummaryReplay::Countdown() {
    for (float left = timeToAnswer; left > 0; left -= engine::RealStep()) {
        // Counted anew in each frame, since players may answer or leave meanwhile.
        const std::vector<PlayingData*> counted = Counted();
        const auto agreed = std::ranges::count_if(counted, [](const PlayingData* p) { return isAccepted(*p); });
        ui_timing->SetValue(left / timeToAnswer);
        // Cut to whole seconds: 29.5 left shows 29, with the slider at about 0.98.
        ui_time->text = std::to_string(std::int32_t(left));
        ui_message->text =
            LanguageTools::LoadName("replay_count", {{"count", std::to_string(agreed)}, {"all", std::to_string(counted.size())}});
        // With nobody to count, 0 would equal 0 and end the countdown at once, hence the first
        // condition.
        if (agreed > 0 && std::size_t(agreed) == counted.size()) break;
        co_await engine::NextFrame();
    }
    // The player's own yes decides, not everybody's: when time runs out, those who agreed go on
    // without the rest.
    if (PlayingData::player && isAccepted(*PlayingData::player)) co_return GetNode()->GetAbove<SummaryBoardPage>()->LetgoReplay();
    OnStopReplay();
    GetNode()->GetAbove<SummaryBoardPage>()->PlayAgain->isEnabled = false;
}

// ---- the next room

// ABCD12 becomes ABCD13, ABCD99 becomes ABCD00; a party goes on with its own: ABCD12-1.
std::string SummaryReplay::NextCode(const std::string& code, std::int32_t team) {
    if (team >= 0) return code + "-" + std::to_string(team);
    // Cuts off a party's suffix, so ABCD12-1 goes on as ABCD13. Without a dash the whole code is
    // kept.
    std::string next = code.substr(0, code.find('-'));
    const std::string number = next.size() < 2 ? "" : next.substr(next.size() - 2);
    // Checked by hand because stoi throws on text without digits. An ending that isn't a number
    // counts as 0: ROOM becomes RO01, and a code of one character becomes just 01.
    const bool isNumber = number.size() == 2 && std::ranges::all_of(number, [](char c) { return c >= '0' && c <= '9'; });
    const std::int32_t following = ((isNumber ? std::stoi(number) : 0) + 1) % 100;
    next.resize(next.size() < 2 ? 0 : next.size() - 2);
    return next + (following < 10 ? "0" : "") + std::to_string(following);
}

UtilsMatchMaking::Content SummaryReplay::NextRoom() const {
    using namespace PlayingRoom;
    // Needs the local player; there is no test for null here.
    const PlayingData& me = *PlayingData::player;
    const std::string old = Info::RoomName.Text();
    UtilsMatchMaking::Content next{.resumeEvent = UtilsMatchMaking::ResumeEvent::Replay,
                                   .launch = isParty() ? LaunchMode::LaunchType::PARTY : Info::LaunchType(),
                                   .joinType = isParty() ? JoinType::party : JoinType::created,
                                   .playmodeID = Info::GameMode.Text(),
                                   .code = NextCode(old, isParty() ? me.userTeam() : -1),
                                   .characterID = me.playingInfo().playingCompact.Stored().CharacterID,
                                   .isCreator = true};
    // Only outside a party are the team and the number of bots carried over. Without teams, the
    // team is -1.
    if (!isParty()) {
        next.team = isTeamMode() ? me.userTeam() : -1;
        next.bots = std::int32_t(std::ranges::count_if(PlayingData::Ready(), [](const PlayingData* p) { return p->isBot(); }));
    }
    // Lists those who have agreed, so a player who was counted but didn't answer isn't expected in
    // the next room.
    for (const PlayingData* player : Counted())
        if (isAccepted(*player)) next.partyDatas.push_back({player->userName(), ""});
    engine::LogInfo("oldcode = " + old + ", newcode = " + next.code);
    // Outside team modes this keeps PlayAgain disabled in ShowAnswers from now on.
    isReplayed.Set(true);
    return next;
}
