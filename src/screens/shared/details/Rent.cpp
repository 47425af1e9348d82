/*
 * Shows a mark and a countdown for a hero that the player rents, and hides the mark again when the
 * time runs out.
 */
#include "screens/shared/details/Rent.h"

#include "foundation/time/Time.h"
#include "player/tools/UtilsCharacter.h"
#include "player/tools/UtilsRent.h"
#include "ui/widgets/TimeCountDown.h"

namespace ShopGUIService {

void Rent::OnRent(const std::string& characterID, std::function<void()> ended) {
    const OwnerTools* tools = Owner::Tools();
    // A hero that the player also owns doesn't count as rented, even while a rental is running.
    // Without owner tools nothing is looked up.
    const bool isRent = tools && tools->Rent->IsRent(characterID) && !tools->Character->FindUserCharacter(characterID);
    t_rent->SetActive(isRent);
    const auto end = Service::Time::UnixTimeStampToDateTime(isRent ? tools->Rent->DurationOfRent(characterID) : 0);
    TimeCountDown::InitLabelTimeExpire(ui_textTimeRent.Get(), end, engine::Bound(this, [this, ended = std::move(ended)] {
                                           t_rent->SetActive(false);
                                           if (ended) ended();
                                       }));
}

}  // namespace ShopGUIService
