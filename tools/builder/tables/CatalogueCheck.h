// Reads the finished tables as the game does. What would stop the game is told of the row that stops it, and so is what only
// shows when all tables are together: a season without a pass, a mode whose wins nobody counts.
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
