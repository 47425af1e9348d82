// Tabs with IDs, for pages whose design asks for them; for others Choice.h is enough. One tab is open, and the others can be
// pressed. One node, a tab's or another one, holds the shared settings.
//
//     tabs->InitTap([this](const std::string& id) { Show(id); });      // also called for the tab that is open now
//     <Use template="ui/kit/Tab" name="gold" click="OnTap"><UITaps><tapObject tapID="gold" ui_btn="gold" t_root="goldList"/></UITaps></Use>
// No template uses it yet; it is kept for future ones.
#pragma once
#include <functional>

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class UITaps : public engine::Behaviour {
public:
    struct TapObject {
        std::string tapID;
        engine::OptionalRef<engine::Node> t_root;  // shown while the tab is open
        engine::OptionalRef<engine::Widget> ui_imgIcon, ui_imgBg;
        engine::OptionalRef<engine::Label> ui_lbName;
        engine::OptionalRef<engine::Button> ui_btn;
        FIELDS(tapID, t_root, ui_imgIcon, ui_imgBg, ui_lbName, ui_btn);
    };
    using callback = std::function<void(const std::string& tapID)>;

    // The first of two looks is for closed tabs, the second for the open one.
    struct TapMain {
        std::vector<engine::Ref<UITaps>> TapObjects;  // in their order
        std::string tapIDDefault;                     // empty: the first
        bool isSimpleTap = false;
        std::vector<engine::Asset<engine::Texture>> BgTexture;
        std::vector<engine::Color> IconColor, BgColor, NameColor;
        FIELDS(TapObjects, tapIDDefault, isSimpleTap, BgTexture, IconColor, BgColor, NameColor);
    };

    TapObject tapObject;
    TapMain tapMain;

    // For the group; called on the node that holds tapMain.
    void InitTap(callback);
    void SelectTap(UITaps&);
    UITaps* Find(std::string_view tapID) const;
    UITaps* selector() const { return m_selector.Get(); }
    bool isInit() const { return m_isInit; }

    // For a single tab.
    void OnTap();
    UITaps* master() const { return m_master.Get(); }

    FIELDS_AFTER(engine::Behaviour, tapObject, tapMain);
    CALLS(OnTap);

private:
    void Style(UITaps&, bool isSelected) const;
    engine::Ref<UITaps> m_master, m_selector;
    callback m_callback;
    bool m_isInit = false;
};
