// The title screen. It continues by itself when the player is returning to the menu, and waits for the player otherwise.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "ui/Screen.h"
#include "ui/language/LanguageLabelService.h"

class WelcomeScreen : public Screen<WelcomeScreen> {
public:
    static constexpr std::string_view source = "pages/WelcomeScreen";

    struct MovieRunning {  // the small picture that shows whether something is loading
        engine::Ref<engine::Node> t_zone, t_loading, t_welcome;
        FIELDS(t_zone, t_loading, t_welcome);
    };

    // Where the camera and the game's name are: signing in needs room for a form.
    ENUM_IN_CLASS(View, login, registration)
    struct Sight {
        engine::Vec3 eye, turn, brand;
        float brandSize = 1;
        std::vector<engine::Ref<engine::Node>> away;  // heroes that would be in the way
        FIELDS(eye, turn, brand, brandSize, away);
    };

    bool IsTest = false;  // runs the animations without signing in
    engine::Ref<engine::Node> Content, BG;
    engine::Ref<engine::Label> lb_version;
    engine::Ref<engine::Node> t_startGame;
    engine::OptionalRef<LanguageLabelService> labelService;
    float waitingLogo = 0;  // seconds
    engine::Ref<engine::ClipPlayer> animcallback;
    engine::Ref<engine::Button> btnStartGame, btnSettings, btnCutomerService;
    engine::Ref<engine::Label> lb_region, lb_languages;
    MovieRunning movieRunning;
    engine::Ref<engine::Node> t_brand, t_plates;
    std::vector<Sight> sights;  // by View

    // These outlive scene loads and tell the next title screen where the player comes from.
    static inline bool isEnding = false;      // the menu has been reached before
    static inline bool isReloadUser = false;  // the player's record is read anew on the way back

    static WelcomeScreen* Open();  // none when the game continues by itself

    void OnInit() override;
    void Removed() override;
    std::vector<Sample> GetSamples() override;
    void OnStartGame();
    void OnSettings();
    void OnCustomerService();
    void OnLanguages();
    void OnLoopLogo();
    void OnLogined();
    void OnSignIn(View);  // the player has to type something
    void OnWelcome(bool done);
    void OnServerNotReady(std::string_view) {}
    void OnMovingRun(bool) {}
    void OfferStart();  // not signed in yet: the player may try again
    void TellNotReady(std::string_view what);  // shows a message; the title stays

    FIELDS_AFTER(Page, IsTest, Content, BG, lb_version, t_startGame, labelService, waitingLogo, animcallback, btnStartGame, btnSettings,
                 btnCutomerService, lb_region, lb_languages, movieRunning, t_brand, t_plates, sights);
    CALLS_AFTER(Page, OnStartGame, OnSettings, OnCustomerService, OnLanguages, OnLoopLogo);

private:
    void OnInitDone();
    void OnInitRegionDisplay();
    void OnOpenLogo(std::function<void()> action);
    void GotoGame();
    void RefreshTexts();
};
