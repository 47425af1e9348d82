// Named functions that run at an event: a page opens, a turn ends, a block is clicked. The class that raises the event
// owns one of these; listeners are added by name, and removed by name or tag.
//
//     page->AfterClose.Add("back-to-mainmenu", true, [] { MainMenuPage::OpenPage(); });   // once
//     turn.OnEndTurn.Add("lesson", "TutorialTurnEvent", [](const Service::Formula& f) { ... });
//     turn.OnEndTurn.CallAll(formula);
//     turn.OnEndTurn.Clear("TutorialTurnEvent");
//
// Names are unique: adding one again replaces only its function. Functions may add, remove and call others while they run.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/formula/Formula.h"

namespace Service::Tools {

class FunctionCalling {
public:
    using OnFinish = std::function<void()>;
    using callback = std::function<void(const Formula&, const OnFinish&)>;

    struct FunctionCallingData {
        callback Function;
        std::string Name;
        bool IsCallOnecTime = false;
        std::string Tag;
    };
    using Entry = std::shared_ptr<FunctionCallingData>;

    std::vector<Entry> Functions;

    // A function takes the formula and a callback for its end, only the formula, or nothing.
    template <class F> Entry Add(std::string_view functionName, F f) { return Add(functionName, {}, false, std::move(f)); }
    template <class F>
    Entry Add(std::string_view functionName, std::same_as<bool> auto isOnecTime, F f) {
        return Add(functionName, {}, isOnecTime, std::move(f));
    }
    template <class F>
    Entry Add(std::string_view functionName, std::string_view tag, F f) {
        return Add(functionName, tag, false, std::move(f));
    }
    template <class F> Entry Add(std::string_view functionName, std::string_view tag, bool isOnecTime, F f) {
        if constexpr (std::is_invocable_v<F&, const Formula&, const OnFinish&>) return Put(functionName, tag, isOnecTime, std::move(f));
        else if constexpr (std::is_invocable_v<F&, const Formula&>)
            return Put(functionName, tag, isOnecTime, [f = std::move(f)](const Formula& formula, const OnFinish&) mutable { f(formula); });
        else return Put(functionName, tag, isOnecTime, [f = std::move(f)](const Formula&, const OnFinish&) mutable { f(); });
    }
    void Add(Entry data) { Functions.push_back(std::move(data)); }  // unchanged, even if the name exists already

    Entry Get(std::string_view functionName) const;  // none when there is none

    void Call(std::string_view functionName, const Formula& = {}, const OnFinish& = {});
    // Without functions, onfinish runs at once. Otherwise the functions have to call it.
    void CallAll(const Formula& = {}, const OnFinish& = {});
    void CallAll(std::string_view tag, const Formula& = {}, const OnFinish& = {});

    void Des(std::string_view functionName);
    void Clear() { Functions.clear(); }
    void Clear(std::string_view tag);  // an empty tag removes those without one

private:
    Entry Put(std::string_view functionName, std::string_view tag, bool isOnecTime, callback);
    void Run(const Entry&, const Formula&, const OnFinish&);
    void RunEach(const std::string_view* tag, const Formula&, const OnFinish&);
};

}  // namespace Service::Tools
