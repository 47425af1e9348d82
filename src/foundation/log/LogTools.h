// The settings of the logs, authored in Log.prefab, and the form in which tagged entries leave the game as a file.
#pragma once
#include "foundation/log/Log.h"

class LogTools : public engine::Behaviour {
public:
    bool IgnoreNotTag = false, IgnoreAll = false, DisableEngineLog = false, IsReportFile = false;
    std::int32_t LimitCount = 0;
    std::vector<TagData> Tags;

    // The first use applies them: a released build is silent.
    static LogTools& log();
    void InitAdject();
    void ForceOpenLogDebug();  // for the developer console: shows everything again

    // The messages of exported entries are scrambled, so that a reader of the file is not tempted to edit it.
    static Service::Formula ToFomula(const Log::LogData&);
    static Log::LogData ToLog(const Service::Formula&);
    static std::string SaveToString();
    static void Save(bool isOpenFile);  // gamelog/<local date and time>.txt

    static bool isLogStatic();
    static void isLogStatic(bool);
    static void ClearLogStatic();

    FIELDS_AFTER(engine::Behaviour, IgnoreNotTag, IgnoreAll, DisableEngineLog, IsReportFile, LimitCount, Tags);
};
