/*
 * Shows a message with an optional picture and confirms itself once timetoClose has passed.
 */
#include "ui/popups/NotificationPopup.h"

#include "foundation/time/Timmer.h"
#include "ui/popups/PictureBefore.h"

void NotificationPopup::Wake() {
    if (ui_imgIcon) iconAnchorOffset = ui_textDescription->left.offset;
}

void NotificationPopup::open() {
    // Must come before the wait below takes the same name, or it would end the new timer.
    Service::Timmer::ForceFinish("notifpopup");
    isMute = true;
    ui_textDescription->text = content.Message;
    PutPictureBefore(ui_textDescription.Get(), ui_imgIcon.Get(), content.Icon, iconAnchorOffset);
    Service::Timmer::Wait(content.timetoClose, GetNode(), [this] { OnConfirmBtn(); })->ID = "notifpopup";
}
