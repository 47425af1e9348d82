// Explains a block and what lies on it, or an action or an ability.
//
//     ActionItemDetail::GetOrOpen()->OpenDetail(*block);
#pragma once
#include <functional>

#include "engine/widgets/Grid.h"
#include "screens/shared/details/DetailObj.h"
#include "screens/shared/details/Properties.h"
#include "ui/Screen.h"

class BlockObj;
struct AbilityData;
struct GameDataTools;

class ActionItemDetail : public Screen<ActionItemDetail> {
public:
    static constexpr std::string_view source = "pages/ActionItemDetail";

    engine::Ref<engine::Image> ui_imgIcon;
    engine::Ref<engine::Label> ui_textEnergy, ui_textheader, ui_textcontent;
    engine::Ref<engine::Node> energy, ui_btnclose;
    engine::Ref<engine::Widget> window;
    engine::Ref<DetailObj> pProperty, pEnv;  // samples in their grids
    engine::Ref<engine::Grid> uigridProperty, uigridEnv;
    // Colours for the words of properties; the negative one also marks an energy cost that the
    // player can't pay.
    engine::Color color_Fade{1, 1, 1, 0.4f}, color_Positive{0.27f, 0.78f, 0.29f, 1}, color_Negative{1, 0.35f, 0.3f, 1};

    // The action or ability is kept by reference inside `shown`, so it has to live as long as the
    // page may still fill itself from it.
    void OpenDetail(const ActionData&, std::function<void()> onClosed = {});
    void OpenDetail(const AbilityData&, std::function<void()> onClosed = {});
    // The block is read during the call; what changes on it afterwards isn't shown until it is
    // opened again.
    void OpenDetail(const BlockObj&, std::function<void()> onClosed = {});

    void OnInit() override;
    void OnClose() override;
    std::vector<Sample> GetSamples() override;

    // For everything that shows properties: signs with their words.
    void ShowProperties(const std::vector<Properties::Property>&);

    FIELDS_AFTER(Page, ui_imgIcon, ui_textEnergy, ui_textheader, ui_textcontent, energy, ui_btnclose, window, pProperty, pEnv,
                 uigridProperty, uigridEnv, color_Fade, color_Positive, color_Negative);

private:
    // Holds its own texts and keys, but only points to the icon.
    struct Entry {  // the block, or something on it
        engine::Texture* icon;
        std::string name, description;
        std::vector<std::string> properties;
    };
    void Begin(std::function<void()> show, std::function<void()> onClosed);
    void Tell(engine::Texture*, const std::string& name, const std::string& description);
    // Has to run from within `shown`: OnInit hides the row and shrinks the window just before
    // that.
    void ShowBlock(const std::vector<Entry>&);

    // `shown` is kept after it has run, so another OnInit fills the page with the same subject;
    // m_onclose is used up by OnClose.
    std::function<void()> shown, m_onclose;
};
