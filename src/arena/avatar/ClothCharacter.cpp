/*
 * Hides a costume's cloth for timerefresh seconds at each restart and then shows it again, unless
 * a caller has stopped it and so decides alone whether it shows.
 */
#include "arena/avatar/ClothCharacter.h"

#include "arena/avatar/AvatarBody.h"

void ClothCharacter::Display(bool display, bool stop) {
    isStop = stop;
    if (cloth) cloth->SetActive(display);
    if (trans) trans->SetActive(display);
}

void ClothCharacter::OnRestart() {
    if (isStop) return;
    if (refresh) refresh->StopAndDelete();
    if (!GetNode()->IsActive()) return;
    Display(false, false);
    refresh = Service::Timmer::Wait(timerefresh, GetNode(), [this] {
        // Display may have stopped the cloth during the wait; without this second test the timer
        // would override it.
        if (!isStop) Display(true, false);
    });
}

void ClothCharacter::DisableAllCloth(const AvatarBody& body) {
    for (ClothCharacter* cloth : body.GetAllCloth()) cloth->Display(false, true);
}
void ClothCharacter::UndisableAllCloth(const AvatarBody& body) {
    for (ClothCharacter* cloth : body.GetAllCloth()) cloth->Display(true, true);
}
