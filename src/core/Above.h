// A function that a folder needs from the folders above it, which it may not include. It is declared next to the code that
// calls it, with a default that holds until somebody assigns it; without a default, a call does nothing.
//
//     struct GameSetting {
//         static inline core::Above<std::int32_t(std::int32_t seat)> teamOfSeat = [](std::int32_t seat) { return seat; };
//         static inline core::Above<void()> onSaved;
//     };
//     GameSetting::teamOfSeat = [](std::int32_t seat) { return room.TeamOf(seat); };  // above, in a Start.. function
//     const std::int32_t team = GameSetting::teamOfSeat(2);                           // a plain call
//
// Tests assign functions to observe the calls: at its end, an engine::Bench resets all of them.
// Calls to lower folders need none of this: include the header and call the function.
#pragma once
#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

namespace core {

class AnyAbove {
public:
    static void SetAllBack() {
        for (AnyAbove* each = first; each; each = each->next) each->SetBack();
    }
    AnyAbove(const AnyAbove&) = delete;
    AnyAbove& operator=(const AnyAbove&) = delete;

protected:
    AnyAbove() : next(first) {
        if (next) next->previous = this;
        first = this;
    }
    ~AnyAbove() {
        (previous ? previous->next : first) = next;
        if (next) next->previous = previous;
    }
    virtual void SetBack() = 0;

private:
    static inline AnyAbove* first = nullptr;
    AnyAbove *next, *previous = nullptr;
};

template <class Signature> class Above;

template <class Result, class... Given> class Above<Result(Given...)> : AnyAbove {
public:
    using Function = std::function<Result(Given...)>;

    Above() = default;
    template <class F> requires std::is_invocable_r_v<Result, F&, Given...> Above(F whileNobody) : standard(std::move(whileNobody)) {}

    template <class F> requires std::is_invocable_r_v<Result, F&, Given...> Above& operator=(F answer) {
        filledIn = std::move(answer);
        return *this;
    }
    Above& operator=(std::nullptr_t) {  // also "= {}": restores the default
        filledIn = nullptr;
        return *this;
    }
    void SetBack() override { filledIn = nullptr; }
    explicit operator bool() const { return bool(filledIn); }  // a function has been assigned

    Result operator()(Given... given) const {
        if (filledIn) return filledIn(std::forward<Given>(given)...);
        if (standard) return standard(std::forward<Given>(given)...);
        if constexpr (!std::is_void_v<Result>) return Result();
    }

private:
    Function standard, filledIn;
};

}  // namespace core
