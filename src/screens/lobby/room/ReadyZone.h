// What a player still chooses in the waiting room, a hero and a pocket item, and what the room waits for: the host's button, or a
// line that says so.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class WaitingRoom;
namespace ItemBag {
struct ItemBagData;
}
namespace PlayingCompact {
struct UserCharacter;
}

class ReadyZone : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_waitingplayer, t_blessing, t_host, t_pocket, t_character, t_matchmaking;
    engine::Ref<engine::Label> lb_waiting, lb_blessing, lb_whatMisses;  // why the host can't start yet, or who joins at the start
    engine::Ref<engine::Label> lb_start;  // above it, or alone
    engine::Ref<engine::Button> btnLetgo;
    engine::Ref<engine::Image> img_pocket, img_character;

    void InitReadyZone(WaitingRoom&);
    void Refresh();

    void OnChampions();
    void OnPocket();
    FIELDS_AFTER(engine::Behaviour, t_waitingplayer, t_blessing, t_host, t_pocket, t_character, t_matchmaking, lb_waiting, lb_blessing,
                 lb_whatMisses, lb_start, btnLetgo, img_pocket, img_character);
    CALLS(OnChampions, OnPocket);

private:
    void InitPocket(ItemBag::ItemBagData*);
    void Take(const PlayingCompact::UserCharacter&);
    void ShowHero();
    std::string WhatItWaitsFor() const;
    std::string NoteOfStart() const;

    engine::Ref<WaitingRoom> room;
    engine::Asset<engine::Texture> defaultpocket;
};
