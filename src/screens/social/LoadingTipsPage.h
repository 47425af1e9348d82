// A piece of advice on a curtain, while something loads.
//
//     LoadingPage::tips = {LoadingTipsPage::Open, LoadingTipsPage::Close};
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class LoadingPage;

class LoadingTipsPage : public engine::Behaviour {
public:
    static constexpr const char* source = "ui/LoadingTips";

    engine::Ref<engine::Image> ui_imgTips;
    engine::Ref<engine::Label> lb_description;
    engine::Ref<engine::Node> ground;  // behind the picture

    static void Open(LoadingPage&);  // nothing happens when there is one, or none that fits the player's level
    static void Close();
    FIELDS_AFTER(engine::Behaviour, ui_imgTips, lb_description, ground);

private:
    engine::Routine Draw(std::string example);
    std::unique_ptr<engine::Texture> picture;  // the scene itself would go while the next one loads
    static inline engine::Ref<LoadingTipsPage> Instant;
};
