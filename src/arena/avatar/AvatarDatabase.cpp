/*
 * Reads the tables of adjustments from JSON and keeps each under its name.
 */
#include "arena/avatar/AvatarDatabase.h"

#include "engine/Log.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

namespace {

Service::Formula Read(std::string_view name) {
    const auto text = LoadAssetsCenter::LoadApplicationDatabase(name);
    if (!text || text->empty()) return {};
    try {
        return Service::Formula::JsonToFormula(*text);
    } catch (const std::exception& e) {
        engine::LogError(std::string(name) + ": " + e.what());
        return {};
    }
}

}  // namespace

Service::Formula AvatarDatabase::Get(std::string_view name, bool isReload) {
    static core::Dict<Service::Formula> known;
    // An absent or unreadable table is remembered as an empty one, so it is not read again unless
    // isReload is set.
    if (const Service::Formula* there = known.Find(name); there && !isReload) return *there;
    return known[name] = Read(name);
}
