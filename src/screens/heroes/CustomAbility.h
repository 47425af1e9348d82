// What the shown hero can do: its seven abilities as a tree. Those not yet learned cost coins and leaf points and require a level;
// one that is learned goes into matches beside the hero's two main ones.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Table.h"
#include "screens/heroes/CustomAbilityObj.h"
#include "screens/shared/details/ItemBagFullDescription.h"
#include "ui/lists/Obj.h"

class CustomCharacterPage;

class CustomAbility : public engine::Behaviour {
public:
    using State = CustomAbilityObj::State;
    struct Description {
        engine::Ref<engine::Node> t_Tag, t_Request, t_energy, bt_seefulldescription;
        engine::Ref<engine::Label> lb_name, lb_energy, lb_description, lb_textOnBtn, lb_req_lv, lb_req_leaf, lb_req_coin;
        engine::Ref<engine::Button> btn_equip;
        engine::Ref<ItemBagFullDescription> fullDescription;
        engine::Ref<engine::Table> tags;
        engine::Ref<Obj> tag;
        engine::Color color_enough, color_notenough;
        FIELDS(t_Tag, t_Request, t_energy, bt_seefulldescription, lb_name, lb_energy, lb_description, lb_textOnBtn, lb_req_lv, lb_req_leaf,
               lb_req_coin, btn_equip, fullDescription, tags, tag, color_enough, color_notenough);
    };
    std::vector<engine::Ref<CustomAbilityObj>> customAbilityObjs;  // in the order of the hero's abilities
    Description description;

    void Init();
    void RefreshAllAbilityButton();
    void SelectAbility(CustomAbilityObj*);
    State GetState(const CustomAbilityObj&) const;
    bool IsCanUnlock(const CustomAbilityObj&, GameResource::ResourceType) const;  // Exp: the hero's level
    bool IsCanUnlock(const CustomAbilityObj&) const;
    void CelebrateUnlock(const std::vector<AbilityData*>&);

    void OnEquip();
    void OnFullDescription();
    FIELDS_AFTER(engine::Behaviour, customAbilityObjs, description);
    CALLS(OnEquip, OnFullDescription);

private:
    CustomCharacterPage& master() const;
    CustomAbilityObj* Find(const AbilityData*) const;
    void ShowDescription();
    void ShowButton();
    void ShowRequest();
    void Unlock();
    void RefreshLater();
    engine::Ref<CustomAbilityObj> customAbility;  // the selected one
};
