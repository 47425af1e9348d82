// The tagged log of the game's rules: "turn", "buff", "bot" and so on. It is disabled in all builds, so writing costs
// nothing; for messages to the people who run the game, use engine/Log.h.
//
//     Log::Write("turn", "next player", formula);
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "foundation/formula/Any.h"
#include "foundation/formula/Formula.h"

struct TagData {
    std::string Tag;
    engine::Color Color;
    bool Enable = false;
    FIELDS(Tag, Color, Enable);
};

class Log {
public:
    ENUM_IN_CLASS(LogType, write, runtime, enginedebug, button)

    struct LogData {
        struct Local {
            engine::Ref<engine::Node> gameObject, transform;
            engine::Ref<engine::Behaviour> behaviour;
            Service::Any object;
            std::optional<Service::Formula> Formula;
        };
        struct LocalButton {
            std::string BtnName;
            std::function<void()> LogCallback;
        };
        struct LocalRunTime {
            struct LocalRunTimeData {
                std::string Message;
            };
            using logDataCallback = std::function<void(LocalRunTimeData&)>;
            logDataCallback RuntimeObject;
            LocalRunTimeData Data;
        };

        bool isKeep = false;
        std::int64_t Date = 0;
        Log::LogType LogType{};
        std::optional<TagData> Tag;
        std::string Message, stackTrace;
        std::optional<Local> LocalContent;
        std::optional<LocalButton> LocalButtonContent;
        std::optional<LocalRunTime> LocalRunTimeContent;
    };

    static inline std::vector<LogData> LogDatas;

    static bool isCanLog() { return false; }  // in every build
    template <class... What> static LogData* Write(const What&...) { return nullptr; }
    static LogData* WriteRuntime(std::string_view, const LogData::LocalRunTime::logDataCallback&) { return nullptr; }
    template <class... What> static LogData* WriteButton(std::string_view, const What&...) { return nullptr; }
    static void Editor(std::string_view) {}
    static void Clear() { LogDatas.clear(); }
};
