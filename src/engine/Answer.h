// Waits for a function that calls back, and returns the callback's arguments:
//
//     const bool isSaved = co_await engine::Answer<bool>([&](auto done) { Save(record, done); });
//     const auto [isOk, mails] = co_await engine::Answer<bool, Mails>([&](auto done) { LoadMails(done); });
//
// A callback after the end of the routine does nothing, nor does a second one.
#pragma once
#include <memory>
#include <optional>
#include <tuple>
#include <type_traits>
#include <utility>

#include "engine/Routine.h"

namespace engine {

template <class... Told> class AnswerWait {
public:
    using Given = std::optional<std::tuple<Told...>>;
    explicit AnswerWait(std::shared_ptr<Given> g) : given(std::move(g)) {}

    bool await_ready() const noexcept { return given->has_value(); }
    void await_suspend(Routine::Handle h) const noexcept {
        Task& t = *h.promise().task;
        t.waits = Task::Waits::test;
        t.argument = given.get();
        t.test = [](void* g) { return static_cast<Given*>(g)->has_value(); };
    }
    auto await_resume() const {
        if constexpr (sizeof...(Told) == 1) return std::get<0>(std::move(**given));
        else if constexpr (sizeof...(Told) > 1) return std::move(**given);
    }

private:
    std::shared_ptr<Given> given;
};

template <class... Told, class F> AnswerWait<Told...> Answer(F&& ask) {
    static_assert(std::is_trivially_copyable_v<std::remove_cvref_t<F>>, "capture by reference here: g++ 12 frees a captured copy twice");
    auto given = std::make_shared<typename AnswerWait<Told...>::Given>();
    ask([given](Told... told) {
        if (!*given) given->emplace(std::move(told)...);
    });
    return AnswerWait<Told...>(std::move(given));
}

}  // namespace engine
