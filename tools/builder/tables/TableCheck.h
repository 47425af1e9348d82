// Checks all tables against their rules and writes them as the game reads them.
#pragma once
#include "builder/tables/CellWriter.h"
#include "builder/tables/TableText.h"

namespace builder {

class TableCheck {
public:
    // `known` lists what else cells may refer to: models, clips, backgrounds, and pictures by their folders.
    TableCheck(const AllRules&, const TableTexts&, IdBook known, std::vector<Fault>&);

    std::string WriteTable(const std::string& name, std::string_view keyColumn) const;
    std::string WriteTexts(const std::string& language) const;  // "EN"

private:
    void CollectIds();
    void CollectNames();
    std::string WriteCells(const TableRules&, const TableRow&) const;
    void CheckName(const TableRules&, const TableRow&) const;
    void CheckPictures(const TableRules&, const TableRow&) const;
    std::string TextIn(const TableRow&, const std::string& column) const;
    void CheckText(const TableRow&, const TableCell&, std::string_view text) const;
    void CheckLanguages() const;
    void Blame(const TableRow&, const TableCell*, const std::string& what) const;

    const AllRules& rules;
    const TableTexts& tables;
    std::vector<Fault>& faults;
    IdBook ids, off, all;  // enabled rows; disabled rows; both, for references in disabled rows
    std::map<std::string, std::string> namedLike;  // rows that take the name of another text
    CellWriter writer{ids, off}, writerOfOff{all, off};
};

}  // namespace builder
