/*
 * Shows a number by making a tiled image as wide as that many marks. Init measures one mark and
 * sets the limit, scale and pivot; the other methods call it through IsReady if no image has been
 * found yet. One child node, currentposition, serves all calls of GetTransform, so each call moves
 * the node that earlier callers received.
 */
#include "ui/widgets/TiledOffset.h"

#include "engine/Log.h"
#include "engine/Scene.h"

void TiledOffset::Init(std::int32_t newMax, std::int32_t newPerfect) {
    const bool isFirst = !img;
    img = GetNode()->Get<engine::Image>();
    if (!img) return engine::LogError(GetNode()->GetPath() + ": the texture is missing");
    max = newMax;
    perfect_max = newPerfect;
    if (isFirst) {  // later the image shows several marks
        x = img->GetWidth();
        y = img->GetHeight();
    }
    if (!currentposition) currentposition = engine::CreateNode("position", GetNode());

    engine::Vec3 scale = GetNode()->GetLocalScale();
    // Remembered before any squeezing, so that a later Init without it can restore the width.
    if (isFirst) fullScale = scale.x;
    scale.x = perfect_max != 0 && perfect_max < max ? float(perfect_max) / float(max) : fullScale;
    GetNode()->SetLocalScale(scale);
    if (max == 0 || img->GetPivot() != engine::Side::Center) return;
    img->SetPivot(engine::Side::Left);
    engine::Vec3 place = GetNode()->GetLocalPosition();
    place.x = float(max * x) * -0.5f;
    GetNode()->SetLocalPosition(place);
}

bool TiledOffset::IsReady() {
    if (!img) Init(0, 0);
    return bool(img);
}

// With max 8, 10 becomes 8 and -1 becomes 0; with max 0 only the lower end holds.
std::int32_t TiledOffset::Limit(std::int32_t count) const { return max == 0 ? std::max(count, 0) : std::clamp(count, 0, max); }

void TiledOffset::RefreshTiled(std::int32_t count) {
    if (!IsReady()) return;
    m_current = Limit(count);
    img->SetSize(m_current * x, y);
    GetTransform(count);
}

engine::Vec3 TiledOffset::GetPosition(std::int32_t count) {
    if (!IsReady()) return {};
    // For marks 40 wide, count 3 gives 3 * 40 - 20 = 100.
    return {float(Limit(count) * x - x / 2), 0, 0};
}
engine::Node* TiledOffset::GetTransform(std::int32_t count) {
    if (!IsReady()) return nullptr;
    currentposition->SetLocalPosition(GetPosition(count));
    return currentposition.Get();
}
