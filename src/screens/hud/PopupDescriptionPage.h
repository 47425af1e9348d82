// Shows what a player has just picked up in a match, one card after the other; the cards behind show how many are left.
//
//     popup->init_gotItem(drops);
//     popup->onclose.Add("go-on", true, [] { ... });
//
// Once the player has ticked "take all", the cards follow each other without a press, in later matches, too.
#pragma once
#include <deque>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "foundation/jobs/FunctionCalling.h"
#include "foundation/tools/Var.h"
#include "match/effects/ArenaReward.h"
#include "ui/widgets/NguiVar.h"

class PopupDescriptionPage : public engine::Behaviour {
public:
    using ItemData = ItemDrop::ItemData;

    Service::Tools::FunctionCalling onclose;  // once, when all have been seen
    engine::Ref<engine::Image> ui_imgIcon;
    engine::Ref<engine::Widget> ui_imgTrigger;  // the tick of "take all"
    engine::Ref<engine::Label> ui_textpoint, ui_textheader, ui_textcontent;
    engine::Ref<engine::Node> t_display_energy, t_accept_zone;
    std::vector<engine::Ref<engine::Node>> multiplePopups;  // the card itself, and those behind it
    Service::Var::Values Value;        // "posY_energy", "posY_normal": of the icon; "waiting_time_claimall": seconds
    NguiService::Var::Tweens
        Twwen;  // "openpopup_up" for the first card, "openpopup_next" for each later one; others play with every later one

    void Init() { GetNode()->SetActive(false); }
    void init_gotItem(const std::vector<ItemData>&);
    void init(const ItemData&);
    bool isExecuteNextPage();  // shows the next one, if there is one
    std::int32_t remainingItems() const { return std::int32_t(m_callbackList.size()); }
    bool isActive() const { return GetNode()->IsActive(); }
    bool isClaimAll() const;

    void onCliamAll();
    void onAccept();
    void onClose();

    FIELDS_AFTER(engine::Behaviour, ui_imgIcon, ui_imgTrigger, ui_textpoint, ui_textheader, ui_textcontent, t_display_energy, t_accept_zone,
                 multiplePopups, Value, Twwen);
    CALLS(onCliamAll, onAccept, onClose);

private:
    void Describe(const ItemData&);
    void Turn();
    engine::Routine GoOn();

    std::deque<std::function<void()>> m_callbackList;  // the first is the card that is seen
    bool isFirst = false;
    engine::Running going;
};
