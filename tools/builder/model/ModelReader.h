// Reads recipes into a model. A costume is read after its critter into the same model.
//
//     ModelReader reader(recipes);
//     reader.Read(fox);
//     reader.Read(knight);
//     Model model = reader.Finish();   // throws all Faults at once
#pragma once
#include <map>

#include "builder/model/LineReader.h"
#include "builder/model/Model.h"
#include "builder/model/Recipes.h"

namespace builder {

class ModelReader {
public:
    explicit ModelReader(const Recipes& r) : recipes(r) {}

    void Read(const Recipe&);
    Model Finish();

private:
    // The space of the numbers in a line, and the bone of solids that name none.
    struct Frame {
        Vec3 origin;
        float size = 1;
        int bone = -1;
        Vec3 Place(float x, float y, float z) const { return origin + Vec3{x, y, z} * size; }
    };
    using Values = std::map<std::string, std::string>;

    void ReadLines(const Recipe&, Frame, const Values&, int depth);
    void ReadLine(LineReader&, Frame&, int depth);

    void ReadColor(LineReader&);
    void ReadBone(LineReader&, const Frame&);
    void ReadPoint(LineReader&, const Frame&);
    void ReadHangs(LineReader&);
    void ReadAt(LineReader&, Frame&);
    void ReadPart(LineReader&);
    void ReadTurned(LineReader&, const Frame&);
    void ReadLap(LineReader&, const Frame&);
    void ReadWrap(LineReader&);
    void ReadDrop(LineReader&);
    void ReadUse(LineReader&, const Frame&, int depth);
    void ReadSolid(Solid::Shape, LineReader&, const Frame&);
    static void SetMeasures(Solid&, const std::vector<float>& given, const Frame&);
    void ReadOptions(Solid&, bool& isMirrored, LineReader&, const Frame&);
    Solid Mirrored(const Solid&) const;

    int Bone(const std::string& name) const;
    int Color(const std::string& name) const;
    Part& LastPart();

    const Recipes& recipes;
    Model model;
    std::vector<Fault> faults;
    float gloss = .25f;  // of colours that name none
    int lastBone = 0;
    std::size_t firstColor = 0;  // colours before it belong to the recipes read earlier, whatever they are called
};

}  // namespace builder
