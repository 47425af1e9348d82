/*
 * Keeps a list of the environments on the board, which the searches read, and ties each object to
 * its entry in the block. The constructor only registers the object and makes its look. Init comes
 * after it and needs the entry to exist already: it turns the look by the stored angle and raises
 * the Creating event. Maker, sight and duration are read from the entry at each call, so no copy
 * of them can go stale here.
 */
#include "match/board/EnvironmentObj.h"

#include "engine/Random.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentManager.h"
#include "match/effects/core/Contexts.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

namespace {

std::vector<EnvironmentObj*>& All() {
    static std::vector<EnvironmentObj*> all;
    return all;
}

}  // namespace

EnvironmentObj::EnvironmentObj(EnvironmentData& data, BlockObj& b) : ev(data), block(b), look(MatchView::Get().makeEnvironment(*this)) {
    All().push_back(this);
}
EnvironmentObj::~EnvironmentObj() { std::erase(All(), this); }
const std::vector<EnvironmentObj*>& EnvironmentObj::Environments() { return All(); }

void EnvironmentObj::Init() {
    const auto entry = block.EnvironmentInBlock.GetEnvironmentPlayingData(ev);
    if (entry->isHaveArg(EventKey::Block::rotate)) SetRotate(entry->GetArg(EventKey::Block::rotate).Float());
    Core::CoreEnvironment::Creating creating(&block);
    creating.environmentObj = this;
    creating.environmentData = &ev;
    creating.playing = playerMaker();
    creating.evFD = entry;
    creating.CallEvent(Core::Call::caster);
}

void EnvironmentObj::Des(bool isForce) {
    std::erase(All(), this);  // it is freed in the next frame, but can't be found any more
    // OnDes is emptied before it runs, so the same callback can't run twice, even if it leads back
    // here. A forced end skips it.
    if (!isForce && OnDes) std::exchange(OnDes, {})();
    look->Des(isForce || isQuiet, isDisplayUnhideOnDes);
}

void EnvironmentObj::ShowBody(bool isShown) {
    // Stays true even when the body is shown. After Unhide, other players see it through isSight
    // in the entry, not through this flag.
    isHiding = true;
    isHidden = !isShown;
    look->ShowBody(isShown);
}

void EnvironmentObj::Unhide() {
    EnvironmentManager::Tools::Update(block, ev, "isSight", "1", {});
    ShowBody(true);
}

PlayingData* EnvironmentObj::playerMaker() const { return block.EnvironmentInBlock.GetPlayerMaker(ev); }
bool EnvironmentObj::isOwner() const { return playerMaker() && playerMaker()->isTeam(); }
bool EnvironmentObj::IsOwner(const PlayingData& player) const { return playerMaker() == &player; }
// Only the presence of the key counts, not its value.
bool EnvironmentObj::isSight() const { return block.EnvironmentInBlock.GetEnvironmentPlayingData(ev)->isHaveArg("isSight"); }
bool EnvironmentObj::IsPlayerCanSee(const PlayingData& player) const { return IsOwner(player) || isSight() || !isHiding; }

void EnvironmentObj::TextDuration(bool isOnlyForMaker) {
    look->ShowDuration(block.EnvironmentInBlock.GetEnvironmentPlayingData(ev)->GetArg(EventKey::duration).Int(), isOnlyForMaker);
}

// The result is a separate list, so a caller may remove environments while walking it. The list
// from Environments shrinks as they go.
std::vector<EnvironmentObj*> EnvironmentObj::FindEnvironmentOnArena(std::string_view id, const PlayingData* maker) {
    std::vector<EnvironmentObj*> found;
    for (EnvironmentObj* e : All())
        if (e->ev.ID == id && (!maker || e->playerMaker() == maker)) found.push_back(e);
    return found;
}
