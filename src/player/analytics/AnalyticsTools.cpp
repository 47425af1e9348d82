/*
 * Adds counts to the memo of the signed-in player's tools, and drops them while Owner::Tools() is
 * null. The longer Save overloads only build a key and end in the first one.
 */
#include "player/analytics/AnalyticsTools.h"

#include "player/tools/UtilsMemo.h"
#include "player/UserData.h"

void AnalyticsTools::Save(std::string_view key, double value) {
    if (OwnerTools* tools = Owner::Tools()) tools->Memo->AddMemo(key, value);
}
void AnalyticsTools::Save(std::string_view key, GameResource::ResourceType type, double value) { Save(key, core::NameOf(type), value); }
// No separator is added: "gachabox/" and "box_toy" give "gachabox/box_toy", so the key must bring
// its own slash.
void AnalyticsTools::Save(std::string_view key, std::string_view ID, double value) { Save(std::string(key).append(ID), value); }

void AnalyticsTools::SaveMemoArena(std::string_view memoKey, std::string_view ID, double value) {
    if (OwnerTools* tools = Owner::Tools()) tools->Memo->AddArenaMemo(memoKey, ID, value);
}
