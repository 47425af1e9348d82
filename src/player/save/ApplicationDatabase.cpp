/*
 * Parses a named list on its first request and answers later requests from that result, unless a
 * reload is asked for.
 */
#include "player/save/ApplicationDatabase.h"

#include "engine/Log.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

namespace LocalUtility {

void ApplicationDatabase::Save(std::string_view key, const Service::Any& value) {
    if (!key.empty() && !value.IsNone()) data.AddOrUpdateFormula(key, value);
}

Service::Formula ApplicationDatabase::Get(std::string_view name, bool isReload) {
    static core::Dict<Service::Formula> known;
    if (name.empty()) {
        engine::LogError("IsNullOrEmpty Database!!");
        return {};
    }
    const Service::Formula* kept = known.Find(name);
    if (kept && !isReload) return *kept;
    const auto text = LoadAssetsCenter::LoadApplicationDatabase(name);
    // A list that is missing or empty is remembered as an empty Formula, so it isn't looked for
    // again without a reload.
    return known[name] = text && !text->empty() ? Service::Formula::JsonToFormula(*text) : Service::Formula();
}

}  // namespace LocalUtility
