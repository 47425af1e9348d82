/*
 * Finds the rules of a launch type in the store and translates their name.
 */
#include "gamedata/match/LaunchMode.h"

#include <algorithm>

#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"

std::string LaunchMode::LaunchModeData::Name() const { return LanguageTools::LoadName(LanguageKey); }

const LaunchMode::LaunchModeData* LaunchMode::Find(LaunchType type) {
    const auto& all = Store::Game().LaunchModeData;
    const auto found = std::ranges::find(all, type, &LaunchModeData::launchType);
    // Points into the store's own list, so it holds only while that list stays unchanged.
    return found == all.end() ? nullptr : &*found;
}
