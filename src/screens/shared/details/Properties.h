// What actions, abilities, blocks and activities are, in a few words and signs: the chips and properties that details show.
//
//     for (const Properties::Tag& tag : Properties::TagsOf(action)) ...        // "Attack", "From afar", "One block"
#pragma once
#include <string>
#include <vector>

#include "engine/Math.h"

struct ActionData;
struct GameActivityData;

namespace Properties {

struct Tag {
    std::string key;
    std::string Name() const;
    engine::Color TagColor() const;
};
std::vector<Tag> TagsOf(const ActionData*, std::vector<Tag> first = {});

// The table of an action: "Gives you away: No", one line each.
std::string FullStatOf(const ActionData&);

struct Property {
    std::string key;      // of a sign in the catalogue; one without a sign is left out
    std::string message;  // instead of the sign's own name
    bool isFaded = false;
};
std::vector<Property> PropertiesOf(const ActionData&);
std::vector<Property> PropertiesOf(const GameActivityData&);
// `defines`: the keys of everything on the block. "Show" is faded if "Hide" is among them.
std::vector<Property> PropertiesOf(const std::vector<std::string>& keys, const std::vector<std::string>& defines);

}  // namespace Properties
