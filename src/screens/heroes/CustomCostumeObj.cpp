/*
 * Fills one cell of the costume panel from its stored entry and turns taps into selecting or
 * equipping. The two-argument Init has to come first, since it stores the entry and the panel that
 * the other methods read; the plain Init then redraws from that entry and may be repeated.
 */
#include "screens/heroes/CustomCostumeObj.h"

#include "engine/Time.h"
#include "foundation/text/function_string.h"
#include "player/save/NewBadges.h"
#include "screens/heroes/CustomCostume.h"

namespace {

constexpr double doubleTap = 0.25;  // seconds of the game

engine::Asset<engine::Paint> PaintOf(Costume::Rarity rarity) {
    using enum Costume::Rarity;
    // A rarity other than the three named here gets the common paint.
    return engine::Asset<engine::Paint>(rarity == Uncommon ? "uncommon" : rarity == Rare ? "rare" : rarity == Epic ? "epic" : "common");
}

}  // namespace

bool CustomCostumeObj::CostumePreview::isInuse() const {
    // A costume the player lacks, or a hero the player doesn't own, counts as not worn by this
    // hero.
    if (!uCostume || !uCharacter) return false;
    const auto wearer = uCostume.CharacterEquip();
    return wearer && wearer.CharacterID() == uCharacter.CharacterID();
}

void CustomCostumeObj::Init(const CostumePreview& entry, CustomCostume& panel) {
    costumePreview = entry;
    main = &panel;
    Init();
}

void CustomCostumeObj::Init() {
    const Costume::CostumeData& row = *costumePreview.costumeData;
    const bool isHave = costumePreview.isHave(), isInuse = costumePreview.isInuse();
    icon->texture = row.CostumeIcon();
    // Cells without img_rare show a missing item by a darker frame and a grey picture at alpha
    // 0.6.
    if (img_rare) ShowRarity();
    else {
        img_frame().paint = engine::Asset<engine::Paint>(isHave ? "white" : "well");
        icon->material = isHave ? engine::Asset<engine::Material>() : engine::Asset<engine::Material>("grey");
        icon->color.a = isHave ? 1 : 0.6f;
    }
    img_new->SetActive(isHave && !isInuse && LocalUtility::UserNewestItemLocal::isNewest(row, row.ID));
    t_inuse->SetActive(isInuse);
    const auto wearer = isHave && !isInuse ? costumePreview.uCostume.CharacterEquip() : User::Inspector::UserCharacter();
    const bool isElsewhere = wearer && row.CostumeType == Costume::CostumeType::Accessorie;
    t_equip->SetActive(isElsewhere);
    if (isElsewhere) img_character->texture = wearer.CharacterData()->CharacterAvatar();
}

void CustomCostumeObj::ShowRarity() {
    const Costume::CostumeData& row = *costumePreview.costumeData;
    img_rare->paint = PaintOf(row.Rarity);
    // A rank below 1 still gives one pip. With a pip height of 22 and rank 3, one is 20, the pips
    // are 60 wide and their background 72.
    const std::int32_t rank = std::max(std::int32_t(row.Rarity), 1), one = pip->GetHeight() - 2;
    pip->SetWidth(one * rank);
    pips->SetWidth(one * rank + 12);
    pips->color = img_rare->paint->side;
    const bool isSold = !costumePreview.isHave() && row.CostumeType == Costume::CostumeType::Skin && row.AvalibleOnShop();
    price->SetActive(isSold);
    if (!isSold) return;
    currency->texture = GameResource::GetIconCurrency(row.Price().ResourceType);
    amount->text = function_string::WithGroups(row.Price().Amount);
}

void CustomCostumeObj::OnSelect() {
    const Costume::CostumeData& row = *costumePreview.costumeData;
    main->SelectCostume(this);
    if (img_new->IsActiveSelf()) {
        LocalUtility::UserNewestItemLocal::RemoveNewest(row, row.ID);
        Init();
    }
    const double now = engine::GameTime();
    // Taps at 10.0 and 10.2 make a pair; lastTap is then -1, so a third at 10.3 starts a new pair.
    const bool isSecond = lastTap >= 0 && now - lastTap <= doubleTap;
    lastTap = isSecond ? -1 : now;
    if (isSecond && !costumePreview.isInuse()) main->Equip();
}
