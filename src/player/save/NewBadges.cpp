/*
 * Keeps one entry for each unseen thing in a Formula stored locally under the user's id. The
 * entry's presence is what counts, not its value. Every call loads the store afresh, and changes
 * are saved at once.
 */
#include "player/save/NewBadges.h"

#include "foundation/formula/Formula.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"

namespace LocalUtility {

namespace {

std::string BadgesName() { return (Owner::User ? Owner::User->m_userproperty->UserID : std::string()) + ".userNewest"; }
// The kind keeps equal ids apart: kind "A" with id "7" gives "A_7", kind "B" gives "B_7".
std::string EntryName(std::string_view kind, std::string_view ID) { return std::string(kind) + "_" + std::string(ID); }

}  // namespace

void UserNewestItemLocal::Add(std::string_view kind, std::string_view ID) {
    if (Has(kind, ID)) return;
    Service::Formula store = Service::Formula::GetByLocal(BadgesName());
    store.AddFormula(EntryName(kind, ID), true);
    store.SaveToLocal(BadgesName());
}
bool UserNewestItemLocal::Has(std::string_view kind, std::string_view ID) {
    return Service::Formula::GetByLocal(BadgesName())[EntryName(kind, ID)].isHave;
}
void UserNewestItemLocal::Remove(std::string_view kind, std::string_view ID) {
    Service::Formula store = Service::Formula::GetByLocal(BadgesName());
    store.DesFormula(EntryName(kind, ID));
    store.SaveToLocal(BadgesName());
}

}  // namespace LocalUtility
