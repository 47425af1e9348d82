#include "preview/Board.h"

#include "engine/Scene.h"
#include "engine/motion/ClipPlayer.h"

namespace preview {
namespace {

// Row by row from the far end. . , ; lawn in three greens, s sand, o pond, q quicksand, g tall grass, r rocks, x broken.
// The number is the column of the first block.
constexpr std::pair<int, std::string_view> rows[] = {
    {1, ",;.,;"},         {-1, ",;.,;.,x"},    {-2, ";.,;.,r.,"},    {-3, ".,q.,;o,s."},  {-4, ",;.,gr,;g,;"},
    {-5, ";.,;gg;.,g.,"}, {-5, ",;oo;.,;s,;"}, {-6, ";.,o.,;.qs.,"}, {-6, ",o.,;.,;ss;"}, {-6, ".,r.gg.,;."},
    {-6, "x.,;.,;.,"},    {-6, "xx.,;.xx"},    {-5, ",;.,;"},
};

char KindAt(int column, int row) {
    const int line = 6 - row;
    if (line < 0 || line >= int(std::size(rows))) return 0;
    const auto& [first, blocks] = rows[line];
    return column >= first && column < first + int(blocks.size()) ? blocks[std::size_t(column - first)] : 0;
}

// Always the same "random" number for a place, so that pictures can be compared.
std::uint32_t Draw(int column, int row, int salt = 0) {
    std::uint32_t h = std::uint32_t(column) * 73856093u ^ std::uint32_t(-row) * 19349663u ^ std::uint32_t(salt) * 83492791u;
    h ^= h >> 13;
    h *= 0x5bd1e995u;
    return h ^ h >> 15;
}

Material* Recolored(std::initializer_list<std::pair<const char*, Color>> colors) {
    auto* material = new Material;
    for (const auto& [name, color] : colors) material->SetColor(name, color);
    return material;
}

constexpr Color Hex(std::uint32_t rgb) { return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1}; }
constexpr Color seats[] = {Hex(0xef4a3c), Hex(0x2f8df0), Hex(0x35b85a), Hex(0xffc22e), Hex(0xa65bea), Hex(0xff8a2a)};

struct Chosen {
    int column, row;
    Color color;
    const char* sign;
};
constexpr Color walk = Hex(0x2fb6ff), attack = Hex(0xff4030);
constexpr Chosen chosenBlocks[] = {
    {1, -1, walk, "blocks/mark_walk"},
    {-1, -1, walk, "blocks/mark_walk"},
    {0, 0, walk, "blocks/mark_walk"},
    {1, 0, walk, "blocks/mark_walk"},
    {-1, -2, walk, "blocks/mark_walk"},
    {0, -2, walk, "blocks/mark_walk"},
    {2, 0, attack, "blocks/mark_attack"},
    {3, 2, attack, "blocks/mark_attack"},
    {1, 1, attack, "blocks/mark_attack"},
    {2, 2, attack, "blocks/mark_attack"},
    {2, 1, attack, nullptr},
    {3, 1, attack, nullptr},
};
bool IsChosen(int column, int row) {
    return std::ranges::any_of(chosenBlocks, [=](const Chosen& c) { return c.column == column && c.row == row; });
}

}  // namespace

Board::Board(std::string t) : terrain(std::move(t)) {
    camera = CreateNode("camera")->Add<Camera>();
    camera->isMain = true;
    camera->clear = Camera::Clear::scenery;
    camera->fieldOfView = 26.36f;
    camera->near = 0.5f;
    camera->GetNode()->SetPosition({0, 13.5f, -24});
    camera->GetNode()->LookAt({0, -1.55f, -0.25f});
    for (const char* lawn : {"_lawn_1", "_lawn_2", "_lawn_3"})
        lawns.emplace_back(new Material)->SetTexture(Load<Texture>("ui/grounds/" + terrain + lawn));
    PutBlocks();
    PutProps();
    PutFigures();
    PutHighlights();
}

std::vector<Board::Place> Board::GetPlaces() const {
    std::vector<Place> places;
    for (const auto& [place, block] : blocks) places.push_back({block->GetNode(), KindAt(place.first, place.second) == 'g'});
    return places;
}

Vec3 Board::PlaceOf(int column, int row) {
    return {2 * (float(column) - float(row) / 2), float(int(Draw(column, row) % 7) - 3) * 0.022f, 1.732f * float(row)};
}

MeshRenderer* Board::Put(const std::string& model, Vec3 place, float yaw, float scale, Node* parent) {
    Node* node = CreateNode(model, parent);
    node->SetLocalPosition(place);
    node->SetLocalEuler({0, yaw, 0});
    node->SetLocalScale({scale, scale, scale});
    auto* renderer = node->Add<MeshRenderer>();
    renderer->mesh = Asset<Mesh>("models/" + model);
    return renderer;
}

MeshRenderer* Board::PutPart(const char* model, Vec3 place, float yaw) { return Put("blocks/" + terrain + model, place, yaw); }

void Board::PutBlocks() {
    for (int row = -6; row <= 6; ++row)
        for (int column = -6; column <= 6; ++column)
            if (const char kind = KindAt(column, row)) {
                bool isAtRim = false;
                for (const auto& [c, r] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, -1}}) {
                    const char next = KindAt(column + c, row + r);
                    isAtRim |= !next || next == 'x';
                }
                PutBlock(kind, column, row, isAtRim);
            }
}

void Board::PutBlock(char kind, int column, int row, bool isAtRim) {
    const Vec3 place = PlaceOf(column, row);
    const float yaw = float(60 * (Draw(column, row) % 6));
    if (kind == 'x') {
        const Vec3 tilt = Draw(column, row) % 2 ? Vec3{-6, yaw, 9} : Vec3{4, yaw, 3};
        for (const auto& [model, lift] : {std::pair{"_broken", -1.f}, {"_cracks", -0.98f}})
            PutPart(model, place + Vec3{0, lift, 0})->GetNode()->SetLocalEuler(tilt);
        return;
    }
    const char* model = kind == 's' ? "_sand" : kind == 'o' ? "_pond" : kind == 'q' ? "_quicksand" : kind == 'g' ? "_grass" : "_lawn";
    MeshRenderer* block = PutPart(model, place, yaw);
    blocks[{column, row}] = block;
    block->castsShadow = false;  // too close together for visible shadows
    if (const std::size_t lawn = std::string_view(".,;").find(kind); lawn < lawns.size()) block->SetMaterial(lawns[lawn].get());
    if (isAtRim) PutPart("_root", place, yaw)->castsShadow = false;
    if (kind == 'r') PutPart("_stones", place, yaw);
    if (kind == 'g') PutPart("_tallgrass", place, yaw);

    const std::uint32_t luck = Draw(column, row, 3);
    if (terrain != "green" || std::string_view(".,;").find(kind) == std::string_view::npos || luck % 5 > 1 || IsChosen(column, row)) return;
    static Material* const pink = Recolored({{"petal", Hex(0xffc2d8)}});
    Put("props/flower", place + Vec3{-0.5f, 0, -0.35f}, float(luck % 360), 1.3f)->castsShadow = false;
    if (luck % 5) return;
    MeshRenderer* second = Put("props/flower", place + Vec3{-0.25f, 0, -0.55f}, float(luck % 300), 1.1f);
    second->castsShadow = false;
    second->SetMaterial(pink);
}

void Board::PutProps() {
    const auto put = [](const char* model, int column, int row, Vec3 off, float yaw, float scale, int seat = 0) {
        Put(model, PlaceOf(column, row) + off, yaw, scale)->seat = seats[seat];
    };
    put("props/turret", 4, 0, {}, 230, 1.3f, 1);
    put("props/trap", -1, -4, {}, 170, 1.2f, 0);
    put("props/gift", -3, -3, {}, 160, 1.1f);
    put("props/crate", -2, 2, {0, 1.1f, 0}, 155, 1.25f, 5);
    put("props/flag", -4, 0, {}, 170, 1.35f, 3);
    put("props/firewall", 1, -3, {}, 165, 1.2f);
    put("props/pine", -2, 3, {}, 20, 1.2f);
    put("props/tree", 4, 5, {}, 80, 1.1f);
    put("items/coin", 0, -3, {0, 0.25f, 0}, 160, 0.9f);
    put("items/gem", 5, 4, {0, 0.2f, 0}, 160, 0.9f);
    for (const auto& [column, row] : {std::pair{-3, -2}, {0, 4}, {2, 3}, {-1, 5}, {5, -1}})
        put("props/mushroom", column, row, {0.45f, 0, -0.3f}, 40, 1.1f);
    const Vec4 clouds[] = {{-13.2f, -3.5f, 15, 1.7f},    {14.8f, -3.5f, 14, 1.9f}, {-11.6f, -4.6f, -8.2f, 0.95f},
                           {12.2f, -4.8f, -7.4f, 1.05f}, {-3, -9, 24, 2.4f},       {24, -8, 20, 2.6f},
                           {-25, -8, 19, 2.6f}};
    for (const Vec4& c : clouds) Put("effects/cloud", {c.x, c.y, c.z}, 180, c.w)->castsShadow = false;
}

Figure* Board::PutFigure(const std::string& model, Vec3 place, float yaw, Color seat, const std::string& clip, float time) {
    Node* node = CreateNode(model);
    node->SetPosition(place);
    node->SetEuler({0, yaw, 0});
    node->SetLocalScale({1.45f, 1.45f, 1.45f});
    auto* figure = node->Add<Figure>();
    figure->mesh = Asset<Mesh>("models/critters/" + model);
    figure->seat = seat;
    auto* player = node->Add<ClipPlayer>();
    player->clip = Asset<Clip>("clips/" + clip);
    player->Play();
    player->SetTime({}, time);
    return figure;
}

void Board::PutFigures() {
    figures = {
        PutFigure("fox/wizard", PlaceOf(0, -1), 170, seats[1], "idle_main", 0.5f),
        PutFigure("boar/viking", PlaceOf(2, 1), 205, seats[0], "hit", 0.16f),
        PutFigure("panda/chef", PlaceOf(-3, -2), 140, seats[3], "hello", 0.34f),
        PutFigure("cat/knight", PlaceOf(3, 1), 240, seats[0], "toss", 0.3f),
        PutFigure("frog/royal", PlaceOf(-2, 0) - Vec3{0, 0.22f, 0}, 160, seats[2], "idle_main", 1.1f),
        PutFigure("rabbit/aviator", PlaceOf(1, 4), 180, seats[4], "jump", 0.28f),
    };
}

// Chosen blocks glow, have a wall of light around them, and a sign unless there is a figure.
void Board::PutHighlights() {
    static Material* const wall = new Material("glow");
    for (const Chosen& chosen : chosenBlocks) {
        const Vec3 place = PlaceOf(chosen.column, chosen.row);
        blocks[{chosen.column, chosen.row}]->highlight = chosen.color;
        MeshRenderer* fence = Put("blocks/wall", place);
        fence->SetMaterial(wall);
        fence->color = chosen.color;
        if (chosen.sign) Put(chosen.sign, place, 180)->castsShadow = false;
    }
}

}  // namespace preview
