/*
 * Runs the entries of a list, each either code or an operation called by name on a behaviour.
 * Written arguments are parsed on every run into the entry's own copy of the cause, so neither the
 * caller nor the next entry sees them. The list's text form is for output only.
 */
#include "engine/CallList.h"

#include <charconv>

#include "engine/World.h"

namespace engine {
namespace {

// Copies the arguments "12, fast, true" into a cause. If none of them is a text, the cause's text is the whole list.
void SetArguments(Cause& cause, std::string_view all) {
    cause.text = all;
    bool hasText = false;
    while (!all.empty()) {
        const std::size_t comma = std::min(all.find(','), all.size());
        std::string_view one = all.substr(0, comma);
        all.remove_prefix(std::min(comma + 1, all.size()));
        while (!one.empty() && one.front() == ' ') one.remove_prefix(1);
        while (!one.empty() && one.back() == ' ') one.remove_suffix(1);
        double number = 0;
        const char* end = one.data() + one.size();
        // "12, fast, true" sets number 12, text "fast" and the flag. A number must fill the whole
        // item, so "12px" is a text. The first text is kept, but a later number or flag replaces
        // an earlier one.
        if (one == "true" || one == "false") cause.flag = one == "true";
        else if (!one.empty() && std::from_chars(one.data(), end, number).ptr == end) cause.number = number;
        else if (!std::exchange(hasText, true)) cause.text = one;
    }
}

}  // namespace

void CallList::Entry::Run(Cause cause) const {
    if (run) return Guarded(cause.node.Get(), [&] { run(cause); });
    if (!target) return;
    // Without written arguments the operation receives the caller's text, number and flag
    // unchanged.
    if (!arguments.empty()) SetArguments(cause, arguments);
    Guarded(target->GetNode(), [&] { Call(target.Get(), operation, cause); });
}

void CallList::Add(Behaviour* target, std::string_view operation, std::string_view arguments) {
    entries.push_back({.target = target, .operation = std::string(operation), .arguments = std::string(arguments)});
}

void CallList::Run(const Cause& cause) const {
    const auto copy = entries;
    for (const Entry& e : copy) e.Run(cause);
}

}  // namespace engine

namespace core {
constinit const TextForm TypeOf<engine::CallList>::text{
    [](void*, std::string_view) { return false; },
    [](const void* list, std::string& out) {
        // Entries of code and those whose target is gone are left out, and arguments aren't
        // written.
        for (const auto& e : static_cast<const engine::CallList*>(list)->GetEntries())
            if (e.target) out += (out.empty() ? "" : " ") + e.target->GetNode()->name + '.' + e.operation;
    },
    [](void* to, const void* from) { *static_cast<engine::CallList*>(to) = *static_cast<const engine::CallList*>(from); },
};
}  // namespace core
