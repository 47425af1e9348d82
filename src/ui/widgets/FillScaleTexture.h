// A bar that fills by growing, so that its ends keep their shape. The widget on its node is authored at full length.
//
//     bar->SetValue(0.4f);
#pragma once
#include "engine/widgets/Image.h"

class FillScaleTexture : public engine::Behaviour {
public:
    bool isAnim = false;  // animates to the new value in 1 / Speed seconds
    float Speed = 1;

    float GetValue() const { return m_value; }
    void SetValue(float fraction) { OnChange(fraction); }
    void OnChange(float fraction);

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, isAnim, Speed);

private:
    bool Init();
    void Show(float fraction);
    engine::OptionalRef<engine::Widget> m_texture;
    float m_value = 0, a_time = 0, a_min = 0, a_max = 0;
    std::int32_t width = 0, lastwidth = 0;
    std::int32_t min = 0;  // minimum size, for the ends
    engine::Vec4 border, minborder;
};
