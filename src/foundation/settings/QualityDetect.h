// Shows its node only at certain graphics levels.
#pragma once
#include <vector>

#include "engine/Behaviour.h"

class QualityDetect : public engine::Behaviour {
public:
    bool Low = false, Normal = false, High = false;

    static inline std::vector<engine::Ref<QualityDetect>> QualityDetects;  // includes hidden ones, which may be shown again
    static void SetActiveAll();
    void Setup();

    void Start() override;
    void Removed() override;
    FIELDS_AFTER(engine::Behaviour, Low, Normal, High);
};
