// The settings of the logs, authored in Log.prefab, and the export of tagged entries to a file.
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
    void ForceOpenLogDebug();  // for the developers' console: enables all messages again

    // Scrambles the messages of exported entries, to discourage editing the file.
    static Service::Formula ToFomula(const Log::LogData&);
    static Log::LogData ToLog(const Service::Formula&);
    static std::string SaveToString();
    static void Save(bool isOpenFile);  // gamelog/<local date and time>.txt

    static bool isLogStatic();
    static void isLogStatic(bool);
    static void ClearLogStatic();

    FIELDS_AFTER(engine::Behaviour, IgnoreNotTag, IgnoreAll, DisableEngineLog, IsReportFile, LimitCount, Tags);
};
