/*
 * Applies the log switches when the settings are first used, and turns log entries into text and
 * back. Save() writes the text of SaveToString(), which converts the entries of Log::LogDatas with
 * ToFomula() and joins them into one JSON array. ToLog() reverses ToFomula() for a single entry
 * and finds its tag again by name in the authored list. The saved switch IsLogStatic is separate
 * from this: it is read once and then kept in memory.
 */
#include "foundation/log/LogTools.h"

#include <ctime>
#include <filesystem>

#include "core/Files.h"
#include "engine/Log.h"
#include "engine/SavedValues.h"
#include "foundation/formula/FormulaJson.h"
#include "foundation/settings/Authored.h"
#include "foundation/settings/ZarnikSetting.h"
#include "foundation/text/String.h"
#include "foundation/time/GameDateTime.h"

namespace {

// ToFomula() shifts by this number and ToLog() by its negative, so both must use the same value.
constexpr std::int32_t exportShift = 7;

std::string Scramble(std::string_view text, std::int32_t shift) {
    return Service::String::EncodeString(text, shift, Service::String::EncodeStringType::linear);
}

std::string LocalTimeForFileName() {
    char text[32];
    const std::time_t seconds = GameDateTime::DateTimeStamp();
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    std::strftime(text, sizeof text, "%Y-%m-%d %H-%M-%S", &parts);
    return text;
}

// isStatic holds the saved switch; isStaticRead tells a switch that is off from one that hasn't
// been loaded yet.
bool isStatic = false, isStaticRead = false;

}  // namespace

LogTools& LogTools::log() {
    static engine::Ref<LogTools> m_log;
    if (!m_log) {
        m_log = &FindAuthored<LogTools>("Log");
        m_log->InitAdject();
    }
    return *m_log;
}

void LogTools::InitAdject() {
    if (ZarnikSetting::Instance().BuildType == BuildType::production) {
        IgnoreNotTag = IgnoreAll = DisableEngineLog = true;
        IsReportFile = false;
    }
    // Comes after the production branch, so a released build passes false here whatever the prefab
    // says.
    engine::SetLogEnabled(!DisableEngineLog);
    ClearLogStatic();
}

void LogTools::ForceOpenLogDebug() {
    IgnoreNotTag = IgnoreAll = DisableEngineLog = IsReportFile = false;
    engine::SetLogEnabled(true);
}

Service::Formula LogTools::ToFomula(const Log::LogData& entry) {
    Service::Formula f;
    f.AddFormula("Message", Scramble(entry.Message, exportShift));
    f.AddFormula("LogType", core::NameOf(entry.LogType));
    f.AddFormula("Date", double(entry.Date));
    f.AddFormula("Tag", entry.Tag ? entry.Tag->Tag : std::string());
    if (entry.LocalContent && entry.LocalContent->Formula)
        f.AddFormula("Formula", Scramble(entry.LocalContent->Formula->PassToJson(true), exportShift));
    return f;
}

Log::LogData LogTools::ToLog(const Service::Formula& f) {
    Log::LogData entry;
    // The first tag of that name wins; an entry whose tag is no longer authored stays without one.
    for (const TagData& tag : log().Tags)
        if (!entry.Tag && tag.Tag == f["Tag"].Text) entry.Tag = tag;
    entry.Date = std::int64_t(f["Date"].Value);
    entry.LogType = f["LogType"].Enum(Log::LogType::write);
    entry.Message = Scramble(f["Message"].Text, -exportShift);
    if (f["Formula"].isHave)
        entry.LocalContent.emplace().Formula = Service::Formula::JsonToFormula(Scramble(f["Formula"].Text, -exportShift));
    return entry;
}

std::string LogTools::SaveToString() {
    std::vector<Service::Formula> entries;
    for (const Log::LogData& entry : Log::LogDatas) entries.push_back(ToFomula(entry));
    return FormulaToolsService::Json::FormulasToJsonArray(entries, false);
}

void LogTools::Save(bool) { core::WriteFile(std::filesystem::path("gamelog") / (LocalTimeForFileName() + ".txt"), SaveToString()); }

bool LogTools::isLogStatic() {
    if (!isStaticRead) {
        isStaticRead = true;
        isStatic = engine::GetSaved().GetWhole("IsLogStatic") == 1;
        // With the switch off, the first read also deletes what was saved under LogStatic.
        if (!isStatic) ClearLogStatic();
    }
    return isStatic;
}
void LogTools::isLogStatic(bool on) {
    // Counts as a read, so a later isLogStatic() returns this value instead of loading the saved
    // one.
    isStaticRead = true;
    isStatic = on;
    engine::GetSaved().SetWhole("IsLogStatic", on);
}
void LogTools::ClearLogStatic() { engine::GetSaved().Delete("LogStatic"); }
