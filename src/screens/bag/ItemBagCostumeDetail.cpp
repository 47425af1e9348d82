/*
 * Shows one costume of the bag: its name and rarity, a preview on a hero and the state of its
 * ability. InitContent copies the costume and then settles the hero in ShowPreview, because the
 * hero label and the custom button read currentCharacter afterwards. The two buttons open other
 * pages with the stored costume, and closing the enhance page makes the bag read its contents
 * again.
 */
#include "screens/bag/ItemBagCostumeDetail.h"

#include "core/Letters.h"
#include "engine/motion/Tweens.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeLooks.h"
#include "gamedata/language/LanguageTools.h"
#include "match/buffs/PassiveManager.h"
#include "player/tools/UtilsCharacter.h"
#include "screens/bag/EnhanceItemPage.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/menu/NavigationBar.h"

using Costume::CostumeData, Costume::CostumeType;

void ItemBagCostumeDetail::InitContent(const User::Inspector::UserCostume& mine) {
    costume = mine;
    const CostumeData& data = *mine.CostumeData();
    lb_itemName->text = data.Name();
    // The paint is looked up by the rarity's name in lower case, and its outline also colours the
    // effect of the rarity label below.
    ground->paint = img_rarity->paint = engine::Load<engine::Paint>(core::ToLower(core::NameOf(data.Rarity)));
    lb_rarity->text = data.RarityName();
    lb_rarity->effectColor = img_rarity->paint->outline;
    ShowPreview(data);
    const std::string hero = currentCharacter ? currentCharacter->Name() : "";
    const bool isSkin = data.CostumeType == CostumeType::Skin;
    lb_usefor_header->text = LanguageTools::LoadName(isSkin ? "champion" : "slot");
    lb_usefor_data->text = isSkin ? hero : Costume::SlotIcon{.slot = data.Slot}.displayname();
    btn_custom->isEnabled = currentCharacter && currentCharacter->isHave();
    ShowOption();
}

// A skin is shown on its hero, an accessory on the player's current hero.
void ItemBagCostumeDetail::ShowPreview(const CostumeData& data) {
    const bool isSkin = data.CostumeType == CostumeType::Skin;
    const OwnerTools* tools = Owner::Tools();
    const auto mine = tools && !isSkin ? tools->Character->CharacterDefault() : User::Inspector::UserCharacter();
    // An accessory has no hero when there are no owner tools or no valid default character. The
    // running preview is then closed and none is started.
    const Character::CharacterData* hero = isSkin ? data.CharacterData() : mine ? mine.CharacterData() : nullptr;
    const std::string skin = isSkin ? data.ID : mine ? mine.CostumeID() : "";
    const std::vector<std::string> accessories = isSkin ? std::vector<std::string>() : std::vector{data.ID};
    // The same hero keeps the preview and only changes clothes. Another hero needs a new preview,
    // and the old one has to be closed before its reference is overwritten.
    if (preview && hero == currentCharacter) return preview->UpdateCharacter(skin, accessories, -1);
    if (preview) preview->Close();
    currentCharacter = hero;
    preview = hero ? CharacterPreview::Start(*hero, skin, accessories, *ui_imgAvatar, -1) : nullptr;
    if (!preview) return;
    preview->FixPreviewScalePerfectSize();
    preview->SetParent(GetNode());
    preview->avatar()->animation->OnAnimForce(AnimState::taunt);
    preview->UpdateRotate(CharacterPreview::RotateStyleType::Left);
}

void ItemBagCostumeDetail::ShowOption() {
    const bool isDefault = costume.CostumeData()->isDefault;
    const AbilityData* ability = costume.IsHaveAbility() ? AbilityData::GetAbilityData(costume.AbilityID()) : nullptr;
    // A default costume shows t_default in place of t_option and cannot be enhanced.
    // EnhancementHightLight reads the same isEnabled flag.
    t_option->SetActive(!isDefault);
    t_default->SetActive(isDefault);
    t_option_have->SetActive(ability);
    t_option_none->SetActive(!ability);
    btn_enhance->isEnabled = !isDefault;
    if (!ability) return;
    ui_imgOptionIcon->texture = ability->AbilityIcon();
    lb_StatName->text = ability->Name();
    lb_StatPercent->text = PassiveManager::GetPercentValueIncreaseDisplay(*ability, costume.UpgradeValume());
}

void ItemBagCostumeDetail::OnCustom() {
    if (!costume || !currentCharacter) return;
    // Hero and costume are copied into the callback, so choosing another costume before it runs
    // does not change what it opens.
    NavigationBar::OnOpen(MenuType::hero, [hero = currentCharacter, costume = costume] {
        return CustomCharacterPage::OpenPage({CustomCharacterPage::DiractType::costume, hero, costume});
    });
}

void ItemBagCostumeDetail::OnEnhance() {
    if (!costume) return;
    Page* page = EnhanceItemPage::OpenPage(costume);
    // The reopened content selects an entry again, which brings the fresh costume back here
    // through InitContent.
    if (page) page->AfterClose.Add("refresh", true, engine::Bound(this, [this] { GetNode()->GetAbove<ItemBagPage>()->OpenContent(); }));
}

void ItemBagCostumeDetail::EnhancementHightLight() {
    if (!btn_enhance->isEnabled) return;
    // Switched off and then on, so that the highlight and the tween start afresh even if an
    // earlier call left them on.
    t_enhancehihtlight->SetActive(false);
    t_enhancehihtlight->SetActive(true);
    auto& jolt = *btn_enhance->GetNode()->Get<engine::TweenScale>();
    jolt.SetEnabled(false);
    jolt.SetEnabled(true);
}
