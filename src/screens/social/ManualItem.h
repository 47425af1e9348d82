// What the guide says about one thing, and the cells that list it.
#pragma once
#include <string>
#include <vector>

#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

struct ManualData;

struct ManualItem {
    std::string name, description;
    engine::Texture* icon = nullptr;
    std::vector<std::string> words;  // "Attack", "From afar", "One block"
    const char* paint = "deep";      // of the first one, and of the ground behind its picture
    const ManualData* manual = nullptr;
};
struct ManualGroup {
    const char* header;  // a key
    std::vector<ManualItem> items;
};
std::vector<ManualGroup> GroupsOfManual(std::string_view tab);  // action, environment, gameactivity

class ManualCell : public engine::Behaviour {
public:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Label> caption;
    ManualItem item;

    void Init(const ManualItem&);
    void OnSelectMe();
    FIELDS_AFTER(engine::Behaviour, picture, caption);
    CALLS(OnSelectMe);
};

class ManualSection : public engine::Behaviour {
public:
    engine::Ref<engine::Label> header;
    engine::Ref<engine::Grid> cells;
    engine::Ref<ManualCell> cell;

    void Init(const ManualGroup&);
    FIELDS_AFTER(engine::Behaviour, header, cells, cell);
};

class ManualChip : public engine::Behaviour {
public:
    engine::Ref<engine::Label> word;
    FIELDS_AFTER(engine::Behaviour, word);
};
