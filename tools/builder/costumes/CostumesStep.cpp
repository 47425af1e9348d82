/*
 * Writes templates as text from two tables of the database, one for each hero and one for each
 * costume. Plan reads the heroes first, because the path of a skin's model contains the species of
 * its hero. A hero's template depends on its row alone and is finished while planning; a costume's
 * needs the pieces and points of its mesh, so it is written in the job. The small functions above
 * Plan each return a part of the text or a whole template.
 */
#include "builder/costumes/CostumesStep.h"

#include <map>

#include "engine/draw/MeshData.h"
#include "foundation/text/String.h"
#include "gamedata/GameDataTable.h"

namespace builder {
namespace {

using engine::MeshData;

// Since delivered is constexpr, these strings can be joined at start-up without depending on the
// order in which source files are initialised.
const std::string tables = std::string(delivered) + "database/", costumes = std::string(delivered) + "costume/",
                  heroFolder = std::string(delivered) + "character/";
constexpr std::string_view clothBone = "cloth";

// The space in front lets calls follow a tag name or one another directly.
std::string Attribute(std::string_view name, std::string_view value) { return ' ' + std::string(name) + "=\"" + std::string(value) + '"'; }

// "idle_0,idle_1" as clips; nothing for an empty cell: the hero then has the common movements.
std::string Clips(std::string_view name, const GameData& hero, std::string_view column) {
    // Each clip gets its folder in front, so "idle_0,idle_1" becomes "clips/idle_0 clips/idle_1".
    // Empty parts, as in "a,,b", are left out, and a missing column counts as an empty cell.
    std::string paths;
    const std::string cell = hero.isHave(column) ? hero.GetValue(column) : "";
    for (const std::string_view clip : Service::String::Split(cell, ','))
        if (!clip.empty()) paths += (paths.empty() ? "clips/" : " clips/") + std::string(clip);
    return paths.empty() ? "" : Attribute(name, paths);
}

// The template uses the common avatar and changes only its node "critter": the mesh is the bare
// model of the species, and clips are named only where the row has some.
std::string HeroTemplate(const GameData& hero) {
    const std::string &id = hero.GetValue("CharacterID"), &species = hero.GetValue("Species");
    return "<Use" + Attribute("template", "Prefabs/Arena/Avatar") + Attribute("name", id) + Attribute("ID", id) + ">\n  <Change" +
           Attribute("node", "critter") + Attribute("mesh", "models/critters/" + species + "/bare") + Attribute("speaks", species) +
           Clips("anim_idels", hero, "Idles") + Clips("anim_atk_abilitys", hero, "AbilityClips") + "/>\n</Use>\n";
}

// Bits of the pieces that hang from a bone for cloth.
std::uint32_t ClothOf(const MeshData& mesh) {
    const std::int32_t bone = mesh.FindBone(clothBone);
    // One vertex whose first bone is the cloth bone is enough to mark all pieces of its range; the
    // other bones of a vertex aren't looked at. With a negative bone the inner loop doesn't run,
    // and the result is 0, so that no piece counts as cloth.
    std::uint32_t pieces = 0;
    for (const engine::MeshRange& range : mesh.ranges)
        for (std::uint32_t i = range.first; bone >= 0 && i < range.first + range.count; ++i)
            if (mesh.vertices[mesh.indices[i]].bones[0] == bone) pieces |= range.pieces;
    return pieces;
}

// Writes one AvatarCostumeObj for each type of piece in the mesh and collects the same names,
// separated by spaces, for the attribute AvatarCostumeObjs of the outer element. Both come from
// one loop, so that they can't differ.
std::string SkinTemplate(const std::string& id, const std::string& model, const MeshData& mesh) {
    const std::uint32_t cloth = ClothOf(mesh);
    std::string list, pieces;
    for (const std::string& type : mesh.pieceTypes) {
        list += (list.empty() ? "" : " ") + type;
        const std::string drawn = "<FigurePiece" + Attribute("piece", type) + "/>";
        pieces += "  <AvatarCostumeObj" + Attribute("name", type) + Attribute("costumeObjectType", type) + '>';
        // A cloth piece is drawn inside a Node of its own, which ClothCharacter names in its cloth
        // attribute: for a type "Cape" both say "Cape-cloth". The two names have to stay the same.
        if (mesh.PieceBit(type) & cloth)
            pieces += "<ClothCharacter" + Attribute("name", type + "-sway") + Attribute("cloth", type + "-cloth") + "><Node" +
                      Attribute("name", type + "-cloth") + '>' + drawn + "</Node></ClothCharacter>";
        else
            pieces += drawn;
        pieces += "</AvatarCostumeObj>\n";
    }
    return "<AvatarCostume" + Attribute("name", id) + Attribute("CostumeID", id) + Attribute("CostumeType", "Skin") +
           Attribute("dressed", model) + Attribute("AvatarCostumeObjs", list) + ">\n" + pieces + "</AvatarCostume>\n";
}

std::string AccessoryTemplate(const std::string& id, const std::string& model, const MeshData& mesh) {
    // The name is what follows the last slash; without a slash npos + 1 is 0, and the whole path
    // is taken. Only the first type of piece counts, and a mesh without any has the type "None".
    const std::string name = model.substr(model.rfind('/') + 1), type = mesh.pieceTypes.empty() ? "None" : mesh.pieceTypes.front();
    // The first point of the mesh names the joint that the accessory is attached to; a mesh
    // without points goes to f_tophead.
    const std::string joint = mesh.points.empty() ? "f_tophead" : mesh.points.front().name;
    return "<AvatarCostume" + Attribute("name", id) + Attribute("CostumeID", id) + Attribute("CostumeType", "Accessorie") +
           Attribute("CostumeObjectType", type) + Attribute("AvatarCostumeObjs", name) + ">\n" + "  <AvatarCostumeObj" +
           Attribute("name", name) + Attribute("costumeObjectType", type) + Attribute("position", joint) + "><MeshRenderer" +
           Attribute("mesh", model) + "/></AvatarCostumeObj>\n</AvatarCostume>\n";
}

}  // namespace

std::vector<Job> CostumesStep::Plan(const Folder&, const Folder& assets, const std::vector<BuiltAsset>& built) {
    // Without both tables there is nothing to plan, and that isn't a fault.
    if (!assets.Has(tables + "CostumeData.txt") || !assets.Has(tables + "CharacterData.txt")) return {};
    const GameDataTable heroes = GameDataTable::ReadData(assets.Read(tables + "CharacterData.txt"));
    // Both maps serve the costumes below: keys finds the key of a mesh by its name, critters the
    // species of a hero by its ID.
    std::map<std::string, std::string> keys, critters;
    for (const BuiltAsset& asset : built) keys[asset.name] = asset.key;

    std::vector<Job> jobs;
    for (const GameData& hero : heroes.GetTable()) {
        const std::string& id = hero.GetValue("CharacterID");
        critters[id] = hero.GetValue("Species");
        // The finished template is the source as well, so a row whose change doesn't show in the
        // text leaves the source as it was.
        jobs.push_back({id, HeroTemplate(hero), [name = heroFolder + id + ".prefab", text = HeroTemplate(hero)] {
                            return std::vector<engine::PackedAsset>{{name, text}};
                        }});
    }
    const GameDataTable table = GameDataTable::ReadData(assets.Read(tables + "CostumeData.txt"));
    for (const GameData& row : table.GetTable()) {
        const std::string &id = row.GetValue("CostumeID"), &hero = row.GetValue("CharacterID");
        const bool isSkin = row.GetValue("CostumeType") == "Skin";
        // A skin lies in the folder of its hero's species, an accessory in one folder for all
        // heroes.
        const std::string model = (isSkin ? "models/critters/" + critters[hero] : "models/accessories") + '/' + row.GetValue("Model"),
                          mesh = model + ".mesh";
        const std::string name = costumes + (isSkin ? "AvatarCostume/" + hero : "AvatarAccessorie") + '/' + id + ".prefab";
        // The key of the mesh stands for its content in the source, so a changed model makes the
        // costume anew although its row is the same. The mesh is read only in the job, through a
        // reference to the Folder, which has to live until then.
        jobs.push_back({id, name + ' ' + model + ' ' + keys[mesh], [&assets, isSkin, id, model, mesh, name] {
                            const MeshData data = MeshData::Read(assets.Read(mesh));
                            return std::vector<engine::PackedAsset>{
                                {name, isSkin ? SkinTemplate(id, model, data) : AccessoryTemplate(id, model, data)}};
                        }});
    }
    return jobs;
}

}  // namespace builder
