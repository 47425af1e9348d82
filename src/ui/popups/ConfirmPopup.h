// The box for messages, questions, pictures and rewards. One template has a look for each of them: see
// content/pages/PopupConfirmPages.looks.prefab.
#pragma once
#include "engine/widgets/Arrangement.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "ui/layout/LayoutStyle.h"
#include "ui/lists/Obj.h"
#include "ui/popups/PopupPage.h"

class ConfirmPopup : public PopupPage {
public:
    engine::OptionalRef<engine::Button> ui_buttonConfirm;
    engine::OptionalRef<engine::Label> ui_textHeader, ui_textDescription;
    engine::OptionalRef<engine::Image> ui_imgIcon, ui_imgConfirm;
    engine::OptionalRef<engine::Label> ui_textConfirm, ui_textClose, ui_textCount;
    engine::OptionalRef<engine::Button> ui_buttonOption;
    engine::OptionalRef<engine::Label> ui_textOption;
    engine::Ref<engine::Arrangement> ui_grid;
    engine::Ref<Obj> rewardsObj;  // a hidden sample of one reward
    engine::Ref<LayoutStyle> layout;

    std::int32_t anchorOffset = 0;  // offset of the confirm text without a picture before it
    engine::Color labelcolorDescription;

    void Wake() override;
    void open() override;
    std::vector<Sample> GetSamples() override;
    std::string GetFault() const override;
    FIELDS_AFTER(PopupPage, ui_buttonConfirm, ui_textHeader, ui_textDescription, ui_imgIcon, ui_imgConfirm, ui_textConfirm, ui_textClose,
                 ui_textCount, ui_buttonOption, ui_textOption, ui_grid, rewardsObj, layout);

private:
    void ShowMessage();
    void ShowIcon(const engine::Asset<engine::Texture>&);
    void ShowButton();
    void ShowLook();
    void ShowRewards();
    void ShowOption();
};
