// What all handles to one Formula share. Only the formula's own files include this.
#pragma once
#include "foundation/formula/Formula.h"
#include "foundation/formula/LocalPackageContent.h"

namespace Service {

struct FormulaContent {
    std::string nickname;
    std::vector<std::shared_ptr<FormulaData>> datas;
    std::unique_ptr<LocalPackageContent> local;
    bool isNested = false;        // the formula has been added to an entry
    bool isBeingWritten = false;  // stops the writer when a formula holds itself

    // True when this formula, or one below it, holds the entry.
    bool Reaches(const FormulaData&) const;
    // Makes an entry, and those in formulas below it, stop keeping `outer` alive.
    static void Loosen(FormulaData&, const std::shared_ptr<FormulaContent>& outer);
};

}  // namespace Service
