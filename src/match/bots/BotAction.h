// What a bot does with its action: it tries the card it has drawn, its bag, its abilities, and last what is always at hand.
#pragma once
class BlockObj;
class BotData;
struct ActionData;

namespace BotAction {

struct Choice {
    ActionData* action = nullptr;
    BlockObj* block = nullptr;  // null: the bot does nothing
};
Choice OnTakeAction(BotData&);

}  // namespace BotAction
