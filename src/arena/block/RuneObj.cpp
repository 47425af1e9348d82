/*
 * Creates the rune of a given type below a block, puts the action's picture on it, and later
 * removes it with or without its opening clip.
 */
#include "arena/block/RuneObj.h"

#include <algorithm>

#include "engine/Scene.h"
#include "foundation/scene/GameObj.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"

RuneObj* RuneObj::Create(StoreArena::RuneStyle::RuneType type, const ActionData* action, engine::Node* block) {
    const auto& styles = Store::Arena().RuneStyleData;
    const auto style = std::ranges::find(styles, type, &StoreArena::RuneStyle::runeType);
    // A type without a style yields no rune, so callers must expect null.
    engine::Node* made = style == styles.end() ? nullptr : style->runeObj.CreatedAt(block);
    auto* rune = made ? made->Get<RuneObj>() : nullptr;
    if (rune && rune->item.rendericon && action) rune->item.rendericon->texture = action->ActionIcon();
    return rune;
}

void RuneObj::OnKeep(bool isKept) {
    // Without a clip a collected rune disappears at once, like one that was not collected.
    if (!isKept || !bag.anim) return engine::Destroy(GetNode());
    bag.anim->Play("keep");
    engine::DestroyAfter(GetNode(), 1.5);
}
