/*
 * Lets the player choose a language and calls back once the page is done with. OpenPage shows it
 * only while no language is saved, and OpenForChange at any time. OnInit builds one entry for each
 * enabled language and preselects one; a tap on an entry passes through its master to
 * TickLanguage, which only remembers it. The language changes when OnOk confirms, while OnDes
 * closes without a change.
 */
#include "ui/language/LanguagePage.h"

#include "engine/Device.h"
#include "engine/Log.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/Language.h"
#include "gamedata/language/LanguageTools.h"
#include "ui/lists/Choice.h"

void LanguageObj::Init(const Language& l, LanguagePage& page) {
    // Only the address is kept, so the language has to outlive the entry.
    language = &l;
    master = &page;
    lb_language->text = l.Name;
    // Each name is shown in the first font of its own language, not in that of the current one.
    if (!l.FontContainer.Fonts.empty()) lb_language->font = l.FontContainer.Fonts[0].Font;
}
void LanguageObj::OnSelectLanguage() {
    if (master) master->TickLanguage(*this);
}

LanguagePage* LanguagePage::OpenPage(std::function<void()> callback) {
    if (GameSetting::setting().IsOffline() || !IsNeedtoSelectLanguage()) {
        if (callback) callback();
        return nullptr;
    }
    LanguagePage* page = Screen::OpenPage();
    page->callback_onclose = std::move(callback);
    return page;
}

LanguagePage* LanguagePage::OpenForChange(std::function<void()> callback) {
    LanguagePage* page = Screen::OpenPage();
    page->callback_onclose = std::move(callback);
    page->isAskedFor = true;
    return page;
}

LanguageType LanguagePage::languageType_Default() { return ZarnikSetting::Instance().BuildData().DefaultLanguage; }

bool LanguagePage::IsNeedtoSelectLanguage() {
    // A build with a single language leaves nothing to choose, so that language is set here
    // without asking, before the saved one is looked at.
    if (ZarnikSetting::Instance().BuildData().LanguageList.size() == 1)
        if (const Language* only = LanguageTools::GetLanguage(languageType_Default()); only && only != LanguageTools::LanguageSaved())
            LanguageTools::ChangeLanguage(*only, false);
    return !LanguageTools::LanguageSaved();
}

LanguageType LanguagePage::DetectLanguage() {
    const std::string device = engine::GetDevice().language();
    engine::LogInfo("DetectLanguage = " + device);
    // Only the start of the code is compared, so "en-US" gives EN, and "fr" matches nothing and
    // gives none.
    for (const auto& [start, type] : {std::pair{"zh", LanguageType::CN}, {"en", LanguageType::EN}, {"th", LanguageType::TH}})
        if (device.starts_with(start)) return type;
    return LanguageType::none;
}

void LanguagePage::OnInit() {
    if (!isAskedFor && !IsNeedtoSelectLanguage()) return Close();
    languages = LanguageTools::LanguagesEnables();
    Sound::Play(Sound::Playlist().sfx_movepage);
    InitLanguageObjs();
    InitPageSize();
    if (languageDefault) TickLanguage(*languageDefault);
    // This comes after the default, so the saved language wins when it is in the list.
    for (const auto& entry : languageObjs)
        if (entry->language == LanguageTools::LanguageSaved()) TickLanguage(*entry);
}

void LanguagePage::InitLanguageObjs() {
    languageObjs.clear();
    Service::GameObj::DesAllParent(grid_language->GetNode());
    const LanguageType detected = DetectLanguage();
    for (const Language* language : languages) {
        LanguageObj* entry = Service::GameObj::Created(p_languageObj.Get(), grid_language->GetNode());
        entry->GetNode()->SetActive(true);
        entry->Init(*language, *this);
        languageObjs.push_back(entry);
        if (language->languageType == languageType_Default()) languageDefault = entry;
        if (language->languageType == detected) languageDetect = entry;
    }
    // The default goes first and the detected language second. If they are the same, it just stays
    // first.
    if (languageDefault) languageDefault->GetNode()->SetFirst();
    if (languageDetect && languageDetect != languageDefault) languageDetect->GetNode()->SetIndex(1);
    grid_language->LayOut();
}

void LanguagePage::InitPageSize() {
    // With a base of 200, cells of 60 and 5 entries the height is 500. A maximum of 450 would then
    // cap it and set isMax, and the list is scrolled to its start.
    const float height = std::max(height_base + grid_language->cellHeight * float(languageObjs.size()), height_min);
    isMax = height >= height_max;
    img_bg->SetSize(img_bg->GetWidth(), std::int32_t(isMax ? height_max : height));
    if (isMax && sc_language) sc_language->ScrollToStart();
}

void LanguagePage::TickLanguage(LanguageObj& entry) {
    m_languageObj = &entry;
    Choice::Choose(entry);
}

void LanguagePage::ConfirmLanguage() {
    if (m_languageObj && m_languageObj->language) LanguageTools::ChangeLanguage(*m_languageObj->language, false);
    else engine::LogError("m_languageObj null!!");
    Close();
}

void LanguagePage::OnOk() {
    ConfirmLanguage();
}
void LanguagePage::OnDes() {
    Close();
}

void LanguagePage::Close() {
    // The callback is taken out before it runs, so a second Close, even one made by the callback
    // itself, cannot run it again. It runs before the page closes.
    if (const auto callback = std::exchange(callback_onclose, nullptr)) callback();
    onClose();
}

std::vector<Page::Sample> LanguagePage::GetSamples() {
    // The saved language is cleared first, since OnInit would otherwise close the page at once.
    return {{"", [] { PlayerConfigs::ClearValue(PlayerConfigs::key::language); }}};
}
