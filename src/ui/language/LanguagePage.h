// The choice of language: at the first start, while nothing has been chosen, and whenever the player asks for it.
//
//     LanguagePage::OpenPage([] { ShowTitle(); });
#pragma once
#include <functional>

#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "ui/Screen.h"
#include "ui/language/LanguageObj.h"

class LanguagePage : public Screen<LanguagePage> {
public:
    static constexpr std::string_view source = "pages/LanguagePage";

    engine::Ref<LanguageObj> p_languageObj;
    engine::Ref<engine::ScrollView> sc_language;
    engine::Ref<engine::Grid> grid_language;
    engine::Ref<engine::Widget> img_bg;
    float height_base = 0, height_min = 0, height_max = 0;  // of the background: what stands around the list, and its bounds
    std::function<void()> callback_onclose;
    bool isAskedFor = false;  // by the player, who has chosen before

    // The page's logic.
    std::vector<const Language*> languages;
    std::vector<engine::Ref<LanguageObj>> languageObjs;
    engine::Ref<LanguageObj> languageDefault, languageDetect, m_languageObj;  // of the build, of the device, ticked
    bool isMax = false;

    static LanguagePage* OpenPage(std::function<void()> callback);  // none when nothing is to be chosen; calls back at once then
    static LanguagePage* OpenForChange(std::function<void()> callback);
    static bool IsNeedtoSelectLanguage();
    static LanguageType languageType_Default();
    static LanguageType DetectLanguage();  // that of the device, or none

    void OnInit() override;
    std::vector<Sample> GetSamples() override;
    void OnOk();
    void OnDes();
    void TickLanguage(LanguageObj&);
    void ConfirmLanguage();
    void Close();

    FIELDS_AFTER(Page, p_languageObj, sc_language, grid_language, img_bg, height_base, height_min, height_max);
    CALLS_AFTER(Page, OnOk, OnDes);

private:
    void InitLanguageObjs();
    void InitPageSize();
};
