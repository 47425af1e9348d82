/*
 * Shows either a cost beside the player's stock, or a picture with a message. The optional
 * material tells them apart: the first is drawn through UpdateObj, while the second clears it, so
 * a later UpdateObj leaves the message alone.
 */
#include "screens/shared/rewards/ExchangeMaterialObj.h"

#include "foundation/text/function_string.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/shop/ItemBagData.h"

void ExchangeMaterialObj::Init(const GameReward::RewardData& needed, bool isOwned) {
    material = needed;
    UpdateObj(isOwned);
}
void ExchangeMaterialObj::Init(const engine::Asset<engine::Texture>& picture, const std::string& message) {
    material.reset();
    icon->texture = picture;
    value->text = message;
    // Takes away the colour for missing that an earlier cost may have left.
    if (!color.empty()) value->color = color.front();
}
void ExchangeMaterialObj::Init(const Costume::CostumeData& costume) {
    Init(engine::Asset<engine::Texture>(costume.CostumeIcon()), LanguageTools::LoadName("exchangerequired", "item", costume.Name()));
}

void ExchangeMaterialObj::UpdateObj(bool isOwned) {
    if (!material) return;
    const auto write = [](std::int32_t number) { return function_string::WithGroups(number); };
    icon->texture = material->Information().Icon();
    value->text = write(material->Amount);
    // Having 3 of an item that costs 5 gives "3/5"; an owned result or another kind of cost gives
    // "5".
    if (material->ItemBagData && !isOwned) value->text = write(material->ItemBagData->UserItemBag()) + '/' + value->text;
    const bool isMissing = !isOwned && !GameReward::RewardData::IsEnough(*material);
    // The bool is the index: 0 for enough, 1 for missing.
    if (color.size() > 1) value->color = color[isMissing];
}
