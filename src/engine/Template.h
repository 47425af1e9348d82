// Template: a tree of nodes in a file, from which the game makes copies. Scenes are templates too.
//
//     <Panel name="SettingsPage" size="1280 720">                      <!-- a node and the behaviour it carries -->
//       <SettingsMenuPage btns="tab-account tab-general">              <!-- no name: a further behaviour of that node -->
//         <General root="general" btnsPC="lb_size"/>                   <!-- inside a behaviour: records and lists of records -->
//       </SettingsMenuPage>
//       <Button name="tab-account" at="-330 190" click="SettingsPage.ChangeTap(0)"/>
//       <Node name="general" active="false"/>                          <!-- a node without a behaviour -->
//       <Use template="ui/Button" name="ok" text="fine">               <!-- another template, with changed fields -->
//         <Change node="caption" color="#3A2A1E"/>                     <!-- ... and in a node below it -->
//       </Use>
//     </Panel>
//
//     Node* page = engine::Instantiate(engine::Load<engine::Template>("ui/SettingsPage"));
//
// Place of a node: at, turn (degrees), scale, layer (name or number), active; size goes to the behaviour that has one.
// A reference is the name of a node in the same file, or its id="..." where names repeat; "ok/caption" looks below a
// node. An omitted one binds to the only node with the field's own name. Short lists are written in one attribute, separated
// by spaces, or by ";" if their parts contain spaces. A call is "node.Operation(arguments)"; without a node it goes to the
// next behaviour above that has the operation. A field may also be an element: <story>long text</story>.
#pragma once
#include <memory>
#include <stdexcept>

#include "engine/Asset.h"
#include "engine/Scene.h"

namespace engine {

class Template : public Resource {
public:
    explicit Template(Node* original) : root(original) {}
    ~Template() override;

    // The original. It is never live and gets no hooks; settings and tables are read and changed directly in it.
    Node* GetRoot() const { return root; }
    template <class T> T* Get() const { return root->Get<T>(); }

private:
    Node* root;
};

// All faults of one file, each "file:line:column: node/path: Behaviour.field: what is wrong".
struct TemplateFaults : std::runtime_error {
    explicit TemplateFaults(std::vector<std::string>);
    std::vector<std::string> list;
};

// Makes a template from its text, or throws TemplateFaults and leaves nothing behind. The file is named in messages.
std::unique_ptr<Template> ReadTemplate(const std::string& file, std::string text);
// The same, only to look for faults, missing pictures, sounds and other assets among them: for tools and tests.
std::vector<std::string> CheckTemplate(const std::string& file, std::string text);
std::vector<std::string> CheckAllTemplates();  // every one among the assets

// From here on Load<Template>("ui/SettingsPage") reads the asset "ui/SettingsPage.prefab".
void AddTemplateLoader();

// A copy at the root of the scene, with the place in the world and the name of the source, which may be a template or a
// live node. It takes every listed field as it stands now; references inside the tree point at the copies. Wake() runs
// inside this call. None for none.
Node* Instantiate(const Node* source);
inline Node* Instantiate(const Template* t) { return t ? Instantiate(t->GetRoot()) : nullptr; }
inline Node* Instantiate(const Asset<Template>& t) { return Instantiate(t.Get()); }
// Copies the behaviour's node and gives the behaviour's twin.
Behaviour* InstantiateBehaviour(const Behaviour*);
template <class T>
    requires std::is_base_of_v<Behaviour, T>
T* Instantiate(const T* behaviour) {
    return static_cast<T*>(InstantiateBehaviour(behaviour));
}

}  // namespace engine
