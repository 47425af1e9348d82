/*
 * Shows who a player of the match is and what can be done about them: like, block, befriend or
 * send a card. Open stores the player and the card that was tapped, and OnInit fills the page from
 * the player's loadout. StandBeside comes last there, because the panel's height depends on
 * whether the gift button is shown. OnOption and OnSendItem then carry out what is picked, and
 * both check first that the player still exists.
 */
#include "screens/hud/profile/PlayerMiniProfilePage.h"

#include <algorithm>

#include "engine/widgets/Root.h"
#include "engine/widgets/Written.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/RankData.h"
#include "match/player/PlayingData.h"
#include "player/api/BucketGame.h"
#include "player/tools/AllTools.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/hud/SamplePlayers.h"
#include "screens/hud/SeatPaint.h"
#include "screens/hud/profile/GiftActionItemSelectPage.h"
#include "screens/shared/profile/AvatarProfileData.h"
#include "screens/social/FriendslistPage.h"

namespace {

// The values are positions in the list that InitOption fills, so both must keep the same order: 0
// is player_like, 1 player_block, 2 player_friend.
enum ProfileOption { vote, blockPlayer, friends };
constexpr std::int32_t heightOfButton = 156;
constexpr float edge = 24;  // of the screen
constexpr float roomForHats = 1.18f;

}  // namespace

PlayerMiniProfilePage* PlayerMiniProfilePage::Open(PlayingData& player, const engine::Node& card) {
    PlayerMiniProfilePage* page = OpenAnew();
    if (!page) return nullptr;
    page->m_playing = &player;
    // The page only reads the card's position, in StandBeside.
    page->card = const_cast<engine::Node*>(&card);
    return page;
}

// Receivers are living human teammates other than the player. The gift page asks again before
// sending, as this can change while it is open.
bool PlayerMiniProfilePage::isGiftable(const PlayingData& player) {
    return player.isTeam() && !player.isSelf() && !player.isBot() && player.isAlive();
}

void PlayerMiniProfilePage::OnInit() {
    if (!m_playing) return onClose();
    Sound::Play(Sound::Playlist().sfx_movepage);
    const Playing::RawData& loadout = m_playing->playingInfo().playingCompact.Stored();
    AvatarProfileData::SetAvatarUITexture(loadout.AvatarUrl, ui_imgPlayerProfile.Get());
    engine::ShowWritten(*lb_name, m_playing->userName());
    ui_lbLv->text = std::to_string(std::int32_t(loadout.Lv));
    const RankData* rank = RankData::GetRank(std::int32_t(loadout.RankExp));
    ui_imgRank->texture = rank ? rank->Icon() : nullptr;
    rankName->text = rank ? rank->RankDisplayName() : "";
    // Without a rank the whole plate around the name is hidden, not just the text.
    rankName->GetNode()->GetParent()->SetActive(rank);
    light->paint = SeatPaint(m_playing->userTeam());
    ShowHero();
    heroPassiveDisplay->Displays(PassiveManager::PassiveDatas(*m_playing));
    ui_btnSendItem->GetNode()->SetActive(isGiftable(*m_playing));
    InitOption();
    StandBeside();
}

// If the hero's data isn't found, the page simply stays without a preview.
void PlayerMiniProfilePage::ShowHero() {
    const Playing::Compact& loadout = m_playing->playingInfo().playingCompact;
    CharacterPreview* preview = loadout.CharacterData()
                                    ? CharacterPreview::Start(*loadout.CharacterData(), loadout, *ui_imgCharacter, m_playing->userTeam())
                                    : nullptr;
    if (!preview) return;
    preview->FixPreviewScalePerfectSize();
    // A wider view makes the hero smaller: 30 degrees become 35.4, which leaves space above the
    // head.
    preview->cam->fieldOfView *= roomForHats;
    preview->SetParentDestory(GetNode());
    Service::GameObj::Created(ground.Get(), preview->GetNode())->SetActive(true);
}

// The upper edge stays; without the button the panel is shorter.
void PlayerMiniProfilePage::StandBeside() {
    if (!ui_btnSendItem->GetNode()->IsActiveSelf()) panel->SetHeight(panel->GetHeight() - heightOfButton);
    const float height = float(panel->GetHeight());
    const engine::Root* root = engine::Root::Get();
    const float middle = root && card ? root->GetNode()->ToLocal(card->GetPosition()).y : 0;
    // Half the screen's height less the edge: 540 - 24 = 516 on a screen 1080 high, which is also
    // assumed if there is no root.
    const float room = (root ? float(root->GetSize().y) : 1080) / 2 - edge;
    engine::Vec3 place = t_popup->GetNode()->GetLocalPosition();
    // y is the panel's upper edge, and the panel is centred on the card if it fits. With a height
    // of 800, y lies between 800 - 516 = 284 and 516 - 24 = 492: a card at 0 gives 400, one at 300
    // would give 700 and is held at 492. The lower limit mustn't exceed the upper one, so at 1080
    // the panel may be at most 1008 high.
    place.y = std::clamp(middle + height / 2, height - room, room - edge);
    t_popup->GetNode()->SetLocalPosition(place);
}

// ---- what can be done about the player

void PlayerMiniProfilePage::InitOption() {
    const bool isOffline = GameSetting::setting().IsOffline(), isBot = m_playing->isBot();
    const std::string& id = m_playing->playingInfo().playingCompact.Stored().UserID;
    dropDown->btn->GetNode()->SetActive(!m_playing->isSelf());
    // Nobody votes for, blocks or befriends themselves, so the list isn't even filled.
    if (m_playing->isSelf()) return;
    dropDown->Contents = {"player_like", "player_block", "player_friend"};
    LanguageTools::LoadNames(dropDown->Contents);
    // This method runs again after a friend request, so the earlier marks are cleared first.
    dropDown->OnClearDisble();
    if (m_playing->localdata.isVote) dropDown->OnAddDisble(vote);
    // Owner::User is tested before Owner::Tools() is used, so the order of these conditions
    // matters. Bots and offline players can't be blocked or befriended.
    if (isOffline || isBot || !Owner::User || Owner::Tools()->BlackList->IsBlackList(id)) dropDown->OnAddDisble(blockPlayer);
    if (isOffline || isBot || !Owner::User || Owner::Tools()->Friend->IsFriend(id)) dropDown->OnAddDisble(friends);
}

void PlayerMiniProfilePage::OnOption(const engine::Cause& cause) {
    if (!m_playing) return onClose();
    const std::string& id = m_playing->playingInfo().playingCompact.Stored().UserID;
    const auto option = std::int32_t(cause.number);
    // The entry is disabled only when the callback comes, not at the tap.
    if (option == blockPlayer) m_playing->OnBlackList(engine::Bound(this, [this] { dropDown->OnAddDisble(blockPlayer); }));
    // The list is worked out afresh when the answer arrives. The player may have left by then, so
    // m_playing is tested again.
    if (option == friends) FriendslistPage::AddFriend(id, engine::Bound(this, [this] { m_playing ? InitOption() : void(); }));
    // Blocking and befriending leave the page open; only a vote goes on to close it.
    if (option != vote) return;
    // InitOption reads this the next time the profile is opened and disables the vote, so each
    // player gets one at most.
    m_playing->localdata.isVote = true;
    // A vote for a bot, or one cast offline, isn't sent to Bucket::Game, but it still goes to
    // CommunicationSystem.
    if (!m_playing->isBot() && !GameSetting::setting().IsOffline()) Bucket::Game::Vote(id);
    CommunicationSystem::OnVote(*m_playing);
    onClose();
}

void PlayerMiniProfilePage::OnSendItem() {
    // The gift page gets the player before this page closes. If the player is gone, the page just
    // closes.
    if (m_playing) GiftActionItemSelectPage::OpenPage(*m_playing);
    onClose();
}

std::vector<Page::Sample> PlayerMiniProfilePage::GetSamples() {
    return {{"", [this] {
                 SeatSamplePlayers();
                 // The seats must be filled before one is looked up. If seat 2 were empty, OnInit
                 // would close the page at once.
                 m_playing = PlayingData::OfSeat(2);
             }}};
}
