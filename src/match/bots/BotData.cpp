/*
 * Settles how well a bot plays and keeps the queue of steps that a lesson gives it. The class
 * fixed at construction selects the weights for GetChoise, while the steps are merged, begun and
 * dropped at the front of the queue.
 */
#include "match/bots/BotData.h"

#include "foundation/tools/CakeRandom.h"
#include "gamedata/GameConfigData.h"
#include "match/player/PlayingData.h"

BotData::BotData(PlayingData& p)
    : playing(p),
      BotClass(p.playingInfo().playingCompact.Stored().Lv <= GameConfigData::botLogic.player_lv_to_hard ? ::BotClass::Normal
                                                                                                        : ::BotClass::Hard) {}

BotData::ChoiseCase BotData::GetChoise() const {
    const auto& logic = GameConfigData::botLogic;
    // The drawn index is cast directly, so the weights must follow the order of ChoiseCase: index
    // 2 is Perfect.
    return ChoiseCase(CakeRandom::ChooseRandomIndex(BotClass == ::BotClass::Dump     ? logic.dump
                                                    : BotClass == ::BotClass::Normal ? logic.normal
                                                                                     : logic.hard));
}

void BotData::SetCurrentStep(const StepData& step) {
    if (StepDatas.empty()) return StepDatas.push_back(step);
    StepData& now = StepDatas.front();
    // Only the parts that are given replace the waiting step, so an action and a walk can be set
    // separately.
    if (!step.actionID.empty()) {
        now.actionID = step.actionID;
        now.actionBlockID = step.actionBlockID;
    }
    if (step.walkBlockID != -1) now.walkBlockID = step.walkBlockID;
}
void BotData::StepNext() {
    // A step that has not begun stays for the next turn.
    if (!StepDatas.empty() && StepDatas.front().isRuning) StepDatas.pop_front();
}
