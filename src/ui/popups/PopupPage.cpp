/*
 * Opens a popup in two stages. Open picks the template for the type, creates the page, and has
 * Init store the content at once but put off open() and the muting of buttons. Clicks later come
 * back through the handlers, which share Press: it closes the popup and tells them whether their
 * callback may run.
 */
#include "ui/popups/PopupPage.h"

#include "engine/widgets/Button.h"

std::string_view PopupPage::GetTemplateName(PopupType type) {
    switch (type) {
        case PopupType::Message:
        case PopupType::Reward:
        case PopupType::Confirm:
        case PopupType::LargeImage:
        case PopupType::RewardGacha: return "pages/PopupConfirmPages";
        case PopupType::Notification: return "pages/PopupNotificationPages";
        case PopupType::Information: return "pages/PopupInformationPages";
        case PopupType::Debuging: return "pages/PopupDebugingPages";
        case PopupType::PurchaseChampion:
        case PopupType::RentChampion: return "pages/PopupPurchaseChampionPage";
    }
    return {};
}

PopupPage* PopupPage::Open(PopupType type, PopupContent content) {
    const OpenAmount amount =
        type == PopupType::Information ? OpenAmount::once : OpenAmount::many;  // a new bubble replaces the last
    auto* page = dynamic_cast<PopupPage*>(Page::Open(GetTemplateName(type), amount));
    if (page) page->Init(type, std::move(content));
    Instant = page;
    return page;
}

void PopupPage::Init(PopupType type, PopupContent newContent) {
    Type = type;
    content = std::move(newContent);
    content.Type = type;
    // Put off so that the caller can still set isMute on the page it gets from Open. The popup may
    // be closed before this runs, hence the check.
    engine::Later(this, [this] {
        if (!IsAlive()) return;
        open();
        if (isMute)
            for (auto* button : GetNode()->GetAllBelow<engine::Button>(true)) button->sound = "none";
    });
}

// The gate for the callbacks: a click on a popup that is closed or whose node is inactive returns
// false, so nothing is called for it.
bool PopupPage::Press() {
    if (!IsAlive() || !GetNode()->IsActive()) return false;
    onClose();
    return true;
}
void PopupPage::OnConfirmBtn() {
    if (Press() && content.Confirm) content.Confirm();
}
void PopupPage::OnCloseBtn() {
    if (Press() && content.Close) content.Close();
}
void PopupPage::OnOptionBtn() { Choose({}); }
void PopupPage::Choose(const std::string& option) {
    if (Press() && content.Option) content.Option(option);
}
