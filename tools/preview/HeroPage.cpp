/*
 * Builds a page for viewing heroes: a panel of rows on the left, and a stage with the chosen hero
 * beside it. Open loads the game tables and sets up the camera before it adds the page, since Wake
 * reads those tables to fill the choices. Each row's buttons go through Choose, which moves the
 * row's index and calls the method stored with it. Those methods read the current ids from the
 * shared choices by fixed position: 0 hero, 1 costume, 2 to 5 accessories, 6 colour, 7 movement.
 * Adding or reordering a row therefore means changing these numbers too.
 */
#include "preview/HeroPage.h"

#include <set>

#include "arena/avatar/ColorPlayer.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Root.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "preview/Board.h"

namespace preview {
namespace {

using Character::CharacterData;
using Costume::CostumeData;

constexpr Vec2 panelSize{620, 1000};
constexpr float rowHeight = 116, panelX = -620;

Node* Use(const char* kitPart, Node* parent, Vec3 at) {
    Node* node = Instantiate(Load<Template>(std::string("ui/kit/") + kitPart));
    node->SetParent(parent, false);
    node->SetLocalPosition(at);
    return node;
}

// The box is 12 taller than the font size, so size 40 gets a height of 52. Text too long for the
// width shrinks.
Label* Write(Node* parent, Vec3 at, int width, int size, const std::string& text) {
    auto* label = CreateNode("text", parent)->Add<Label>();
    label->GetNode()->SetLocalPosition(at);
    label->SetSize(width, size + 12);
    label->fontSize = size;
    label->text = text;
    label->color = {0.16f, 0.13f, 0.31f, 1};
    label->overflow = Label::Overflow::shrink;
    return label;
}

}  // namespace

void OpenCatalogue() {
    AssetsBundleHandle::OpenBuilt("build/content");
    GameDataTableManager::Reset();
    // Set after Reset and before InitGameDataTable, so that the tables are read through
    // LoadDatabase.
    GameDataTableManager::readText = LoadAssetsCenter::LoadDatabase;
    GameDataTableManager::InitGameDataTable();
}

void HeroPage::Open() {
    OpenCatalogue();
    auto* camera = CreateNode("camera")->Add<Camera>();
    camera->isMain = true;
    camera->background = {0.53f, 0.74f, 0.94f, 1};
    camera->fieldOfView = 22;
    camera->GetNode()->SetPosition({-1.2f, 2.1f, -7.4f});
    camera->GetNode()->LookAt({-0.78f, 0.88f, 0});
    CreateNode("heroes")->Add<HeroPage>();
}

void HeroPage::Wake() {
    stage = CreateNode("stage");
    stage->SetEuler({0, 165, 0});
    Board::Put("blocks/green_lawn", {}, 0, 1, stage);
    Board::Put("blocks/green_root", {}, 0, 1, stage);
    Node* screen = CreateNode("screen");
    screen->Add<Root>();
    screen->Add<Panel>();
    Use("Panel", screen, {panelX, 0, 0})->Get<Widget>()->SetSize(int(panelSize.x), int(panelSize.y));

    std::vector<std::string> ids, names;
    for (const CharacterData* hero : CharacterData::CharacterDatas.All()) {
        ids.push_back(hero->ID);
        names.push_back(hero->Species);
    }
    AddChoice("hero", &HeroPage::MakeHero, ids, names);
    // The single empty id only holds place 1 in the list. MakeHero replaces it with the costumes
    // of the chosen hero.
    AddChoice("costume", &HeroPage::Dress, {""});
    for (const char* slot : {"Head", "Body", "Hand", "Foot"}) AddAccessories(slot);
    ids = {"-1"};
    names = {"plain"};
    for (std::size_t i = 0; i < GameSetting::setting().ColorSeatsBase.size(); ++i) {
        // Ids count from 0 and labels from 1: id "0" is shown as "team 1". The "-1" in front
        // stands for no team, which Paint tests for.
        ids.push_back(std::to_string(i));
        names.push_back("team " + std::to_string(i + 1));
    }
    AddChoice("colour", &HeroPage::Paint, ids, names);
    ids.clear();
    for (const auto& [name, value] : core::Enumerators<AnimState>())
        if (value >= 0) ids.emplace_back(name);
    AddChoice("movement", &HeroPage::Play, ids);
    for (std::size_t i = 0; i < choices.size(); ++i) AddRow(i);
    // Comes last because it reads the accessory and colour choices as well, through Wear and
    // Dress.
    MakeHero();
}

void HeroPage::AddChoice(const std::string& name, void (HeroPage::*apply)(), std::vector<std::string> ids,
                         std::vector<std::string> options) {
    // Without separate labels the ids are shown themselves. Both lists must keep the same length
    // and order, as one index serves both.
    if (options.empty()) options = ids;
    choices.push_back({.name = name, .options = std::move(options), .ids = std::move(ids), .apply = apply});
}

// Each model once, whichever hero it belongs to in the catalogue.
void HeroPage::AddAccessories(const std::string& slot) {
    // The empty id comes first, so each slot starts with nothing chosen.
    std::vector<std::string> ids{""}, names{"nothing"};
    std::set<std::string> known;
    for (const CostumeData* one : CostumeData::GetCostumes(Costume::CostumeType::Accessorie, false))
        if (const std::string& model = one->RowData.GetValue("Model"); core::NameOf(one->Slot) == slot && known.insert(model).second) {
            ids.push_back(one->ID);
            names.push_back(model);
        }
    AddChoice(slot, &HeroPage::Wear, ids, names);
}

void HeroPage::AddRow(std::size_t row) {
    Node* screen = Root::Get()->GetNode();
    // Rows run down from the top edge of the panel, whose centre is at 0: row 0 lies at 500 - 116
    // * 0.62 = 428, row 7 at about -384.
    const float y = panelSize.y / 2 - rowHeight * (float(row) + 0.62f);
    for (const auto& [mark, x, step] : {std::tuple{"back", -235.f, -1}, {"next", 235.f, 1}}) {
        Node* button = Use("IconButton", screen, {panelX + x, y, 0});
        button->FindBelow("mark")->Get<Image>()->sprite = Asset<Sprite>(std::string("marks/") + mark);
        button->Get<Button>()->click.Set([this, row, step = step] { Choose(row, step); });
    }
    Write(screen, {panelX, y + 26, 0}, 350, 24, choices[row].name);
    choices[row].value = Write(screen, {panelX, y - 12, 0}, 350, 40, "");
}

void HeroPage::Choose(std::size_t row, int step) {
    Choice& choice = choices[row];
    const std::size_t count = choice.ids.size();
    // Adding count keeps the unsigned sum from going below zero, so the choice wraps at both ends.
    // With 5 options, a step of -1 from 0 gives (0 + 5 + 4) % 5 = 4.
    choice.chosen = (choice.chosen + count + std::size_t(step + int(count))) % count;
    (this->*choice.apply)();
}

void HeroPage::MakeHero() {
    if (hero) Destroy(hero->GetNode());
    hero = AvatarObj::Create(choices[0].Id(), stage);
    hero->body->fineness = ".menu";
    hero->Init();
    hero->animation->isIdelAnim = true;
    Choice& costumes = choices[1];
    costumes.ids.clear();
    costumes.options.clear();
    for (const CostumeData* one : CostumeData::GetCostumes_byCharacterID(choices[0].Id(), Costume::CostumeType::Skin, false)) {
        costumes.ids.push_back(one->ID);
        costumes.options.push_back(one->RowData.GetValue("Model"));
    }
    // The index carries over from the previous hero, who may have had more costumes: 4 becomes 2
    // if the new one has three.
    costumes.chosen = std::min(costumes.chosen, costumes.ids.size() - 1);
    // A new hero has none of the earlier choices applied, so costume, colour (through Dress) and
    // accessories are put on again.
    Dress();
    Wear();
}

void HeroPage::Dress() {
    hero->body->OnEquipCostume(choices[1].Id());
    // Changing the costume is always followed by the colour, so that the chosen team also applies
    // to the new skin.
    Paint();
}

void HeroPage::Wear() {
    // Takes everything off first, then equips all four slots together, so changing one slot keeps
    // the other three.
    hero->body->OnUnEquipAccessories();
    std::vector<std::string> ids;
    for (std::size_t i = 2; i < 6; ++i) ids.push_back(choices[i].Id());
    hero->body->OnEquipAccessories(ids);
}

void HeroPage::Paint() {
    const std::int32_t team = std::stoi(choices[6].Id());
    if (team < 0)
        hero->body->ChangeTexture(nullptr);
    else
        hero->body->ChangePlayerColorOnTexture(ColorPlayer::Of(ColorPlayer::ColorShade::ColorSeatsBase, team), -1);
}

void HeroPage::Play() {
    hero->animation->StopLoop();
    // The lookup finds a value because the ids of this row were taken from the names of AnimState
    // itself.
    hero->animation->OnAnimState(*core::ValueOf<AnimState>(choices[7].Id()));
}

// Repeats the chosen movement.
void HeroPage::Step() {
    // Labels are refreshed here from the current indexes, so Choose and MakeHero need not touch
    // them.
    for (Choice& choice : choices) choice.value->text = choice.options[choice.chosen];
    // Drags turn the stage only right of the panel: at a width of 1000, from beyond x = 360.
    const bool isOnStage = GetPointer().x > float(GetScreenWidth()) * 0.36f;
    if (IsPointerHeld() && isOnStage) stage->Turn({0, -GetPointerMove().x * 0.5f, 0});
    // The first movement in the list is not repeated. Others start again once the animator is back
    // in "idle_main", which also starts the chosen movement on a newly made hero.
    if (choices[7].chosen > 0 && hero->animation->animator->GetState() == "idle_main") Play();
}

}  // namespace preview
