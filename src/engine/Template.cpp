/*
 * Turns template text into node trees and makes live copies of them. Reading and checking share
 * TemplateReader, which yields a tree or a list of faults, never both; a Template then owns its
 * tree until it is destroyed. Instantiating goes through a Copier, which afterwards can tell which
 * copy belongs to which original.
 */
#include "engine/Template.h"

#include <algorithm>

#include "engine/Copier.h"
#include "engine/TemplateReader.h"
#include "engine/World.h"
#include "engine/files/Assets.h"

namespace engine {

Template::~Template() { World::Get().Discard(root); }

// The base is initialized before the member, so the message is joined from the lines while they
// are still there, and only then are they moved into list.
TemplateFaults::TemplateFaults(std::vector<std::string> l)
    : std::runtime_error([&] {
          std::string all;
          for (const std::string& line : l) all += (all.empty() ? "" : "\n") + line;
          return all;
      }()),
      list(std::move(l)) {}

std::unique_ptr<Template> ReadTemplate(const std::string& file, std::string text) {
    TemplateReader reader(file, std::move(text), false);
    if (Node* root = reader.Read()) return std::make_unique<Template>(root);
    throw TemplateFaults(reader.GetFaults());
}

std::vector<std::string> CheckTemplate(const std::string& file, std::string text) {
    TemplateReader reader(file, std::move(text), true);
    if (Node* root = reader.Read()) World::Get().Discard(root);
    return reader.GetFaults();
}

std::vector<std::string> CheckAllTemplates() {
    std::vector<std::string> faults;
    for (const std::string& name : FindAssets(".prefab"))
        if (auto text = ReadAsset(name)) std::ranges::move(CheckTemplate(name, std::move(*text)), std::back_inserter(faults));
    return faults;
}

void AddTemplateLoader() {
    // A missing asset gives null, while a faulty one leaves as an exception from ReadTemplate().
    AddLoader<Template>([](const std::string& name) -> Template* {
        const std::string file = name.ends_with(".prefab") ? name : name + ".prefab";
        auto text = ReadAsset(file);
        return text ? ReadTemplate(file, std::move(*text)).release() : nullptr;
    });
}

namespace {

Node* Live(Copier& copier, const Node* source) {
    if (!source || !source->IsAlive()) return nullptr;
    Node* copy = copier.Copy(source, nullptr);
    // The copy has no parent, so the source's place in the world serves as its local one. It is
    // set before Finish(), which completes the copy.
    copy->SetLocalPosition(source->GetPosition());
    copy->SetLocalRotation(source->GetRotation());
    copy->SetLocalScale(source->GetScale());
    World::Get().Finish(copy);
    return copy;
}

}  // namespace

Node* Instantiate(const Node* source) {
    Copier copier;
    return Live(copier, source);
}

Behaviour* InstantiateBehaviour(const Behaviour* source) {
    if (!source || !source->IsAlive()) return nullptr;
    Copier copier;
    Live(copier, source->GetNode());
    return static_cast<Behaviour*>(copier.FindTwin(source));
}

}  // namespace engine
