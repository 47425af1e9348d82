/*
 * Turns a saved JSON file into tables for lookup and registers the loader that finds it by name.
 */
#include "ui/layout/LayoutLooks.h"

#include "engine/files/Assets.h"
#include "ui/layout/LayoutSnapshot.h"

LayoutLooks::LayoutLooks(const core::Json& file) {
    for (std::size_t i = 0; i < file.Size(); ++i) {
        styleIDs.push_back(file.keys[i]);
        const core::Json& look = file.items[i];
        // The file is nested by look, then node; here it is turned round, so one lookup by node
        // name yields all its looks.
        for (std::size_t n = 0; n < look.Size(); ++n) nodes[look.keys[n]].AddFormula(file.keys[i], LayoutSnapshot::FromJson(look.items[n]));
    }
}

void LayoutLooks::AddLoader() {
    engine::AddLoader<LayoutLooks>([](const std::string& name) -> LayoutLooks* {
        const std::string file = name + ".looks.json";
        const auto text = engine::ReadAsset(file);
        return text ? new LayoutLooks(core::Json::Parse(*text, file)) : nullptr;
    });
}
