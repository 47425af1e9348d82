// The start of the game: from an empty scene to the title. It runs again whenever the first scene is loaded.
#pragma once
#include <functional>
#include <optional>

#include "foundation/settings/GameSetting.h"

// An error that keeps the game from starting, shown with the built-in text of that key.
struct Trouble {
    std::string key, detail;
};

class Info : public engine::Behaviour {
public:
    static Info* m_Info();  // the loaded scene's

    // The current build.
    static ::DeviceType DeviceType() { return ZarnikSetting::Instance().DeviceType; }
    static ::BuildType BuildType() { return ZarnikSetting::Instance().BuildType; }
    static std::int32_t BuildNumber() { return ZarnikSetting::Instance().BuildNumber; }
    static std::string ConfigVersion() { return ZarnikSetting::Instance().ConfigVersion; }

    // Called at each start, before the first request to the servers.
    static inline std::function<std::optional<Trouble>()> prepareServers;

    void Start() override;
    FIELDS_AFTER(engine::Behaviour);

private:
    engine::Routine Boot();
    engine::Routine ServiceActive();
    engine::Routine OnWelcomeScreen();
    void InitServices();

    static inline engine::Ref<Info> m;
    std::optional<Trouble> trouble;
    bool serverconfigDone = false, assetDone = false;
};
