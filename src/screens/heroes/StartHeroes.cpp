/*
 * Registers the behaviour kinds of the hero screens with the engine in one call, among them the
 * costume panel and its cells.
 */
#include "screens/heroes/StartHeroes.h"

#include "screens/heroes/ChangeAvatarPage.h"
#include "screens/heroes/ChangeFinishHimPage.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/heroes/CustomCharacterPage.h"

void StartHeroes() {
    engine::AddBehaviourKinds<CharacterPalettePage, CustomChatacterPaletteObj, CustomCharacterPage, CustomAbility, CustomAbilityObj,
                              CustomCostume, CustomCostumeObj, CharacterUpgradePage, ChangeAvatarPage, ChangeFinishHimPage>();
}
