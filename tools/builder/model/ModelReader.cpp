/*
 * Turns the lines of recipes into one Model. Read takes a recipe line by line: $names are filled
 * in, the first word picks a method, and that method adds to the model or changes the frame that
 * later numbers are placed in. Solids and laps go to the part added last, and bones, points and
 * colours are found by name, so they must be defined before the lines that use them. A bad line is
 * noted as a fault and reading goes on; Finish throws the faults together or moves the model out,
 * so it is called once, after the last Read.
 */
#include "builder/model/ModelReader.h"

#include <algorithm>

namespace builder {
namespace {

// The pieces of a costume that accessories can hide.
constexpr const char* pieceTypes[] = {
    "Head", "TopHead", "Hat", "HatStick", "FaceStick", "FaceMask", "FaceEye", "FaceGlasses", "FaceBeard", "FaceCheek", "Bag",
    "BagStick", "Wing", "Body", "Scarf", "Bust", "Beside", "BodyStick", "Hand", "HandStick", "Foot", "Pet",
};

struct ShapeWord {
    const char* word;
    Solid::Shape shape;
    std::size_t least, most;  // numbers
    const char* numbers;
};
// A poly takes five numbers and then two for each corner: 11 is 5 + 2 * 3, and 205 leaves room for
// 100 corners. ReadSolid finds the entry by its shape, so each shape needs one here.
constexpr ShapeWord shapes[] = {
    {"ball", Solid::Shape::ball, 4, 6, "x y z and one or three radii"},
    {"caps", Solid::Shape::caps, 7, 8, "x y z, x y z and one or two radii"},
    {"box", Solid::Shape::box, 6, 7, "x y z, three half sides and the rounding"},
    {"cyl", Solid::Shape::cyl, 5, 6, "x y z, radius, half height and the rounding"},
    {"cone", Solid::Shape::cone, 6, 7, "x y z, two radii, half height and the rounding"},
    {"ring", Solid::Shape::ring, 5, 5, "x y z and two radii"},
    {"hex", Solid::Shape::hex, 5, 6, "x y z, radius, half height and the rounding"},
    {"poly", Solid::Shape::poly, 11, 205, "x y z, half thickness, rounding and at least three corners"},
};

constexpr int maxColors = 32, maxBones = 32, maxDepth = 16;

// Gives a pointer into the list, or null. It holds only until the list grows. Entries before
// `from` are passed over, and `from` must not exceed the size of the list.
template <class List> auto* FindNamed(List& list, const std::string& name, std::size_t from = 0) {
    const auto found = std::find_if(list.begin() + std::ptrdiff_t(from), list.end(), [&](const auto& entry) { return entry.name == name; });
    return found == list.end() ? nullptr : &*found;
}

engine::Color ReadHex(const std::string& word) {
    unsigned value = 0;
    const auto [end, fault] = std::from_chars(word.data(), word.data() + word.size(), value, 16);
    // from_chars stops at the first character that is no hex digit, so the end is checked as well:
    // 8cc4zz would otherwise pass as 8cc4.
    if (word.size() != 6 || fault != std::errc() || end != word.data() + 6) throw BadLine("expected a colour like 8cc452, found " + word);
    // For 8cc452 the red byte is 8c, which is 140, and 140 / 255 is about .55.
    return {float(value >> 16 & 255) / 255, float(value >> 8 & 255) / 255, float(value & 255) / 255, 1};
}

// Replaces $name by its value, and `name=$other` too.
std::vector<std::string> Filled(std::vector<std::string> words, const std::map<std::string, std::string>& values) {
    for (std::string& word : words) {
        // The name runs from the $ to the end of the word, so a word holds one at most. With
        // main=red, `skin=$main` becomes `skin=red`. The value put in is not searched for another
        // $.
        const std::size_t dollar = word.find('$');
        if (dollar == word.npos) continue;
        const auto value = values.find(word.substr(dollar + 1));
        if (value == values.end()) throw BadLine("no value given for " + word.substr(dollar));
        word.replace(dollar, word.npos, value->second);
    }
    return words;
}

}  // namespace

void ModelReader::Read(const Recipe& recipe) {
    // Reading fox and then knight gives the name fox+knight.
    model.name += (model.name.empty() ? "" : "+") + recipe.name;
    // From here on, names of colours are looked up among those of this recipe and the recipes it
    // uses. A costume can thus have a colour of the same name as its critter without repainting
    // the critter.
    firstColor = model.palette.size();
    ReadLines(recipe, {}, {}, 0);
}

Model ModelReader::Finish() {
    // Parts may stay empty while reading, since solids and laps come on later lines; they are
    // dropped only now.
    std::erase_if(model.parts, [](const Part& part) { return part.solids.empty() && part.laps.empty(); });
    if (model.palette.size() > maxColors) faults.push_back({model.name, 0, "more than " + std::to_string(maxColors) + " colours"});
    if (model.bones.size() > maxBones) faults.push_back({model.name, 0, "more than " + std::to_string(maxBones) + " bones"});
    if (!faults.empty()) throw Faults(std::move(faults));
    return std::move(model);
}

// The frame is a copy: an `at` lasts to the end of this recipe and does not reach the recipe that
// used it.
void ModelReader::ReadLines(const Recipe& recipe, Frame frame, const Values& values, int depth) {
    for (const RecipeLine& line : recipe.lines) {
        try {
            LineReader words(Filled(line.words, values));
            ReadLine(words, frame, depth);
            words.End();
        } catch (const BadLine& fault) {
            // One fault is kept for each bad line. The line may have changed the model before it
            // failed, which does no harm because Finish then throws and gives out no model.
            faults.push_back({recipe.file, line.number, fault.what()});
        }
    }
}

void ModelReader::ReadLine(LineReader& line, Frame& frame, int depth) {
    const std::string word = line.Word("a command");
    for (const ShapeWord& shape : shapes)
        if (word == shape.word) return ReadSolid(shape.shape, line, frame);
    if (word == "color") return ReadColor(line);
    if (word == "bone") return ReadBone(line, frame);
    if (word == "point") return ReadPoint(line, frame);
    if (word == "hangs") return ReadHangs(line);
    if (word == "at") return ReadAt(line, frame);
    if (word == "part") return ReadPart(line);
    if (word == "turned") return ReadTurned(line, frame);
    if (word == "lap") return ReadLap(line, frame);
    if (word == "wrap") return ReadWrap(line);
    if (word == "drop") return ReadDrop(line);
    if (word == "use") return ReadUse(line, frame, depth);
    if (word == "coarse") {
        model.coarse = line.Number("a factor");
        return;
    }
    if (word == "gloss") {
        // Holds for colours defined later, also in recipes read or used afterwards, until the next
        // gloss line.
        gloss = line.Number("the gloss");
        return;
    }
    throw BadLine("unknown command " + word);
}

void ModelReader::ReadColor(LineReader& line) {
    engine::MeshColor color{.name = line.Word("a name"), .gloss = gloss};
    if (line.Take("seat")) {
        color.isSeat = true;
        // A seat colour is written without a hex value and gets this fixed one.
        color.color = ReadHex("e8483b");
    } else {
        color.color = ReadHex(line.Word("a colour"));
    }
    if (line.Take("gloss")) color.gloss = line.Number("the gloss");
    if (line.Take("glow")) color.glow = line.Number("the glow");
    // A colour defined again in the same recipe is replaced in place. Its index stays, so solids
    // that already use it take the new look.
    if (engine::MeshColor* old = FindNamed(model.palette, color.name, firstColor)) *old = color;
    else model.palette.push_back(color);
}

void ModelReader::ReadBone(LineReader& line, const Frame& frame) {
    engine::MeshBone bone{.name = line.Word("a name")};
    // The parent is looked up at once, so it must stand on an earlier line.
    if (!line.Take("-")) bone.parent = Bone(line.Word("the parent"));
    // Read one by one before the call to Place, because C++ leaves the order in which arguments
    // are evaluated open, and x, y and z could be swapped.
    const float x = line.Number("x"), y = line.Number("y"), z = line.Number("z");
    bone.pivot = frame.Place(x, y, z);
    // Replacing in place keeps the index, which solids, points and child bones hold. A costume can
    // move a bone of its critter this way.
    if (engine::MeshBone* old = FindNamed(model.bones, bone.name)) *old = bone;
    else model.bones.push_back(bone);
}

void ModelReader::ReadPoint(LineReader& line, const Frame& frame) {
    engine::MeshPoint point{.name = line.Word("a name")};
    point.bone = Bone(line.Word("a bone"));
    const float x = line.Number("x"), y = line.Number("y"), z = line.Number("z");
    point.position = frame.Place(x, y, z);
    // The size is stored with the frame's size in it, so ReadAt can take it as it is. In a frame
    // of size 2, a point of size .5 gets 1.
    point.size = frame.size * (line.AtEnd() ? 1 : line.Number("the size"));
    if (engine::MeshPoint* old = FindNamed(model.points, point.name)) *old = point;
    else model.points.push_back(point);
}

// An accessory names the joint it hangs from; its own space is that of the joint.
void ModelReader::ReadHangs(LineReader& line) { model.points.push_back({.name = line.Word("a joint")}); }

// Sets the frame anew and does not nest it in the old one, since points are stored in the model's
// space. `at -` therefore goes back to the model's origin, size 1 and no bone, even inside a
// recipe that was placed elsewhere by use.
void ModelReader::ReadAt(LineReader& line, Frame& frame) {
    if (line.Take("-")) {
        frame = {};
        return;
    }
    const std::string name = line.Word("a point");
    const engine::MeshPoint* point = FindNamed(model.points, name);
    if (!point) throw BadLine("no point " + name);
    frame = {point->position, point->size, point->bone};
}

void ModelReader::ReadPart(LineReader& line) {
    Part part{.name = line.Word("a name")};
    // `cell` may follow the name or the piece type, so it is tried twice; otherwise it would be
    // taken for a type.
    bool hasCell = line.Take("cell");
    if (!hasCell && !line.AtEnd()) {
        part.type = line.Word("a piece type");
        if (std::ranges::find(pieceTypes, part.type) == std::end(pieceTypes)) throw BadLine("no piece type " + part.type);
        hasCell = line.Take("cell");
    }
    if (hasCell) part.cell = line.Number("the size of a cell");
    // Checked only when a cell is given, since 0 in the part means a size chosen by its extent.
    if (hasCell && part.cell < .002f) throw BadLine("a cell is at least .002");
    model.parts.push_back(std::move(part));
}

// The number of corners also marks the part as turned: ReadLap refuses a part that has 0. The part
// is always called turned, which is the name that drop finds it by.
void ModelReader::ReadTurned(LineReader& line, const Frame& frame) {
    Part part{.name = "turned"};
    part.corners = int(line.Number("the number of corners"));
    part.corner = line.Number("the radius of the corners") * frame.size;
    if (part.corners < 3 || part.corners > 64) throw BadLine("a turned shape has 3 to 64 corners");
    model.parts.push_back(std::move(part));
}

void ModelReader::ReadLap(LineReader& line, const Frame& frame) {
    // Only the radius is scaled here, because Place scales the height below. With size 2 and an
    // origin at y = 1, a height of .5 ends at 2.
    Lap lap{.radius = line.Number("the radius") * frame.size, .height = line.Number("the height")};
    lap.color = Color(line.Word("a colour"));
    Vec2 shift;
    while (!line.AtEnd()) {
        if (line.Take("ao")) lap.open = line.Number("the light");
        else if (line.Take("jag")) lap.jag = line.Number("the jag");
        else if (line.Take("off")) {
            shift.x = line.Number("x");
            shift.y = line.Number("z");
        } else {
            // An unknown word is left in the line for the caller, as this loop would otherwise
            // never end.
            break;
        }
    }
    const Vec3 center = frame.Place(shift.x, lap.height, shift.y);
    lap.x = center.x;
    lap.height = center.y;
    lap.z = center.z;
    if (LastPart().corners == 0) throw BadLine("a lap needs a turned shape before it");
    LastPart().laps.push_back(lap);
}

void ModelReader::ReadWrap(LineReader& line) {
    const std::string name = line.Word("a part");
    const float thickness = line.Number("the thickness");
    const int color = Color(line.Word("a colour"));
    // The copies are collected apart, so that nothing is added when no solid fits. The last part
    // is skipped as a source, since it is the one that receives the cloth.
    std::vector<Solid> cloth;
    for (const Part& part : model.parts) {
        if (part.name != name || &part == &LastPart()) continue;
        for (Solid solid : part.solids) {
            // Bare solids stay uncovered, and paint and keep are not carried over to the cloth.
            if (solid.isBare || (solid.use != Solid::Use::add && solid.use != Solid::Use::cut)) continue;
            const bool isAdded = solid.use == Solid::Use::add;
            // Added solids swell and cuts shrink by the same thickness: for .02 they get .02 and
            // -.02. The cloth so lies over the edges of holes too. A cut needs no colour, hence
            // -1.
            solid.grow = isAdded ? thickness : -thickness;
            solid.color = isAdded ? color : -1;
            cloth.push_back(solid);
        }
    }
    if (cloth.empty()) throw BadLine("no part " + name + " to wrap");
    std::ranges::copy(cloth, std::back_inserter(LastPart().solids));
}

void ModelReader::ReadDrop(LineReader& line) {
    const std::string name = line.Word("a part or piece type");
    // It is no fault when nothing matches. When the last part goes, the one before it becomes the
    // target of the solids that follow.
    std::erase_if(model.parts, [&](const Part& part) { return part.name == name || part.type == name; });
}

void ModelReader::ReadUse(LineReader& line, const Frame& frame, int depth) {
    const std::string name = line.Word("a name");
    const std::vector<float> place = line.Numbers();
    // The used recipe sees only the values on this line. To hand on one of its own, a recipe
    // writes name=$other, which is filled in before this method runs. A name given twice keeps the
    // later value.
    Values values;
    while (!line.AtEnd()) {
        const std::string word = line.Word("a value");
        const std::size_t sign = word.find('=');
        if (sign == word.npos) throw BadLine("expected name=value, found " + word);
        values[word.substr(0, sign)] = word.substr(sign + 1);
    }
    // A macro goes before a model of the same name.
    const Recipe* used = recipes.Find(Recipe::Kind::macro, name);
    if (!used) used = recipes.Find(Recipe::Kind::model, name);
    if (!used) throw BadLine("no macro or model " + name);
    // A loop is not searched for but noticed by its depth, so a chain of uses this deep counts as
    // one too.
    if (depth == maxDepth) throw BadLine(name + " uses itself");
    if (place.size() != 0 && place.size() != 3 && place.size() != 4) throw BadLine("expected x y z and the size");

    // The inner frame starts from the outer one and keeps its bone. In an outer frame of size 2,
    // the numbers 1 0 0 .5 move the origin by 2 along x and give an inner size of 1.
    Frame inner = frame;
    if (place.size() >= 3) inner.origin = frame.Place(place[0], place[1], place[2]);
    if (place.size() == 4) inner.size *= place[3];
    ReadLines(*used, inner, values, depth + 1);
}

// Relies on the count that ReadSolid has checked, so the numbers a shape must have are there. The
// first three are the center and are placed already.
void ModelReader::SetMeasures(Solid& solid, const std::vector<float>& given, const Frame& frame) {
    // Only given numbers are scaled. A fallback is returned as it is, so it must contain
    // frame.size itself.
    const auto length = [&](std::size_t i, float otherwise = 0) { return i < given.size() ? given[i] * frame.size : otherwise; };
    switch (solid.shape) {
        case Solid::Shape::ball:
            // One radius makes a sphere, as y and z fall back to it. The first radius was checked
            // in ReadSolid, the other two are checked here.
            solid.size = {length(3), length(4, length(3)), length(5, length(3))};
            if (solid.size.y <= 0 || solid.size.z <= 0) throw BadLine("ball without a size");
            break;
        case Solid::Shape::caps:
            // For caps the size is the way from the first end to the second, so the frame's origin
            // cancels out.
            solid.size = frame.Place(given[3], given[4], given[5]) - solid.center;
            solid.radius = length(6);
            solid.radius2 = length(7, length(6));
            break;
        case Solid::Shape::box:
            solid.size = {length(3), length(4), length(5)};
            solid.round = length(6, .02f * frame.size);
            break;
        case Solid::Shape::cyl:
            solid.radius = length(3);
            solid.height = length(4);
            solid.round = length(5, .015f * frame.size);
            break;
        case Solid::Shape::cone:
            solid.radius = length(3);
            solid.radius2 = length(4);
            solid.height = length(5);
            solid.round = length(6, .01f * frame.size);
            break;
        case Solid::Shape::ring:
            solid.radius = length(3);
            solid.radius2 = length(4);
            break;
        case Solid::Shape::hex:
            solid.radius = length(3);
            solid.height = length(4);
            solid.round = length(5, .03f * frame.size);
            break;
        case Solid::Shape::poly:
            solid.height = length(3);
            solid.round = length(4);
            // Corners start at number 5 in pairs. ReadSolid lets only odd counts through, so i + 1
            // exists: 11 numbers give the pairs 5-6, 7-8 and 9-10.
            for (std::size_t i = 5; i < given.size(); i += 2) solid.outline.push_back({length(i), length(i + 1)});
            break;
    }
}

void ModelReader::ReadSolid(Solid::Shape shape, LineReader& line, const Frame& frame) {
    const std::vector<float> given = line.Numbers();
    const ShapeWord& word = *std::ranges::find(shapes, shape, &ShapeWord::shape);
    // Five numbers would give a ball two radii, and an even count would leave a poly with half a
    // corner. Both lie within the bounds of the table, so they need a test of their own.
    const bool isOdd = (shape == Solid::Shape::ball && given.size() == 5) || (shape == Solid::Shape::poly && given.size() % 2 == 0);
    // The first measure is number 3, but number 6 for caps, whose second end comes before it. The
    // count is not checked yet, hence the tests of the size.
    const bool isFlat = shape == Solid::Shape::caps ? given.size() > 6 && given[6] <= 0 : given.size() > 3 && given[3] <= 0;
    if (isFlat) throw BadLine(std::string(word.word) + " without a size");
    if (given.size() < word.least || given.size() > word.most || isOdd) throw BadLine(std::string(word.word) + " takes " + word.numbers);

    Solid solid{.shape = shape};
    solid.center = frame.Place(given[0], given[1], given[2]);
    SetMeasures(solid, given, frame);

    bool isMirrored = false;
    ReadOptions(solid, isMirrored, line, frame);
    // A negative colour means that none was named. Cuts and keeps may go without.
    if (solid.color < 0 && (solid.use == Solid::Use::add || solid.use == Solid::Use::paint)) throw BadLine("a solid needs a colour");
    LastPart().solids.push_back(solid);
    if (isMirrored) LastPart().solids.push_back(Mirrored(solid));
}

void ModelReader::ReadOptions(Solid& solid, bool& isMirrored, LineReader& line, const Frame& frame) {
    // The default blend is scaled first; a ~ option replaces it with a scaled value of its own. In
    // a frame of size 2, ~.05 gives .1.
    solid.blend *= frame.size;
    // The frame's bone goes first. Without one, the first solid of a part starts at bone 0 and
    // later ones take the bone of the solid before. An @ option overrides all of these.
    solid.bone = frame.bone >= 0 ? frame.bone : LastPart().solids.empty() ? 0 : lastBone;
    while (!line.AtEnd()) {
        if (line.Take("cut")) solid.use = Solid::Use::cut;
        else if (line.Take("keep")) solid.use = Solid::Use::keep;
        else if (line.Take("paint")) solid.use = Solid::Use::paint;
        else if (line.Take("bare")) solid.isBare = true;
        else if (line.Take("mirror")) isMirrored = true;
        else if (line.Take("rot")) {
            if (solid.shape == Solid::Shape::caps) throw BadLine("caps takes two ends in place of rot");
            const float x = line.Number("degrees"), y = line.Number("degrees"), z = line.Number("degrees");
            solid.isTurned = true;
            solid.turn = Turn::FromEuler({x, y, z});
        } else {
            const std::string word = line.Word("an option");
            if (word[0] == '@') {
                solid.bone = Bone(word.substr(1));
            } else if (word[0] == '~') {
                const auto blend = LineReader::AsNumber(std::string_view(word).substr(1));
                if (!blend || *blend < 0) throw BadLine("expected a blend radius, found " + word);
                solid.blend = *blend * frame.size;
            } else {
                // A word that is no option is taken as a colour, so a colour named like an option
                // cannot be used here.
                solid.color = Color(word);
            }
        }
    }
    lastBone = solid.bone;
}

// Mirrors at x = 0 of the model, not of the frame: a center at x = .3 gets a twin at -.3 wherever
// the frame lies.
Solid ModelReader::Mirrored(const Solid& solid) const {
    Solid twin = solid;
    twin.center.x = -twin.center.x;
    if (twin.shape == Solid::Shape::caps) twin.size.x = -twin.size.x;
    for (Vec2& corner : twin.outline) corner.x = -corner.x;
    // The mirror turns each axis, and the solid's own x as well, since the solid is the same on both sides of it.
    twin.turn.axes[0] = {solid.turn.axes[0].x, -solid.turn.axes[0].y, -solid.turn.axes[0].z};
    // Together with the line above, this flips the entries that link x with y or z and keeps the
    // rest, so an unturned solid stays unturned.
    for (int i : {1, 2}) twin.turn.axes[i].x = -solid.turn.axes[i].x;
    // Without a skeleton, bone 0 is just a number with no entry behind it. With one, a solid on
    // arm_l gets its twin on arm_r, which must exist, and a bone without _l carries both.
    if (!model.bones.empty()) {
        const std::string& name = model.bones[solid.bone].name;
        if (name.ends_with("_l")) twin.bone = Bone(name.substr(0, name.size() - 1) + 'r');
    }
    return twin;
}

int ModelReader::Bone(const std::string& name) const {
    const engine::MeshBone* bone = FindNamed(model.bones, name);
    if (!bone) throw BadLine("no bone " + name);
    return int(bone - model.bones.data());
}

int ModelReader::Color(const std::string& name) const {
    const engine::MeshColor* color = FindNamed(model.palette, name, firstColor);
    if (!color) throw BadLine("no colour " + name);
    // The search starts at firstColor, but the index counts from the start of the palette.
    return int(color - model.palette.data());
}

// Solids that come before a part line go into a part called main, made on demand. The reference
// holds only until the next part is added or dropped.
Part& ModelReader::LastPart() {
    if (model.parts.empty()) model.parts.push_back({.name = "main"});
    return model.parts.back();
}

}  // namespace builder
