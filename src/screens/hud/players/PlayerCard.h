// One player of a match at the edge of the screen: face, hearts, flags and buffs, and whether it is the player's turn. What happens
// to the player is decided in PlayerDisplayObj.
#pragma once
#include "engine/widgets/Collider.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Piece.h"
#include "screens/hud/players/BuffDisplayObj.h"
#include "ui/widgets/TiledOffset.h"

class PlayingData;

class PlayerCard : public engine::Behaviour {
public:
    engine::Ref<engine::Label> ui_textName, ui_textNumber;
    engine::Ref<TiledOffset> ui_imgHps, ui_imgHpsMax, ui_imgFlags, ui_imgFlagsMax;
    engine::Ref<engine::Image> ui_imgProfile;
    engine::Ref<engine::Piece> ui_imgBg, ui_imgBgColor;  // the plate, and what lies behind the face
    engine::Ref<engine::Piece> ui_imgHit;                // flashes over the plate
    engine::Ref<engine::Node> ui_imgDeadline, t_gone, t_self, t_afk, t_away, t_combatSchema;  // t_away: the connection is broken
    engine::Ref<engine::Widget> widget;                  // all that fades while others play
    engine::Ref<engine::Grid> grid_buff;
    engine::Ref<BuffDisplayObj> p_buff;
    engine::Ref<engine::Collider> face;

    void Init(PlayingData&);
    bool IsOf(const PlayingData&) const;
    bool IsTurn() const { return isTurn; }

    void Refresh();
    void Step() override;
    void SetTurn(bool isHisTurn);
    void SetAfk(bool isAfk) { t_afk->SetActive(isAfk); }
    void SetCombat(bool isCombat);     // marks players who are not out
    void HitEffect(std::int32_t hp);   // the heart of this number breaks
    void HealEffect(std::int32_t hp);
    void Dead(bool isDead);
    void Disconnect();
    void OnViewProfile();  // a tap on the card

    FIELDS_AFTER(engine::Behaviour, ui_textName, ui_textNumber, ui_imgHps, ui_imgHpsMax, ui_imgFlags, ui_imgFlagsMax, ui_imgProfile,
                 ui_imgBg, ui_imgBgColor, ui_imgHit, ui_imgDeadline, t_gone, t_self, t_afk, t_away, t_combatSchema, widget, grid_buff,
                 p_buff, face);
    CALLS(OnViewProfile);

private:
    void OnUpdateBuff();
    void Flash(engine::Color, std::int32_t hp);

    engine::Ref<PlayingData> playing;
    bool isTurn = false, isGone = false;
};
