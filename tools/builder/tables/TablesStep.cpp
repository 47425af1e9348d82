#include "builder/tables/TablesStep.h"

#include "builder/tables/TableCheck.h"
#include "gamedata/GameDataTableManager.h"

namespace builder {
namespace {

const std::string folder = "tables/", rulesFile = folder + "columns.txt";

Job TableJob(const std::string& name, std::string text) {
    return {name, text, [name, text] { return std::vector<engine::PackedAsset>{{"Assets/AssetsResources/Editor/AssetsBundle/database/" + name + ".txt", text}}; }};
}

}  // namespace

std::vector<Job> TablesStep::Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) {
    if (!content.Has(rulesFile)) return {};
    const AllRules rules = ReadColumnRules(rulesFile, content.Read(rulesFile));
    TableTexts tables{{"texts", {}}};
    std::vector<Fault> faults;
    for (const std::string& file : content.Names(folder, ".txt"))
        if (file != rulesFile) ReadTableText(file, content.Read(file), tables, faults);

    std::vector<Job> jobs;
    const TableCheck check(rules, tables, faults);
    for (const auto& table : GameDataTableManager::Tables()) {
        const std::string name(table.name);
        if (rules.contains(name)) jobs.push_back(TableJob(name, check.WriteTable(name, table.keyColumn)));
        else faults.push_back({rulesFile, 0, "the game reads the table " + name + ", but nothing is said of it"});
    }
    for (const auto& [name, table] : rules)
        if (table.isPlain) jobs.push_back(TableJob(name, check.WriteTable(name, {})));
    for (const char* language : {"EN", "TH", "KR", "CN"}) jobs.push_back(TableJob(std::string("LanguageData_") + language, check.WriteTexts(language)));
    if (!faults.empty()) throw Faults(std::move(faults));
    return jobs;
}

}  // namespace builder
