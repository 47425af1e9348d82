#include "player/views/Record.h"

namespace User::Inspector {

Record::Record(UserData& user) : ParentInspector(user) {
    const core::JsonText& memo = Raw().GameData.Record.Memo;
    if (memo.IsObject()) Memo = Service::Formula::JsonToFormula(memo.text);
}

}  // namespace User::Inspector
