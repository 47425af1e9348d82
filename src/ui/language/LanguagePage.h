// The choice of language: at the first start, until one is chosen, and whenever the player opens it.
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
    float height_base = 0, height_min = 0, height_max = 0;  // of the background: height without the list, minimum, maximum
    std::function<void()> callback_onclose;
    bool isAskedFor = false;  // opened by a player who has already chosen

    // The page's logic.
    std::vector<const Language*> languages;
    std::vector<engine::Ref<LanguageObj>> languageObjs;
    engine::Ref<LanguageObj> languageDefault, languageDetect, m_languageObj;  // the build's, the device's, the selected one
    bool isMax = false;

    static LanguagePage* OpenPage(std::function<void()> callback);  // none when there is nothing to choose; then it calls back at once
    static LanguagePage* OpenForChange(std::function<void()> callback);
    static bool IsNeedtoSelectLanguage();
    static LanguageType languageType_Default();
    static LanguageType DetectLanguage();  // the device's, or none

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
