/*
 * Turns the records that an event carries into changes of the board, the players' cards and the
 * activities. CallBack applies them in their order, refreshes blocks and displays, and then has
 * FinishHimSystem run; the turn is taken up again in the code handed over to it. Apply picks the
 * handler by the record's name: environments and activities come first, as they need no hit seat,
 * then whatever belongs to the card of one seat.
 */
#include "match/event/RanderCallbackCenter.h"

#include "match/board/BlockAreaSystem.h"
#include "match/board/EnvironmentManager.h"
#include "match/bots/BotSystem.h"
#include "match/player/FinishHimSystem.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/counted/RampageManager.h"
#include "match/event/EventKey.h"
#include "match/event/EventOrder.h"
#include "match/activity/GameActivityTurns.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"

namespace EventRenderManager::RanderCallbackCenter {
namespace {

using Record = Service::Formula::Entry;

void ApplyEnvironment(const Record& record) {
    BlockObj* block = BlockObj::GetBlock(record->isHaveArg(EventKey::blockID) ? record->GetArg(EventKey::blockID).Int() : -1);
    EnvironmentData* data = EnvironmentData::GetEnvironmentData(record->GetArg(EventKey::Environment::environmentID).String());
    if (!block || !data) return;
    // The seats are optional in the record: a missing one gives null, and the argument is not
    // read.
    const auto player = [&](std::string_view name) {
        return record->isHaveArg(name) ? PlayingData::OfSeat(record->GetArg(name).Int()) : nullptr;
    };
    if (record->GetArg(EventKey::Environment::environment_act_type).String() == EventKey::Environment::environment_add)
        return block->EnvironmentInBlock.OnPlayingAdd(*data, player(EventKey::Environment::playermaker_iD), record.get());
    // Counted before the environment is removed below, and only if the record names a player and
    // the data gives rampage points.
    if (PlayingData* remover = player(EventKey::playerID); remover && data->isRampagePoint)
        RampageManager::SaveRampage(RampageType::DestoryEnvironment, *remover, block, nullptr);
    block->EnvironmentInBlock.OnPlayingDes(*data);
}

// The buff's time counts from the turn of its event, however long the event played on this client.
void ApplyBuff(const Record& record, PlayerDisplayObj& card, std::int32_t number) {
    BuffData* buff = BuffData::GetBuffDataData(record->GetArg(EventKey::Buff::buffID).String());
    if (!buff) return;
    // Apply sends every name here that it does not handle itself, so the last branch takes
    // whatever is neither `buff` nor `desbuff`.
    if (record->Name == EventKey::Header::buff)
        card.PlayerBuff().AddBuff(
            *buff, record->isHaveArg(EventKey::senderSeat) ? PlayingData::OfSeat(record->GetArg(EventKey::senderSeat).Int()) : nullptr,
            number);
    else if (record->Name == EventKey::Header::desbuff) card.PlayerBuff().DesBuff(*buff);
    else card.PlayerBuff().UpdateBuff(*buff, "unactive", "0");
}

void Apply(const Record& record, std::int32_t number) {
    if (record->Name == EventKey::Header::environment) return ApplyEnvironment(record);
    if (record->Name == EventKey::Header::gameActivity) return GameActivityTurns::AddGameAct(*record);
    if (!record->isHaveArg(EventKey::hitSeat)) return;
    PlayerDisplayObj* card = PlayerDisplayObj::OfSeat(record->GetArg(EventKey::hitSeat).Int());
    if (!card) return;
    if (record->Name == EventKey::Header::hit) card->OnHitDisplay(record);
    else if (record->Name == EventKey::Header::flagwinner) card->OnKeepFlagWinner(record);
    else ApplyBuff(record, *card, number);
}

// The turn goes on, on the client that drives its player.
void GoOn(TurnState state, PlayingData* by, std::int32_t number) {
    TurnBaseManager* turn = TurnBaseManager::Get();
    if (!turn) return;
    // An event without a player, or one that is no step of a turn, must not finish a walk or an
    // action.
    if (!by || state == TurnState::None) return turn->OnHeld();
    // A late result must not move a later turn on: sent for turn 7 and done when 8 is running, it
    // stops here.
    if (number != PlayingRoom::TurnRunningNumber.Int()) return;
    PlayingData& sender = *by;
    // Asked before isSelf, so a bot's step goes to BotSystem whichever client this is.
    if (sender.isBot()) return BotSystem::OnBotFinish(state, sender);
    if (!sender.isSelf()) return;
    if (state == TurnState::Walk) turn->CallbackWalking();
    if (state == TurnState::TakeAction) turn->CallbackTakeActionFinish(false);
}

}  // namespace

void CallBack(TurnState state, PlayingData* sender, const Service::Formula& formula, std::int32_t number) {
    for (const Record& record : formula.GetTag(EventKey::eventData)) {
        if (record->isHaveArg("render")) continue;
        // Marked before it is applied: should applying it hand over the same event again, the
        // record is skipped.
        record->AddArg("render", true);
        Apply(record, number);
    }
    // Refreshed after the last record, so that blocks and displays show the sum of all results and
    // no state in between.
    for (BlockObj* block : BlockAreaSystem::All()) block->OnUpdate();
    for (PlayingData* player : PlayingData::Ready())
        if (player->display()) player->display()->OnUpdateStatus();
    // This may run later, when the player is gone. The Ref is then empty, and GoOn treats the
    // event as one without a player.
    FinishHimSystem::OnRuning(EventOrder::Until([state, sender = engine::Ref<PlayingData>(sender), number] {
        if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->AskForEndAgain();
        GoOn(state, sender.Get(), number);
    }));
}

}  // namespace EventRenderManager::RanderCallbackCenter
