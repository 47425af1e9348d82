/*
 * Turns notices into finished entries and shows them one at a time. Open looks up the look of the
 * type, has Fill write the texts and pick the icon, then shows the entry or lets it wait. Show
 * picks the layout and starts the timer, which ends in OnClose, and OnClose brings up the next
 * entry that waits. So the queue only moves on when something is closed.
 */
#include "screens/hud/alerts/Notif.h"

#include "engine/Log.h"
#include "engine/text/Markup.h"
#include "engine/widgets/Written.h"
#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/reward/GameReward.h"
#include "gamedata/store/Store.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "screens/chat/MessagePage.h"
#include "screens/hud/SeatPaint.h"
#include "ui/widgets/NguiService.h"

namespace {

// The name is escaped before the colour is added, so that markup typed into a name appears as text
// while the colour still works. No player gives an empty text.
std::string NameOf(const PlayingData* player, bool isColored = false) {
    if (!player) return {};
    const std::string name = engine::EscapeMarkup(player->userName());
    return isColored ? NguiService::LabelColor(name, SeatPaint(player->userTeam())->face) : name;
}

// What the player may want to read again later.
bool IsKeptByChat(NotifType type) {
    using enum NotifType;
    for (const NotifType each : {AutoWing, OneWay, AutoWalk, CantDigGround, Grant, Vote})
        if (each == type) return true;
    return false;
}

}  // namespace

// Later values replace earlier ones: the notice's own values win over the names and the action,
// and a reward wins over both for "item". The icon follows another order: that of the kind, then
// of the reward, and finally of the action, if it has one.
Notif::Entry Notif::Fill(const Kind& kind, const BattleConsole::Notice& notice) {
    const bool isVote = notice.type == NotifType::Vote;
    LanguageTools::Values values{
        {"name", NameOf(notice.player)}, {"p1", NameOf(notice.player, isVote)}, {"p2", NameOf(notice.other, isVote)}};
    if (notice.action) values["item"] = notice.action->Name();
    for (const auto& value : notice.values.GetFormulaDatas()) values[value->Name] = value->Text;
    engine::Texture* icon = kind.imgIcons.empty() ? nullptr : kind.imgIcons.front().Get();
    if (const auto& given = notice.values[EventKey::reward]; given.isHave) {
        const GameReward::RewardData reward(given.Text);
        // A reward of 3 reads as its name followed by " x3".
        values["item"] = reward.Information().Name() + " x" + std::to_string(reward.Amount);
        if (engine::Texture* own = reward.Information().Icon()) icon = own;
    }
    if (notice.action && notice.action->ActionIcon()) icon = notice.action->ActionIcon();
    return {&kind,         notice.seconds, LanguageTools::LoadName(kind.ID, values), LanguageTools::LoadDescription(kind.ID, values), icon,
            notice.player, notice.other};
}

void Notif::Open(const BattleConsole::Notice& notice) {
    for (const Kind& kind : Store::Game().ArenaNotifDatas) {
        // The registry has an enum of its own, so types are matched by name. The first match is
        // used; a type without a look is neither shown nor sent to chat.
        if (core::NameOf(kind.notifType) != core::NameOf(notice.type)) continue;
        const Entry entry = Fill(kind, notice);
        // Chat gets the line at once, even if the notice itself still has to wait.
        if (IsKeptByChat(notice.type)) MessagePage::OnSystemMessage(entry.header, entry.icon.Get(), kind.isRed);
        // A kind that doesn't queue replaces what is shown right away. Those that wait keep their
        // places and follow later.
        if (kind.isQueue && isRuning()) waiting.push_back(entry);
        else Show(entry);
        return;
    }
}

void Notif::Show(const Entry& entry) {
    engine::LogInfo("Notif-Alert : " + std::string(core::NameOf(entry.kind->notifType)));
    // Stopped even if the new entry has no time of its own, or the timer of the previous one would
    // close it. With 0 seconds or less, an entry stays until it is closed or replaced.
    if (hiding) hiding->StopAndDelete();
    if (entry.seconds > 0) hiding = Service::Timmer::Wait(entry.seconds, GetNode(), [this] { OnClose(NotifType::None); });
    shown = core::ValueOf<NotifType>(core::NameOf(entry.kind->notifType)).value_or(NotifType::None);
    t_page->SetActive(true);
    Sound::Play(Sound::Playlist().sfx_notif);
    // The layouts share one page, so the group of the previous entry has to go before another is
    // turned on.
    for (engine::Node* group : {message.t_group.Get(), messageDetail.t_group.Get(), centerDetail.t_group.Get(), kill.Get()})
        group->SetActive(false);
    switch (entry.kind->styleType) {
        case Kind::StyleType::Message: ShowLines(message, entry); break;
        case Kind::StyleType::Detail: ShowLines(messageDetail, entry); break;
        case Kind::StyleType::Center: ShowLines(centerDetail, entry); break;
        case Kind::StyleType::Killing:
            kill->SetActive(true);
            ShowPlayer(player1, entry.player.Get());
            ShowPlayer(player2, entry.other.Get());
            // A fight shows swords on a plate 900 wide, with the first player at -380. A fall
            // without an opponent shows t_dead on 680, with the player at -270.
            t_swords->SetActive(bool(entry.other));
            t_dead->SetActive(!entry.other);
            killPlate->SetSize(entry.other ? 900 : 680, killPlate->GetHeight());
            player1.t_group->SetLocalPosition({entry.other ? -380.f : -270, 0, 0});
            break;
    }
    anim->Stop();
    anim->Play("notif_open");
}

void Notif::ShowLines(const Lines& lines, const Entry& entry) {
    lines.t_group->SetActive(true);
    lines.textHeader->text = entry.header;
    if (lines.textData) lines.textData->text = entry.data;
    lines.imgIcon->texture = entry.icon.Get();
    lines.plate->rimColor = entry.kind->isRed ? engine::Load<engine::Paint>("coral")->face : engine::Load<engine::Paint>("cream")->face;
}

void Notif::ShowPlayer(const Player& shown, const PlayingData* player) {
    shown.t_group->SetActive(player);
    if (!player) return;
    const auto* hero = player->playingInfo().playingCompact.CharacterData();
    shown.frame->paint = SeatPaint(player->userTeam());
    shown.img->texture = hero ? hero->CharacterAvatar() : nullptr;
    engine::ShowWritten(*shown.text, player->userName());
}

void Notif::Clear() {
    // Emptied first, because OnClose would otherwise show the next one.
    waiting.clear();
    OnClose(NotifType::None);
}

void Notif::OnClose(NotifType type) {
    // Compared only with the entry that is shown: one of this type that still waits stays in the
    // queue.
    if (type != NotifType::None && type != shown) return;
    if (hiding) hiding->StopAndDelete();
    t_page->SetActive(false);
    shown = NotifType::None;
    if (waiting.empty()) return;
    // A copy, since pop_front destroys the entry in the queue before Show reads it.
    const Entry next = waiting.front();
    waiting.pop_front();
    Show(next);
}
