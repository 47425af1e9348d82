// Help: what players should tell the operator of this game when something has gone wrong.
#pragma once
#include "engine/widgets/Label.h"
#include "ui/Screen.h"

class CustomerServicePage : public Screen<CustomerServicePage> {
public:
    static constexpr std::string_view source = "pages/CustomerServicePage";

    engine::Ref<engine::Label> lb_why, lb_name, lb_id, lb_address;
    engine::Ref<engine::Node> t_player;  // the signed-in player, or the last one here; hidden when there was none
    engine::Ref<engine::Label> lb_copied;

    void OnInit() override;
    void OnCopy();

    FIELDS_AFTER(Page, lb_why, lb_name, lb_id, lb_address, t_player, lb_copied);
    CALLS_AFTER(Page, OnCopy);
};
