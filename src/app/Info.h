// The start of the game: from an empty scene to the title. It runs again whenever the first scene is loaded.
#pragma once
#include <functional>

#include "foundation/settings/GameSetting.h"

class Info : public engine::Behaviour {
public:
    static Info* m_Info();  // of the scene that is loaded

    // Which build this is.
    static ::DeviceType DeviceType() { return ZarnikSetting::Instance().DeviceType; }
    static ::BuildType BuildType() { return ZarnikSetting::Instance().BuildType; }
    static std::int32_t BuildNumber() { return ZarnikSetting::Instance().BuildNumber; }
    static std::string ConfigVersion() { return ZarnikSetting::Instance().ConfigVersion; }

    static inline std::function<void()> prepareServers;  // at each start, before anything asks them

    void Start() override;
    FIELDS_AFTER(engine::Behaviour);

private:
    engine::Routine Boot();
    engine::Routine ServiceActive();
    engine::Routine OnWelcomeScreen();
    void InitServices();

    static inline engine::Ref<Info> m;
    bool serverconfigDone = false, assetDone = false;
};
