// Animated dots after a text while waiting: "Loading", "Loading.", "Loading.."
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/widgets/Label.h"
#include "foundation/time/Timmer.h"

class LastDotParagraphRuning : public engine::Behaviour {
public:
    std::int32_t DotCount = 3;
    float Speed = 0.25f;  // seconds per dot
    float WaitTimeBeforeRunning = 0;

    void OnStart(const std::string& text);
    void Start() override;
    FIELDS_AFTER(engine::Behaviour, DotCount, Speed, WaitTimeBeforeRunning);

private:
    Service::Timmer::Timer runtime;
};
