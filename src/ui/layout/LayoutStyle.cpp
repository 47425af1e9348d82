/*
 * Applies and records named looks for a list of nodes. On first use Prepare joins the saved looks
 * to the nodes by name, giving each node a formula with a snapshot for each look; LoadLayout then
 * restores the snapshot of the requested look on each node. Tools changes the same data in memory
 * by capturing the nodes as they stand. FindMissing and GetFault read the saved looks directly, so
 * they don't see looks added that way.
 */
#include "ui/layout/LayoutStyle.h"

#include "engine/Log.h"
#include "ui/layout/LayoutSnapshot.h"

using engine::Node;

void LayoutStyle::Prepare() {
    if (!LayoutDatas.empty()) return;
    const LayoutLooks* saved = GetSaved();
    for (const auto& n : nodes) {
        LayoutData& data = LayoutDatas.emplace_back(n ? n->name : "", n);
        // Without saved looks this is a mere default iterator; the test of saved on the next line
        // comes first, so it is never compared.
        const auto look = saved ? saved->nodes.find(data.ID) : decltype(saved->nodes.find("")){};
        if (saved && look != saved->nodes.end()) data.Formula.AddFormulas(look->second);
    }
    if (saved)
        for (const std::string& id : saved->styleIDs) StyleDatas.push_back({id});
}

bool LayoutStyle::Has(std::string_view styleID) const {
    return std::ranges::any_of(StyleDatas, [&](const StyleData& s) { return s.ID == styleID; });
}

void LayoutStyle::LoadLayout(std::string_view styleID) {
    Prepare();
    // An unknown name leaves lastcurrent empty and logs an error for each node that still exists.
    lastcurrent.reset();
    for (const StyleData& s : StyleDatas)
        if (s.ID == styleID && !lastcurrent) lastcurrent = s;
    for (const LayoutData& data : LayoutDatas) {
        if (!data.Target) continue;
        if (const auto snapshot = data.Formula.GetFormula(styleID); snapshot->isHave)
            LayoutSnapshot::Restore(*data.Target, snapshot->SubFormula(), setting);
        else engine::LogError("Not Found StyleID : " + std::string(styleID));
    }
}

std::string LayoutStyle::FindMissing(std::initializer_list<std::string_view> styleIDs) const {
    const LayoutLooks* saved = GetSaved();
    if (!saved) return {};  // reported where the file is loaded
    std::string missing;
    for (const std::string_view id : styleIDs)
        if (std::ranges::find(saved->styleIDs, id) == saved->styleIDs.end())
            missing += (missing.empty() ? "there is no look " : ", ") + std::string(id);
    return missing;
}

std::string LayoutStyle::GetFault() const {
    const LayoutLooks* saved = GetSaved();
    if (!saved) return {};
    for (const auto& n : nodes)
        for (const std::string& id : saved->styleIDs) {
            // A lost reference is treated like a name that the file lacks, so both end in the same
            // message.
            const auto look = n ? saved->nodes.find(n->name) : saved->nodes.end();
            if (look == saved->nodes.end() || !look->second[id].isHave)
                return "look " + id + " has no entry for " + (n ? n->name : "a node") + "; save the looks again";
        }
    return {};
}

// ---- creating looks

void LayoutStyle::Tools::Capture(LayoutStyle& l, std::string_view styleID) {
    engine::LogInfo("save : " + std::string(styleID));
    for (LayoutData& data : l.LayoutDatas) {
        if (!data.Target) continue;
        // The old snapshot is dropped first, so that Update replaces it instead of adding to it.
        data.Formula.DesFormula(styleID);
        data.Formula.AddFormula(styleID, LayoutSnapshot::Capture(*data.Target));
    }
}
void LayoutStyle::Tools::Save(LayoutStyle& l, std::string_view styleID) {
    // Prepare must come first, or Has would miss the saved names and let a second entry of the
    // same name in.
    l.Prepare();
    if (l.Has(styleID)) return;
    l.StyleDatas.push_back({std::string(styleID)});
    Capture(l, styleID);
}
void LayoutStyle::Tools::Update(LayoutStyle& l, std::string_view styleID) {
    l.Prepare();
    if (l.Has(styleID)) Capture(l, styleID);
}
void LayoutStyle::Tools::RemoveStyle(LayoutStyle& l, std::string_view styleID) {
    l.Prepare();
    const std::string id(styleID);  // a copy, since the argument may be part of the removed entry
    std::erase_if(l.StyleDatas, [&](const StyleData& s) { return s.ID == id; });
    for (LayoutData& data : l.LayoutDatas) data.Formula.DesFormula(id);
}
