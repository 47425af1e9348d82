/*
 * Checks the current scene and the game settings, and collects a Report for each problem. GetList
 * only gathers them, so a caller can present them in its own way, while Verify logs them.
 */
#include "arena/probe/BuildVerify.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "foundation/settings/GameSetting.h"

namespace BuildVerify {

std::vector<Report> GetList() {
    std::vector<Report> problems;
    const GameSetting& setting = GameSetting::setting();
    if (!engine::FindNode("User Interface")) problems.push_back({"Scene", "there is no \"User Interface\" in it"});
    if (setting.IsIgnoreServerConfig) problems.push_back({"GameSetting", "IsIgnoreServerConfig = True!"});
    if (setting.LoginEventStyle == GameSetting::LoginEvent::LoginPage) problems.push_back({"GameSetting", "LoginEventStyle = LoginPage!"});
    return problems;
}

void Verify() {
    const auto problems = GetList();
    // No findings give a single info line; otherwise each becomes an error of its own.
    if (problems.empty()) engine::LogInfo("<color=green>Best For Build! </color>");
    for (const Report& p : problems)
        engine::LogError("<color=yellow>⚠</color> <color=white><b>" + p.Header + "</b></color> : " + p.Message);
}

}  // namespace BuildVerify
