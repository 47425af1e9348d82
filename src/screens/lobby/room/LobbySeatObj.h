// One seat of a waiting room: a free block, or a player with hero, name, level, rank and team. A tap on the plate opens what can be
// done with that player; a tap on a free block adds a bot or invites a friend.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "match/player/PlayingInfo.h"
#include "screens/shared/CharacterPreview.h"
#include "ui/lists/UIDropDown.h"

class MessageObj;
class WaitingRoom;

class LobbySeatObj : public engine::Behaviour {
public:
    struct Occupant {
        std::string photonID, playingID;  // of a bot both are its name
        bool isBot = false, isHost = false, isSelf = false;
    };

    engine::Ref<UIDropDown> dropDown_playerSeat, dropDown_fillPlayer, dropDownteam;
    engine::Ref<engine::Label> ui_textName, ui_textLv;
    engine::Ref<engine::Image> ui_imgCharacter, ui_imgRankMedal;
    engine::Ref<engine::Node> t_active, t_unactive;  // somebody is here; it is free
    engine::Ref<engine::Node> t_isHost, t_isSeaf, t_isTeam, t_isBase, t_message;  // t_isBase: not ready yet
    engine::Ref<engine::Node> level;
    engine::Ref<engine::Piece> plate;
    engine::Ref<engine::Widget> arrow;  // the team can be chosen
    engine::Ref<engine::Piece> block;   // below the hero, in the team's colour
    engine::Ref<engine::ClipPlayer> anim;  // "userjoinseat"

    std::int32_t m_Index = 0;
    bool m_isEmpty = true, m_isBot = false, isHost = false, isSelf = false;
    std::string m_photonID, m_playingID, m_username;
    std::unique_ptr<Playing::PlayingInfo> m_playinginfo;

    void Init(std::int32_t index, WaitingRoom&);
    void OnEnterSeat(const Occupant&);
    void OnExitSeat();
    void UpdateInterface();
    void OpenMessage(const std::string& message, std::int32_t emote);
    void SetLocked(bool);

    bool isReady() const { return m_isBot || hasRegistered; }
    bool IsSilentFor(float seconds) const;  // the player is here, but hasn't registered
    std::int32_t userSeat() const { return isReady() ? m_playinginfo->userSeat() : -1; }
    std::string userID() const { return m_playinginfo ? m_playinginfo->playingCompact.Stored().UserID : std::string(); }
    bool isBlacklist() const;

    void OnOption_PlayerSeat(const engine::Cause&);
    void OnOption_FillPlayer(const engine::Cause&);
    void OnChangeTeam(const engine::Cause&);
    void OpenFillPlayer();
    FIELDS_AFTER(engine::Behaviour, dropDown_playerSeat, dropDown_fillPlayer, dropDownteam, ui_textName, ui_textLv, ui_imgCharacter,
                 ui_imgRankMedal, t_active, t_unactive, t_isHost, t_isSeaf, t_isTeam, t_isBase, t_message, level, plate, arrow, block,
                 anim);
    CALLS(OnOption_PlayerSeat, OnOption_FillPlayer, OnChangeTeam, OpenFillPlayer);

private:
    void Announce();
    void ShowMenu();
    void TeamAdjuest();
    void OpenHero();
    bool isHostControl() const;

    engine::Ref<WaitingRoom> room;
    engine::Ref<CharacterPreview> m_characterPreview;
    engine::Ref<MessageObj> m_MessageObj;
    std::string shownHero;
    double enteredAt = 0;
    bool hasRegistered = false;
    bool isLockAndPlay = false, isAnnounced = false;
};
