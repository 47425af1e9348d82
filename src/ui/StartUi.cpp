#include "ui/StartUi.h"

#include "ui/PageTools.h"
#include "ui/Parent.h"
#include "ui/popups/PopupPage.h"
#include "ui/popups/SystemAlertPopup.h"

void StartUi() {
    engine::AddBehaviourKinds<Page, PageTools, Parent, PopupPage, SystemAlertPopup>();
}
