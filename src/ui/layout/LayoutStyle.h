// Named looks of a group of nodes: a cell as "have" or "nothave", a popup with or without a picture.
//
//     <LayoutStyle name="layout" nodes="icon title price" looks="pages/ShopPage"/>
//     layout->LoadLayout("have");
//
// A look stores everything visible of its nodes: position, size, colour, activity, font... Looks are written as changes to
// the template, in pages/ShopPage.looks.prefab; the content build saves them to pages/ShopPage.looks.json.
//
// A look never changes texts: they come from code and languages.
#pragma once
#include "engine/Node.h"
#include "foundation/formula/Formula.h"
#include "ui/layout/LayoutLooks.h"

class LayoutStyle : public engine::Behaviour {
public:
    struct Setting {  // which parts of a look are restored
        bool position = true, scale = true, rotate = true, lable = true, lb_text = true, texture = true, texture_img = true,
             texture_size = true;
        bool texture_border = true, texture_rect = false, btn = true, color = true, tween = true, depth = true, pivot = true,
             keepAspectRatio = true;
        bool grid = true, scrollview = true, panel = true, animation = true;
        std::vector<std::string> ignore;  // single keys: "activeSelf"
        FIELDS(position, scale, rotate, lable, lb_text, texture, texture_img, texture_size, texture_border, texture_rect, btn, color, tween,
               depth, pivot, keepAspectRatio, grid, scrollview, panel, animation, ignore);
    };
    struct LayoutData {
        std::string ID;
        engine::Ref<engine::Node> Target;
        Service::Formula Formula;  // a snapshot of the node under the name of each look
    };
    struct StyleData {
        std::string ID;
        bool isAnim = false;
    };

    void LoadLayout(std::string_view styleID);
    void Load(const engine::Cause& c) { LoadLayout(c.text); }  // for buttons: click="layout.Load(full)"

    // A message that lists which of these looks are missing: for GetFault() of the pages that load them.
    std::string FindMissing(std::initializer_list<std::string_view> styleIDs) const;

    // For creating looks. The running game only loads them.
    struct Tools {
        static void Load(LayoutStyle& l, std::string_view styleID) { l.LoadLayout(styleID); }
        static void Save(LayoutStyle&, std::string_view styleID);    // adds one; does nothing if it exists
        static void Update(LayoutStyle&, std::string_view styleID);  // changes an existing one
        static void RemoveStyle(LayoutStyle&, std::string_view styleID);

    private:
        static void Capture(LayoutStyle&, std::string_view styleID);
    };

    const std::vector<LayoutData>& GetLayoutDatas() {
        Prepare();
        return LayoutDatas;
    }

    std::vector<engine::Ref<engine::Node>> nodes;  // in the order in which they change
    engine::Asset<LayoutLooks> looks;
    Setting setting;
    std::vector<StyleData> StyleDatas;
    std::optional<StyleData> lastcurrent;

    static inline bool ignoresLooks = false;  // while they are being regenerated

    std::string GetFault() const override;
    FIELDS_AFTER(engine::Behaviour, nodes, looks, setting);
    CALLS(Load);

private:
    void Prepare();
    const LayoutLooks* GetSaved() const { return ignoresLooks ? nullptr : looks.Get(); }
    bool Has(std::string_view styleID) const;
    std::vector<LayoutData> LayoutDatas;
};
