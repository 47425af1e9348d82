/*
 * Fills the picture, labels and description of a bubble from one entry of the manual, then waits
 * briefly before it cancels the widget's vertical offset and calls back.
 */
#include "ui/overlays/TooltipsGraphic.h"

#include "foundation/time/Timmer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/manual/ManualData.h"

void TooltipsGraphic::Init(std::string_view tooltipsID, std::function<void()> onReady) {
    Service::Timmer::StopAndDelete("tooltips");
    const ManualData& entry = ManualData::GetManualData(tooltipsID);
    for (std::size_t i = 0; i < entry.m_Property.size(); ++i) {
        const std::string& property = entry.m_Property[i];
        // A label's number is its property's index less one: property 2 goes to label 1. A layout
        // name uses up its index, so the label at that place keeps its text.
        if (property == "tooltips_normal" || property == "tooltips_big") layout->LoadLayout(property);
        else if (i > 0 && i <= lb_textOnImgs.size()) lb_textOnImgs[i - 1]->text = LanguageTools::LoadName(property);
    }
    ui_imgTooltips->texture = LoadAssetsCenter::LoadManualTexture(entry.m_ExampleUrl);
    lb_description->text = LanguageTools::LoadDescription(tooltipsID);
    Service::Timmer::Wait(0.01f, GetNode(), [this, onReady = std::move(onReady)] {
        if (widget) t_content->SetLocalPosition({0, -widget->GetNode()->GetLocalPosition().y, 0});
        if (onReady) onReady();
    })->ID = "tooltips";
}
