// Lists that come with the game and are only changed in memory: "accessorie" and "characterjoint", for avatar editors.
// Nothing in the game uses it yet.
#pragma once
#include "foundation/formula/Formula.h"

namespace LocalUtility {

class ApplicationDatabase {
public:
    explicit ApplicationDatabase(std::string_view name) : data(Get(name, false)) {}

    Service::Formula::Entry Get(std::string_view key) const { return data.GetFormula(key); }  // never null; empty when there is none
    void Save(std::string_view key, const Service::Any& value);
    void SaveFormulaData(const Service::Formula::Entry& entry) { data.AddOrUpdateFormula(entry); }

    static Service::Formula Get(std::string_view name, bool isReload);  // read once

private:
    Service::Formula data;
};

}  // namespace LocalUtility
