/*
 * Holds who sits in one seat and draws it, along with its menus and team choice. OnEnterSeat
 * stores the occupant and may run many times for the same one, as the playing data can come later
 * than the player; OnExitSeat puts the seat back to empty. Neither redraws the seat:
 * UpdateInterface does so from the stored state, the room's rules and the lock. Choices in the
 * menus go out to the room's calls, the player's team or other pages, and are held back once the
 * start is flowing or the seat is locked.
 */
#include "screens/lobby/room/LobbySeatObj.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/text/Markup.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/RankData.h"
#include "gamedata/store/Store.h"
#include "player/tools/AllTools.h"
#include "screens/chat/MessageObj.h"
#include "screens/lobby/room/RoomCall.h"
#include "screens/lobby/room/TeamTools.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/social/FriendslistPage.h"
#include "screens/social/PlayerProfilePage.h"

namespace {

// Serves both as the number for "no team chosen" and as the index of the third menu entry, so real
// teams are 0 and 1.
constexpr std::int32_t noTeam = 2;
constexpr float roomToJump = 1.5f;  // around the hero and a hat
constexpr float lightOfBlock = 0.75f;

std::vector<std::string> Names(std::initializer_list<std::string_view> keys) {
    std::vector<std::string> names;
    for (const std::string_view key : keys) names.push_back(LanguageTools::LoadName(std::string(key)));
    return names;
}

}  // namespace

void LobbySeatObj::Init(std::int32_t index, WaitingRoom& r) {
    m_Index = index;
    room = &r;
    // The order is fixed: an entry's index is used as the team number in OnChangeTeam, and the
    // styles below follow the same order.
    dropDownteam->Contents = Names({"team_red", "team_blue", "team_any"});
    dropDownteam->FixDefaultIndex(noTeam);
    const auto& setting = GameSetting::setting();
    const engine::Color none = engine::Load<engine::Paint>("slate")->face;
    for (const std::size_t each : {0, 1})
        dropDownteam->Styles.push_back({true, setting.ColorSeats[each], setting.ColorSeatsDark[each], setting.ColorSeatsDark[each],
                                        setting.ColorSeats[each]});
    dropDownteam->Styles.push_back({true, none, none, none, none});
    t_active->SetActive(false);
    t_unactive->SetActive(false);
}

// ---- who sits here

void LobbySeatObj::OnEnterSeat(const Occupant& who) {
    // Taken before m_isEmpty changes, so that the entry time and the joining animation belong to
    // the first call and not to later refreshes.
    const bool isNew = m_isEmpty;
    if (isNew) enteredAt = engine::GameTime();
    m_isEmpty = false;
    m_photonID = who.photonID;
    m_isBot = who.isBot;
    isHost = who.isHost;
    isSelf = who.isSelf;
    // The playing info is rebuilt only when the id differs. A player without an id yet has no info
    // and an empty name, and gets both on a later call.
    if (!m_playinginfo || m_playingID != who.playingID) {
        m_playingID = who.playingID;
        m_playinginfo = m_playingID.empty() ? nullptr : std::make_unique<Playing::PlayingInfo>(m_playingID);
    }
    m_username = m_playinginfo ? m_playinginfo->username() : std::string();
    // Once set, this stays set until the player leaves, even if a later refresh finds the info not
    // ready.
    hasRegistered |= m_playinginfo && m_playinginfo->isReady();
    if (isNew) {
        anim->Stop();
        anim->Play("userjoinseat");
    }
    // The joining message waits for a name. If the first call has none and the third brings it,
    // the message comes with the third, and isAnnounced keeps the fourth from repeating it.
    if (!isAnnounced && !m_username.empty()) Announce();
}

void LobbySeatObj::Announce() {
    isAnnounced = true;
    if (room->IsRush() || isSelf) return;
    Sound::Play(Sound::Playlist().sfx_player_join_room);
    MessagePage::OnSystemMessage(LanguageTools::LoadDescription("chat_joined", {engine::EscapeMarkup(m_username)}));
}

// The message needs the name, so it goes out before the fields are cleared. Somebody whose name
// never arrived leaves without one.
void LobbySeatObj::OnExitSeat() {
    if (m_isEmpty) return;
    Sound::Play(Sound::Playlist().sfx_player_exit_room);
    if (isAnnounced) MessagePage::OnSystemMessage(LanguageTools::LoadDescription("chat_left", {engine::EscapeMarkup(m_username)}));
    m_isEmpty = true;
    m_isBot = isHost = isSelf = isAnnounced = isLockAndPlay = hasRegistered = false;
    m_photonID.clear();
    m_playingID.clear();
    m_username.clear();
    // Without this, a next occupant with the same hero and outfit would match the old key and get
    // no preview.
    shownHero.clear();
    m_playinginfo.reset();
    if (m_characterPreview) m_characterPreview->Close();
    if (m_MessageObj) engine::Destroy(m_MessageObj->GetNode());
}

// Bots count as ready and so are never silent. The limit itself doesn't count: for somebody who
// entered at 100, with 10 seconds allowed, 110 is still false and 110.5 is true.
bool LobbySeatObj::IsSilentFor(float seconds) const {
    return !m_isEmpty && !isReady() && !isSelf && engine::GameTime() - enteredAt > seconds;
}

// Before the playing info brings a user id there is nothing to look up, so the answer can change
// from false to true while the player sits here.
bool LobbySeatObj::isBlacklist() const {
    return Owner::User && !isSelf && !m_isBot && !userID().empty() && Owner::Tools()->BlackList->IsBlackList(userID());
}

// Tells whether the player at this device may manage the seats. The field isHost is something
// else: it says that the occupant of this seat is the host.
bool LobbySeatObj::isHostControl() const { return room->launchData().lobby.isHostControl && WaitingRoom::IsHost(); }

// ---- what is seen

void LobbySeatObj::SetLocked(bool isLocked) {
    // Nothing happens if the state is the same. Otherwise open menus are closed, so that no choice
    // is left hanging over a locked seat.
    if (std::exchange(isLockAndPlay, isLocked) == isLocked) return;
    for (const auto& menu : {dropDown_playerSeat, dropDown_fillPlayer, dropDownteam}) menu->Onclose();
    UpdateInterface();
}

void LobbySeatObj::UpdateInterface() {
    t_active->SetActive(!m_isEmpty);
    // A free seat shows its block only if something can be done with it: the host manages the
    // room, or friends may be invited. While locked it shows neither side.
    t_unactive->SetActive(m_isEmpty && !isLockAndPlay && (isHostControl() || room->launchData().lobby.isInviteFriends));
    if (m_isEmpty) return;
    t_isHost->SetActive(isHost && room->launchData().lobby.isHostControl);
    t_isSeaf->SetActive(isSelf);
    t_isBase->SetActive(!isReady());
    plate->paint = engine::Load<engine::Paint>(isSelf ? "own" : "cream");
    ui_textName->text = engine::EscapeMarkup(m_username);
    ui_textName->color = isBlacklist() ? engine::Load<engine::Paint>("coral")->side : engine::Load<engine::Paint>("ink")->face;
    ShowMenu();
    // Level, rank, team and hero come from the playing info; until it is there they keep their
    // earlier look.
    if (!m_playinginfo) return;
    const Playing::RawData& loadout = m_playinginfo->playingCompact.Stored();
    level->SetActive(!m_isBot);
    ui_textLv->text = std::to_string(std::int32_t(loadout.Lv));
    const RankData* rank = RankData::GetRank(std::int32_t(loadout.RankExp));
    ui_imgRankMedal->texture = rank && !m_isBot ? rank->Icon() : nullptr;
    TeamAdjuest();
    if (!room->IsRush()) OpenHero();
}

// Builds a key from hero, costume and accessories, such as "a/b/c/d", and opens a new preview only
// when the key differs from the shown one. Frequent redraws therefore don't restart the hero. A
// loadout without a hero leaves the present preview alone.
void LobbySeatObj::OpenHero() {
    const Playing::RawData& loadout = m_playinginfo->playingCompact.Stored();
    std::string wanted = loadout.CharacterID + '/' + loadout.CostumeID;
    for (const std::string& worn : loadout.AccessorieIDs) wanted += '/' + worn;
    if (loadout.CharacterID.empty() || std::exchange(shownHero, wanted) == wanted) return;
    if (m_characterPreview) m_characterPreview->Close();
    const Character::CharacterData* hero = m_playinginfo->playingCompact.CharacterData();
    m_characterPreview = CharacterPreview::Start(*hero, m_playinginfo->playingCompact, *ui_imgCharacter, -1);
    if (!m_characterPreview) return;
    m_characterPreview->SetParentDestory(GetNode());
    // A wider view makes the hero smaller in the picture: 30 degrees become 45.
    m_characterPreview->cam->fieldOfView *= roomToJump;
    m_characterPreview->avatar()->animation->OnCharacterVoiceActive(true);
    m_characterPreview->avatar()->animation->OnAnimForce(AnimState::taunt);
}

void LobbySeatObj::OpenMessage(const std::string& message, std::int32_t emote) {
    // A new message replaces the one still showing, so a seat has one at a time.
    if (m_MessageObj) engine::Destroy(m_MessageObj->GetNode());
    engine::Node* made = Store::GUI().pMessageWaitingRoom.CreatedAt(t_message.Get());
    m_MessageObj = made ? made->Get<MessageObj>() : nullptr;
    if (m_MessageObj) m_MessageObj->Init_messagebox(message, emote);
}

// ---- teams

void LobbySeatObj::TeamAdjuest() {
    t_isTeam->SetActive(room->IsTeamModeHandle());
    const std::int32_t chosen = m_playinginfo->isSetTeamDone() ? m_playinginfo->userTeam() : noTeam;
    // An open menu isn't touched, so a refresh can't change the selection under the player's
    // finger.
    if (!dropDownteam->IsActive()) dropDownteam->OnChange(chosen, false);
    block->GetNode()->SetActive(room->IsTeamModeHandle() && chosen < noTeam);
    // The check also guards the colour index, since noTeam has no entry of its own here.
    if (chosen < noTeam) block->color = GameSetting::setting().ColorSeats[std::size_t(chosen)] * engine::Color{1, 1, 1, lightOfBlock};
    // The host may choose for others and for bots, everybody else just for their own seat.
    const bool isMine = isSelf || isHostControl();
    arrow->SetEnabled(isMine && !isLockAndPlay);
    dropDownteam->btn->isEnabled = isMine && !isLockAndPlay;
}

void LobbySeatObj::OnChangeTeam(const engine::Cause& chosen) {
    if (!m_playinginfo || room->start.isStartFlowing()) return;
    const std::int32_t wanted = std::int32_t(chosen.number);
    // Staying in one's present team skips the availability test, which could otherwise turn down a
    // team that the player already fills. A team that isn't available becomes noTeam, and the
    // redraw then shows what was really stored.
    const bool isFree =
        wanted < noTeam && ((m_playinginfo->isSetTeam() && m_playinginfo->userTeam() == wanted) || TeamTools::isTeamAvalibel(wanted));
    m_playinginfo->UpdateTeam(isFree ? wanted : noTeam);
    UpdateInterface();
}

// ---- menus

void LobbySeatObj::ShowMenu() {
    // The entries are rebuilt on each refresh, so an open menu is left as it is.
    if (dropDown_playerSeat->IsActive()) return;
    dropDown_playerSeat->Contents.clear();
    dropDown_playerSeat->OnClearDisble();
    // An entry that can't be used now is still listed, but disabled, so the others keep their
    // places. Entries are identified by their translated text, here and in OnOption_PlayerSeat.
    const auto offer = [this](const char* key, bool isPossible) {
        dropDown_playerSeat->Contents.push_back(LanguageTools::LoadName(key));
        if (!isPossible) dropDown_playerSeat->OnAddDisble(dropDown_playerSeat->Contents.back());
    };
    const bool isSomebody = !isSelf && !m_isBot && m_playinginfo;
    offer("addfriend", isSomebody && !(Owner::User && Owner::Tools()->Friend->IsFriend(userID())));
    offer("viewprofile", !m_isBot && m_playinginfo);
    if (isHostControl()) offer("remove", !isSelf);
    dropDown_playerSeat->btn->isEnabled = !isLockAndPlay && !dropDown_playerSeat->Contents.empty();
}

void LobbySeatObj::OnOption_PlayerSeat(const engine::Cause& chosen) {
    // Stands before the check for playing info, so the host can also remove somebody who has no
    // playing id yet; the photon id is used then.
    if (chosen.text == LanguageTools::LoadName("remove")) return RoomCall::Kick(m_playingID.empty() ? m_photonID : m_playingID);
    if (!m_playinginfo) return;
    if (chosen.text == LanguageTools::LoadName("addfriend")) FriendslistPage::AddFriend(userID());
    if (chosen.text == LanguageTools::LoadName("viewprofile")) PlayerProfilePage::OpenInGame(*m_playinginfo);
}

// A single option is carried out at once.
void LobbySeatObj::OpenFillPlayer() {
    if (room->start.isStartFlowing()) return;
    dropDown_fillPlayer->Contents = {LanguageTools::LoadName("room_invite")};
    if (isHostControl() && room->launchData().lobby.isShowBtnAddBot)
        dropDown_fillPlayer->Contents.push_back(LanguageTools::LoadName("room_addbot"));
    if (dropDown_fillPlayer->Contents.size() > 1) return dropDown_fillPlayer->Open();
    OnOption_FillPlayer({.text = dropDown_fillPlayer->Contents.front()});
}

void LobbySeatObj::OnOption_FillPlayer(const engine::Cause& chosen) {
    // Checked again, because the start may have begun while the menu was open.
    if (room->start.isStartFlowing()) return;
    if (chosen.text == LanguageTools::LoadName("room_addbot")) room->bots.AddBot(1);
    if (chosen.text == LanguageTools::LoadName("room_invite")) FriendslistPage::OpenPage();
}
