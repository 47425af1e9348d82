// Lets the player select one of several texts from a list that opens above or below a button: click="Open".
//
//     <Use template="ui/kit/DropDown" name="language"/>
//     dropDown->Contents = {"Red", "Blue"};
//     dropDown->EventChange.Set([=] { Paint(dropDown->Index()); });
//
// A tap elsewhere or Escape closes the list. An option is selected on release, however long it was held.
#pragma once
#include <functional>

#include "engine/CallList.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"

class UIDropDown : public engine::Behaviour {
public:
    ENUM_IN_CLASS(Pivot, Down, Up)  // which way it opens

    struct Style {  // colours of one option's button
        bool isEnable = false;
        engine::Color defaultColor, hover, pressed, disabledColor;
        FIELDS(isEnable, defaultColor, hover, pressed, disabledColor);
    };
    struct ContentObj {  // one option of the open list
        std::string ID;
        std::int32_t Index = 0;
        engine::Ref<engine::Widget> Bar;
        engine::Ref<engine::Label> Text;
        engine::Ref<engine::Button> Btn;
    };

    Pivot pivot = Pivot::Down;
    std::vector<std::string> Contents;
    std::vector<Style> Styles;                       // by option; optional
    engine::OptionalRef<engine::Node> root;          // parent of the list; none: this node
    engine::Ref<engine::Label> ui_lbname;            // shows the selected text; the options copy it
    engine::OptionalRef<engine::Button> btn;         // none: this node's
    engine::Ref<engine::Widget> ui_imgbar, ui_imgbg; // samples of an option and of the background behind all
    engine::CallList EventChange;                    // runs when the player has selected an option
    std::int32_t fixDefaultIndex = 0;

    const std::string& value() const { return m_value; }
    std::int32_t Index() const;                      // -1: none of the options
    std::string GetContentIndex(std::int32_t index) const;
    std::int32_t defaultIndex() const;
    void FixDefaultIndex(std::int32_t index) { fixDefaultIndex = index; }

    void OnChange(std::int32_t index, bool isTrigger);
    void OnChange(std::string_view text, bool isTrigger);

    // Takes effect at the next opening.
    void OnAddDisble(std::int32_t index) { OnAddDisble(GetContentIndex(index)); }
    void OnAddDisble(const std::string& text);
    void OnClearDisble() { m_disble.clear(); }

    void Open();
    void Onclose();
    void Opened(std::function<void()> callback) { m_opened = std::move(callback); }
    bool IsActive() const { return bool(popup); }
    const std::vector<ContentObj>& ContentObjs() const { return contentObjs; }

    void Start() override;
    void Step() override;
    void Disabled() override { Onclose(); }
    FIELDS_AFTER(engine::Behaviour, pivot, Contents, Styles, root, ui_lbname, btn, ui_imgbar, ui_imgbg, EventChange, fixDefaultIndex);
    CALLS(Open, Onclose);

private:
    engine::Button* MainButton() const { return btn ? btn.Get() : GetNode()->Get<engine::Button>(); }
    const Style* GetStyle(std::int32_t index) const;
    static void Paint(engine::Button&, const Style&);
    void MakeGround(engine::Node* list, float pitch);
    void GenBar(std::int32_t index, engine::Node* grid);
    void Unfold(engine::Node& list) const;
    engine::Routine CloseAfterRelease();

    engine::Ref<engine::Node> popup;
    std::vector<std::string> m_disble;
    std::string m_value;
    std::function<void()> m_opened;
    std::vector<ContentObj> contentObjs;
    engine::Running closing;
};
