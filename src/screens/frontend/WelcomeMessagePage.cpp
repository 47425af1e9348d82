/*
 * Decides whether the greeting appears, and closes the page at once when it should not. Either way
 * ends in Close, which runs the callback from OpenPage, so a caller can continue there without
 * knowing whether the greeting was shown.
 */
#include "screens/frontend/WelcomeMessagePage.h"

#include "engine/Device.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/settings/ZarnikSetting.h"
#include "foundation/sound/Sound.h"

using key = PlayerConfigs::key;

WelcomeMessagePage* WelcomeMessagePage::OpenPage(std::function<void()> callback) {
    // Stored before the page opens, because initTools may already close it and need the callback.
    callback_onclose = std::move(callback);
    return Screen::OpenPage();
}

void WelcomeMessagePage::OnInit() { tools.initTools(*this); }

void WelcomeMessagePage::Tools::initTools(WelcomeMessagePage& page) {
    master = &page;
    page.t_popup->SetActive(false);
    const bool isPhone = ZarnikSetting::Instance().DeviceType == DeviceType::Mobile;
    if (!isPhone || page.communityAddress.empty() || PlayerConfigs::isHasKey(key::firsttime_welcomemessage)) return page.Close();
    Sound::Play(Sound::Playlist().sfx_paper());
    page.t_popup->SetActive(true);
}
void WelcomeMessagePage::Tools::Accept() {
    // Only accepting marks the greeting as seen; following the link neither marks it nor closes
    // the page.
    PlayerConfigs::SetValue(key::firsttime_welcomemessage, 1);
    if (master) master->Close();
}

void WelcomeMessagePage::OnAccept() {
    tools.Accept();
}
void WelcomeMessagePage::OnJoinCommu() {
    engine::GetDevice().openAddress(communityAddress);
}
void WelcomeMessagePage::Close() {
    // Emptied before the call, so that it runs once and a callback that opens the page again does
    // not lose its new one.
    if (const auto callback = std::exchange(callback_onclose, nullptr)) callback();
    onClose();
}

std::vector<Page::Sample> WelcomeMessagePage::GetSamples() {
    return {{"", [this] {
                 communityAddress = "https://example.org";
                 ZarnikSetting::Instance().DeviceType = DeviceType::Mobile;
                 PlayerConfigs::ClearValue(key::firsttime_welcomemessage);
             }}};
}
