/*
 * Splits recipe files into named recipes and finds them by kind and name. Add cuts a text at each
 * line that starts with model, macro or clip and collects faults without stopping. Source writes a
 * recipe out together with the recipes it uses, so it gives the full text only after the files
 * have been added.
 */
#include "builder/model/Recipes.h"

#include <set>
#include <sstream>

#include "builder/model/LineReader.h"

namespace builder {
namespace {

void AppendSource(const Recipes& recipes, const Recipe& recipe, std::set<const Recipe*>& seen, std::string& out) {
    // A recipe is written once, which also ends the descent when recipes use each other in a
    // circle.
    if (!seen.insert(&recipe).second) return;
    const auto append = [&](const RecipeLine& line) {
        // Words are joined by single spaces and line numbers are left out, so a change of spacing
        // alone gives the same source.
        for (const std::string& word : line.words) out += word + ' ';
        out += '\n';
    };
    append(recipe.head);
    for (const RecipeLine& line : recipe.lines) {
        append(line);
        if (line.words[0] != "use" || line.words.size() < 2) continue;
        // The name may belong to a macro, a model or both, so whatever exists under it is
        // included.
        for (const Recipe::Kind kind : {Recipe::Kind::macro, Recipe::Kind::model})
            if (const Recipe* used = recipes.Find(kind, line.words[1])) AppendSource(recipes, *used, seen, out);
    }
}

}  // namespace

void Recipes::Add(const std::string& file, const std::string& text) {
    static const std::map<std::string, Recipe::Kind> kinds = {
        {"model", Recipe::Kind::model}, {"macro", Recipe::Kind::macro}, {"clip", Recipe::Kind::clip}};
    std::istringstream in(text);
    std::string line;
    Recipe ignored;  // collects the lines below a name that exists already
    Recipe* recipe = nullptr;
    for (int number = 1; std::getline(in, line); ++number) {
        RecipeLine now{number, SplitWords(line)};
        if (now.words.empty()) continue;
        const auto kind = kinds.find(now.words[0]);
        if (kind == kinds.end()) {
            if (recipe) recipe->lines.push_back(std::move(now));
            else faults.push_back({file, number, "expected model, macro or clip first"});
            continue;
        }
        if (now.words.size() < 2) {
            faults.push_back({file, number, now.words[0] + " needs a name"});
            // The empty name lets reading go on, so the lines below have a recipe to go to and
            // cause no faults of their own.
            now.words.push_back("");
        }
        const std::string name = now.words[1];
        const auto [place, isNew] = all.try_emplace({kind->second, name}, Recipe{kind->second, name, file, now, {}});
        if (!isNew)
            faults.push_back(
                {file, number,
                 now.words[0] + ' ' + name + " is already in " + place->second.file + ':' + std::to_string(place->second.head.number)});
        // The pointer stays valid while more recipes are added, since a map does not move its
        // entries.
        recipe = isNew ? &place->second : &ignored;
    }
}

const Recipe* Recipes::Find(Recipe::Kind kind, const std::string& name) const {
    const auto found = all.find({kind, name});
    return found == all.end() ? nullptr : &found->second;
}

std::string Recipes::Source(const Recipe& recipe) const {
    std::set<const Recipe*> seen;
    std::string source;
    AppendSource(*this, recipe, seen, source);
    return source;
}

}  // namespace builder
