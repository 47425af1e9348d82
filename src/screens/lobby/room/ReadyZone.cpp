/*
 * Runs the player's own corner of the room: hero, pocket item, blessing and the start button or
 * the text shown in its place. InitReadyZone ties it to a room, and Refresh then works out from
 * the room's rules and the state of the start what is visible. Choices made on other pages come
 * back through callbacks, go into preparingdata first and from there into the player's data for
 * the current match.
 */
#include "screens/lobby/room/ReadyZone.h"

#include "engine/text/Markup.h"
#include "foundation/scene/Manager.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/shop/ItemBagData.h"
#include "match/player/OwnLoadout.h"
#include "match/player/PlayingData.h"
#include "player/tools/AllTools.h"
#include "player/UserData.h"
#include "screens/bag/PocketPage.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/lobby/room/RoomCall.h"
#include "screens/lobby/room/WaitingRoom.h"

void ReadyZone::InitReadyZone(WaitingRoom& r) {
    room = &r;
    // Saved once, before InitPocket overwrites the picture; a later call would otherwise take an
    // item's icon for the default.
    if (!defaultpocket) defaultpocket = img_pocket->texture;
    InitPocket(r.preparingdata->pocket);
    ShowHero();
    Refresh();
}

void ReadyZone::Refresh() {
    if (!room) return;
    const LaunchMode::LaunchModeData& rules = room->launchData();
    // While the start is flowing or a search is on, both the host's part and the waiting text are
    // hidden.
    const bool isGoing = room->start.isStartFlowing(), isSearching = PlayingRoom::isLetgo.Flag();
    const bool isHosts = rules.lobby.isHostControl && WaitingRoom::IsHost();
    const auto isOpen = [&](FeatureDefine feature) { return !isGoing && FeatureUnlocking::isUnlockedFeature(feature); };
    t_host->SetActive(isHosts && !isGoing && !isSearching);
    // Has to be set before NoteOfStart, which reads the button's state.
    btnLetgo->isEnabled = room->start.IsCanLetgo();
    lb_whatMisses->text = room->IsParty() ? std::string() : NoteOfStart();
    // The start text moves from -37 to -22 when there is a note.
    lb_start->top.offset = lb_whatMisses->text.empty() ? -37 : -22;
    t_waitingplayer->SetActive(!isHosts && !isGoing && !isSearching);
    lb_waiting->text = WhatItWaitsFor();
    t_matchmaking->SetActive(room->start.IsSearching());
    t_character->SetActive(isOpen(FeatureDefine::champions));
    t_pocket->SetActive(rules.lobby.isBuyPocket && isOpen(FeatureDefine::pocket));
    t_blessing->SetActive((room->preparingdata->isBlessing || room->IsParty()) && isOpen(FeatureDefine::blessing));
}

// With three of four seats taken, an enabled button gives the note about bots, and a disabled one
// "room_oneteam". A full room with an enabled button needs no note.
std::string ReadyZone::NoteOfStart() const {
    if (btnLetgo->isEnabled) return room->lobbySeat->FindSeatEmpty() ? LanguageTools::LoadName("room_bots") : std::string();
    return LanguageTools::LoadName(room->lobbySeat->SeatActiveCount() > 1 ? "room_oneteam" : "room_alone");
}

std::string ReadyZone::WhatItWaitsFor() const {
    if (!room->launchData().lobby.isHostControl)
        return LanguageTools::LoadName(room->start.IsAboutToGo() ? "room_begins" : "room_waiting");
    // The host's seat may not be filled yet; the name is left empty then.
    const LobbySeatObj* host = room->lobbySeat->FindHostSeat();
    return LanguageTools::LoadName("room_waitfor", engine::EscapeMarkup(host ? host->m_username : std::string()));
}

void ReadyZone::ShowHero() {
    // An unknown hero id leaves the earlier picture in place.
    const std::string& id = room->preparingdata->ucharacter.CharacterID;
    if (const auto* hero = Character::CharacterData::GetCharacterData(id)) img_character->texture = hero->CharacterAvatar();
    if (Owner::User) lb_blessing->text = std::to_string(Owner::Tools()->Stamina->GetRemaining(id));
}

// The pocket page has saved it as the default; this takes it into the current match, too.
void ReadyZone::InitPocket(ItemBag::ItemBagData* item) {
    room->preparingdata->pocket = item;
    // A null item means an empty pocket and brings back the default picture.
    img_pocket->texture = item ? engine::Asset<engine::Texture>(item->Icon()) : defaultpocket;
}

void ReadyZone::OnPocket() {
    PocketPage::Open(PocketPage::UsingItemType::pocket, engine::Bound(this, [this](auto, ItemBag::ItemBagData* item) {
        // The page answers later, when the player may have left the room or the game may have
        // started; the choice is dropped then.
        if (!room->IsHere() || room->start.isStartedGame()) return;
        InitPocket(item);
        PlayingCompact::SetupUserdata(PlayingData::player->playingInfo().playingCompact, *room->preparingdata);
    }));
}

void ReadyZone::OnChampions() {
    room->panel->alpha = 0;
    CharacterPalettePage::OpenPage(engine::Bound(this, [this](const PlayingCompact::UserCharacter* hero) {
        // Comes before the checks, so the panel is visible again even if the choice is dropped or
        // no hero was picked.
        room->panel->alpha = 1;
        if (!room->IsHere() || room->start.isStartedGame()) return;
        Manager::gameState = Manager::GameState::waitingroom;
        if (hero) Take(*hero);
    }));
}

void ReadyZone::Take(const PlayingCompact::UserCharacter& hero) {
    PlayingCompact::PreparingData& ticket = *room->preparingdata;
    // The hero goes in first, because the blessing is worked out from the ticket, and
    // SetupUserdata then copies from the finished ticket. The seat is updated after that, so it
    // finds the new loadout.
    ticket.ucharacter = hero;
    ticket.isBlessing = IsBlessing(ticket);
    PlayingCompact::SetupUserdata(PlayingData::player->playingInfo().playingCompact, ticket);
    RoomCall::UpdateSeat(PlayingData::player->m_playerID);
    ShowHero();
    Refresh();
}
