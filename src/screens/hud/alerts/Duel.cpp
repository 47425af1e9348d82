#include "screens/hud/alerts/Duel.h"

#include <algorithm>

#include "engine/widgets/Piece.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/ActionData.h"
#include "match/player/PlayingData.h"
#include "screens/hud/SeatPaint.h"
#include "ui/lists/FillList.h"

namespace {

void ShowPlayer(Obj& cell, const PlayingData* player) {
    const auto* hero = player->playingInfo().playingCompact.CharacterData();
    cell.icon->texture = hero ? hero->CharacterAvatar() : nullptr;
    if (auto* frame = dynamic_cast<engine::Piece*>(cell.spr.Get())) frame->paint = SeatPaint(player->userTeam());
    cell.label_header->text = player->userName();
}

}  // namespace

void Duel::Open(const CombatCamera::CloseUp& shown) {
    t_page->SetActive(true);
    ShowPlayer(*striker, shown.player);
    icon->texture = shown.action ? shown.action->ActionIcon() : nullptr;
    FillList(*hit, hitOne, shown.hit, ShowPlayer);
    constexpr float room = 3.4f;  // more are shown smaller
    hit->GetNode()->SetLocalScale(engine::Vec3{1, 1, 1} * std::min(1.f, room / float(std::max<std::size_t>(shown.hit.size(), 1))));
    anim->Stop();
    anim->Play();
}
