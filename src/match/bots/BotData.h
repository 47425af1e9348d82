// The mind of a bot: how well it plays, what it remembers of the others, what it has in its bag.
// Every player has one; only bots use it, and only on the host.
#pragma once
#include <deque>
#include <optional>

#include "match/board/BlockObj.h"
#include "match/bots/BotSetting.h"
#include "match/turn/TurnState.h"

struct ActionData;
class PlayingData;

class BotData {
public:
    explicit BotData(PlayingData&);

    enum class ChoiseCase { Random, Normal, Perfect };

    // What a lesson makes a bot do instead of choosing: an action, a block to walk to, or both.
    struct StepData {
        bool isRuning = false;
        std::string actionID;
        std::int32_t actionBlockID = -1, walkBlockID = -1;
    };

    PlayingData& playing;
    ::BotClass BotClass;
    std::optional<TurnState> focusState;  // only this phase is played: a lesson leads the bot and ends its turn
    std::deque<StepData> StepDatas;

    // What it has seen of the others.
    std::int32_t player_hit_blockID = 0, player_hit_turn = 0, player_unhide_blockID = 0, player_unhide_turn = 0;

    std::vector<ActionData*> actionsInBag;
    std::int32_t energy = 0;

    ChoiseCase GetChoise() const;
    StepData* GetCurrentStep() { return StepDatas.empty() ? nullptr : &StepDatas.front(); }
    void SetCurrentStep(const StepData&);
    void StepNext();
};
