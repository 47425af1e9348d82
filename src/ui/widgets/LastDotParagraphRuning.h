// Dots that come and go behind a text while something is awaited: "Loading", "Loading.", "Loading.."
// No template of the game has one today: it is there for those to come.
#pragma once
#include "engine/widgets/Label.h"
#include "foundation/time/Timmer.h"

class LastDotParagraphRuning : public engine::Behaviour {
public:
    std::int32_t DotCount = 3;
    float Speed = 0.25f;  // seconds for each dot
    float WaitTimeBeforeRunning = 0;

    void OnStart(const std::string& text);
    void Start() override;
    FIELDS_AFTER(engine::Behaviour, DotCount, Speed, WaitTimeBeforeRunning);

private:
    Service::Timmer::Timer runtime;
};
