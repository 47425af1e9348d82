/*
 * Shows the chosen offer and exchanges it for a number of rounds. Refresh with an offer starts
 * again at one round and draws everything; the plus and minus buttons then redraw only the
 * materials and buttons, which are what depends on the number. A finished exchange refreshes the
 * page, which calls back into Refresh() here. The offer is only pointed to, so it must live as
 * long as it is shown.
 */
#include "screens/exchange/ExchangeShopCashier.h"

#include "foundation/text/function_string.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/exchange/ExchangePage.h"
#include "screens/shop/Shopping.h"
#include "ui/lists/FillList.h"
#include "ui/widgets/TimeCountDown.h"

using GameReward::RewardData;

void ExchangeShopCashier::Refresh(const Shop::ExchangeData& offer) {
    // Stores the new pointer and compares the former one in a single step. Choosing the same offer
    // again leaves a running preview alone.
    const bool isOther = std::exchange(m_data, &offer) != &offer;
    m_exchange_amount = 1;
    if (isOther || !preview) ShowReward();
    Refresh();
}

void ExchangeShopCashier::ShowReward() {
    const RewardData& reward = *m_data->Reward();
    title->text = reward.Information().Name();
    description->text = reward.Information().Description();
    rewardIcon->texture = reward.Information().Icon();
    // The former preview is closed before its reference is overwritten below.
    if (preview) preview->Close();
    preview = reward.Type == GameReward::RewardType::Costume     ? CharacterPreview::Start(*reward.CostumeData, *worn)
              : reward.Type == GameReward::RewardType::Character ? CharacterPreview::Start(*reward.CharacterData, "", *worn, -1)
                                                                 : nullptr;
    if (preview) preview->FixPreviewScalePerfectSize();
    worn->GetNode()->SetActive(bool(preview));
    // The picture takes the place of the preview for rewards that have none.
    rewardIcon->GetNode()->SetActive(!preview);
}

// Also lowers the number of rounds to what is still possible: with 5 chosen and means for 3, it
// goes 5, 4, 3. It stops at 1 even if that is impossible, so that the cost of one round can be
// shown beside a disabled button.
void ExchangeShopCashier::Refresh() {
    if (!m_data) return;
    while (m_exchange_amount > 1 && !Shopping::WhyNot(*m_data, m_exchange_amount).empty()) --m_exchange_amount;
    const std::int32_t limit = m_data->LimitPerDay;
    limitPanel->SetActive(limit > 0);
    // Shows what is left today: a limit of 5 with 2 taken reads 3/5. It doesn't fall below 0.
    limitCount->text = LanguageTools::LoadName("limitperday") + ' ' + std::to_string(std::max(limit - m_data->PurchasedCountOfDay(), 0)) +
                       '/' + std::to_string(limit);
    const auto end = m_data->End();
    expirePanel->SetActive(end.has_value());
    if (end) TimeCountDown::InitLabelTimeExpire(expireText.Get(), *end, engine::Bound(this, [this] { Refresh(); }));
    ShowMaterials();
    ShowButtons();
}

// The range isn't checked here. ShowButtons keeps it, by enabling minus only above 1 and plus only
// if one more round is possible.
void ExchangeShopCashier::AddExchangeRound(std::int32_t more) {
    if (!m_data) return;
    m_exchange_amount += more;
    ShowMaterials();
    ShowButtons();
}

void ExchangeShopCashier::OnExchange() {
    const auto done = [this] {
        // Reset before the page refreshes, as that redraws the cashier with this number.
        m_exchange_amount = 1;
        GetNode()->GetAbove<ExchangePage>()->Refresh();
    };
    if (m_data) Shopping::ExchangeItem(*m_data, engine::Bound(this, done), m_exchange_amount);
}

// What the chosen number of rounds costs, or what the player must own first.
void ExchangeShopCashier::ShowMaterials() {
    const bool isOwned = ExchangePage::IsHave(*m_data), isMissing = !isOwned && !m_data->IsRequirementMet();
    request->GetNode()->SetActive(isMissing);
    if (isMissing && m_data->Request()->CostumeData) request->Init(*m_data->Request()->CostumeData);
    else if (isMissing)
        request->Init(m_data->Request()->Information().Icon(),
                      LanguageTools::LoadName("exchangerequired", "item", m_data->Request()->Information().Name()));
    // A missing requirement takes the place of the materials, so their list is emptied.
    const auto materials = isMissing ? RewardData::List() : m_data->GetExchangeRound(m_exchange_amount).Materials();
    FillList(*materialGrid, material, materials, [&](ExchangeMaterialObj& each, const RewardData& one) { each.Init(one, isOwned); });
}

void ExchangeShopCashier::ShowButtons() {
    const RewardData reward = m_data->GetExchangeRound(m_exchange_amount).Reward();
    // Owning it goes before everything else: such an offer is shown neither as expired nor as
    // locked. The padlock stands for a level not yet reached, not for an offer that has ended.
    const bool isOwned = ExchangePage::IsHave(*m_data), isOver = !isOwned && !m_data->IsOffered(),
               isLocked = !isOwned && (isOver || !m_data->IsLevelReached());
    rewardAmount->text = reward.isOnce() ? "" : function_string::Times(reward.Amount);
    rounds->text = std::to_string(m_exchange_amount);
    amountRow->SetActive(!reward.isOnce() && !isLocked);
    isHave->SetActive(isOwned);
    lockPanel->SetActive(isLocked);
    padlock->SetActive(!isOver);
    unlockLevel->text =
        isOver ? LanguageTools::LoadName("expired") : LanguageTools::LoadName("lv", std::to_string(m_data->UnlockLevel));
    exchangeButton->GetNode()->SetActive(!isOwned && !isLocked);
    exchangeButton->isEnabled = Shopping::WhyNot(*m_data, m_exchange_amount).empty();
    exchange_reduceButton->isEnabled = m_exchange_amount > 1;
    // Asks about the next round: with 3 chosen, whether 4 would be possible.
    exchange_addButton->isEnabled = Shopping::WhyNot(*m_data, m_exchange_amount + 1).empty();
}

void ExchangeShopCashier::Removed() {
    if (preview) preview->Close();
}
