/*
 * Keeps one table from buff kind to the function that binds its rules: AddBinder fills it, and
 * InitLauncher looks a row up there, with StandardExpiry as the fallback.
 */
#include "match/buffs/BuffManager.h"

#include <map>

#include "match/buffs/PlayerBuff.h"
#include "match/player/PlayingData.h"

namespace BuffManager {
namespace {

std::map<BuffEffect, Binder>& Binders() {
    // Built on first use, so binders can be added during static initialization in whatever order
    // files start.
    static std::map<BuffEffect, Binder> binders;
    return binders;
}

}  // namespace

void AddBinder(BuffEffect effect, Binder binder) { Binders()[effect] = binder; }

void InitLauncher(BuffData& buff) {
    const auto found = Binders().find(buff.BuffEffect);
    if (found != Binders().end()) found->second(buff);
    else if (buff.BuffEffect != BuffEffect::poison) StandardExpiry(buff);
}

void StandardExpiry(BuffData& buff) {
    // The handler keeps a pointer to the row, which must therefore outlive it.
    buff.caster.Buff.OnEndturn = [row = &buff](Core::CoreBuff::Endturn& e) {
        if (e.playing->buffs()->isTimeOut(*row)) e.playing->buffs()->DesBuff(*row);
    };
}

}  // namespace BuffManager
