// All heroes: those that the player owns or rents, then the others. A tap opens a hero, or returns it when one is picked for a match.
//
//     CharacterPalettePage::OpenPage([](const PlayingCompact::UserCharacter* hero) { if (hero) Take(*hero); });
#pragma once
#include "foundation/time/Timmer.h"
#include "gamedata/heroes/CharacterData.h"
#include "match/player/PlayingCompact.h"
#include "screens/heroes/CustomChatacterPaletteObj.h"
#include "screens/menu/CharacterCenter.h"
#include "screens/shared/navigation/NavigationContainer.h"
#include "ui/Screen.h"

class CharacterPalettePage : public Screen<CharacterPalettePage> {
public:
    static constexpr std::string_view source = "pages/CharacterPalettePage";
    using Hero = Character::CharacterData;
    using Chosen = std::function<void(const PlayingCompact::UserCharacter*)>;  // none: closed without a choice

    NavigationContainer::NavigationContainerData navigationContainerData;
    engine::Ref<CustomChatacterPaletteObj> p_PaletteObj;
    engine::Ref<engine::Node> trans, trans_auto_open_panal, effect, dim;
    engine::Ref<engine::Grid> uiGrid;
    engine::Ref<CharacterCenter> characterCenter;  // the player's current hero
    std::vector<const Hero*> ListCharacter;        // in the order of the cards

    static CharacterPalettePage* OpenPage(Chosen = {});
    static CharacterPalettePage* Summon();  // a hero has just been won
    static std::int32_t NotifCount();       // the player's heroes that haven't been looked at yet
    static void UpdateNotifOnMainMenu();

    bool IsSeleteCharacterPanel() const { return bool(OnCallbackSeleteCharacter); }
    void OnSelectCharacter(const Hero&);
    void RefreshPalette();
    CustomChatacterPaletteObj* FindCharacterPaletteObj(std::string_view characterID) const;
    void OnDes() { onClose(); }

    void OnInit() override;
    engine::Routine OnLoad() override;
    void OnClose() override;
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, navigationContainerData, p_PaletteObj, trans, trans_auto_open_panal, effect, dim, uiGrid, characterCenter);

private:
    void BuildGrid();
    void ShowBar();
    void ComeBack();
    void PlaySummon();

    Chosen OnCallbackSeleteCharacter;
    const Hero* selected = nullptr;
    bool isSummoning = false;
    std::vector<engine::Ref<CustomChatacterPaletteObj>> CharacterPaletteObjs;
};
