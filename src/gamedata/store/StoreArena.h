// The parts of an island: blocks and their plants, markers, runes, backgrounds.
#pragma once
#include "engine/draw/Texture.h"
#include "gamedata/GameDataTools.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/match/MapTerrain.h"
#include "gamedata/store/StoreObject.h"

// Holds the authored looks of the arena and the searches over them. The style searches return
// pointers into the vectors below, so a result is valid only while those lists stay unchanged.
class StoreArena : public engine::Behaviour {
public:
    using Images = std::vector<engine::Asset<engine::Texture>>;

    struct BlockStyle {  // of one row of BlockData
        struct GrassSet {
            StoreObject GrassHint, GrassHide, EffLeave, EffLeaveBig;
            FIELDS(GrassHint, GrassHide, EffLeave, EffLeaveBig);
        };
        // Compared with the ID of the block's row; if two styles have the same ID, the first is
        // used.
        std::string blockID;
        Images imgs;
        GrassSet grassSet;
        StoreObject top, eff_Dig;

        // Draws anew at each call, so a caller that needs the same picture again must keep the
        // result.
        engine::Texture* GetImg() const;  // one at random; none if the list is empty
        FIELDS(blockID, imgs, grassSet, top, eff_Dig);
    };
    struct VisualDisplayStyle {
        ENUM_IN_CLASS(VisualBlockDisplayStyleType, None, Grass, Bush, Water)
        std::string Name;
        VisualBlockDisplayStyleType Type{};
        StoreObject pEffect;
        FIELDS(Name, Type, pEffect);
    };
    struct TerrainData {
        std::string Name;
        ::MapTerrain MapTerrain{};
        // The order matters: the first one stands in for a type that isn't listed.
        std::vector<VisualDisplayStyle> VisualDisplayStyles;
        FIELDS(Name, MapTerrain, VisualDisplayStyles);
    };
    struct RuneStyle {
        // None is -1, so Rampage is 0. A RuneStyle whose runeType is left unset therefore counts
        // as Rampage, not as None.
        ENUM_IN_CLASS(RuneType, None = -1, Rampage, Item, Energy, Bag)
        RuneType runeType{};
        StoreObject runeObj;
        FIELDS(runeType, runeObj);
    };

    StoreObject pArenaManager, Block;
    std::vector<StoreObject> pArenaIntros;
    engine::Asset<engine::Texture> imgblock_brokenblock;
    Images imgblock_grounds;
    std::vector<BlockStyle> BlockStyles;
    // The first terrain stands in for those that have no entry, so moving it changes their look.
    std::vector<TerrainData> TerrainDatas;
    std::vector<RuneStyle> RuneStyleData;
    StoreObject Hit, Stupid, Dig, Highlight, BokenTop, Snorkel, Parachute;

    const BlockStyle* FindBlockStyles(const GameDataTools& block) const;
    // The first terrain and the first style are the fallback.
    const VisualDisplayStyle* FindVisualBlockData(MapTerrain, VisualDisplayStyle::VisualBlockDisplayStyleType) const;
    // Static because it loads directly, without the stock that GetEnvironment uses.
    static engine::Template* FindBackground(std::string_view name) {
        return LoadAssetsCenter::Load(LoadAssetsCenter::PrefabsType::Background, name);
    }
    engine::Template* GetEnvironment(const GameDataTools& environment);                // one of its models at random
    // The same row and chance select the same model, so a caller can repeat a choice by keeping
    // the number.
    engine::Template* GetEnvironment(const GameDataTools& environment, float chance);  // from 0 to 1, selects the model

    FIELDS_AFTER(engine::Behaviour, pArenaManager, Block, pArenaIntros, imgblock_brokenblock, imgblock_grounds, BlockStyles, TerrainDatas,
                 RuneStyleData, Hit, Stupid, Dig, Highlight, BokenTop, Snorkel, Parachute);

private:
    // Serves GetEnvironment only, and isn't authored, so it is left out of the fields above.
    LoadAssetsCenter::Stock stock{LoadAssetsCenter::PrefabsType::Environment};
};
