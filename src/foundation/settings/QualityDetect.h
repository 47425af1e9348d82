// Shows its node only at some graphics levels.
#pragma once
#include <vector>

#include "engine/Behaviour.h"

class QualityDetect : public engine::Behaviour {
public:
    bool Low = false, Normal = false, High = false;

    static inline std::vector<engine::Ref<QualityDetect>> QualityDetects;  // hidden ones too: they may come back
    static void SetActiveAll();
    void Setup();

    void Start() override;
    void Removed() override;
    FIELDS_AFTER(engine::Behaviour, Low, Normal, High);
};
