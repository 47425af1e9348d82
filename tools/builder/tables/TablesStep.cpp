/*
 * Plans the jobs that deliver the game's tables. The column rules are read first, then the table
 * texts, then the names of models, clips, pictures and currencies that cells may refer to; the
 * checker writes its tables from these. Faults of the tables collect in one list, which TableCheck
 * holds by reference, and if that list isn't empty, an exception ends the plan before any job is
 * made.
 */
#include "builder/tables/TablesStep.h"

#include "builder/model/Recipes.h"
#include "builder/pictures/PictureText.h"
#include "builder/tables/CatalogueCheck.h"
#include "builder/tables/TableCheck.h"
#include "foundation/settings/LanguageType.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/reward/GameResource.h"

namespace builder {
namespace {

const std::string folder = "tables/", rulesFile = folder + "columns.txt";

Job TableJob(const std::string& name, const std::string& text) {
    // The function copies both strings, because the job outlives the map in Plan from which they
    // come.
    return {name, text, [name, text] {
                return std::vector<engine::PackedAsset>{{std::string(delivered) + "database/" + name + ".txt", text}};
            }};
}

// What cells can refer to besides rows.
IdBook ListContent(const Folder& content) {
    IdBook known;
    Recipes recipes;
    std::vector<Fault> elsewhere;  // faults of models and pictures are reported by their own steps
    for (const std::string& file : content.Names("models/", ".txt")) recipes.Add(file, content.Read(file));
    for (const auto& [key, recipe] : recipes.All()) {
        if (recipe.kind == Recipe::Kind::clip) known["clips"].insert(recipe.name);
        if (recipe.kind == Recipe::Kind::model) known[recipe.file.substr(0, recipe.file.rfind('/'))].insert(recipe.name);
    }
    for (const char* files : {"Prefabs/", "packages/", "ui/"})
        for (const std::string& file : content.Names(files)) {
            // "ui/kit/Button.prefab" is listed as "Button" under "ui/kit".
            const std::size_t slash = file.rfind('/');
            known[file.substr(0, slash)].insert(file.substr(slash + 1, file.rfind('.') - slash - 1));
        }
    // Must come after the loop above, which fills the list that is copied here.
    known["backgrounds"] = known["packages/background"];
    for (const PictureLine& line : ReadPictureTexts(content, elsewhere)) known["pictures/" + line.folder].insert(line.name);
    for (const std::string_view currency : GameResource::res_keys) known["currencies"].emplace(currency);
    return known;
}

}  // namespace

std::vector<Job> TablesStep::Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) {
    if (!content.Has(rulesFile)) return {};
    const AllRules rules = ReadColumnRules(rulesFile, content.Read(rulesFile));
    // The entry for texts exists from the start, even if no file contains any.
    TableTexts tables{{"texts", {}}};
    std::vector<Fault> faults;
    for (const std::string& file : content.Names(folder, ".txt"))
        if (file != rulesFile) ReadTableText(file, content.Read(file), tables, faults);

    const IdBook known = ListContent(content);
    CatalogueCheck::Written written;
    const TableCheck check(rules, tables, known, faults);
    for (const auto& table : GameDataTableManager::Tables()) {
        const std::string name(table.name);
        if (rules.contains(name)) written[name] = check.WriteTable(name, table.keyColumn);
        else faults.push_back({rulesFile, 0, "the game reads the table " + name + ", but it is not described here"});
    }
    // Plain tables are written without a key column, hence the empty name.
    for (const auto& [name, table] : rules)
        if (table.isPlain) written[name] = check.WriteTable(name, {});
    for (const core::Enumerator& language : core::Enumerators<LanguageType>())
        if (LanguageType(language.value) != LanguageType::none)
            written["LanguageData_" + std::string(language.name)] = check.WriteTexts(std::string(language.name));
    // The catalogue is checked only if the tables have no faults so far; what it finds joins the
    // same list and stops the plan as well.
    if (faults.empty()) CatalogueCheck(written, tables, known, faults).Run();
    if (!faults.empty()) throw Faults(std::move(faults));
    std::vector<Job> jobs;
    for (const auto& [name, text] : written) jobs.push_back(TableJob(name, text));
    return jobs;
}

}  // namespace builder
