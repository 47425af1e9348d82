// Reads answers of the game server that name what was granted.
// Nothing in the game uses it today: it is there for what is to come.
#pragma once
#include <string>
#include <string_view>

namespace ApiService::ResultHandleCallback {

// Of a list like [{"ItemId": "box_toy", "ItemInstanceId": "ITM-.."}], or empty.
std::string GetItemInstanceIDfromItemGrantResults(std::string_view itemID, std::string_view json);

}  // namespace ApiService::ResultHandleCallback
