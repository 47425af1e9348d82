// Pictures of every kind of popup: take-popups FOLDER [EN TH KR CN] [1920x1080 ...]
//
// For those who change a popup, a paint or a font: what a player sees, in every language and on every shape of screen.
#include <cstdio>
#include <filesystem>

#include "core/Files.h"
#include "engine/Engine.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/widgets/Root.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/language/LanguageTools.h"
#include "preview/Checkout.h"
#include "preview/Screen.h"
#include "ui/StartUi.h"
#include "ui/popups/ErrorHandle.h"
#include "ui/popups/PopupPage.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

using namespace engine;

// An unknown code finds no Language and leaves the one in force, but the data tables are set up
// again in either case.
void SpeakLanguage(const std::string& language) {
    if (const Language* chosen = LanguageTools::GetLanguage(language)) LanguageTools::ChangeLanguage(*chosen, false);
    GameDataTableManager::InitGameDataTable();
}

// Name and Description read the language in force at the moment of the call, so a text fetched
// before SpeakLanguage would stay in the earlier language.
std::string Name(std::string_view key) { return LanguageTools::LoadName(key); }
std::string Description(std::string_view key) { return LanguageTools::LoadDescription(key); }

// Builds the reward from a raw row of type, id and value, so the samples below can be written like
// data.
PopupContent::Reward Gift(const char* type, const char* id, std::int32_t value) {
    return PopupContent::Reward::Of(GameReward::RewardData(RawReward{type, id, value}));
}

// Each entry pairs a word, used for the command line and the file name, with a function that opens
// the popup. The functions matter: this list is built before main runs, when there is no engine,
// no asset folder and no chosen language, so every text, picture and node has to be looked up
// later, inside the call. Keep the words in lower case, because main takes a word with a capital
// for a language and one with a digit for a size.
const std::vector<std::pair<std::string, std::function<void()>>> kinds = {
    {"message", [] { PopupPage::Open(PopupType::Message, {.Header = Name("error_soft"), .Message = Description("error_soft")}); }},
    {"message-picture",
     [] {
         PopupPage::Open(PopupType::Message,
                         {.Header = Name("act_9"), .Message = Description("act_9"), .Icon = Asset<Texture>("icons/shield")});
     }},
    {"question",
     [] {
         PopupPage::Open(
             PopupType::Confirm,
             {.Header = Name("error_AnotherPlayerDisconnect"), .Message = Description("lesson_goal"), .ButtonText = Name("yes")});
     }},
    {"question-picture",
     [] {
         // The button carries a plain number and a picture instead of a translated word, so it
         // reads the same in every language.
         PopupPage::Open(PopupType::Confirm, {.Header = Name("act_5"),
                                              .Message = Description("act_5"),
                                              .Icon = Asset<Texture>("icons/spade"),
                                              .ButtonText = "420",
                                              .ButtonIcon = Asset<Texture>("icons/gem")});
     }},
    {"large-picture",
     [] {
         PopupPage::Open(PopupType::LargeImage,
                         {.Header = Name("cha_0"), .Message = Description("cha_0"), .Icon = Asset<Texture>("portraits/frog/royal")});
     }},
    {"reward", [] { PopupPage::Open(PopupType::Reward, {.rewards = {Gift("Resource", "gem", 20)}}); }},
    {"rewards",
     [] {
         // Mixes three reward types, with amounts from 1 to 500, under one message.
         PopupPage::Open(PopupType::Reward, {.Message = Description("lesson_welcome"),
                                             .rewards = {Gift("Resource", "coin", 500), Gift("Resource", "gem", 20),
                                                         Gift("Costume", "skin_fox_pirate", 1), Gift("ItemBag", "key_gold", 2)}});
     }},
    {"many-rewards",
     [] { PopupPage::Open(PopupType::Reward, {.rewards = std::vector<PopupContent::Reward>(9, Gift("Resource", "gem", 20))}); }},
    {"gacha",
     [] {
         PopupPage::Open(
             PopupType::RewardGacha,
             {.Header = Name("popup_reward"), .Message = Name("cha_1"), .Count = 3, .Icon = Asset<Texture>("portraits/fox/wizard")});
     }},
    {"notification",
     [] {
         PopupPage::Open(PopupType::Notification, {.Message = Description("error_roomfull"), .Icon = Asset<Texture>("icons/clipboard")});
     }},
    {"bubble",
     [] {
         // The node is looked up on opening, after main has put the cards on the screen. The
         // colour entry repeats the first line of the message through the same Name call, so the
         // two match in every language.
         PopupPage::Open(PopupType::Information, {.Message = Name("act_9") + "\n" + Description("act_9"),
                                                  .timetoClose = 0,
                                                  .targetTransform = FindNode("card6"),
                                                  .ParagraphColors = {{Name("act_9"), {0.62f, 0.9f, 0.54f, 1}}}});
     }},
    {"alert", [] { ErrorHandle::Database::Error(ErrorHandle::Database::ErrorType::Ban, "banned"); }},
    {"alert-two-buttons",
     [] {
         SystemAlertPopup::GetOrOpen()->OnOpen(
             {Name("error_gu_DisableConnect"), Description("error_gu_DisableConnect"), Name("yes"), Name("no"), {}, {}});
     }},
    {"reconnect",
     [] { SystemAlertPopup::GetOrOpen()->ChangeToReconntectMode(), SystemAlertPopup::GetOrOpen()->lb_cooldown->text = "(12)"; }},
};

}  // namespace

// Takes one picture for each size, language and kind: two sizes and two languages with all 14
// kinds give 56 files. Returns 2 without a folder and 1 if no picture can be opened.
int main(int count, char** arguments) {
    preview::EnterCheckout();
    if (count < 2) return std::puts("take-popups FOLDER [EN TH KR CN] [1920x1080 ...] [kind ...]"), 2;
    std::vector<std::string> languages, sizes, wanted;
    // The first character sorts a word, so the order of the words is free: 1280x720 is a size, TH
    // a language and bubble a kind.
    for (int i = 2; i < count; ++i) {
        const std::string word = arguments[i];
        (std::isdigit(word[0]) ? sizes : std::isupper(word[0]) ? languages : wanted).push_back(word);
    }
    if (languages.empty()) languages = {"EN"};
    if (sizes.empty()) sizes = {"1920x1080"};

    SetDataFolder(std::filesystem::temp_directory_path() / "take-popups");  // the player's own choices stay
    StartEngine();
    StartUi();
    AddAssetFolder("content");
    AddAssetFolder("build/content");
    preview::OpenPackages();
    if (!OpenPicture(1920, 1080)) return 1;
    Node* root = CreateNode("interface");
    Camera* camera = root->Add<Root>()->camera.Get();
    camera->clear = Camera::Clear::color;
    camera->background = {0.53f, 0.74f, 0.94f, 1};
    // The cards are made once and stay behind the popups for the whole run; only pages are cleared
    // between pictures.
    Instantiate(Load<Template>("ui/kit/GalleryCards"))->SetParent(root, false);
    const std::filesystem::path folder = preview::FromCaller(arguments[1]);
    std::filesystem::create_directories(folder);

    for (const std::string& size : sizes) {
        // These values stand wherever sscanf reads no number: "1280" alone gives 1280 by 1080,
        // while the file name keeps the word as typed.
        int width = 1920, height = 1080;
        std::sscanf(size.c_str(), "%dx%d", &width, &height);
        SetScreenSize(width, height);
        for (const std::string& language : languages) {
            RunFrame(1);  // a popup shows the screen of the frame before
            RunFrame(1);
            SpeakLanguage(language);
            for (const auto& [name, open] : kinds) {
                // With no kinds named, all of them are taken.
                if (!wanted.empty() && std::ranges::find(wanted, name) == wanted.end()) continue;
                open();
                // Forty frames of a sixtieth give the popup two thirds of a second to open before
                // the picture is taken.
                for (int frame = 0; frame < 40; ++frame) RunFrame(1.0 / 60);
                // For example bubble-TH-1920x1080.png.
                core::WriteFile(folder / (name + '-' + language + '-' + size + ".png"), CaptureScreen()->ToPng());
                // Passes a copy of the list, so that Page::Pages can change while its pages are
                // being cleared.
                Page::Clear(std::vector(Page::Pages));
                // Another 0.3 seconds let the old popup go before the next kind opens.
                for (int frame = 0; frame < 3; ++frame) RunFrame(0.1);
            }
        }
    }
}
