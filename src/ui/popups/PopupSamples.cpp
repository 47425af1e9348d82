// Popups with sample content; tools/take-pages shows them all.
#include "gamedata/language/LanguageTools.h"
#include "ui/popups/ConfirmPopup.h"
#include "ui/popups/InformationPopup.h"
#include "ui/popups/NotificationPopup.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

using Picture = engine::Asset<engine::Texture>;

// The samples take their texts from the language data by key, so they show the current
// translations at their real lengths.
std::string Name(std::string_view key) { return LanguageTools::LoadName(key); }
std::string Description(std::string_view key) { return LanguageTools::LoadDescription(key); }
// Builds the reward from raw data through GameReward, so a sample names only type, id and amount.
PopupContent::Reward Gift(const char* type, const char* id, std::int32_t value) {
    return PopupContent::Reward::Of(GameReward::RewardData(RawReward{type, id, value}));
}

// fill is called when the sample is shown, not when the list is built, so each showing starts from
// new content. It is a plain function pointer: a lambda passed here can't capture anything. The
// page is held by pointer and must outlive the list.
Page::Sample Sample(std::string name, PopupPage* page, PopupType type, PopupContent (*fill)()) {
    return {std::move(name), [page, type, fill] { page->Init(type, fill()); }};
}

// Four rewards of three types, with amounts from 1 to 500, to show unequal entries side by side.
PopupContent Rewards() {
    return {.Message = Description("error_soft"),
            .rewards = {Gift("Resource", "coin", 500), Gift("Resource", "gem", 20), Gift("Costume", "skin_fox_pirate", 1),
                        Gift("ItemBag", "key_gold", 2)}};
}
// A price is no field of its own: the amount is the button's text and the currency its icon.
PopupContent Price() {
    return {.Header = Name("act_5"),
            .Message = Description("act_5"),
            .Icon = Picture("icons/spade"),
            .ButtonText = "420",
            .ButtonIcon = Picture("icons/gem")};
}
// Option gets a handler that does nothing, so Choose finds a callback to call and the click only
// closes the popup.
PopupContent ThreeButtons() {
    return {.Header = Name("popup_reward"),
            .Message = Name("cha_1"),
            .Count = 3,
            .Icon = Picture("portraits/fox/wizard"),
            .ButtonText = Name("ok"),
            .OptionText = Name("take_all"),
            .Option = [](const std::string&) {}};
}

}  // namespace

// Each entry pairs a name with the type and content given to Init. The lists of one, four and nine
// rewards cover a single item, a mixed row and a crowd.
std::vector<Page::Sample> ConfirmPopup::GetSamples() {
    using enum PopupType;
    // The leading :: is needed: inside the class, plain Sample means the type Page::Sample, not
    // the helper above.
    const auto sample = [this](const char* name, PopupType type, PopupContent (*fill)()) { return ::Sample(name, this, type, fill); };
    return {
        sample("message", Message, [] { return PopupContent{.Header = Name("error_soft"), .Message = Description("error_soft")}; }),
        sample("message-picture", Message,
               [] { return PopupContent{.Header = Name("act_9"), .Message = Description("act_9"), .Icon = Picture("icons/shield")}; }),
        sample("question", Confirm,
               [] {
                   return PopupContent{.Header = Name("error_AnotherPlayerDisconnect"),
                                       .Message = Description("error_AnotherPlayerDisconnect"),
                                       .ButtonText = Name("yes")};
               }),
        sample("without-headline", Confirm,
               [] { return PopupContent{.Message = Name("room_exit_confirm"), .ButtonText = Name("yes")}; }),
        sample("price", Confirm, Price),
        sample(
            "large-picture", LargeImage,
            [] { return PopupContent{.Header = Name("cha_0"), .Message = Description("cha_0"), .Icon = Picture("portraits/frog/royal")}; }),
        sample("reward", Reward, [] { return PopupContent{.rewards = {Gift("Resource", "gem", 20)}}; }),
        sample("rewards", Reward, Rewards),
        sample("many-rewards", Reward,
               [] { return PopupContent{.rewards = std::vector<PopupContent::Reward>(9, Gift("Resource", "gem", 20))}; }),
        sample("three-buttons", RewardGacha, ThreeButtons),
    };
}

std::vector<Page::Sample> NotificationPopup::GetSamples() {
    return {::Sample("", this, PopupType::Notification,
                     [] { return PopupContent{.Message = Description("error_roomfull"), .Icon = Picture("icons/clipboard")}; })};
}

std::vector<Page::Sample> InformationPopup::GetSamples() {
    // Captures this, which the helper's function pointer can't, because the bubble needs its own
    // node as target. So it calls Init itself.
    const auto fill = [this] {
        // The colour entry has the same text as key that begins the message; change both together.
        Init(PopupType::Information, {.Message = Name("act_9") + "\n" + Description("act_9"),
                                      .timetoClose = 0,
                                      .targetTransform = GetNode(),
                                      .ParagraphColors = {{Name("act_9"), {0.62f, 0.9f, 0.54f, 1}}}});
    };
    return {{"", fill}};
}

std::vector<Page::Sample> SystemAlertPopup::GetSamples() {
    // Runs the real OnOpen, so it changes nothing while the alert is locked or already says the
    // same.
    const auto alert = [this] {
        OnOpen(Name("error_db_Ban"), Description("error_db_Ban"), {});
        // Set after OnOpen, because Show clears the code. Written directly, in the form that
        // ErrorCase builds.
        lb_errorcode->text = "[1].ban.banned";
    };
    // The braces build a Property, which selects the overload with two buttons. Both callbacks are
    // empty, so either button just closes the alert.
    const auto question = [this] {
        OnOpen({Name("error_gu_DisableConnect"), Description("error_gu_DisableConnect"), Name("yes"), Name("no"), {}, {}});
    };
    const auto reconnect = [this] {
        ChangeToReconntectMode();
        // Only the view was switched, so the countdown needs a text from here.
        lb_cooldown->text = "(12)";
    };
    return {{"alert", alert}, {"two-buttons", question}, {"reconnect", reconnect}};
}
