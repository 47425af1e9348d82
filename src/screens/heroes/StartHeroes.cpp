#include "screens/heroes/StartHeroes.h"

#include "screens/GamePages.h"
#include "screens/heroes/ChangeAvatarPage.h"
#include "screens/heroes/ChangeFinishHimPage.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/heroes/CustomCharacterPage.h"

void StartHeroes() {
    engine::AddBehaviourKinds<CharacterPalettePage, CustomChatacterPaletteObj, CustomCharacterPage, CustomAbility, CustomAbilityObj,
                              CustomCostume, CustomCostumeObj, CharacterUpgradePage, ChangeAvatarPage, ChangeFinishHimPage>();
    using DiractType = CustomCharacterPage::DiractType;
    GamePages::OpenRoster = [] { return CharacterPalettePage::OpenPage(); };
    GamePages::SummonInRoster = [] { return CharacterPalettePage::Summon(); };
    GamePages::ChooseHero = [](auto chosen) { return CharacterPalettePage::OpenPage(std::move(chosen)); };
    GamePages::OpenHero = [](const Character::CharacterData* hero) {
        return CustomCharacterPage::OpenPage({DiractType::characterinfo, hero});
    };
    GamePages::OpenCostume = [](const Character::CharacterData& hero, const User::Inspector::UserCostume& costume) {
        return CustomCharacterPage::OpenPage({DiractType::costume, &hero, costume});
    };
    GamePages::UpdateNotifOnMainMenu = CharacterPalettePage::UpdateNotifOnMainMenu;
    GamePages::OpenAvatars = [](engine::Node* root, auto changed) { return ChangeAvatarPage::OpenPage(root, std::move(changed)); };
    GamePages::OpenFinishingMoves = [](engine::Node* root, auto changed) {
        return ChangeFinishHimPage::OpenPage(root, std::move(changed));
    };
}
