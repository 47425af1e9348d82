// check-content: loads every template as the game does, and reports each fault with its file, line and node: missing fields,
// references, calls, pictures, sounds and looks, and texts of pages that can't be translated. Also reports boxes without a look of
// their own, fails if the game can't load its tables, and warns when the last season is near. Runs whenever the content is
// built.
#include <algorithm>
#include <cctype>
#include <cstdio>

#include "app/Game.h"
#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/files/Assets.h"
#include "engine/widgets/Label.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/progress/SeasonRankData.h"
#include "gamedata/shop/GachaData.h"
#include "preview/Screen.h"
#include "screens/shared/opening/GachaOpeningBox.h"
#include "ui/language/LanguageLabelService.h"

namespace {

using namespace engine;

// Two letters in a row, of any language. Single ones are drawings, like those of the game's name.
bool HasWords(std::string_view text) {
    const auto isLetter = [](char c) { return std::isalpha(static_cast<unsigned char>(c)) || static_cast<unsigned char>(c) >= 0xe0; };
    return std::ranges::adjacent_find(text, [&](char a, char b) { return isLetter(a) && isLetter(b); }) != text.end();
}

std::string FaultOf(const Label& label) {
    const auto* service = label.GetNode()->Get<LanguageLabelService>();
    const std::string& key = service ? service->languageKey : label.key;
    if (HasWords(label.text))
        return "\"" + label.text + "\" stays English in every language; give the label a key=\"...\" of tables/texts/";
    if (!key.empty() && Label::textOfKey(key) == key) return "tables/texts/ has no text \"" + key + "\"";
    return {};
}

// The line of the text in the page, or the first line if it comes from a component.
std::size_t LineOf(std::string_view file, const Label& label) {
    const std::size_t at = file.find('"' + (label.text.empty() ? label.key : label.text) + '"');
    return at == file.npos ? 1 : std::size_t(std::ranges::count(file.substr(0, at), '\n')) + 1;
}

int CheckTexts() {
    int faults = 0;
    for (const std::string& file : FindAssets("pages/")) {
        const auto* page = file.ends_with(".prefab") && !file.ends_with(".looks.prefab") ? Load<Template>(file) : nullptr;
        if (!page) continue;
        for (const Label* label : page->GetRoot()->GetAllBelow<Label>(true))
            if (const std::string fault = FaultOf(*label); !fault.empty()) {
                ++faults;
                std::fprintf(stderr, "%s:%zu: %s: %s\n", file.c_str(), LineOf(*ReadAsset(file), *label),
                             label->GetNode()->GetPath().c_str(), fault.c_str());
            }
    }
    return faults;
}

int CheckBoxes() {
    const std::string file = "Prefabs/System/GachaOpeningBox";
    const auto& looks = Load<Template>(file)->GetRoot()->Get<GachaOpeningBox>()->Looks;
    int faults = 0;
    for (const Gacha::GachaData* box : Gacha::GachaData::GachaDatas.All())
        if (box->AnimStyle == Gacha::AnimStyle::gachabox && !std::ranges::count(looks, box->ID, &GachaOpeningBox::Look::ID)) {
            ++faults;
            std::fprintf(stderr, "%s.prefab: Looks: %s has none, so it would look like the first\n", file.c_str(), box->ID.c_str());
        }
    return faults;
}

// After the last season, players win no rank points.
void TellOfLastSeason() {
    constexpr std::int64_t halfYear = 183 * 86400;
    std::int64_t end = 0;
    for (const SeasonRankData* season : SeasonRankData::SeasonRankDatas.All()) end = std::max(end, season->DatetimeEnd.UnixTime());
    const std::int64_t left = end - WallClock() / 1000;
    if (left < halfYear)
        std::printf("tables/progress.txt: the last season of ranked play ends in %lld days; add more to SeasonRankData and "
                    "BattlePassSeasonInfo\n",
                    static_cast<long long>(std::max<std::int64_t>(left, 0) / 86400));
}

}  // namespace

int main() {
    Game::StartModules("build/content");
    const auto faults = CheckAllTemplates();
    for (const std::string& fault : faults) std::fprintf(stderr, "%s\n", fault.c_str());
    SetLogEnabled(false);
    GameDataTableManager::onFailed = [](const std::string& table, const std::string& reason) {
        std::fprintf(stderr, "tables: the game can't read %s: %s\n", table.c_str(), reason.c_str());
    };
    preview::OpenPackages();
    if (!GameDataTableManager::isInitFinish) return 1;
    TellOfLastSeason();
    return CheckTexts() + CheckBoxes() + int(faults.size()) ? 1 : 0;
}
