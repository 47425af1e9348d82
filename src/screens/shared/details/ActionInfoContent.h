// The bubble that explains a card or an ability: what it does, how far it reaches, whether it gives its user away. It closes
// by itself.
//
//     ActionInfoContent::OpenDetial(*action, card->GetNode());
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Table.h"
#include "screens/shared/details/Properties.h"

struct AbilityData;

class ActionInfoContent : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> widget;
    engine::Ref<engine::Image> img_icon, img_revealicon;
    engine::Ref<engine::Label> lb_name, lb_description, lb_fullstat, lb_revealstatus, lb_energyuse;
    engine::Color color_show{1, 0.35f, 0.3f, 1}, color_notshow{0.27f, 0.78f, 0.29f, 1};
    engine::Ref<engine::Table> table_tags;
    engine::Ref<engine::Node> tagobj;  // a chip: its own colour and a text

    static void OpenDetial(const ActionData&, engine::Node* target);
    static void OpenDetial(const AbilityData&, engine::Node* target);

    void Init(const ActionData&);
    void Init(const AbilityData&);

    FIELDS_AFTER(engine::Behaviour, widget, img_icon, img_revealicon, lb_name, lb_description, lb_fullstat, lb_revealstatus, lb_energyuse,
                 color_show, color_notshow, table_tags, tagobj);

private:
    void DisplayTags(const std::vector<Properties::Tag>&);
    template <class Data> static void Open(const Data&, engine::Node* target);
};
