#include "screens/shared/rewards/RewardObj.h"

#include "foundation/scene/ImageTools.h"
#include "foundation/text/function_string.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"

using GameReward::RewardData;
using GameReward::RewardType;

namespace {

// Of clothes and heroes there is one: the line says what they are.
std::string CountLine(const RewardData& reward) {
    if (reward.Type == RewardType::Character) return LanguageTools::LoadName("champions");
    if (reward.Type == RewardType::Costume && reward.CostumeData)
        return LanguageTools::LoadName(reward.CostumeData->CostumeType == Costume::CostumeType::Skin ? "skins" : "accessories");
    return function_string::Times(reward.Information().Amount());
}

}  // namespace

void RewardObj::InitReward(const RewardData& reward, Action click) {
    onClick = std::move(click);
    if (btn) btn->SetEnabled(bool(onClick));
    engine::Texture* icon = reward.Information().Icon();
    ui_imgIcon->texture = icon;
    if (ui_textCount) ui_textCount->text = CountLine(reward);
    if (ui_textName) ui_textName->text = reward.Information().Name();
    if (ui_imgLight && icon) {
        const engine::Pixel colour = Service::Image::AverageColorFromTexture(*icon);
        ui_imgLight->color = {float(colour.r) / 255, float(colour.g) / 255, float(colour.b) / 255, 1};
    }
    engine::Node* node = ui_imgIcon->GetNode();
    InfoRewardContent::ExplainHeld(*node, [reward, node = engine::Ref(node)] { InfoRewardContent::Open(reward, node.Get()); });
}
