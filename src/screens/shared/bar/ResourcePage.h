// The bar above every screen: the player, the currencies that the screen is about, its title and the way back, settings. There is one
// bar; each screen says what it has to show.
//
//     ResourcePage::OpenPage(*this, title, [this] { ClosePage(); }, layer::ContentPage, Style::OnlyResourse, {Coin, Gem});
//     ResourcePage::UpdateResourcePage();      // the player has paid
//     ResourcePage::HideResource();            // title and way back stay
//
// When a page closes, the one below gets its title, its way back and its currencies again. Refreshing or hiding never opens a bar.
#pragma once
#include <map>

#include "screens/shared/bar/BatteryAndWifi.h"
#include "screens/shared/bar/ProfileBlock.h"
#include "screens/shared/bar/ResourceObj.h"
#include "screens/shared/navigation/MainMenuObj.h"
#include "ui/Screen.h"

class ResourcePage : public Screen<ResourcePage> {
public:
    static constexpr std::string_view source = "pages/ResourcePage";
    ENUM_IN_CLASS(Style, FullMainMenu, WaittingRoom, OnlyResourse, GamePlay)
    using Currencies = std::vector<GameResource::ResourceType>;
    using Action = std::function<void()>;

    struct HeaderZone {
        engine::Ref<engine::Node> trans;
        engine::Ref<engine::Label> ui_textHeader;
        engine::Ref<engine::ClipPlayer> anim;
        FIELDS(trans, ui_textHeader, anim);
    };
    struct SubMenu {  // their buttons open what MainMenuPage::OpenSubmenu knows by these names
        engine::Ref<engine::Grid> grid_submenu;
        engine::Ref<MainMenuObj> menu_mail, menu_rank, menu_news, menu_shop;
        FIELDS(grid_submenu, menu_mail, menu_rank, menu_news, menu_shop);
    };
    struct Offset {  // of the row of currencies
        float padding_resource_normal = 0, padding_resource_permenu = 0;  // always; for each shortcut
        float padding_settings = 0;                                       // where the gear stands beside it
        FIELDS(padding_resource_normal, padding_resource_permenu, padding_settings);
    };

    // Authored. Header and profile are outside the widget, so they can be seen while the rest is hidden.
    engine::Ref<engine::Widget> widget;
    engine::Ref<engine::Node> t_rootAnim, settings, signs;  // signs: of battery and network
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Grid> grid;
    engine::Ref<ResourceObj> pResource;
    engine::Ref<ProfileBlock> profile;
    HeaderZone headerZone;
    SubMenu subMenu;
    Offset offset;

    Service::Tools::FunctionCalling onUpdateResource;  // after each refresh

    static bool IsReady() { return bool(Instant); }
    using Screen::OpenPage;
    static ResourcePage* OpenPage(Page&, const std::string& title, Action back, layer, Style, const Currencies&);
    static ResourcePage* OpenPage(layer, Style, const Currencies&);
    static ResourcePage* OpenPage(layer, const Currencies&);  // only these
    static void UpdateResourcePage();
    static void ShowResource();
    static void HideResource();

    void Init(layer, Style, const Currencies&);
    void UpdateResource();
    void Show(bool isanim);
    void Hide();
    bool isOpen() const { return m_isOpen; }

    // For that page, until it closes. An empty title hides the header: the page has its own.
    void OnHeader(Page&, const std::string& title, Action back);
    void OnHideHeader();

    void InitProfile();
    void InitProfile(bool isShown);
    void InitBooster() { profile->booster->InitBooster(); }
    // Shows a gain of experience, with the state after it.
    void UpdatePlayerEXP(std::int32_t expAfter, std::int32_t gain, const ProgressSystem::LevelData& after);

    void OnBack();
    void OnSetting();

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, widget, t_rootAnim, settings, signs, anim, grid, pResource, profile, headerZone, subMenu, offset);
    CALLS_AFTER(Page, OnBack, OnSetting);

private:
    struct Shown {  // what the bar is for a page
        engine::Ref<Page> page;
        std::string title;
        Action back;
        layer pageLayer = layer::ContentPage;
        Style style = Style::OnlyResourse;
        Currencies currencies;
    };
    void ShowHeader(const std::string& title);
    void GiveBack();
    bool isSameResource(const Currencies&) const;
    void Build(const Currencies&);
    void Create(GameResource::ResourceType);
    void OffsetPadding();
    void PlaceCounters();

    std::map<GameResource::ResourceType, engine::Ref<ResourceObj>> resourceObjDict;
    std::optional<Currencies> current_resorces;  // none before the first
    Style style = Style::OnlyResourse;
    std::vector<Shown> pages;  // those below the last one wait
    float counterPlace = 0;
    bool m_isOpen = false;
};
