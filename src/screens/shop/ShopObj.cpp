/*
 * Draws the card of one product and passes its taps on. Init stores the product and the select
 * function; UpdateObj then sets the parts from what the product says now, so it can run again
 * after a purchase without a new Init. It asks WhatIsOver once and hands the result to the price,
 * the tags and the expiry, which hide what no longer applies. Parts held as OptionalRef may be
 * absent, so one class serves cards that are built differently.
 */
#include "screens/shop/ShopObj.h"

#include "foundation/text/function_string.h"
#include "foundation/time/Time.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/shop/ShopPage.h"
#include "ui/widgets/TimeCountDown.h"

using GameReward::RewardData;

namespace {

std::string CountOf(std::int32_t amount) { return function_string::WithGroups(amount); }
void Show(const engine::OptionalRef<engine::Node>& part, bool isShown) {
    if (part) part->SetActive(isShown);
}

}  // namespace

void ShopObj::Init(const ShopProduct& thing, std::function<void(ShopObj&)> selected) {
    product = thing;
    onselector = std::move(selected);
    UpdateObj();
}

void ShopObj::UpdateObj() {
    const std::string over = product.WhatIsOver();
    icon->texture = product.Icon();
    // Both cases are written out, because the same card is drawn again when its product's state
    // has changed.
    icon->material = over.empty() ? engine::Asset<engine::Material>() : engine::Asset<engine::Material>("grey");
    icon->color.a = over.empty() ? 1 : 0.75f;
    if (ground) ground->paint = engine::Asset<engine::Paint>(product.Paint());
    if (lb_name) lb_name->text = product.Name();
    state->text = over;
    state->color = engine::Load<engine::Paint>(over.empty() ? "good" : "faded")->face;
    if (btnBuy) btnBuy->isEnabled = product.WhyNot().empty();
    // Has to follow the state text above, which ShowPrice may replace with "free" or "exchange".
    ShowPrice(!over.empty());
    ShowTags(!over.empty());
    ShowExpiry(!over.empty());
}

void ShopObj::ShowPrice(bool isOver) {
    const auto cost = product.Price();
    const auto before = product.UsualPrice();
    // No cost at all is not the same as free: such a card says "exchange" if the product has one.
    // An Amount of 0 is free, and in both cases the price is hidden.
    const bool isFree = cost && cost->Amount < 1;
    price->SetActive(!isOver && cost && !isFree);
    if (cost) currency->texture = cost->ItemBagData ? cost->Information().Icon() : GameResource::GetIconCurrency(cost->ResourceType);
    if (cost) amount->text = CountOf(cost->Amount);
    // On a card without the usual label the amount keeps its colour, even when the player can't
    // pay.
    if (cost && usual) amount->color = engine::Load<engine::Paint>(RewardData::IsEnough(*cost) ? "ink" : "bad")->face;
    if (usual) {
        usual->text = before && !isFree ? CountOf(before->Amount) : "";
        // The stroke through the old price is sized after the text is set, since it is as wide as
        // the text plus 8. An empty text hides it.
        auto* through = usual->GetNode()->GetBelow<engine::Piece>(true);
        through->GetNode()->SetActive(!usual->text.empty());
        through->SetWidth(std::int32_t(usual->GetTextSize().x) + 8);
    }
    if (gem && product.reward.CharacterData) gem->text = CountOf(product.reward.CharacterData->PriceGem);
    if (isOver) return;
    if (isFree) state->text = LanguageTools::LoadName("free");
    if (!cost && product.exchange) state->text = LanguageTools::LoadName("exchange");
}

void ShopObj::ShowTags(bool isOver) {
    if (pips && product.Worn()) {
        const std::int32_t rank = std::int32_t(product.Worn()->Rarity);
        auto* marks = pips->GetNode()->GetBelow<engine::Image>(true);
        // One mark is as wide as the image is high, less 2. At height 16 and rank 3 the marks are
        // 42 wide and pips is 54.
        const std::int32_t one = marks->GetHeight() - 2;
        marks->SetWidth(one * rank);
        pips->SetWidth(one * rank + 12);
        pips->color = engine::Load<engine::Paint>(product.Paint())->side;
    }
    if (pips) pips->GetNode()->SetActive(product.Worn());
    Show(deal, !isOver && product.PriceTag() > 0 && product.PriceTag() < 100);
    if (discount) discount->text = '-' + std::to_string(product.PriceTag()) + '%';
    Show(limitPanel, !isOver && product.Limit() > 0);
    if (limitCount) limitCount->text = std::to_string(product.Left()) + '/' + std::to_string(product.Limit());
    // OnOpenCharacter dereferences CharacterData without a check, so its button is shown for
    // heroes alone.
    Show(btnOpen, product.reward.CharacterData);
}

// Days are rounded down. In the last five minutes it is red; then the deal goes.
void ShopObj::ShowExpiry(bool isOver) {
    if (!expire || !expireTime) return;
    const Service::DateTime end = product.deal ? product.deal->ExpireDate : Service::DateTime();
    expire->SetActive(!isOver && end.UnixTime() != 0);
    if (!expire->IsActiveSelf()) return;
    // Holds copies of the label reference and the end, not the card itself. The label is checked
    // at each call, and the colour is worked out from the real end, not from the earlier target
    // set below.
    const auto show = [label = expireTime, end](const std::string& left) {
        if (!label) return;
        label->text = left;
        const bool isSoon = end.UnixTime() - Service::Time::TimeServer::master.UnixTime() <= 301;
        label->color = isSoon ? engine::Load<engine::Paint>("coral")->face : engine::Color{};
    };
    constexpr std::int64_t day = 24 * 60 * 60;
    const std::int64_t left = end.UnixTime() - Service::Time::TimeServer::master.UnixTime();
    auto* panel = GetNode()->GetAbove<ShopPanel>();
    // With 200000 seconds left the part day is 27200, so the countdown aims 13600 seconds before
    // the end. Refresh draws the card anew and works out the time left afresh.
    TimeCountDown::InitOnUpdateTimeExpire(expire.Get(), left < day ? end : end.AddSeconds(-(left % day) / 2), show,
                                          engine::Bound(panel, [panel] { panel->Refresh(); }));
}

void ShopObj::OnSeletor() {
    // Runs a copy, because the call can lead to ShopPanel::Refresh and from there to Init, which
    // would replace onselector while it is still running.
    if (const auto run = onselector) run(*this);
}

void ShopObj::OnOpenCharacter() { GetNode()->GetAbove<ShopPage>()->OpenHero(*product.reward.CharacterData); }
