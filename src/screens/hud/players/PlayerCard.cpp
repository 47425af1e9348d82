/*
 * Fills the card of one player and keeps it in step with the match. Init ties it to the player and
 * must come first, since SetTurn reads the player unchecked. Refresh copies hearts, flags, team
 * colour and buffs from the player's state, whereas turn, combat, hits and death are reported by
 * calls of their own. Step looks after what changes without a call: whether the card can be tapped
 * and whether the player is away.
 */
#include "screens/hud/players/PlayerCard.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Tweens.h"
#include "engine/widgets/Written.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/store/Store.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"
#include "match/view/MatchDoors.h"
#include "screens/hud/GivesWay.h"
#include "screens/hud/SeatPaint.h"
#include "screens/hud/profile/PlayerMiniProfilePage.h"

namespace {

constexpr std::int32_t roomForHearts = 5, roomForFlags = 3;  // more of them are squeezed
constexpr float fadedAlpha = 0.6f;
const engine::Color red{1, 0.29f, 0.33f, 0.8f}, green{0.27f, 0.78f, 0.29f, 0.8f}, dark{0.25f, 0.22f, 0.36f, 1};

}  // namespace

void PlayerCard::Init(PlayingData& player) {
    playing = &player;
    const auto* hero = player.playingInfo().playingCompact.CharacterData();
    engine::ShowWritten(*ui_textName, player.userName());
    ui_textNumber->text = std::to_string(player.userSeat() + 1);
    ui_imgProfile->texture = hero ? hero->CharacterAvatar() : Store::GUI().img.icon_UserDefault.Get();
    t_self->SetActive(player.isSelf());
    const auto fill = [](std::initializer_list<engine::Ref<TiledOffset>> rows, std::int32_t most, std::int32_t room) {
        for (const auto& marks : rows) {
            marks->Init(most, room);
            marks->RefreshTiled(most);
        }
    };
    // Each pair begins full. The Max rows aren't touched again here and go on showing the most
    // there can be, while the flags return to 0 below.
    fill({ui_imgHps, ui_imgHpsMax}, PlayingSetting::maxHp(), roomForHearts);
    fill({ui_imgFlags, ui_imgFlagsMax}, PlayingSetting::maxWinnerPoint(), roomForFlags);
    ui_imgFlags->RefreshTiled(0);
    // This is the pattern from which OnUpdateBuff makes the icons, so it stays hidden itself.
    p_buff->GetNode()->SetActive(false);
    SetTurn(false);
}

bool PlayerCard::IsOf(const PlayingData& player) const { return playing.Get() == &player; }

void PlayerCard::Refresh() {
    // Calls may come before the player has a state, or after the player is gone. The card then
    // keeps its last look.
    if (!playing || !playing->stateData) return;
    ui_imgHps->RefreshTiled(playing->stateData->Hp.RemainPoint());
    const std::int32_t flags = PlayingSetting::maxWinnerPoint() > 0 ? playing->stateData->WinnerPoint.CountPoint() : 0;
    // This has to precede RefreshTiled, which makes the two counts equal. Going from 1 flag to 2
    // plays the effect once, and a repeated Refresh doesn't play it again.
    if (flags > ui_imgFlags->GetCurrent()) Store::GUI().pFlag2D.CreatedAt(GetNode(), 5);
    ui_imgFlags->RefreshTiled(flags);
    // Until the player is ready, -1 is passed in place of a team.
    ui_imgBgColor->paint = SeatPaint(playing->isReady() ? playing->userTeam() : -1);
    OnUpdateBuff();
}

// Works in two passes: first each buff held gets an icon or has its icon updated, then icons whose
// buff has ended are destroyed and the visible ones counted.
void PlayerCard::OnUpdateBuff() {
    const PlayerBuff* buffs = playing->buffs();
    if (!buffs) return;
    const auto find = [this](const std::string& id) {
        engine::Node* node = grid_buff->GetNode()->FindChild(id);
        return node ? node->Get<BuffDisplayObj>() : nullptr;
    };
    for (const auto& held : buffs->All()) {
        BuffDisplayObj* icon = find(held->data.ID);
        if (!icon) {
            icon = Service::GameObj::Created(p_buff.Get(), grid_buff->GetNode());
            icon->Init(held->data);
        }
        icon->OnUpdate(*buffs);
    }
    std::int32_t shown = 0;
    for (engine::Node* node : grid_buff->GetNode()->GetChildren()) {
        const auto* icon = node->Get<BuffDisplayObj>();
        // The pattern may be in the grid too. It has no buff data, so it must be ruled out before
        // buffData() is called; being inactive, it adds nothing to the count.
        if (icon != p_buff.Get() && !buffs->isHave(icon->buffData())) engine::Destroy(node);
        else shown += node->IsActiveSelf();
    }
    // Five visible icons make (5 + 1) / 2 = 3 per line, and one still gets a line for two. Hidden
    // buffs don't count.
    grid_buff->maxPerLine = std::max((shown + 1) / 2, 2);  // two lines beside the card
    grid_buff->Mark();
}

void PlayerCard::SetTurn(bool isHisTurn) {
    isTurn = isHisTurn;
    widget->SetAlpha(isTurn ? 1 : fadedAlpha);
    // The player's own card keeps its rim when others play, and only fades.
    const bool isMarked = isTurn || playing->isSelf();
    ui_imgBg->rim = isMarked ? 6 : 0;
    ui_imgBg->ring = isMarked ? 5 : 0;
    ui_imgBg->rimColor = SeatPaint(playing->userTeam())->face;
    // The mark for idling belongs to a turn and ends with it.
    if (!isTurn) SetAfk(false);
}

void PlayerCard::SetCombat(bool isCombat) { t_combatSchema->SetActive(isCombat && playing && playing->isReady() && playing->isAlive()); }

// Both effects share one overlay and one tween. The tween is switched off while its values change
// and then on again, so a second hit within 0.75 seconds uses the same one.
void PlayerCard::Flash(engine::Color color, std::int32_t hp) {
    Store::Effect().Eff_hpDesUI.DrawEffectAt(ui_imgHps->GetTransform(hp), 5);
    auto* flash = ui_imgHit->GetNode()->GetOrAdd<engine::TweenAlpha>();
    ui_imgHit->color = color;
    flash->SetEnabled(false);
    // It begins at the colour's own alpha, 0.8 for red and green, and ends invisible.
    flash->from = color.a;
    flash->to = 0;
    flash->duration = 0.75f;
    flash->SetEnabled(true);
}
void PlayerCard::HitEffect(std::int32_t hp) {
    engine::ShakePosition(widget->GetNode(), {9, 9, 0}, 0.5f);
    Flash(red, hp);
}
void PlayerCard::HealEffect(std::int32_t hp) { Flash(green, hp); }

// Works both ways: false takes back the mark and the dark face.
void PlayerCard::Dead(bool isDead) {
    ui_imgDeadline->SetActive(isDead);
    ui_imgProfile->color = isDead ? dark : engine::Color{};
}

void PlayerCard::Disconnect() {
    // Leaving is reported once at most; further calls have no effect. isGone also keeps Step from
    // showing t_away.
    if (std::exchange(isGone, true)) return;
    // It is normal to leave when the match is over.
    if (PlayingRoom::RoomState() == RoomPlayingState::GamePlaying) Sound::Play(Sound::Playlist().sfx_disconnect);
    t_gone->SetActive(true);
    // The mark for having left takes the place of the one for being dead.
    ui_imgDeadline->SetActive(false);
    Refresh();
}

void PlayerCard::OnViewProfile() {
    // Reporting goes first: if reportPlayer returns true, the tap is used up and no profile opens.
    if (playing && MatchDoors::Get().reportPlayer(*playing)) return;
    if (playing && PlayingRoom::RoomState() == RoomPlayingState::GamePlaying) PlayerMiniProfilePage::Open(*playing, *GetNode());
}
void PlayerCard::Step() {
    const GivesWay* way = GetNode()->Get<GivesWay>();
    // A card that gives way can't be tapped. The collider is switched only when its state differs
    // from what is wanted.
    if (way && face->IsEnabled() == way->IsGiving()) face->SetEnabled(!way->IsGiving());
    t_away->SetActive(!isGone && playing && playing->m_photonplayer && playing->m_photonplayer->isAway);
}
