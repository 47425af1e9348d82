// A button of a menu: its picture and name, a badge with a count, a padlock, a tag like NEW, and the look of the one that
// is chosen. The bar above, the one below and the tabs of pages are made of these.
//
//     button->Init({.Id = "friends", .notifCount = 3});
//     button->onclick = [](MainMenuObj&) { Open(); };
//     for (const auto& each : buttons) each->OnSelectItem(each == chosen);
#pragma once
#include "engine/CallList.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/layout/LayoutStyle.h"

class MainMenuObj : public engine::Behaviour {
public:
    struct Property {
        std::string Id;               // the key of its name; for a tab, also the ID to open it by
        std::string title;            // the key of its name when that is another
        std::int32_t notifCount = 0;  // 0: no badge
        bool isLock = false;
        bool isDefault = false;  // the tab that opens first
        bool isHide = false;     // a tab that is left out
        engine::Asset<engine::Texture> icon;
        std::string tag;                 // the key of a short text on it, until it is chosen
        engine::CallList eventDelegate;  // the tab has been opened
        FIELDS(Id, title, notifCount, isLock, isDefault, isHide, icon, tag, eventDelegate);
    };

    std::int32_t Type = 0;  // in the bar below: its MenuType
    engine::OptionalRef<engine::Label> lb_text;
    engine::OptionalRef<engine::Button> btn_menu;  // left out: the one on the same node
    engine::Ref<engine::Node> t_imgRedNotif;
    engine::Ref<engine::Label> lb_NotifCount;
    engine::OptionalRef<engine::Node> t_locked;
    engine::OptionalRef<engine::Image> img_icon;
    engine::OptionalRef<LayoutStyle> layoutStyle;  // with the looks "active" and "normal"
    std::function<void(MainMenuObj&)> onclick;

    void Wake() override;
    void Init(Property);
    const Property& property() const { return m_property; }
    void Refresh() { Init(m_property); }
    void UpdateNotifCount(std::int32_t);
    void UpdateLockStatus();
    void AddTag(std::string_view key);
    void RemoveTag();
    void OnSelectItem(bool isSelect);  // a locked one stays as it is

    void OnClickmenu();
    void OnClickSubmenu(const engine::Cause&);  // click="OnClickSubmenu(mail)"

    FIELDS_AFTER(engine::Behaviour, Type, lb_text, btn_menu, t_imgRedNotif, lb_NotifCount, t_locked, img_icon, layoutStyle);
    CALLS(OnClickmenu, OnClickSubmenu);

private:
    Property m_property;
    engine::Ref<engine::Node> tag;
};
