/*
 * Fills a cell from a reward and skips the optional parts that its layout lacks. The light takes
 * its colour from the picture's pixels, the ground its paint from the rarity. A cell can be filled
 * again: the click, the picture and the texts are overwritten.
 */
#include "screens/shared/rewards/RewardObj.h"

#include "core/Letters.h"
#include "foundation/text/function_string.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/reward/RewardRarity.h"

using GameReward::RewardData;
using GameReward::RewardType;

namespace {

// Costumes and heroes come one at a time, so the line says what they are.
std::string CountLine(const RewardData& reward) {
    if (reward.Type == RewardType::Character) return LanguageTools::LoadName("champions");
    // A costume reward without its data falls through to the ordinary count.
    if (reward.Type == RewardType::Costume && reward.CostumeData)
        return LanguageTools::LoadName(reward.CostumeData->CostumeType == Costume::CostumeType::Skin ? "skins" : "accessories");
    return function_string::Times(reward.Information().Amount());
}

// The mean of what can be seen: clear edges count for nothing.
engine::Color ColourOf(engine::Texture& picture) {
    double r = 0, g = 0, b = 0, seen = 0;
    for (const engine::Pixel& p : picture.GetPixels()) {
        r += p.r * p.a;
        g += p.g * p.a;
        b += p.b * p.a;
        // The 255 brings the channels down to the 0 to 1 of a colour, and the alpha cancels out. A
        // pixel with red 255 and alpha 200 beside a clear one gives r = 51000 and seen = 51000, so
        // red is 1.
        seen += 255.0 * p.a;
    }
    // A wholly clear picture would mean a division by zero, so it gets the default colour.
    return seen > 0 ? engine::Color{float(r / seen), float(g / seen), float(b / seen), 1} : engine::Color{};
}

}  // namespace

void RewardObj::InitReward(const RewardData& reward, Action click) {
    onClick = std::move(click);
    if (btn) btn->SetEnabled(bool(onClick));
    engine::Texture* icon = reward.Information().Icon();
    ui_imgIcon->texture = icon;
    if (ui_textCount) ui_textCount->text = CountLine(reward);
    if (ui_textName) ui_textName->text = reward.Information().Name();
    if (ground && ui_textCount && ui_textCount->text.empty()) ui_textCount->text = std::to_string(reward.Amount);  // there is room for it
    // The paint is found by the rarity's name in lower case, so a new rarity needs a paint called
    // the same.
    if (ground) ground->paint = engine::Load<engine::Paint>(core::ToLower(core::NameOf(RarityOf(reward))));
    if (ui_imgLight && icon) ui_imgLight->color = ColourOf(*icon);
    engine::Node* node = ui_imgIcon->GetNode();
    // This runs long after the call, so it holds its own copy of the reward and a Ref to the node.
    InfoRewardContent::ExplainHeld(*node, [reward, node = engine::Ref(node)] { InfoRewardContent::Open(reward, node.Get()); });
}
