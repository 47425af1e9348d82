#include "preview/ArenaPage.h"

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "arena/pool/PoolManager.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Root.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "match/ArenaManager.h"
#include "preview/HeroPage.h"

namespace preview {

void ArenaPage::Open() {
    OpenCatalogue();
    CreateNode("arena")->Add<ArenaPage>();
}

void ArenaPage::Wake() {
    GetSurroundings() = {};
    board = std::make_unique<Board>();
    Destroy(board->camera->GetNode());
    for (Figure* figure : board->figures) Destroy(figure->GetNode());
    places = board->GetPlaces();
    CreateNode("pool")->Add<PoolManager>();
    auto* view = Instantiate(Load<Template>("Prefabs/Arena/CameraRig"))->Get<CameraView>();
    view->Init();
    view->SetView(CameraView::ViewType::main);
    view->cameraCenter = CameraView::CameraCenter::CenterToArena;
    ArenaManager::isReady = true;

    const CharacterFigure::Player players[] = {
        {"cha_0", {"skin_fox_pirate", {}, 0}, "Mochi", 0, true, true},
        {"cha_11", {"skin_panda_ninja", {"wear_panda_straw_hat"}, 1}, "Pip", 1, false, false},
        {"cha_6", {"skin_frog_knight", {"wear_frog_rain_boots"}, 2}, "Lily", 2, false, false},
        {"cha_3", {"skin_boar_viking", {}, 3}, "Bram", 3, false, false},
    };
    for (std::size_t i = 0; i < std::size(players); ++i) {
        heroes.emplace_back(CharacterFigure::Create(players[i], GetNode()));
        const Board::Place& place = places[places.size() / 2 + i * 9 - 14];
        heroes.back()->Ready(place.block, places[places.size() / 2].block);
        heroes.back()->Show(CharacterFigure::Sight::visible);
    }
}

void ArenaPage::Start() {
    Node* screen = CreateNode("screen");
    screen->Add<Root>();
    screen->Add<Panel>();
    constexpr Way ways[] = {{"walk", &ArenaPage::Walk},   {"leap", &ArenaPage::Leap},   {"warp", &ArenaPage::Warp},
                            {"act", &ArenaPage::UseAction}};
    constexpr std::size_t count = std::size(ways) + 5;
    for (std::size_t i = 0; i < std::size(ways); ++i) AddButton(i, count, ways[i].name, [this, use = ways[i].use] { way = use; });
    const auto name = [this] {
        const ActionData& row = *ActionData::ActionDatas.All()[action];
        actionName->text = row.ID + ": " + row.Model;
    };
    actionName = AddButton(count - 5, count, "", [this, name] {
        action = (action + 1) % ActionData::ActionDatas.All().size();
        way = &ArenaPage::UseAction;
        name();
    });
    name();
    AddButton(count - 4, count, "hit", [this] { heroes[chosen]->OnHit(true); });
    AddButton(count - 3, count, "fall", [this] { heroes[chosen]->OnDead("", {}); });
    AddButton(count - 2, count, "next hero", [this] { Choose((chosen + 1) % heroes.size()); });
    AddButton(count - 1, count, "camera", [this] {
        CameraView& view = *CameraView::instance();
        if (view.cameraCenter == CameraView::CameraCenter::CenterToArena)
            view.GotoIdle(heroes[chosen]->GetBlockNode());
        else
            view.StopIdle();
    });
    Choose(0);
}

Label* ArenaPage::AddButton(std::size_t index, std::size_t count, const std::string& caption, std::function<void()> click) {
    Node* node = Instantiate(Load<Template>("ui/kit/Button"));
    node->SetParent(Root::Get()->GetNode(), false);
    node->SetLocalPosition({(float(index) - float(count - 1) / 2) * 186, -480, 0});
    node->SetLocalScale({0.42f, 0.6f, 1});
    node->Get<Button>()->click.Set(std::move(click));
    auto* label = node->FindBelow("caption")->Get<Label>();
    label->text = caption;
    return label;
}

void ArenaPage::Choose(std::size_t hero) {
    heroes[chosen]->OnActive(false);
    chosen = hero;
    heroes[chosen]->OnActive(true);
}

// Tall grass hides heroes that arrive there; the local player's own hero stays visible to them.
void ArenaPage::Go(const Board::Place& to, CharacterFigure::Move move) {
    CharacterFigure& hero = *heroes[chosen];
    using Sight = CharacterFigure::Sight;
    hero.Show(Sight::visible);
    hero.FocusDir(to.block);
    move.target = to.block;
    hero.Run(move, [&hero, isGrass = to.isGrass] {
        hero.Show(!isGrass ? Sight::visible : hero.player().isSelf ? Sight::ghost : Sight::hidden);
    });
}

void ArenaPage::UseAction(const Board::Place& to) {
    CharacterFigure& hero = *heroes[chosen];
    const ActionData& row = *ActionData::ActionDatas.All()[action];
    hero.FocusDir(to.block);
    hero.OnTakeAction(row.Anim, row.Weapon, to.block, [&hero, &row, block = to.block] {
        ActionObj* visual =
            ActionObj::SpawnAction(Store::Action().Find(row.Model), row.ActionType == ActionType::Buff ? hero.GetNode() : block);
        if (visual) visual->Launch(hero.GetMuzzle(), block, [] {});
        Service::Timmer::Wait(1, hero.GetNode(), [&hero] { hero.OnTakeActionFinish(); });
    });
}

// A tap is short and doesn't move: everything else moves the camera.
void ArenaPage::Step() {
    static Vec2 down;
    const Vec2 pointer = GetPointer();
    if (IsPointerPressed()) down = pointer;
    if (!IsPointerReleased() || (pointer - down).Length() > 8 || pointer.y < float(GetScreenHeight()) * 0.11f) return;
    const Board::Place* nearest = nullptr;
    float least = float(GetScreenHeight()) * 0.05f;
    for (const Board::Place& place : places) {
        const Vec3 seen = CameraView::instance()->CameraActing()->ToScreen(place.block->GetPosition());
        const float away = (Vec2{seen.x, seen.y} - pointer).Length();
        if (away < least) {
            least = away;
            nearest = &place;
        }
    }
    if (nearest) (this->*way)(*nearest);
}

}  // namespace preview
