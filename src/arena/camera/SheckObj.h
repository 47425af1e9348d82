// Shakes its node for a moment, for impacts, explosions and finishing moves. Camera rigs carry one.
#pragma once
#include "engine/Node.h"

class SheckObj : public engine::Behaviour {
public:
    bool isRotate = true, isPosition = true, isScale = false;  // what it shakes
    float m_volume = 1;                                        // how strong, as a factor
    float forceSheck = 0.05f;                                  // amplitude in degrees and units
    float timeSheck = 0.25f;                                   // seconds

    void SetVolume(float volume) { m_volume = volume; }
    void OnSheck(float seconds = 0);  // 0: timeSheck
    void Clear();                     // back to rest

    void Step() override;

    FIELDS_AFTER(engine::Behaviour, isRotate, isPosition, isScale, m_volume, forceSheck, timeSheck);

private:
    engine::Vec3 lastposition;  // where it rests
    float m_timeSheck = 0, runSheck = 0;
    bool isSheck = false;
};
