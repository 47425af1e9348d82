// The players of the coming match, on the curtain that covers the way there.
//
//     LoadingPage::Outer().OnCloseScreen(next, {LoadingPage::Option::Loading, LoadingPage::Option::Player});
#pragma once
#include <optional>
#include <vector>

#include "engine/widgets/Grid.h"
#include "screens/frontend/LoadingPlayerObj.h"
#include "ui/overlays/LoadingPage.h"

class LoadingPlayerPage : public engine::Behaviour {
public:
    using Players = std::vector<LoadingPlayerObj::Player>;

    engine::Ref<engine::Node> waitting;  // shown until the players are known
    engine::Color colorfinish;           // of the card of a player who is ready
    engine::Ref<engine::Grid> grid;
    engine::Ref<LoadingPlayerObj> pPlayerLoaing;  // a hidden sample
    engine::Ref<LoadingPage> page;

    static inline engine::Ref<LoadingPlayerPage> Instant;
    static inline std::function<std::optional<Players>()> players = [] {
        return std::optional<Players>();
    };  // by seat; the match fills it in
    static LoadingPlayerPage* Open(LoadingPage&);
    static void Close();

    FIELDS_AFTER(engine::Behaviour, waitting, colorfinish, grid, pPlayerLoaing);

private:
    void Init(LoadingPage&);
};
