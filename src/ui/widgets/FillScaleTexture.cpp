/*
 * Sets a widget's width to a fraction of the full length that Init measured. OnChange records the
 * old and new value, and Step moves between them if isAnim is set.
 */
#include "ui/widgets/FillScaleTexture.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/widgets/Piece.h"

bool FillScaleTexture::Init() {
    if (m_texture) return true;
    m_texture = GetNode()->Get<engine::Widget>();
    if (!m_texture) return false;
    width = m_texture->GetWidth();
    if (const auto* image = dynamic_cast<engine::Image*>(m_texture.Get()); image && image->kind == engine::Image::Kind::sliced) {
        border = image->GetBorder();
        minborder = {0, border.y, 0, border.w};
        min = std::int32_t(border.x + border.z);
    }
    return true;
}

void FillScaleTexture::OnChange(float fraction) {
    // A width other than the one Show left means that someone else resized the widget. Forgetting
    // it makes Init measure the new full length.
    if (m_texture && lastwidth != 0 && lastwidth != m_texture->GetWidth()) {
        engine::LogInfo("modify width");
        m_texture = nullptr;
    }
    if (!Init()) return;
    a_min = m_value;
    m_value = a_max = engine::Clamp01(fraction);
    Show(m_value);
    a_time = 0;
}

void FillScaleTexture::Show(float fraction) {
    auto shown = std::int32_t(float(width) * fraction);
    m_texture->SetEnabled(fraction != 0);
    // Below the width of both side borders together, these are dropped: with borders of 12 and 12,
    // a bar 10 wide keeps only the other two.
    if (auto* image = dynamic_cast<engine::Image*>(m_texture.Get()); image && min > 0) image->border = shown < min ? minborder : border;
    // A piece with round ends is never shorter than it is high.
    if (dynamic_cast<engine::Piece*>(m_texture.Get())) shown = std::max(shown, std::min(m_texture->GetHeight(), width));
    m_texture->SetSize(shown, m_texture->GetHeight());
    lastwidth = m_texture->GetWidth();
}

void FillScaleTexture::Step() {
    if (!isAnim || !m_texture) return;
    // The clamp holds the bar at a_max once a_time passes 1.
    Show(engine::Mix(a_min, a_max, engine::Clamp01(a_time)));
    a_time += Speed * engine::GameStep();
}
