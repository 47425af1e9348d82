/*
 * Ties an icon to the data of one buff and then shows what PlayerBuff says is left of it.
 */
#include "screens/hud/players/BuffDisplayObj.h"

#include "match/buffs/PlayerBuff.h"
#include "ui/overlays/PopupInfoService.h"

void BuffDisplayObj::Init(const BuffData& buff) {
    m_buffData = &buff;
    // PlayerCard::OnUpdateBuff finds the icon again by this name, so it must remain the buff's ID.
    GetNode()->name = buff.ID;
    GetNode()->SetActive(buff.DisplayBuff);
    ui_icon->texture = buff.BuffIcon();
    PopupInfoService::InitPopupInfoService(buff.ID, ui_icon->GetNode());
}

void BuffDisplayObj::OnUpdate(const PlayerBuff& buffs) {
    const std::int32_t left = buffs.isHaveDuration(*m_buffData) ? buffs.GetDuration(*m_buffData) : 0;
    t_duration->SetActive(m_buffData->DisplayDuration && left > 0);
    ui_duration->text = std::to_string(left);
}
