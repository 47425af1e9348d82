/*
 * Fills one result card from a PlayingData and keeps it current while the end screen is open.
 * InitConclusion has to run first: it stores the player in m_playing, which UserID and the
 * handlers read, then sets up the actions for anyone but the player themselves and finishes with
 * the replay mark. After that the card reacts to calls from outside: SummaryReplay refreshes the
 * mark through OnAcceptReplay, and the button and menu handlers pass the stored user ID on to the
 * vote, the friend list or the report.
 */
#include "screens/hud/end/SummaryPlayerAvatarObj.h"

#include <algorithm>
#include <optional>

#include "engine/widgets/Written.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/RankData.h"
#include "gamedata/store/Store.h"
#include "match/counted/MvpTitle.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"
#include "player/api/BucketGame.h"
#include "player/tools/AllTools.h"
#include "player/views/Stat.h"
#include "screens/hud/SeatPaint.h"
#include "screens/hud/end/SummaryReplay.h"
#include "screens/social/FriendslistPage.h"
#include "screens/social/PlayerProfilePage.h"
#include "ui/overlays/PopupInfoService.h"
#include "ui/popups/PopupPage.h"

namespace {

// The values are positions in the list that InitActions gives to dropDown: profile 0, block 1,
// report 2. OnOption compares the chosen number with them, so both orders must stay the same.
enum Option { profile, block, report };
constexpr engine::Color beaten{0.655f, 0.624f, 0.722f, 1};

// For a player who leaves a running match: the team that has won if the match is over without them, -1 for none.
std::optional<std::int32_t> EndByLeaving() {
    std::vector<PlayingData*> left = PlayingData::Ready();
    std::erase_if(left, [](const PlayingData* player) { return player->isSelf() || !player->isAlive(); });
    // The check for an empty list comes first because front() needs an element. If only two living
    // players of team 1 remain besides the one leaving, the result is 1, even if both are bots.
    const bool isOneTeam = !left.empty() && std::ranges::all_of(left, [&](const PlayingData* p) { return p->isTeamOf(*left.front()); });
    if (isOneTeam) return left.front()->userTeam();
    // This also holds for an empty list, so nobody left alive gives -1 too. Several teams with at
    // least one person among them fall through to the empty result: the match goes on.
    if (std::ranges::all_of(left, &PlayingData::isBot)) return -1;  // bots don't play on alone
    return {};
}

}  // namespace

// Dereferences m_playing, so callers test it first.
const std::string& SummaryPlayerAvatarObj::UserID() const { return m_playing->playingInfo().playingCompact.Stored().UserID; }

void SummaryPlayerAvatarObj::InitConclusion(PlayingData& player, std::int32_t winnerTeam) {
    m_playing = &player;
    const Playing::Compact& loadout = player.playingInfo().playingCompact;
    const auto* hero = loadout.CharacterData();
    avatar->texture = hero ? hero->CharacterAvatar() : nullptr;
    img_light->paint = SeatPaint(player.userTeam());
    lb_seat->text = std::to_string(player.userSeat() + 1);
    engine::ShowWritten(*lb_playerName, player.userName());
    lb_killCount->text = std::to_string(player.KillCount());
    const auto* flags = lb_flagCount->GetNode()->GetAbove<engine::Piece>();
    auto* knockOuts = lb_killCount->GetNode()->GetAbove<engine::Piece>();
    // The whole piece around the label is switched, not just the number. Without a point limit it
    // disappears and the knock-outs move to its place.
    flags->GetNode()->SetActive(PlayingSetting::maxWinnerPoint() > 0);
    if (!flags->GetNode()->IsActiveSelf()) knockOuts->left = flags->left;  // a duel is decided by hearts
    lb_flagCount->text = std::to_string(player.stateData ? player.stateData->WinnerPoint.CountPoint() : 0);

    const MvpTitle::MvpData* title = MvpTitle::GetMvp(player.playingInfo().mvp());
    img_mvp->texture = title ? title->Icon.Get() : nullptr;
    lb_mvp->text = title ? LanguageTools::LoadName(title->ID) : "------";
    if (title) PopupInfoService::InitPopupInfoService(title->ID, img_mvp->GetNode());
    // The player's own rank points come from the account if there is one; for others the value
    // carried in their loadout has to do.
    const RankData* rank = RankData::GetRank(player.isSelf() && Owner::User ? std::int32_t(Owner::User->Stat->RankExp())
                                                                            : std::int32_t(loadout.Stored().RankExp));
    img_Rank->texture = rank ? rank->Icon() : nullptr;

    // A room that is not yet GameOver means that the player has left a running match. winnerTeam
    // is then ignored and EndByLeaving decides.
    const bool isLeft = PlayingRoom::RoomState() != RoomPlayingState::GameOver, isOut = player.isSelf() || player.localdata.isDead;
    const std::optional<std::int32_t> winner = isLeft ? EndByLeaving() : winnerTeam;
    // An empty optional equals no team, so nobody gets the crown while the match is still open.
    const bool isWinner = winner == player.userTeam();
    crown->SetActive(isWinner);
    // Tests whether there is a value, not which one: -1 also hides the mark, since nobody plays on
    // then.
    playing->SetActive(!winner && !isOut);
    avatar->color = isWinner ? engine::Color{1, 1, 1, 1} : beaten;
    ground->paint = engine::Load<engine::Paint>(player.isSelf() ? "own" : "cream");
    self->SetActive(player.isSelf());
    others->GetNode()->SetActive(!player.isSelf());
    if (!player.isSelf()) InitActions();
    OnAcceptReplay();
}

void SummaryPlayerAvatarObj::SetWidth(std::int32_t width) {
    // The scale and the name's width are both taken from the old ground width, so the ground must
    // be resized last. From 200 to 150 the actions shrink to 0.75 and the name loses 50.
    others->GetNode()->SetLocalScale(engine::Vec3{1, 1, 1} * (float(width) / float(ground->GetWidth())));
    lb_playerName->SetWidth(lb_playerName->GetWidth() + width - ground->GetWidth());
    ground->SetWidth(width);
}

// A yes alone is not enough: the player must also be among those SummaryReplay counts, which in
// team modes leaves out the other teams. False if no player is set yet.
bool SummaryPlayerAvatarObj::OnAcceptReplay() {
    const bool isAgreed =
        m_playing && std::ranges::count(SummaryReplay::Counted(), m_playing.Get()) > 0 && SummaryReplay::isAccepted(*m_playing);
    t_playagain->SetActive(isAgreed);
    return isAgreed;
}

// ---- what can be done about the player

void SummaryPlayerAvatarObj::InitActions() {
    const bool isPerson = !m_playing->isBot() && Owner::User;
    liked->SetActive(false);
    // Switches the parent, because ShowFriendship switches the button itself and would otherwise
    // bring it back for a bot.
    btn_addfreind->GetNode()->GetParent()->SetActive(isPerson);
    ShowFriendship();

    dropDown->Contents = {"player_profile", "player_block", "player_report"};
    LanguageTools::LoadNames(dropDown->Contents);
    // Clears what was disabled for an earlier player before disabling block and report for a bot.
    // The profile stays available for both.
    dropDown->OnClearDisble();
    if (!isPerson) {
        dropDown->OnAddDisble(block);
        dropDown->OnAddDisble(report);
    }
    others->LayOut();
}

void SummaryPlayerAvatarObj::OnLike() {
    // The button gives way to the mark at once, without waiting for an answer. A bot can be liked
    // as well, but no vote is sent for it.
    btn_like->GetNode()->SetActive(false);
    liked->SetActive(true);
    if (m_playing && !m_playing->isBot()) Bucket::Game::Vote(UserID());
}
void SummaryPlayerAvatarObj::OnAddFriend() {
    if (!m_playing) return;
    // Stays disabled until the callback runs ShowFriendship, so a second press can't send another
    // request meanwhile.
    btn_addfreind->isEnabled = false;
    FriendslistPage::AddFriend(UserID(), engine::Bound(this, [this] { ShowFriendship(); }));
}
void SummaryPlayerAvatarObj::ShowFriendship() {
    befriended->SetActive(m_playing && Owner::User && Owner::Tools()->Friend->IsFriend(UserID()));
    // Reads the state set one line above, so that either the button or the mark is active, not
    // both.
    btn_addfreind->GetNode()->SetActive(!befriended->IsActiveSelf());
    btn_addfreind->isEnabled = true;
}

void SummaryPlayerAvatarObj::OnOption(const engine::Cause& cause) {
    if (!m_playing) return;
    const auto option = std::int32_t(cause.number);
    if (option == profile) PlayerProfilePage::OpenInGame(m_playing->playingInfo());
    // Block is disabled only when the callback comes; report, further down, is disabled before its
    // request goes out.
    if (option == block) m_playing->OnBlackList(engine::Bound(this, [this] { dropDown->OnAddDisble(block); }));
    if (option != report) return;
    dropDown->OnAddDisble(report);
    PopupPage::Open(PopupType::Notification,
                    {.Message = LanguageTools::LoadDescription("endgame_report"), .Icon = Store::GUI().img.icon_Warning});
    Bucket::Game::UnLike(UserID());
}
