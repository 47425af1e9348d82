// A strip of equal marks that shows a number: hearts, flags, energy. The image on its node is authored in the size of one mark.
//
//     hearts->Init(8, 5);          // at most 8, squeezed into the width of 5
//     hearts->RefreshTiled(3);
//     Burst(hearts->GetTransform(3));   // a node at the third one, for effects
#pragma once
#include "engine/widgets/Image.h"

class TiledOffset : public engine::Behaviour {
public:
    void Init(std::int32_t max, std::int32_t perfect_max);  // 0: no limit, and no squeezing
    void RefreshTiled(std::int32_t count);
    std::int32_t GetCurrent() const { return m_current; }

    engine::Vec3 GetPosition(std::int32_t count);  // the middle of the mark with this number, in local coordinates
    engine::Node* GetTransform(std::int32_t count);

    FIELDS_AFTER(engine::Behaviour);

private:
    bool IsReady();
    std::int32_t Limit(std::int32_t count) const;
    engine::Ref<engine::Image> img;
    engine::OptionalRef<engine::Node> currentposition;
    std::int32_t x = 0, y = 0;  // size of one mark
    std::int32_t max = 0, perfect_max = 0, m_current = 0;
    float fullScale = 1;
};
