/*
 * Scans the server's list of granted items in order and returns the instance ID of the first whose
 * ItemId matches.
 */
#include "player/api/ApiService.h"

#include "foundation/formula/Formula.h"

std::string ApiService::ResultHandleCallback::GetItemInstanceIDfromItemGrantResults(std::string_view itemID, std::string_view json) {
    if (json.empty()) return {};
    for (const Service::Formula& granted : Service::Formula::JsonToFormulas(json))
        if (granted["ItemId"].Text == itemID) return granted["ItemInstanceId"].Text;
    return {};
}
