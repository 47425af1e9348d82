// The game's content by kind: tables, maps, templates, costumes, pictures. Missing assets give none.
//
//     LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::ActionIcon, "act_dig")
//     LoadAssetsCenter::Load(LoadAssetsCenter::PrefabsType::Character, "fox")
//
// Pictures and templates belong to the engine and stay loaded until the program ends.
#pragma once
#include "engine/Template.h"
#include "foundation/tools/Var.h"
#include "gamedata/delivery/ResourcesHandle.h"
#include "gamedata/heroes/CostumeType.h"
#include "gamedata/shop/ItemBagType.h"

struct LoadAssetsCenter {
    struct AssetsPath {
        static constexpr std::string_view database = "database", maps = "maps", character = "character", environment = "environment",
                                          background = "background", costume = "costume", texture = "texture", manual = "manual";
    };
    // Characters, environments and backgrounds are downloaded; the others are shipped with the game, below Prefabs/.
    ENUM_IN_CLASS(PrefabsType, System, Interface, FinishHim, Background, Environment, Character, Weapon, Effect, Tutorial)
    // Folders of pictures. None: the caller gives the whole path.
    ENUM_IN_CLASS(ImagePath, None, ActionIcon, BuffIcon, ItemBag, CharacterAvatar, CharacterBanner, AbilityIcon, ResourceIcon, Reward,
                  GameActivityIcon, EnvironmentIcon, Durable, PropertyIcon, PlayModeIcon, PlayModeImage, Rank, Rampage, Deal, MissionIcon,
                  AchievementIcon, Rent, Map, BlockIcon, SeasonalRank, BattlePass, News, Tutorial, ProfessionIcon)
    using Textures = std::vector<engine::Texture*>;
    using Templates = std::vector<engine::Template*>;

    static void Init(std::function<void(bool isOk)> done) { ResourcesHandle::Init(std::move(done)); }

    // Texts.
    static std::optional<std::string> LoadDatabase(std::string_view name) {
        return ResourcesHandle::Load(AssetsPath::database, name, ResourcesHandle::FileType::txt);
    }
    static std::optional<std::string> LoadApplicationDatabase(std::string_view name) {
        return ResourcesHandle::Load(AssetsPath::database, "Application/" + std::string(name), ResourcesHandle::FileType::json);
    }
    static std::optional<std::string> LoadMap(std::string_view name) {
        return ResourcesHandle::Load(AssetsPath::maps, name, ResourcesHandle::FileType::txt);
    }
    struct Map {
        std::string name, text;
    };
    static std::vector<Map> LoadMaps();

    // Templates.
    static engine::Template* Load(PrefabsType, std::string_view name);
    static Templates LoadAll(PrefabsType);
    static std::string CostumePath(Costume::CostumeType, std::string_view avatarId, std::string_view costumeId);
    static engine::Template* LoadCostume(Costume::CostumeType, std::string_view avatarId, std::string_view costumeId);
    static Templates LoadCostumes(Costume::CostumeType, std::string_view avatarId);
    // The behaviours of this type on the templates of actions.
    template <class ActionObj> static std::vector<ActionObj*> LoadActions() {
        std::vector<ActionObj*> found;
        for (engine::Template* one : BuiltIn("Prefabs/Action/"))
            if (ActionObj* action = one->Get<ActionObj>()) found.push_back(action);
        return found;
    }

    // Pictures. Each is searched for only once in its folder.
    static engine::Texture* LoadImage(ImagePath, std::string_view name);
    static engine::Texture* LoadImage(std::string_view fullPath) { return LoadImage(ImagePath::None, fullPath); }
    static engine::Texture* LoadItemBagImage(ItemBag::ItemBagType, std::string_view name);
    static Textures LoadAllImage(ImagePath);
    static Textures LoadAllItembugImage(ItemBag::ItemBagType);
    static engine::Texture* LoadManualTexture(std::string_view path) { return ResourcesHandle::LoadTexture(AssetsPath::manual, path); }
    static engine::Texture* LoadManualVDO(std::string_view path) { return LoadManualTexture(path); }  // a film: its frames side by side

    struct imageData {
        ImagePath path{};
        Service::Var::Textures textures;
    };
    static imageData& GetPath(ImagePath);

    // Templates of one kind by path.
    class Stock {
    public:
        explicit Stock(PrefabsType type) : m_type(type) {}
        engine::Template* Find(std::string_view path, std::string_view row = {});  // for a missing template, the log names this row

    private:
        PrefabsType m_type;
        core::Dict<engine::Template*> dict;
    };

private:
    static Templates BuiltIn(const std::string& folder);
};
