// What a bot does with his action: what he has drawn, his bag, his abilities, and at last what is always at hand.
#pragma once
class BlockObj;
class BotData;
struct ActionData;

namespace BotAction {

struct Choice {
    ActionData* action = nullptr;
    BlockObj* block = nullptr;  // none: he does nothing
};
Choice OnTakeAction(BotData&);

}  // namespace BotAction
