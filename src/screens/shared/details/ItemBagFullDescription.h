// The whole of a text that was too long for its place: a panel that opens over it, and closes when it is asked for again.
//
//     more->init(ability.Description(), [this] { shortText->GetNode()->SetActive(true); });
#pragma once
#include <functional>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"

class ItemBagFullDescription : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_fulldescription;
    engine::Ref<engine::ScrollView> sc_fulldescription;
    engine::Ref<engine::Label> lb_fullDescription;
    std::function<void()> onClose;

    void init(const std::string& text, std::function<void()> closed) {
        if (isOpen()) return OnHideFullDescription();
        lb_fullDescription->text = text;
        onClose = std::move(closed);
        t_fulldescription->SetActive(true);
        sc_fulldescription->ScrollToStart();
    }
    bool isOpen() const { return t_fulldescription->IsActiveSelf(); }
    void OnHideFullDescription() {
        if (const auto run = std::exchange(onClose, {})) run();
        t_fulldescription->SetActive(false);
    }
    FIELDS_AFTER(engine::Behaviour, t_fulldescription, sc_fulldescription, lb_fullDescription);
    CALLS(OnHideFullDescription);
};
