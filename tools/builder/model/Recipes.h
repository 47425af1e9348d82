// The texts of content/models/, cut into models, macros and clips that can be found by name.
// docs/models.md describes the format.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "builder/Fault.h"
#include "builder/Folder.h"

namespace builder {

struct RecipeLine {
    int number = 0;
    std::vector<std::string> words;  // comments and blank lines are gone
};

struct Recipe {
    enum class Kind { model, macro, clip };

    Kind kind = Kind::model;
    std::string name, file;
    RecipeLine head;
    std::vector<RecipeLine> lines;
};

class Recipes {
public:
    // Adds all recipes of a text. Faults outside of a recipe are added to `faults`.
    void Add(const std::string& file, const std::string& text);

    const Recipe* Find(Recipe::Kind kind, const std::string& name) const;
    const std::map<std::pair<Recipe::Kind, std::string>, Recipe>& All() const { return all; }
    // Everything that a model depends on: its text and that of all it uses.
    std::string Source(const Recipe&) const;

    std::vector<Fault> faults;

private:
    std::map<std::pair<Recipe::Kind, std::string>, Recipe> all;
};

}  // namespace builder
