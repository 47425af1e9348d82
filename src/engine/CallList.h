// CallList: what runs when something happens - a click, the end of a tween, a change of a slider.
//
//     CallList click;                                // a field; in a template: click="page.OnClose" or "shop.Buy(12)"
//     click.Add([this] { Open(); });                 // code can add, replace and clear
//     click.Run();
//
// Entries whose target is gone are skipped silently. Run() goes over a copy, so an entry may change the list.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/Behaviour.h"

namespace engine {

class CallList {
public:
    struct Entry {
        Ref<Behaviour> target;  // with an operation that it lists in CALLS
        std::string operation;
        std::string arguments;  // as written; each sets the text, number or flag of the Cause, depending on its form
        std::function<void(const Cause&)> run;  // or code

        void Run(Cause) const;
    };

    template <class F>
        requires std::is_invocable_v<F&> || std::is_invocable_v<F&, const Cause&>
    void Add(F f) {
        if constexpr (std::is_invocable_v<F&, const Cause&>) entries.push_back({.run = std::move(f)});
        else entries.push_back({.run = [f = std::move(f)](const Cause&) mutable { f(); }});
    }
    void Add(Behaviour* target, std::string_view operation, std::string_view arguments = {});
    template <class F> void Set(F f) {  // replaces all
        Clear();
        Add(std::move(f));
    }
    void Clear() { entries.clear(); }

    bool IsEmpty() const { return entries.empty(); }
    std::size_t GetSize() const { return entries.size(); }
    void Run(const Cause& = {}) const;
    const std::vector<Entry>& GetEntries() const { return entries; }

private:
    friend class Copier;
    std::vector<Entry> entries;
};

}  // namespace engine

namespace core {
template <> struct TypeOf<engine::CallList> {  // templates bind the targets; see TemplateReader.cpp
    static const TextForm text;
    static constexpr Type Make() { return {.kind = Kind::custom, .size = sizeof(engine::CallList), .name = "CallList", .text = &text}; }
};
}  // namespace core
