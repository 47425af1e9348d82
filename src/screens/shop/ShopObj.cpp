#include "screens/shop/ShopObj.h"

#include "foundation/text/function_string.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/shop/DealShopObj.h"
#include "screens/shop/ShopPage.h"

using GameReward::RewardData;

namespace {

std::string CountOf(std::int32_t amount) { return function_string::WithGroups(amount); }

}  // namespace

void ShopObj::Init(const ShopProduct& thing, std::function<void(ShopObj&)> selected) {
    product = thing;
    onselector = std::move(selected);
    UpdateObj();
}

void ShopObj::UpdateObj() {
    const std::string over = product.WhatIsOver();
    icon->texture = product.Icon();
    icon->material = over.empty() ? engine::Asset<engine::Material>() : engine::Asset<engine::Material>("grey");
    icon->color.a = over.empty() ? 1 : 0.75f;
    if (ground) ground->paint = engine::Asset<engine::Paint>(product.Paint());
    if (lb_name) lb_name->text = product.Name();
    state->text = over;
    state->color = engine::Load<engine::Paint>(over.empty() ? "good" : "faded")->face;
    if (btnBuy) btnBuy->isEnabled = product.WhyNot().empty();
    ShowPrice(!over.empty());
    ShowRarity();
    if (auto* deal = GetNode()->Get<DealShopObj>()) deal->Init(product, !over.empty());
    if (btnOpen) btnOpen->SetActive(product.reward.CharacterData);
}

void ShopObj::ShowPrice(bool isOver) {
    const auto cost = product.Price();
    const auto before = product.UsualPrice();
    const bool isFree = cost && cost->Amount < 1;
    price->SetActive(!isOver && cost && !isFree);
    if (cost) currency->texture = cost->ItemBagData ? cost->Information().Icon() : GameResource::GetIconCurrency(cost->ResourceType);
    if (cost) amount->text = CountOf(cost->Amount);
    if (cost && usual) amount->color = engine::Load<engine::Paint>(RewardData::IsEnough(*cost) ? "ink" : "bad")->face;
    if (usual) {
        usual->text = before && !isFree ? CountOf(before->Amount) : "";
        auto* through = usual->GetNode()->GetBelow<engine::Piece>(true);
        through->GetNode()->SetActive(!usual->text.empty());
        through->SetWidth(std::int32_t(usual->GetTextSize().x) + 8);
    }
    if (gem && product.reward.CharacterData) gem->text = CountOf(product.reward.CharacterData->PriceGem);
    if (isOver) return;
    if (isFree) state->text = LanguageTools::LoadName("free");
    if (!cost && product.exchange) state->text = LanguageTools::LoadName("exchange");
}

void ShopObj::ShowRarity() {
    if (pips && product.Worn()) {
        const std::int32_t rank = std::int32_t(product.Worn()->Rarity);
        auto* marks = pips->GetNode()->GetBelow<engine::Image>(true);
        const std::int32_t one = marks->GetHeight() - 2;
        marks->SetWidth(one * rank);
        pips->SetWidth(one * rank + 12);
        pips->color = engine::Load<engine::Paint>(product.Paint())->side;
    }
    if (pips) pips->GetNode()->SetActive(product.Worn());
}

void ShopObj::OnSeletor() {
    if (const auto run = onselector) run(*this);
}

void ShopObj::OnOpenCharacter() { GetNode()->GetAbove<ShopPage>()->OpenHero(*product.reward.CharacterData); }
