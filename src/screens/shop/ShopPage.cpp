/*
 * Runs the tabs of the shop, its single character preview and the way to a hero's page and back.
 * OnInit decides which tabs are hidden and which comes first, then opens the navigation; OpenTap
 * shows the panel of a tab and hands it the product asked for, if any. Panels and the cashier call
 * back into ShowWorn, which moves the preview to the picture they give. While a hero's page is
 * open the shelves are hidden, and the handler added to its AfterClose either restores them or
 * closes the navigation.
 */
#include "screens/shop/ShopPage.h"

#include <algorithm>

#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "player/tools/UtilsUserPurchase.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/shared/bar/ResourcePage.h"

ShopPage* ShopPage::OpenPage(std::optional<Diract> direction) {
    ShopPage* page = Screen::OpenPage();
    if (page) page->direct = std::move(direction);
    return page;
}

void ShopPage::OnInit() {
    using enum ShopMenu;
    cashier->Clering();
    const bool hasDeals = Shop::DealData::IsHave(), hasItems = !ItemBag::ItemBagData::ItemBagDatasAvalibleOnShop().empty();
    const auto isHidden = [&](menus menu) {
        return menu == gems || menu == stickers || (menu == promotion && !hasDeals) || (menu == item && !hasItems);
    };
    // Asked for gems with neither deals nor items, first goes from gems to promotion, which is
    // hidden, and so to champions; with items it would end at item. Without a request and without
    // items it is champions, even when there are deals.
    menus first = direct ? direct->diractType : promotion;
    if (first == gems) first = promotion;
    if (isHidden(first)) first = hasItems ? item : champions;
    if (!direct && !hasItems) first = champions;
    for (MainMenuObj::Property& tab : navigationContainerData.Propertys) {
        // An Id that is no menu name counts as item. ShowGift and OpenTap fall back in the same
        // way, and the three have to agree.
        const menus menu = core::ValueOf<menus>(tab.Id).value_or(item);
        tab.isDefault = menu == first;
        tab.isHide = isHidden(menu);
    }
    // The default and hidden marks must be set before this, as the container is opened with them.
    NavigationContainer::Open(*this, navigationContainerData);
    ShowBar();
}

void ShopPage::ShowBar() {
    using enum GameResource::ResourceType;
    ResourcePage::OpenPage(layer::ContentPage, ResourcePage::Style::OnlyResourse, {Coin, Gem, Jigsaw});
}

// The gift is marked until the player has taken it, even after a look at other tabs.
void ShopPage::ShowGift() {
    const bool hasGift = Owner::Tools() && Owner::Tools()->UserPurchase->IsShopNotification();
    for (MainMenuObj::Property& tab : navigationContainerData.Propertys)
        tab.tag = hasGift && core::ValueOf<menus>(tab.Id).value_or(menus::item) == menus::item ? "free" : "";
    if (NavigationContainer::Instant) NavigationContainer::Instant->UpdateMenus();
}

void ShopPage::OpenTap(const engine::Cause& tab) {
    const menus menu = core::ValueOf<menus>(tab.text).value_or(menus::item);
    // Has to be read before the reset. A request meant for a different tab is dropped unused.
    const std::string wanted = direct && direct->diractType == menu ? direct->define : "";
    direct.reset();  // used only once
    ShowGift();
    // The cashier and the preview are cleared before Init runs, since Init may select a card and
    // fill both again.
    cashier->Clering();
    ShowWorn({}, nullptr);
    for (const auto& panel : tapShoppanels) panel->SetActive(panel->menu == menu);
    for (const auto& panel : tapShoppanels)
        if (panel->menu == menu) panel->Init(wanted);
}

void ShopPage::OpenHero(const Character::CharacterData& hero) {
    Page* page = CustomCharacterPage::OpenPage({.characterData = &hero});
    // If the page didn't open, the shelves must stay: no closing would bring them back.
    if (!page) return;
    ShowShelves(false);
    page->AfterClose.Add("market", true, [shop = engine::Ref<ShopPage>(this)](const Service::Formula& closing) {
        if (!shop || !shop->isPageActive()) return;
        const std::string event = closing["closeevent"].Text;
        NavigationContainer* frame = NavigationContainer::Instant.Get();
        // After these two events the navigation closes, so there is nothing to restore.
        if (event == "select" || event == "try") return frame ? frame->OnClose() : void();
        if (frame) frame->InitHeader();
        shop->ShowBar();
        shop->ShowShelves(true);
        // The hidden panels can wait, as OpenTap runs Init on a panel when its tab is opened.
        for (const auto& panel : shop->tapShoppanels)
            if (panel->GetNode()->IsActiveSelf()) panel->Refresh();
    });
}

void ShopPage::ShowShelves(bool isShown) {
    navigationContainerData.rootcontent->SetActive(isShown);
    if (NavigationContainer::Instant) NavigationContainer::Instant->t_menu->SetActive(isShown);
}

void ShopPage::ShowWorn(const RewardData& reward, engine::Image* picture) {
    const Costume::CostumeData* costume = reward.CostumeData;
    const bool isSkin = costume && costume->CostumeType == Costume::CostumeType::Skin;
    // A costume is shown on the hero that WhoWears gives, and a hero as himself. With neither,
    // hero is null, which hides the picture and closes the preview.
    const Character::CharacterData* hero = costume ? CharacterPreview::WhoWears(*costume) : reward.CharacterData;
    const CharacterPreview::Texts accessories = costume && !isSkin ? CharacterPreview::Texts{costume->ID} : CharacterPreview::Texts();
    const std::string skin = isSkin ? costume->ID : "";
    if (picture) picture->GetNode()->SetActive(hero);
    // The same hero in the same picture keeps the running preview and just changes clothes.
    // Anything else closes it and starts a new one.
    if (characterPreview && hero && hero == shownHero && picture == shownIn.Get())
        return characterPreview->UpdateCharacter(skin, accessories, -1);
    if (characterPreview) characterPreview->Close();
    characterPreview = nullptr;
    // Remembered even when null, so that a later call isn't compared with a hero who is no longer
    // shown.
    shownHero = hero;
    shownIn = picture;
    if (!hero || !picture) return;
    characterPreview = CharacterPreview::Start(*hero, skin, accessories, *picture, -1);
    if (!characterPreview) return;
    characterPreview->SetParentDestory(GetNode());
    characterPreview->FixPreviewScalePerfectSize();
    engine::Node& body = *characterPreview->t_character;
    // Multiplies the scale the body already has, so it must come after FixPreviewScalePerfectSize.
    body.SetLocalScale(body.GetLocalScale() * 0.88f);  // room for tall hats
    characterPreview->UpdateRotate(CharacterPreview::RotateStyleType::Left);
}

std::vector<Page::Sample> ShopPage::GetSamples() {
    std::vector<Sample> samples;
    // Gems and stickers are left out, as OnInit hides their tabs. Each sample sets direct as
    // OpenPage does, with no product asked for.
    for (const menus menu : {menus::promotion, menus::champions, menus::skins, menus::accessories, menus::item})
        samples.push_back({std::string(core::NameOf(menu)), [this, menu] { direct = {menu, ""}; }});
    return samples;
}
