#include "preview/Exhibits.h"

#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/draw/FlatSprite.h"
#include "engine/draw/Particles.h"
#include "engine/files/Assets.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/sound/SoundSource.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/Root.h"
#include "arena/pool/PoolManager.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "foundation/time/Timmer.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "preview/ActionPage.h"
#include "preview/ArenaPage.h"
#include "preview/HeroPage.h"
#include "preview/IslandPage.h"
#include "preview/MatchPage.h"
#include "preview/Screen.h"
#include "preview/Sheet.h"
#include "preview/StagePage.h"

namespace preview {
namespace {

constexpr Color sky{0.36f, 0.69f, 0.91f, 1}, desert{0.93f, 0.74f, 0.52f, 1}, winter{0.62f, 0.78f, 0.92f, 1};
constexpr Color seatColors[] = {{0.94f, 0.29f, 0.24f, 1}, {0.18f, 0.55f, 0.94f, 1}, {1, 0.76f, 0.18f, 1},
                           {0.65f, 0.36f, 0.92f, 1}, {0.21f, 0.72f, 0.35f, 1}, {1, 0.54f, 0.16f, 1}};

// Names of models below a folder, without the finer copies.
std::vector<std::string> ModelsIn(const std::string& folder) {
    std::vector<std::string> names;
    for (const std::string& asset : FindAssets("models/" + folder))
        if (asset.starts_with("models/" + folder) && asset.ends_with(".mesh") && !asset.ends_with(".menu.mesh") &&
            !asset.ends_with(".portrait.mesh"))
            names.push_back(asset.substr(7, asset.size() - 12));
    return names;
}

Node* Add(Node* stage, const std::string& model, Vec3 place = {}, float yaw = 0, float scale = 1) {
    MeshRenderer* renderer = Board::Put(model, place, yaw, scale, stage);
    renderer->castsShadow = !model.starts_with("blocks/") || model.ends_with("stones") || model.ends_with("tallgrass");
    return renderer->GetNode();
}

Figure* AddFigure(Node* stage, const std::string& model, const std::string& clip, float time, std::size_t seat, float yaw = 165) {
    Figure* figure = Board::PutFigure(model, {}, yaw, seatColors[seat % std::size(seatColors)], clip, time);
    figure->GetNode()->SetParent(stage, false);
    figure->GetNode()->SetLocalEuler({0, yaw, 0});
    figure->GetNode()->SetLocalScale({1.45f, 1.45f, 1.45f});
    return figure;
}

void OpenSurroundings(const std::string& terrain) {
    Surroundings& light = GetSurroundings() = {};
    if (terrain == "dry") {
        light.haze = {0.96f, 0.70f, 0.42f};
        light.seaNear = {0.50f, 0.22f, 0.08f};
        light.seaFar = {0.80f, 0.42f, 0.18f};
        light.foam = {1.1f, 0.75f, 0.45f};
    }
    if (terrain == "snow") {
        light.haze = {0.62f, 0.80f, 0.98f};
        light.seaNear = {0.10f, 0.30f, 0.52f};
        light.seaFar = {0.24f, 0.48f, 0.74f};
        light.foam = {0.85f, 0.95f, 1.05f};
    }
}

void OpenBoard(const std::string& terrain) {
    OpenSurroundings(terrain);
    static std::unique_ptr<Board> board;  // its nodes belong to the scene
    board = std::make_unique<Board>(terrain);
}

// Every critter, each in another costume.
void OpenCritters() {
    const auto all = ModelsIn("critters/");
    std::vector<std::string> critters, costumes;
    for (const std::string& name : all) {
        const std::string critter = name.substr(9, name.find('/', 9) - 9), costume = name.substr(name.rfind('/') + 1);
        if (critters.empty() || critters.back() != critter) critters.push_back(critter);
        if (critters.size() == 1 && costume != "bare") costumes.push_back(costume);
    }
    Sheet sheet(5, int(critters.size() + 4) / 5);
    for (std::size_t i = 0; i < critters.size() && !costumes.empty(); ++i) {
        const std::string& costume = costumes[i % costumes.size()];
        Node* stage = sheet.AddStage(critters[i] + ", " + costume);
        Add(stage, "blocks/green_lawn");
        AddFigure(stage, critters[i] + "/" + costume + ".menu", "idle_main", 0.5f, i);
    }
}

// Every hero in the last costume, with an accessory of each kind that can be bought, in the colours of the seats.
void OpenAvatars() {
    OpenCatalogue();
    const auto& heroes = Character::CharacterData::CharacterDatas.All();
    Sheet sheet(5, int(heroes.size() + 4) / 5);
    for (std::size_t i = 0; i < heroes.size(); ++i) {
        Node* stage = sheet.AddStage(heroes[i]->Species);
        Add(stage, "blocks/green_lawn");
        AvatarObj* avatar = AvatarObj::Create(heroes[i]->ID, stage);
        avatar->GetNode()->SetLocalEuler({0, 165, 0});
        avatar->body->fineness = ".menu";
        avatar->Init();
        std::vector<std::string> worn;
        for (const auto* one : Costume::CostumeData::GetCostumes_byCharacterID(heroes[i]->ID, Costume::CostumeType::Skin, true))
            avatar->body->OnEquipCostume(one->ID);
        for (const auto* one : Costume::CostumeData::GetCostumes_byCharacterID(heroes[i]->ID, Costume::CostumeType::Accessorie, true))
            worn.push_back(one->ID);
        avatar->body->OnEquipAccessories(worn);
        avatar->body->ChangePlayerColorOnTexture(seatColors[i % std::size(seatColors)], -1);
    }
}

// Lets its hero use an action again and again.
class Acting : public Behaviour {
public:
    const ActionData* action = nullptr;
    CharacterFigure* hero = nullptr;
    Node* target = nullptr;

    void Start() override { Run(Repeat()); }
    FIELDS_AFTER(Behaviour);

private:
    Routine Repeat() {
        for (;; hero->OnTakeActionFinish()) {
            hero->avatar->body->OnTakeWeapon(action->Weapon);
            co_await Seconds(0.3);
            const bool isForSelf = action->ActionType == ActionType::Buff && action->ActionTargetType == ActionTargetType::Onlyme;
            ActionObj* visual = ActionObj::SpawnAction(Store::Action().Find(action->Model), isForSelf ? hero->GetBlockNode() : target);
            if (visual) visual->Launch(hero->GetMuzzle(), target, [] {});
            co_await Seconds(2.5);
        }
    }
};

void OpenActions() {
    OpenCatalogue();
    const auto& actions = ActionData::ActionDatas.All();
    CreateNode("pool")->Add<PoolManager>();
    Sheet sheet(10, int(actions.size() + 9) / 10);
    for (const ActionData* action : actions) {
        Node* stage = sheet.AddStage(action->Model, {.from = {1.5f, 4.2f, -10.4f}, .at = {0, 1, 0}, .fieldOfView = 30});
        for (const float x : {-1.f, 1.f}) Add(stage, "blocks/green_lawn", {x, 0, 0});
        auto* acting = stage->Add<Acting>();
        acting->action = action;
        acting->target = CreateNode("target", stage);
        acting->target->SetLocalPosition({1, 0, 0});
        Node* place = CreateNode("place", stage);
        place->SetLocalPosition({-1, 0, 0});
        acting->hero = CharacterFigure::Create({.character = "cha_0"}, stage);
        acting->hero->Ready(place, nullptr);
        acting->hero->Interface->GetNode()->SetActive(false);
        acting->hero->FocusDir(acting->target);
        acting->hero->Show(CharacterFigure::Sight::visible);
    }
}

// The things that heroes wear while a buff lasts.
void OpenWornProps() {
    OpenCatalogue();
    std::vector<std::string> props = FindAssets("Prefabs/Action/worn_");
    std::erase_if(props, [](const std::string& name) { return !name.ends_with(".prefab"); });
    Sheet sheet(7, int(props.size() + 6) / 7);
    for (const std::string& prop : props) {
        Node* stage =
            sheet.AddStage(prop.substr(20, prop.size() - 27), {.from = {1.2f, 2.9f, -7.4f}, .at = {0, 1.15f, 0}, .fieldOfView = 27});
        Add(stage, "blocks/green_lawn");
        CharacterFigure* fox = CharacterFigure::Create({.character = "cha_0"}, stage);
        fox->Ready(stage, nullptr);
        fox->Interface->GetNode()->SetActive(false);
        fox->t_rotate->SetLocalEuler({0, 165, 0});
        fox->Show(CharacterFigure::Sight::visible);
        fox->OnAddGraphicParent(Load<Template>(prop.substr(0, prop.size() - 7))->GetRoot(), prop);
    }
}

void OpenCostumes() {
    const auto costumes = ModelsIn("critters/fox/");
    Sheet sheet(5, int(costumes.size() + 4) / 5);
    for (std::size_t i = 0; i < costumes.size(); ++i) {
        Node* stage = sheet.AddStage(costumes[i].substr(costumes[i].rfind('/') + 1));
        Add(stage, "blocks/green_lawn");
        AddFigure(stage, costumes[i].substr(9) + ".menu", "idle_main", 0.5f, i);
    }
}

constexpr Sheet::Look blockLook{.from = {0.9f, 4.6f, -7.6f}, .at = {0, 0.1f, 0}, .fieldOfView = 20};

void OpenBlocks() {
    constexpr const char* kinds[] = {"flowers", "sand", "pond", "quicksand", "stones", "tallgrass", "broken"};
    constexpr std::pair<const char*, Color> marks[] = {{"walk", {0.18f, 0.71f, 1, 1}},
                                                       {"select", {1, 0.82f, 0.23f, 1}},
                                                       {"attack", {1, 0.25f, 0.19f, 1}},
                                                       {"buff", {0.29f, 0.88f, 0.54f, 1}},
                                                       {"ping", {0.78f, 0.49f, 1, 1}},
                                                       {"warn", {1, 0.54f, 0.12f, 1}},
                                                       {"eye", {1, 1, 1, 1}}};
    Sheet sheet(std::size(kinds), 4);
    Sheet::Look look = blockLook;
    for (const auto& [terrain, background] : {std::pair{"green_", sky}, {"dry_", desert}, {"snow_", winter}}) {
        look.background = background;
        for (const std::string kind : kinds) {
            Node* stage = sheet.AddStage(terrain + kind, look);
            const std::string start = std::string("blocks/") + terrain;
            const bool stands = kind == "stones" || kind == "tallgrass";
            Add(stage, start + (stands ? "lawn" : kind));
            if (stands) Add(stage, start + kind);
            if (kind == "broken") Add(stage, start + "cracks", {0, 0.02f, 0});
            else Add(stage, start + "root");
        }
    }
    static Material* const wall = new Material("glow");
    for (const auto& [mark, color] : marks) {
        Node* stage = sheet.AddStage(mark, blockLook);
        Add(stage, "blocks/green_lawn")->Get<MeshRenderer>()->highlight = color;
        Add(stage, std::string("blocks/mark_") + mark, {}, 180);
        auto* light = Add(stage, "blocks/wall")->Get<MeshRenderer>();
        light->SetMaterial(wall);
        light->color = color;
    }
}

// All models of a folder, as large as fits.
void OpenFolder(const std::string& folder) {
    const auto models = ModelsIn(folder);
    const int columns = std::max(1, int(std::ceil(std::sqrt(float(models.size()) * 1.6f))));
    Sheet sheet(columns, int(models.size() + std::size_t(columns) - 1) / columns);
    for (const std::string& model : models) {
        const Asset<Mesh> mesh("models/" + model);
        const float radius = mesh ? std::max(mesh->radius, 0.05f) : 1;
        const Vec3 middle = mesh ? mesh->center * Vec3{-1, 1, -1} : Vec3{};  // it is turned towards the camera
        Node* stage = sheet.AddStage(model.substr(model.rfind('/') + 1),
                                     {.from = middle + Vec3{1.2f, 2, -5} * radius, .at = middle, .fieldOfView = 24});
        Add(stage, model, {}, 180);
    }
}

// Restarts the particles below its node every few seconds.
class Repeated : public Behaviour {
public:
    static constexpr double pause = 3;
    double since = GameTime();

    void Step() override {
        if (GameTime() < since) return;
        since += pause;
        for (Particles* particles : GetNode()->GetAllBelow<Particles>()) particles->Restart();
    }
    FIELDS_AFTER(Behaviour);
};

// All objects that can be on a block.
void OpenEnvironments() {
    std::vector<std::string> names = FindAssets("AssetsBundle/environment/");
    std::erase_if(names, [](const std::string& name) { return !name.ends_with(".prefab"); });
    Sheet sheet(8, (int(names.size()) + 7) / 8);
    for (const std::string& name : names) {
        const std::string asset = name.substr(0, name.rfind('.'));
        Node* stage = sheet.AddStage(asset.substr(asset.rfind('/') + 1));
        Add(stage, "blocks/green_lawn");
        if (Node* thing = Instantiate(Load<Template>(asset))) thing->SetParent(stage, false);
    }
}

// Triggered traps, from the moment they appear to the burst.
void OpenSprungTraps() {
    constexpr const char* traps[] = {"mine", "cage", "spring", "tnt"};
    constexpr int moments = 6;
    Sheet sheet(moments, int(std::size(traps)));
    for (const char* name : traps)
        for (int i = 0; i < moments; ++i) {
            Node* stage = sheet.AddStage(i ? "" : name);
            Add(stage, "blocks/green_lawn");
            Node* trap = Instantiate(Load<Template>("Assets/AssetsResources/Editor/AssetsBundle/environment/action/" + std::string(name)));
            if (!trap) continue;
            trap->SetParent(stage, false);
            auto* player = trap->GetBelow<ClipPlayer>();
            player->Stop();
            Service::Timmer::Wait(1.3f - 0.22f * float(i), stage, [player] { player->Play("trigger"); });
        }
}

constexpr std::string_view effectStart = "Prefabs/Effect/Eff_";
bool IsInWorld(std::string_view effect) { return effect.starts_with(effectStart) && !effect.ends_with("UI"); }

void AddEffect(Sheet& sheet, const std::string& effect, const std::string& caption, double wait) {
    Node* stage = sheet.AddStage(caption, {.from = {1.6f, 3.6f, -8.6f}, .at = {0, 0.95f, 0}, .fieldOfView = 26});
    Add(stage, "blocks/green_lawn");
    AddFigure(stage, "fox/bare", "idle_main", 0, 0);
    Node* shown = Instantiate(Load<Template>(effect));
    if (!shown) return;
    shown->SetParent(stage, false);
    for (Particles* particles : shown->GetAllBelow<Particles>()) particles->Stop();
    shown->Add<Repeated>()->since += wait;
}

void OpenEffects() {
    std::vector<std::string> effects;
    for (const std::string& asset : FindAssets(std::string(effectStart)))
        if (const std::string name = asset.substr(0, asset.rfind('.')); IsInWorld(name)) effects.push_back(name);
    constexpr int columns = 9;
    Sheet sheet(columns, int(effects.size() + columns - 1) / columns);
    for (const std::string& effect : effects) AddEffect(sheet, effect, effect.substr(effectStart.size()), 0);
}

// A single effect at several moments, the latest first.
void OpenEffect(const std::string& effect) {
    constexpr double ages[] = {1.6, 1.1, 0.8, 0.6, 0.45, 0.3, 0.2, 0.1};
    Sheet sheet(4, 2);
    for (const double age : ages)
        AddEffect(sheet, effect, effect.substr(effectStart.size()) + ' ' + std::to_string(age).substr(0, 4), ages[0] - age);
}

// Other clips move screens.
bool MovesCritters(const ClipData& clip) {
    const Asset<Mesh> fox("models/critters/fox/bare");
    return fox && std::ranges::any_of(clip.curves, [&](const ClipCurve& c) { return fox->data.FindBone(c.bone) >= 0; });
}

std::vector<std::string> GetCritters() {
    std::vector<std::string> names;
    for (const std::string& model : ModelsIn("critters/"))
        if (model.ends_with("/bare")) names.push_back(model.substr(9));
    return names;
}

void AddWorn(Sheet& sheet, const std::string& caption, const std::string& accessory, const std::string& critter, std::size_t seat) {
    Node* stage = sheet.AddStage(caption, {.from = {1.2f, 1.9f, -4.6f}, .at = {0, 0.95f, 0}, .fieldOfView = 25});
    Figure* figure = AddFigure(stage, critter + ".menu", "idle_main", 0.5f, seat);
    const Asset<Mesh> mesh("models/" + accessory);
    Node* joint = mesh && !mesh->data.points.empty() ? figure->GetPoint(mesh->data.points[0].name) : nullptr;
    if (joint) Add(joint, accessory);
}

// Every accessory, each on another critter.
void OpenAccessories() {
    const auto accessories = ModelsIn("accessories/"), critters = GetCritters();
    Sheet sheet(7, int(accessories.size() + 6) / 7);
    for (std::size_t i = 0; i < accessories.size() && !critters.empty(); ++i)
        AddWorn(sheet, accessories[i].substr(12), accessories[i], critters[i % critters.size()], i);
}

// Every material that can cover a whole critter.
void OpenMaterials() {
    std::vector<std::string> materials;
    for (const std::string& asset : FindAssets("materials/"))
        if (asset.starts_with("materials/")) materials.push_back(asset.substr(0, asset.rfind('.')));
    Sheet sheet(std::max(1, int(materials.size())), 1);
    for (std::size_t i = 0; i < materials.size(); ++i) {
        Node* stage = sheet.AddStage(materials[i].substr(10));
        Add(stage, "blocks/green_lawn");
        AddFigure(stage, "fox/wizard.menu", "idle_main", 0.5f, i)->SetMaterial(Load<Material>(materials[i]));
    }
}

// A single accessory on every critter.
void OpenAccessory(const std::string& accessory) {
    const auto critters = GetCritters();
    Sheet sheet(5, int(critters.size() + 4) / 5);
    for (std::size_t i = 0; i < critters.size(); ++i) AddWorn(sheet, critters[i], accessory, critters[i], i);
}

std::vector<std::string> GetClips() {
    std::vector<std::string> clips;
    for (const std::string& asset : FindAssets("clips/"))
        if (asset.starts_with("clips/") && asset.ends_with(".clip")) {
            const Asset<Clip> clip(asset.substr(0, asset.size() - 5));
            if (clip && MovesCritters(clip->data)) clips.push_back(asset.substr(6, asset.size() - 11));
        }
    return clips;
}

// The object in the right hand during the clip.
std::string HeldIn(const std::string& clip) {
    constexpr std::pair<const char*, const char*> held[] = {
        {"knife", "dagger"}, {"baseball", "bat"}, {"rocket", "launcher"}, {"dig", "spade"}};
    const auto found = std::ranges::find(held, clip, [](const auto& each) { return each.first; });
    return found == std::end(held) ? "" : std::string("weapons/") + found->second;
}

void AddMoment(Sheet& sheet, const std::string& caption, const std::string& critter, const std::string& name, float share, std::size_t seat,
               float yaw = 165) {
    Node* stage = sheet.AddStage(caption, {.from = {2.6f, 2.2f, -6.2f}, .at = {0, 0.9f, 0}, .fieldOfView = 28});
    Add(stage, "blocks/green_lawn");
    Figure* figure = AddFigure(stage, critter, name, 0, seat, yaw);
    if (const std::string weapon = HeldIn(name); !weapon.empty()) Add(figure->GetPoint("f_weaponright"), weapon);
    auto* player = figure->GetNode()->Get<ClipPlayer>();
    player->speed = 0;
    player->SetTime({}, player->GetLength() * share);
}

// A row for each clip, with its moments from left to right.
void OpenClips(const std::vector<std::string>& clips) {
    constexpr int moments = 8;
    constexpr const char* critters[] = {"fox/wizard", "panda/chef", "boar/viking", "cat/knight", "frog/royal", "rabbit/aviator"};
    Sheet sheet(moments, int(clips.size()));
    for (std::size_t row = 0; row < clips.size(); ++row)
        for (int i = 0; i < moments; ++i)
            AddMoment(sheet, i ? "" : clips[row], critters[row % std::size(critters)], clips[row], (float(i) + 0.01f) / moments, row);
}

// A single clip in finer steps, on slim and on round critters, from the front and from the side.
void OpenClip(const std::string& name) {
    constexpr int moments = 12;
    constexpr const char* critters[] = {"fox/royal", "elephant/knight", "penguin/pirate"};
    Sheet sheet(moments, int(2 * std::size(critters)));
    for (const char* critter : critters)
        for (const float yaw : {165.f, 75.f})
            for (int i = 0; i < moments; ++i) AddMoment(sheet, i ? "" : name, critter, name, (float(i) + 0.01f) / moments, 1, yaw);
}

// A model alone on a block, turning; figures go through their movements.
class Turntable : public Behaviour {
public:
    void Step() override { GetNode()->Turn({0, 30 * GameStep(), 0}); }
    FIELDS_AFTER(Behaviour);
};

void OpenModel(std::string name) {
    if (HasAsset("models/" + name + ".portrait.mesh")) name += ".portrait";  // the finest
    Asset<Mesh> mesh("models/" + name);
    const float radius = mesh ? std::max(mesh->radius, 0.05f) : 1;
    const Vec3 middle = mesh ? mesh->center : Vec3{};
    Sheet sheet(1, 1);
    Node* stage = sheet.AddStage(name, {.from = middle + Vec3{0, 1.6f, -5.4f} * radius, .at = middle, .fieldOfView = 26});
    Node* table = CreateNode("table", stage);
    table->Add<Turntable>();
    if (!mesh || mesh->data.bones.empty()) {
        Add(table, name, {}, 180);
        return;
    }
    Node* figure = CreateNode(name, table);
    figure->SetLocalEuler({0, 180, 0});
    figure->Add<Figure>()->mesh = mesh;
    auto* player = figure->Add<ClipPlayer>();
    player->clip = Asset<Clip>("clips/idle_main");
    player->Play();
}

void OpenPicture(const std::string& name) {
    Sheet sheet(1, 1);
    Node* stage = sheet.AddStage(name, {.from = {0, 0, -6}, .at = {}, .fieldOfView = 40});
    auto* sprite = CreateNode(name, stage)->Add<FlatSprite>();
    sprite->texture = Asset<Texture>(name);
    if (sprite->texture) sprite->size = {4.f * float(sprite->texture->GetWidth()) / float(sprite->texture->GetHeight()), 4};
}

// All pictures of a folder, on light and on dark ground.
void OpenPictures(const std::string& folder) {
    std::vector<std::string> pictures;
    for (const std::string& asset : FindAssets(folder))
        if (asset.starts_with(folder) && asset.ends_with(".png")) pictures.push_back(asset.substr(0, asset.size() - 4));
    Node* screen = OpenScreen();
    Node* panel = CreateNode("pictures", screen);
    panel->Add<Panel>();
    const Vec2 whole = screen->Get<Root>()->GetSize();
    auto* dark = CreateNode("dark", panel)->Add<Piece>();
    dark->SetSize(int(whole.x / 2), int(whole.y));
    dark->GetNode()->SetLocalPosition({whole.x / 4, 0, 0});
    dark->color = {0.165f, 0.13f, 0.31f, 1};
    const int columns = std::max(1, int(std::ceil(std::sqrt(float(pictures.size()) * whole.x / whole.y)))),
              rows = (int(pictures.size()) + columns - 1) / columns;
    const float side = std::min(whole.x / float(columns), whole.y / float(std::max(rows, 1)));
    for (int i = 0; i < int(pictures.size()); ++i) {
        auto* image = CreateNode(pictures[std::size_t(i)], panel)->Add<Image>();
        image->texture = Asset<Texture>(pictures[std::size_t(i)]);
        image->SetSize(int(side * 0.9f), int(side * 0.9f));
        image->GetNode()->SetLocalPosition(
            {(float(i % columns) - float(columns - 1) / 2) * side, (float(rows - 1) / 2 - float(i / columns)) * side, 0});
    }
}

void OpenTemplate(const std::string& name) {
    if (const auto* shown = Load<Template>(name)) Show(*shown);
}

// A board with the interface of a match over it.
void OpenMatch() {
    OpenBoard("green");
    Node* screen = CreateNode("screen");
    screen->Add<Root>();
    if (Node* shown = Instantiate(Load<Template>("ui/kit/GalleryMatch"))) shown->SetParent(screen, false);
}

// A button for every sound; a second press on music ends it.
void OpenSounds() {
    Node* panel = CreateNode("sounds", OpenScreen());
    panel->Add<Panel>();
    const auto* button = Load<Template>("ui/kit/Button");
    std::vector<std::string> sounds;
    for (const std::string& asset : FindAssets(".ogg"))
        if (asset.ends_with(".ogg")) sounds.push_back(asset.substr(0, asset.size() - 4));
    const int columns = std::max(1, int(std::ceil(std::sqrt(float(sounds.size()) * 0.9f)))),
              rows = int(sounds.size() + std::size_t(columns) - 1) / columns;
    const float width = 1860.f / float(columns), height = 1020.f / float(std::max(rows, 1)),
                scale = std::min({1.f, width / 420, height / 140});
    for (std::size_t i = 0; i < sounds.size() && button; ++i) {
        Node* node = Instantiate(button);
        node->SetParent(panel, false);
        node->SetLocalPosition(
            {(float(int(i) % columns) - float(columns - 1) / 2) * width, (float(rows - 1) / 2 - float(int(i) / columns)) * height, 0});
        node->SetLocalScale({scale, scale, 1});
        if (Node* caption = node->FindBelow("caption")) caption->Get<Label>()->text = sounds[i].substr(sounds[i].rfind('/') + 1);
        auto* source = node->Add<SoundSource>();
        source->sound = Asset<Sound>(sounds[i]);
        node->Get<Button>()->click.Set([source] { source->IsPlaying() ? source->Stop() : source->Play(); });
    }
}

// Shows a single asset; none if it has no look.
std::optional<Exhibit> ForAsset(const std::string& asset) {
    const std::string name = asset.substr(0, asset.find('.'));
    if (asset.starts_with("models/accessories/") && asset.ends_with(".mesh")) return Exhibit{name, [=] { OpenAccessory(name.substr(7)); }};
    if (asset.starts_with("models/") && asset.ends_with(".mesh"))
        return Exhibit{asset.substr(0, asset.size() - 5), [=] { OpenModel(asset.substr(7, asset.size() - 12)); }};
    if (asset.ends_with(".clip")) {
        const Asset<Clip> clip(name);
        if (!clip || !MovesCritters(clip->data)) return {};
        return Exhibit{name, [=] { OpenClip(name.substr(name.rfind('/') + 1)); }};
    }
    if (asset.ends_with(".png") || asset.ends_with(".jpg")) return Exhibit{name, [=] { OpenPicture(name); }};
    if (asset.ends_with(".prefab") && IsInWorld(name)) return Exhibit{name, [=] { OpenEffect(name); }, 1.6};
    if (asset.ends_with(".prefab")) return Exhibit{name, [=] { OpenTemplate(name); }, 1};
    return {};
}

}  // namespace

std::vector<Exhibit> GetWalk() {
    std::vector<Exhibit> walk;
    for (const std::string terrain : {"green", "dry", "snow"}) walk.push_back({"board_" + terrain, [=] { OpenBoard(terrain); }});
    walk.push_back({"match", OpenMatch});
    for (const char* map : {"green_1", "dry_1", "snow_1"})
        walk.push_back({std::string("played_") + map, [map] { OpenPlayedMatch(map); }, 17.5});
    walk.push_back({"heroes", HeroPage::Open});
    walk.push_back({"avatars", OpenAvatars, 0.6});
    walk.push_back({"arena", ArenaPage::Open, 1.5});
    walk.push_back({"used_actions", [] { ActionPage::Open({}); }, 6});
    walk.push_back({"worn_props", OpenWornProps, 1.3});
    walk.push_back({"actions", OpenActions, 0.75});
    walk.push_back({"environments", OpenEnvironments, 2.2});
    walk.push_back({"sprung_traps", OpenSprungTraps, 1.35});
    walk.push_back({"critters", OpenCritters});
    walk.push_back({"costumes", OpenCostumes});
    const auto clips = GetClips();
    for (std::size_t i = 0; i < clips.size(); i += 6) {
        const std::vector<std::string> some(clips.begin() + std::ptrdiff_t(i),
                                            clips.begin() + std::ptrdiff_t(std::min(i + 6, clips.size())));
        walk.push_back({"clips_" + std::to_string(i / 6 + 1), [=] { OpenClips(some); }});
    }
    walk.push_back({"blocks", OpenBlocks});
    walk.push_back({"accessories", OpenAccessories});
    walk.push_back({"materials", OpenMaterials});
    for (const std::string folder : {"items", "props", "weapons", "effects"}) walk.push_back({folder, [=] { OpenFolder(folder + "/"); }});
    for (const std::string folder : {"icons", "portraits"}) walk.push_back({folder, [=] { OpenPictures(folder + "/"); }});
    walk.push_back({"played_effects", OpenEffects, 0.15});
    for (const std::string& asset : FindAssets("ui/kit/Gallery")) {
        const std::string name = asset.substr(0, asset.rfind('.'));
        if (asset.ends_with(".prefab")) walk.push_back({name, [=] { OpenTemplate(name); }, 1});
    }
    walk.push_back({"sounds", OpenSounds});
    return walk;
}

std::optional<Exhibit> FindExhibit(const std::string& name) {
    for (Exhibit& exhibit : GetWalk())
        if (exhibit.name == name) return exhibit;
    if (name.starts_with("act_")) return Exhibit{name, [name] { ActionPage::Open(name); }, 7.2};
    const auto after = [&](std::string_view start) {
        return name.starts_with(start) ? std::optional(name.substr(start.size())) : std::nullopt;
    };
    if (const auto mode = after("entrance_")) return Exhibit{name, [mode = *mode] { OpenEntrance(mode); }, 9};
    if (const auto action = after("closeup_")) return Exhibit{name, [action = *action] { StagePage::OpenCloseUp(action); }, 7};
    if (const auto move = after("lastblow"))
        return Exhibit{name, [move = move->substr(move->empty() ? 0 : 1)] { StagePage::OpenLastBlow(move); }, 9};
    if (name.starts_with("gact_")) return Exhibit{name, [name] { OpenActivity(name); }, 12};
    if (name.starts_with("env_")) return Exhibit{name, [name] { OpenEnvironment(name); }, 12};
    for (const std::string ending : {".mesh", ".clip", ".prefab", ".png", ".jpg"})  // a model before its icon
        for (const std::string& asset : FindAssets(name + ending)) {
            const std::string start = asset.substr(0, asset.size() - ending.size());
            if (start != name && !start.ends_with('/' + name)) continue;
            if (const auto exhibit = ForAsset(asset)) return exhibit;
        }
    return {};
}

}  // namespace preview
