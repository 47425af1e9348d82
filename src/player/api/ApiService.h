// Reads answers of the game server that name what was granted.
// Nothing in the game uses it yet.
#pragma once
#include <string>
#include <string_view>

namespace ApiService::ResultHandleCallback {

// From a list like [{"ItemId": "box_toy", "ItemInstanceId": "ITM-.."}]; empty if it is not there.
std::string GetItemInstanceIDfromItemGrantResults(std::string_view itemID, std::string_view json);

}  // namespace ApiService::ResultHandleCallback
