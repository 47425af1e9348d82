/*
 * Remembers which box the button stands for and what one opening costs, then compares that cost
 * with the player's stock. Init chooses the box; Update reads the stock afresh on each call, so it
 * can be repeated after an opening.
 */
#include "screens/shared/opening/Ticket.h"

#include "gamedata/SignedInPlayer.h"
#include "gamedata/shop/ItemBagData.h"

namespace ShopGUIService {

void Ticket::Init(const ItemBag::ItemBagData& ticket) {
    m_ticketData = &ticket;
    m_data = Gacha::GachaData::GetGachaData(ticket.ID);
    // An item that is no box is priced at one of itself, but Update then keeps the node hidden,
    // because m_data is null.
    m_request = m_data ? m_data->Request() : GameReward::RewardData(ticket, 1);
    Update();
}

// Hides the button when none are left.
bool Ticket::Update() {
    const ItemBag::ItemBagData* asked = m_request.ItemBagData;
    const std::int32_t has = asked ? SignedInPlayer::Get().ItemCount(asked->ID) : 0;
    GetNode()->SetActive(has > 0 && m_data);
    // With 3 left and a cost of 5 the label reads "3/5": visible, but disabled.
    const bool isEnough = has > 0 && has >= m_request.Amount;
    lb_count->text = std::to_string(has) + "/" + std::to_string(m_request.Amount);
    btn->isEnabled = isEnough;
    if (m_ticketData) img_icon->texture = m_ticketData->Icon();
    const bool isOther = asked && asked != m_ticketData;
    if (img_require) img_require->GetNode()->SetActive(isOther);
    if (img_require && isOther) img_require->texture = asked->Icon();
    return isEnough;
}

}  // namespace ShopGUIService
