// One value that all clients of a match share, under its key in the room.
//
//     PlayingRoom::PlayerTurn.Set(2);
//     if (PlayingRoom::PlayerTurn.Int() == seat) ...
//     state.Buffs.Change([&](Service::Formula& buffs) { buffs.AddFormula(id, text); });
//
// Which client sends it: a player's own values are sent by the client that drives the player. What follows from events is worked
// out by every client, but only sent by the host, for clients that come later; so a late value never undoes a newer one.
#pragma once
#include <functional>
#include <string>

#include "foundation/formula/Formula.h"
#include "match/room/RoomLine.h"

class RoomKey {
public:
    enum class Sender { writer, host };

    explicit RoomKey(std::string key, Sender s = Sender::writer, std::int32_t missing = 0, GetStyle style = GetStyle::Diff)
        : name(std::move(key)), sender(s), fallback(missing), style(style) {}

    const std::string& Name() const { return name; }
    bool IsHave() const;  // written, even if null

    // Reading. What is missing, or of another kind, reads as 0, false, empty, or the key's own fallback.
    std::int32_t Int() const;
    std::int64_t Long() const;
    bool Flag() const;
    std::string Text() const;
    std::vector<std::string> List() const;  // ids with commas between them
    const Service::Formula& Formula() const;  // to be read only; kept until the text changes
    template <core::NamedEnum E> E Enum(E missing) const { return core::ValueOf<E>(Text()).value_or(missing); }

    void Set(const online::Value&) const;
    void Set(const Service::Formula& f) const { Set(online::Value(f.PassToString())); }
    void Add(std::int32_t more) const { Set(Int() + more); }
    void SetList(const std::vector<std::string>& ids) const;
    void Change(const std::function<void(Service::Formula&)>& edit) const;  // on a copy, which is then written

    // The match runs: from now on, this client goes by its own copy of what follows from events, beginning with the current value.
    void Keep() const;

    // Offline values, and those of a match that is over.
    static void ForgetAll();
    static inline RoomLine* line = nullptr;  // while the game is connected

private:
    const online::Value* Find() const;

    std::string name;
    Sender sender;
    std::int32_t fallback;
    GetStyle style;
    mutable std::string parsedText;
    mutable Service::Formula parsed;
};
