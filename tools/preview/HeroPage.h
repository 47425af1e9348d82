// Any hero in any costume, accessories, colour and movement. Dragging turns the hero.
#pragma once
#include <string>
#include <vector>

#include "arena/avatar/AvatarObj.h"
#include "engine/widgets/Label.h"

namespace preview {

class HeroPage : public engine::Behaviour {
public:
    static void Open();

    void Wake() override;
    void Step() override;

    FIELDS_AFTER(engine::Behaviour);

private:
    struct Choice {
        std::string name;
        std::vector<std::string> options;  // as people read them
        std::vector<std::string> ids;
        std::size_t chosen = 0;
        void (HeroPage::*apply)();
        engine::Ref<engine::Label> value;
        const std::string& Id() const { return ids[chosen]; }
    };
    void AddChoice(const std::string& name, void (HeroPage::*apply)(), std::vector<std::string> ids, std::vector<std::string> options = {});
    void AddAccessories(const std::string& slot);
    void AddRow(std::size_t);
    void Choose(std::size_t row, int step);

    void MakeHero();
    void Dress();
    void Wear();
    void Paint();
    void Play();

    engine::Node* stage = nullptr;
    engine::Ref<AvatarObj> hero;
    std::vector<Choice> choices;
};

// Opens the game's tables, templates and costumes as they were built last: once for each scene that needs them.
void OpenCatalogue();

}  // namespace preview
