/*
 * Turns what players say and do into records, sends them through PlayerEventManager, and shows the
 * records that come back. The On... functions only build and send; the result appears once
 * Callback receives the record, on the sender's client too. Callback finds the sender by seat,
 * then passes lines to MessagePage, pings and gifts to the helpers here, and votes to the console.
 * ShowPing and IsGiving keep static maps by seat, which outlive the single call.
 */
#include "screens/chat/CommunicationSystem.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "arena/Arena.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/text/Markup.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/PlainLine.h"
#include "gamedata/language/KeywordBanned.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/RampageData.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockObj.h"
#include "match/effects/ArenaReward.h"
#include "match/event/EventKey.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "match/room/PlayingRoom.h"
#include "match/view/MatchView.h"
#include "screens/chat/MessageObj.h"
#include "screens/chat/MessagePage.h"
#include "ui/widgets/NguiService.h"

namespace CommunicationSystem {

namespace {

namespace Key = EventKey::Communication;
constexpr float noticeSeconds = 3;
constexpr double betweenGifts = 1;  // a person can't give faster by hand

// Keeps what every client can show, and no more than fits into a bubble.
std::string Clean(std::string_view text) {
    std::string line = Service::String::PlainLine(text, longestLine);
    for (char& c : line) {
        if (c == '<') c = '(';
        if (c == '>') c = ')';
        if (std::string_view(",:|=&'").find(c) != std::string_view::npos) c = ' ';
    }
    return line;
}

void Send(const PlayingData* sender, const Service::Formula& record) { PlayerEventManager::OnMessage(sender, record); }
void Send(std::string_view type, std::string_view name, std::int32_t value) {
    Service::Formula record(Key::type, type);
    record.AddFormula(name, value);
    Send(PlayingData::player.get(), record);
}

// Starts a record about two players. Callback reads the receiver from it, but takes the giver or
// voter from the seat it is called with.
Service::Formula FromTo(std::string_view type, const PlayingData& to) {
    Service::Formula record(Key::type, type);
    record.AddFormula(Key::from, PlayerEventManager::ValidateSeat(PlayingData::player.get()));
    record.AddFormula(Key::to, to.userSeat());
    return record;
}

// The team's colour, light enough for the dark background of a chat.
engine::Color NameColor(const PlayingData& player) {
    const auto& colors = GameSetting::setting().ColorSeatsLight;
    // A negative team takes the first colour; cast without max() it would become a huge index. A
    // team beyond the list gets the default colour.
    const std::size_t team = std::size_t(std::max(player.userTeam(), 0));
    return team < colors.size() ? colors[team] : engine::Color();
}
std::string ColoredName(const PlayingData& player) {
    // Only the name is escaped, before the colour markup goes around it; the other way round the
    // colour tags would show as text.
    return NguiService::LabelColor(engine::EscapeMarkup(player.userName()), NameColor(player));
}

// Before a match the record could contain any name, so the name is that of the sender that the relay reports.
std::string NameOfSender(const Service::Formula& record) {
    const auto from = RoomConnect::inRoom() ? RoomConnect::Link().Sender() : nullptr;
    return from ? Playing::PlayingInfo(RoomLine::PlayerIDOf(from)).username() : Clean(record[Key::name].Text);
}

// Shows a received line, from a seated player or, when there is no such player, from the relay's
// sender. Nothing is shown after the game is over, nor for a line with neither words nor a valid
// face.
void TakeLine(std::int32_t seat, const PlayingData* sender, const Service::Formula& record) {
    const RoomPlayingState state = PlayingRoom::RoomState();
    if (state == RoomPlayingState::GameOver) return;
    const std::int32_t faces = std::int32_t(Store::GUI().EmoSprites.size()), face = record[Key::emo].ValueInt();
    // Cleaned again on arrival, as the text is whatever the record holds.
    MessagePage::MessageData line{.name = sender ? sender->userName() : NameOfSender(record),
                                  .message = Clean(record[Key::text].Text)};
    // With 10 faces the indices 0 to 9 are valid; 10 becomes -1, and the line is then treated as
    // words.
    line.emo = face >= 0 && face < faces ? face : -1;
    line.channel = record[Key::channel].Text;
    line.seat = state == RoomPlayingState::GamePlaying ? seat : -1;
    // A face replaces the words, so a line never shows both.
    if (line.emo >= 0) line.message.clear();
    else if (line.message.find_first_not_of(' ') == std::string::npos) return;
    // Runs before MessagePage compares channels, so listeners hear lines of other channels too,
    // but only those said while the game is being played.
    if (sender && line.seat >= 0) onSaid(*sender, line.message, line.emo);
    if (sender) line.colorname = NameColor(*sender);
    MessagePage::OnAddNewMessage(std::move(line));
}

// A marker of the pinging player's colour, on the block. Each player has one.
void ShowPing(const PlayingData& player, std::int32_t blockID) {
    static std::map<std::int32_t, engine::Ref<engine::Node>> markers;  // by seat; removed with the board
    const BlockObj* block = BlockObj::GetBlock(blockID);
    // An unknown block leaves the player's earlier marker where it is.
    if (!block) return;
    // For a seat's first ping this adds an empty reference, so there is nothing to destroy below.
    engine::Ref<engine::Node>& marker = markers[player.userSeat()];
    if (marker) engine::Destroy(marker.Get());
    marker = Store::GUI().pPing.CreatedAt(Arena::Place(*block));
    if (auto* ping = marker ? marker->Get<MessageObj>() : nullptr) ping->Init_ping(player.userTeam());
    OfflineService::Say("ping", Service::Formula("seat", player.userSeat()));
}

// Players give only cards that they hold, only to teammates, and one at a time.
bool IsGiving(const PlayingData& giver, const PlayingData& receiver, const ActionData& action) {
    static std::map<std::int32_t, double> last;  // when each seat gave
    // A giver without state data counts as holding nothing.
    const std::vector<std::string> held = giver.stateData ? giver.stateData->ActionItems.List() : std::vector<std::string>();
    const bool isHeld = giver.isSelf() || std::ranges::count(held, action.ID);  // the giver's own hand has already lost it
    if (&giver == &receiver || !giver.isTeamOf(receiver) || !isHeld) return false;
    // The first gift of a seat stores the time and passes. Later ones are compared with the last
    // gift that passed: after one at 10.0 s, another at 10.4 is refused and one at 11.1 passes,
    // because a refusal doesn't move the stored time.
    const auto [at, isFirst] = last.try_emplace(giver.userSeat(), engine::RealTime());
    // The absolute difference keeps a stored time that lies ahead of the clock from blocking a
    // seat until the clock catches up.
    if (!isFirst && std::abs(engine::RealTime() - at->second) < betweenGifts) return false;
    at->second = engine::RealTime();
    return true;
}

// The sender's and the receiver's client both show the notice, but only the receiver's adds the
// card. The card can be null here, when the record names an unknown one.
void TakeGift(const PlayingData& giver, const PlayingData* receiver, ActionData* action) {
    if (!receiver || !action || !IsGiving(giver, *receiver, *action)) return;
    BattleConsole& console = *MatchView::Get().console;
    if (receiver->isSelf() || giver.isSelf())
        console.OpenNotice({.type = NotifType::Gift,
                            .seconds = noticeSeconds,
                            .player = PlayingData::OfSeat(receiver->userSeat()),
                            .other = PlayingData::OfSeat(giver.userSeat()),
                            .action = action});
    if (receiver->isSelf()) console.KeepItem({.itemType = ItemDrop::ItemData::ItemType::action, .action = action}, nullptr);
}

}  // namespace

void OnSendMessage(std::string_view text, std::int32_t emo) {
    // Without a local player the line is dropped.
    if (PlayingData::player) OnSendMessage(*PlayingData::player, text, emo);
}
void OnSendMessage(const PlayingData& sender, std::string_view text, std::int32_t emo) {
    // The word filter answers through a callback, so the sender is held by reference and checked
    // again: the player may be gone by then. The record carries the filtered text, not the
    // original.
    KeywordBanned::BanWord(Clean(text), "*", [from = engine::Ref(&sender), emo](const std::string& allowed) {
        if (!from) return;
        Service::Formula record(Key::type, Key::message);
        record.AddFormula(Key::name, from->userName());
        // Read when the filter answers, so the line goes to the channel that is current at that
        // moment.
        record.AddFormula(Key::channel, MessagePage::Channel);
        record.AddFormula(Key::emo, emo);
        record.AddFormula(Key::text, allowed);
        Send(from.Get(), record);
    });
}

void OnPing(std::int32_t blockID) { Send(Key::ping, EventKey::blockID, blockID); }
void OnDeadPing(std::int32_t blockID) { Send(Key::deadping, EventKey::blockID, blockID); }
void OnVote(const PlayingData& to) { Send(PlayingData::player.get(), FromTo(Key::vote, to)); }
void OnGift(const PlayingData& to, const ActionData& action) {
    Service::Formula record = FromTo(Key::gift, to);
    record.AddFormula(Key::actionID, action.ID);
    Send(PlayingData::player.get(), record);
}

// Entry point for received records. Unknown types are ignored, as are votes whose receiver has no
// seat here.
void Callback(std::int32_t seat, const Service::Formula& record) {
    PlayingData* sender = PlayingData::OfSeat(seat);
    const std::string& type = record[Key::type].Text;
    // Handled before the check for a sender, because lines are also exchanged before a match, when
    // nobody has a seat yet.
    if (type == Key::message) return TakeLine(seat, sender, record);
    if (!sender) return;
    PlayingData* to = PlayingData::OfSeat(record[Key::to].ValueInt());
    if (type == Key::ping) ShowPing(*sender, record[EventKey::blockID].ValueInt());
    else if (type == Key::deadping) onDeadPing(*sender, record[EventKey::blockID].ValueInt());
    else if (type == Key::vote && to)
        MatchView::Get().console->OpenNotice({.type = NotifType::Vote, .seconds = noticeSeconds, .player = sender, .other = to});
    else if (type == Key::gift) TakeGift(*sender, to, ActionData::GetActionData(record[Key::actionID].Text));
}

// Writes a line into this client's chat only; nothing is sent. The text is found under "chat_" and
// the event, so "damage" uses "chat_damage".
void OfflineService::Say(std::string_view event, const Service::Formula& about) {
    const PlayingData* player = PlayingData::OfSeat(about["seat"].ValueInt());
    if (!player) return;
    const StoreGUI::ImageStore& img = Store::GUI().img;
    // The order matters to the translated texts: first the player, then the card if there is one,
    // then the feat.
    LanguageTools::Texts values{ColoredName(*player)};
    engine::Texture* icon = event == "ping"       ? img.icon_Ping.Get()
                            : event == "deadping" ? img.icon_DeadPing.Get()
                            : event == "damage"   ? img.icon_Damage.Get()
                            : event == "flag"     ? img.icon_Flag.Get()
                                                  : nullptr;
    if (const ActionData* action = ActionData::GetActionData(about["action"].Text)) {
        // Cards other than attacks write no line at all.
        if (action->ActionType != ActionType::Atk) return;
        values.push_back(action->Name());
        icon = action->ActionIcon();
    }
    // Comes last, so a feat's icon replaces that of the event or the card.
    if (const RampageData* feat = RampageData::GetRampageData(about["rampage"].Text)) {
        values.push_back(feat->Name());
        icon = feat->Icon();
    }
    MessagePage::OnSystemMessage(LanguageTools::LoadDescription("chat_" + std::string(event), values), icon);
}

}  // namespace CommunicationSystem
