// Loads the finished tables as the game does. Reports the rows that would stop the game, and faults that only show when all
// tables are loaded: a season without a pass, a mode whose wins aren't counted.
#pragma once
#include "builder/tables/CellWriter.h"
#include "builder/tables/TableText.h"

namespace builder {

class CatalogueCheck {
public:
    using Written = std::map<std::string, std::string, std::less<>>;  // the tables as the game gets them, by name

    CatalogueCheck(const Written&, const TableTexts&, const IdBook& content, std::vector<Fault>&);
    void Run();

private:
    bool Read(std::string_view table, std::string_view keyColumn);
    void CheckSeasons();
    void CheckModes();
    void Blame(std::string_view table, std::string_view id, const std::string& what);

    const Written& written;
    const TableTexts& tables;
    const IdBook& content;
    std::vector<Fault>& faults;
};

}  // namespace builder
