// Reads the texts in which designers write tables. docs/tables.md describes the whole format.
//
//     table BuffData
//     bf_shield                          a row: its ID
//         Model     shield               a cell: its column, then its contents
//         Formula   duration 2           it may continue on deeper lines
//                   perfectarmor True
//
//     table PlayerProgressData  Lv  Exp  one row per line, cells separated by two spaces
//     1  0
//     2  100
//
//     texts  EN  TH  KR  CN              texts for players; EN+ is the longer text
//     bf_shield  Shield  โล่  방패  盾牌
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "builder/Fault.h"

namespace builder {

struct TableCell {
    std::string column, text;  // the lines of a long cell are kept apart by line feeds
    int line = 0;
};
struct TableRow {
    std::string id, file;
    int line = 0;
    std::vector<TableCell> cells;

    const TableCell* Find(std::string_view column) const;
};
using TableTexts = std::map<std::string, std::vector<TableRow>>;  // by table, in the order of files and lines

// Adds the rows of one file; lines that can't be read become faults.
void ReadTableText(const std::string& file, std::string_view text, TableTexts& tables, std::vector<Fault>& faults);

}  // namespace builder
