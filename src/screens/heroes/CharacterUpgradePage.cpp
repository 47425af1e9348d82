/*
 * Offers one more level for a hero and, once it is bought, shows what that level opened. Open
 * fills the panel and keeps the hero, the callback and the list of abilities; OnSumbit uses them
 * to buy, hide the panel and tell the opener. Then action expands the page's ability table and
 * lights up the new places, in two timed steps.
 */
#include "screens/heroes/CharacterUpgradePage.h"

#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "foundation/time/Timmer.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/AbilityUnlockData.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketShop.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "ui/lists/FillList.h"

// The places of the tree are in the order of the abilities.
std::vector<AbilityData*> CharacterUpgradePage::WhatOpens(const Character::CharacterData& hero, std::int32_t level) {
    std::vector<AbilityData*> opened;
    const auto abilities = hero.AbilityDatas();
    const auto& places = AbilityUnlockData::AbilityUnlockDatas.All();
    // Place i belongs to ability i, and the shorter list sets the end. Only an exact level counts:
    // with places at levels 1, 3, 3 and 5, level 3 gives the second and third abilities, not the
    // first.
    for (std::size_t i = 0; i < std::min(places.size(), abilities.size()); ++i)
        if (places[i]->LvUnlock == level) opened.push_back(abilities[i]);
    return opened;
}

void CharacterUpgradePage::Open(const User::Inspector::UserCharacter& hero, std::function<void()> upgraded) {
    const auto price = Bucket::UserCharacter::UpgradePrice(hero);
    // Without a price there is nothing to buy, and the panel stays as it was.
    if (!price) return;
    GetNode()->SetActive(true);
    m_uCharacter = hero;
    m_callback = std::move(upgraded);
    const std::int32_t next = hero.Level() + 1;
    ui_txtLv->text = LanguageTools::LoadName("nextlevel", std::to_string(next));
    ui_txtCost->text = function_string::WithGroups(price->Amount);
    btn_Upgrade->isEnabled = GameReward::RewardData::IsEnough(*price);
    if (const auto skin = hero.UserCostume()) ui_heroBody->texture = skin.CostumeData()->CostumeIcon();
    tile_energy->Init(GameConfigData::player.max_energy, GameConfigData::player.max_energy);
    tile_energy->RefreshTiled(hero.Energy());

    unlockAbility = WhatOpens(*hero.CharacterData(), next);
    objEmpty->SetActive(unlockAbility.empty());
    t_new->SetActive(!unlockAbility.empty());
    FillList(*gridunlock, objAbility, unlockAbility, [](Obj& row, const AbilityData* ability) {
        row.icon->texture = ability->AbilityIcon();
        row.label_header->text = ability->Name();
        row.label_content->text = ability->Description();
    });
}

void CharacterUpgradePage::OnSumbit() {
    // A successful purchase hides the node, so a further press is ignored until Open shows it
    // again.
    if (!GetNode()->IsActive() || !Bucket::UserCharacter::UpgradeCharacter(m_uCharacter)) return;
    OnClose();
    if (m_callback) m_callback();
    action();
}

// Shows at once what the hero can learn now.
void CharacterUpgradePage::action() {
    if (unlockAbility.empty()) return;
    auto& page = *GetNode()->GetAbove<CustomCharacterPage>();
    const auto isSame = [&page, hero = page.characterData()] { return page.characterData() == hero; };
    // Timed on the page's node, as this panel is hidden by now. The list is copied, because Open
    // may replace it before the steps run. By default the table expands after 0.25 seconds and the
    // effect follows at 0.5; a change of hero stops whatever is still to come.
    Service::Timmer::Wait(time.wait_openabilitytable, page.GetNode(),
                          [&page, isSame, opened = unlockAbility, wait = time.wait_unlockability] {
                              if (!isSame()) return;
                              page.OnExpandAbility();
                              Service::Timmer::Wait(wait, page.GetNode(), [&page, isSame, opened] {
                                  if (!isSame() || !page.customAbility->GetNode()->IsActive()) return;
                                  page.PlaySfx(Sound::Playlist().sfx_unlock);
                                  page.customAbility->CelebrateUnlock(opened);
                              });
                          });
}
