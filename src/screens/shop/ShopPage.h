// The shop. Each tab shows a list; beside most of them is the cashier.
//
//     ShopPage::OpenPage({{ShopPage::menus::accessories, "ex_owl_wings"}});
#pragma once
#include "screens/shared/CharacterPreview.h"
#include "screens/shared/navigation/NavigationContainer.h"
#include "screens/shop/ShopCashier.h"
#include "screens/shop/ShopPanel.h"

class ShopPage : public Screen<ShopPage>, public Shopping {
public:
    static constexpr std::string_view source = "pages/ShopPage";
    using menus = ShopMenu;

    struct Diract {  // where to begin
        menus diractType{};
        std::string define;  // the ID of what to choose there
    };

    NavigationContainer::NavigationContainerData navigationContainerData;
    engine::Ref<ShopCashier> cashier;
    std::vector<engine::Ref<ShopPanel>> tapShoppanels;
    std::optional<Diract> direct;

    static ShopPage* OpenPage(std::optional<Diract> = {});

    void OnInit() override;
    void OnClose() override { ShowWorn({}, nullptr); }
    void OpenTap(const engine::Cause&);
    void OpenHero(const Character::CharacterData&);

    // There is one preview, where the player is looking. Things that nobody can wear switch it off.
    void ShowWorn(const RewardData& reward, engine::Image& picture) { ShowWorn(reward, &picture); }

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, navigationContainerData, cashier, tapShoppanels);
    CALLS_AFTER(Page, OpenTap);

private:
    void ShowBar();
    void ShowGift();  // marks the tab that has it
    void ShowShelves(bool isShown);  // and their tabs
    void ShowWorn(const RewardData&, engine::Image*);

    engine::Ref<CharacterPreview> characterPreview;
    engine::Ref<engine::Image> shownIn;
    const Character::CharacterData* shownHero = nullptr;
};
