// The start of the game: from an empty scene to the title. It runs again whenever the first scene is loaded.
#pragma once
#include <functional>
#include <optional>

#include "foundation/settings/GameSetting.h"

// What keeps the game from starting, told with the built-in text of that key.
struct Trouble {
    std::string key, detail;
};

class Info : public engine::Behaviour {
public:
    static Info* m_Info();  // of the scene that is loaded

    // Which build this is.
    static ::DeviceType DeviceType() { return ZarnikSetting::Instance().DeviceType; }
    static ::BuildType BuildType() { return ZarnikSetting::Instance().BuildType; }
    static std::int32_t BuildNumber() { return ZarnikSetting::Instance().BuildNumber; }
    static std::string ConfigVersion() { return ZarnikSetting::Instance().ConfigVersion; }

    // At each start, before anything asks them.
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
