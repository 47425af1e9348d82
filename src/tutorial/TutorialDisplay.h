// Parts of the match's interface by name, so that a lesson can introduce them one after the other.
//
//     TutorialTools::Display::CloseInterfaceZone({interfacezone::idleitems, interfacezone::recycle});
//     TutorialTools::Display::OpenInterfaceZone({interfacezone::idleitems});   // shows them again
#pragma once
#include <initializer_list>

#include "core/Fields.h"

struct TutorialDisplay {
    // inventoryHighlight: the bag highlights what the player can use. nextCharacter: the arrows of a hero's page. usingaction and
    // notif are only ever closed.
    ENUM_IN_CLASS(interfacezone, ability, rampagebar, communication, setting, recycle, viewProfile, timer, console, turnalert, notif,
                  inventoryHighlight, changeCamera, nextCharacter, usingaction, inventorynotif, idleitems)

    static void CloseInterfaceZone(std::initializer_list<interfacezone>, bool isShown = false);
    static void OpenInterfaceZone(std::initializer_list<interfacezone> zones) { CloseInterfaceZone(zones, true); }
};
