// A rune on a block, shown to the player who may take it. Its template defines which ways of reaching it collect it.
#pragma once
#include "engine/draw/FlatSprite.h"
#include "engine/motion/ClipPlayer.h"
#include "gamedata/store/StoreArena.h"
#include "match/view/BlockLook.h"

struct ActionData;

class RuneObj : public engine::Behaviour {
public:
    struct Bag {
        engine::OptionalRef<engine::ClipPlayer> anim;  // "keep": it opens
        FIELDS(anim);
    };
    struct Item {
        engine::OptionalRef<engine::FlatSprite> rendericon;  // the picture of the action
        FIELDS(rendericon);
    };

    StoreArena::RuneStyle::RuneType type{};
    BlockLook::RuneWays keep;
    Bag bag;
    Item item;

    // Of this type, below a block; none when none is authored.
    static RuneObj* Create(StoreArena::RuneStyle::RuneType, const ActionData*, engine::Node* block);
    void OnKeep(bool isKept);  // kept: it was collected; otherwise it just disappears

    FIELDS_AFTER(engine::Behaviour, type, keep, bag, item);
};
