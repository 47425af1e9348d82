// From the configuration's list of packages to loaded assets.
#include "core/Digest.h"
#include "core/Files.h"
#include "engine/draw/Texture.h"
#include "engine/Time.h"
#include "gamedata/DeliveryBench.h"
#include "gamedata/delivery/HttpDownload.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

namespace {

// Plays the content service from a map in memory. Serve publishes a package and lists it in the
// configuration, Start or Again runs the loading, and transfers tells which files were really
// requested.
struct AssetPackagesTest : DeliveryBench {
    std::map<std::string, std::string> served;  // bytes by package
    std::vector<std::string> transfers;

    AssetPackagesTest() {
        bench.SetServer([this](const engine::WebRequest& request) {
            const std::string name = request.address.substr(request.address.rfind('/') + 1);
            transfers.push_back(name);
            return served.contains(name) ? engine::WebAnswer{.status = 200, .bytes = served[name]}
                                         : engine::WebAnswer{.status = 404, .error = "404"};
        });
        // Serve adds to the list in this version, so it must exist before the first call.
        GameConfigData::appversion.emplace();
    }
    // Publishes a package, or replaces it if the name is already listed; the entry then moves to
    // the end of the list. The digest is taken from the packed bytes, so changing served
    // afterwards makes the two disagree.
    void Serve(const std::string& name, const std::vector<engine::PackedAsset>& assets, const std::string& update = "monday") {
        std::vector<engine::PackedAsset> full = assets;
        // Packages hold their assets under the full editor path, which includes the package's own
        // name.
        for (auto& asset : full) asset.name = "Assets/AssetsResources/Editor/AssetsBundle/" + name + '/' + asset.name;
        served[name] = engine::WritePackage(full);
        auto& list = GameConfigData::appversion->AssetsBundles;
        std::erase_if(list, [&](const auto& package) { return package.BandleName == name; });
        list.push_back({.BandleName = name,
                        .Url = "http://content/config/uploads/" + name,
                        .Update = update,
                        .Hash = core::Hex(core::Sha256(served[name]))});
    }
    // As in a new process: nothing is loaded, but the files on this device still exist.
    std::optional<bool> Start() {
        if (AssetsBundleHandle::instance()) engine::Destroy(AssetsBundleHandle::instance()->GetNode());
        bench.Frame();
        transfers.clear();
        isOpened = false;
        return Again();
    }
    // Tries once more with the handle that is already there, as a player does after a warning. An
    // empty result means that no answer came within the second, which differs from false.
    std::optional<bool> Again() {
        std::optional<bool> isOk;
        LoadAssetsCenter::Init([&](bool ok) { isOk = ok; });
        bench.Run(1);
        return isOk;
    }
};

using testing::ElementsAre;

TEST_F(AssetPackagesTest, OnlyWhatHasChangedIsTransferred) {
    Serve("database", {{"ActionData.txt", "ActionID\n"}});
    Serve("maps", {{"island.txt", "one"}});
    EXPECT_EQ(Start(), true);
    EXPECT_TRUE(isOpened);
    EXPECT_THAT(transfers, ElementsAre("database", "maps"));
    EXPECT_EQ(LoadAssetsCenter::LoadDatabase("ActionData"), "ActionID\n");

    EXPECT_EQ(Start(), true);
    // With nothing to transfer, the page with the progress is not opened either.
    EXPECT_FALSE(isOpened);
    EXPECT_THAT(transfers, ElementsAre());
    EXPECT_EQ(LoadAssetsCenter::LoadMap("island"), "one");
    // ActionData is loaded, but a map name with ".." in it must not lead into another package.
    EXPECT_EQ(LoadAssetsCenter::LoadMap("../database/ActionData"), std::nullopt);

    Serve("maps", {{"island.txt", "two"}}, "friday");
    EXPECT_EQ(Start(), true);
    EXPECT_THAT(transfers, ElementsAre("maps"));
    EXPECT_EQ(LoadAssetsCenter::LoadMaps().at(0).text, "two");
}

TEST_F(AssetPackagesTest, AFailureIsReportedAndTheNextTryFetchesOnlyTheRest) {
    Serve("database", {{"a.txt", "a"}});
    Serve("maps", {{"b.txt", "b"}});
    Serve("texture", {{"c.txt", "c"}});
    const std::string good = served["maps"];
    // Flips the lowest bit of the last byte. The list still holds the digest of the good bytes, so
    // the transfer succeeds and the check fails.
    served["maps"].back() ^= 1;  // no longer matches its digest
    EXPECT_EQ(Start(), false);
    EXPECT_EQ(warning, "err_assetsbundlebadverify");
    // The bad package in the middle does not keep the third from being fetched.
    EXPECT_THAT(transfers, ElementsAre("database", "maps", "texture"));
    served["maps"] = good;
    transfers.clear();
    EXPECT_EQ(Again(), true);
    // The two packages that passed are kept, so only the bad one is requested again.
    EXPECT_THAT(transfers, ElementsAre("maps"));
}

TEST_F(AssetPackagesTest, AFolderThatCannotBeWrittenIsReportedAndTheNextTrySucceeds) {
    Serve("maps", {{"island.txt", "one"}});
    // A plain file takes the folder's name, so no package can be stored beneath it.
    core::WriteFile(bench.GetFolder() / "packages", "a file where the folder should be");
    EXPECT_EQ(Start(), false);
    EXPECT_THAT(AssetsBundleHandle::instance()->problem, testing::StartsWith("maps: "));
    std::filesystem::remove(bench.GetFolder() / "packages");
    EXPECT_EQ(Again(), true);
}

TEST_F(AssetPackagesTest, PackagesFromElsewhereAreRefusedExceptThoseThatCameWithTheGame) {
    Serve("maps", {{"island.txt", "one"}});
    GameConfigData::appversion->AssetsBundles[0].Url = "http://content.example/maps";
    // The refusal comes as a warning without a call back, and nothing is requested.
    EXPECT_EQ(Start(), std::nullopt);
    EXPECT_EQ(warning, "err_assetsbundlebadverify");
    EXPECT_THAT(transfers, ElementsAre());

    AssetsBundleHandle::localFolder = bench.GetFolder();
    core::WriteFile(bench.GetFolder() / "AssetsBundle/maps", served["maps"]);
    // The list still names the foreign address; the package is now accepted because it comes from
    // the local folder.
    AssetsBundleHandle::instance()->StreamingAssets = true;
    EXPECT_EQ(Again(), true);
    EXPECT_EQ(LoadAssetsCenter::LoadMap("island"), "one");
}

TEST_F(AssetPackagesTest, PicturesAreFoundByFolderKindAndName) {
    // The two sizes tell apart pictures that are both called box.
    const std::string small = engine::Texture(1, 1).ToPng(), large = engine::Texture(2, 2).ToPng();
    Serve("texture", {{"ItemBag/Gacha/box.png", small}, {"ItemBag/Pocket/box.png", large}, {"Map/island.png", small}});
    ASSERT_EQ(Start(), true);
    EXPECT_EQ(LoadAssetsCenter::LoadItemBagImage(ItemBag::ItemBagType::Gacha, "box")->GetWidth(), 1);
    EXPECT_EQ(LoadAssetsCenter::LoadItemBagImage(ItemBag::ItemBagType::Pocket, "box")->GetWidth(), 2);
    EXPECT_EQ(LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Map, "island"), LoadAssetsCenter::LoadImage("Map/island"));
    EXPECT_EQ(LoadAssetsCenter::LoadImage("Map/nowhere"), nullptr);
    // Both boxes count although they share a name, and the picture in Map is left out.
    EXPECT_EQ(LoadAssetsCenter::LoadAllImage(LoadAssetsCenter::ImagePath::ItemBag).size(), 2u);
}

TEST_F(AssetPackagesTest, WebPicturesAreKeptForAnHour) {
    served["news.png"] = engine::Texture(1, 1).ToPng();
    int given = 0;
    engine::Ref<engine::Texture> shown;
    const auto ask = [&](const std::string& name) {
        HttpDownload::DownloadImage("http://web/" + name, [&](engine::Texture* picture) {
            given += picture != nullptr;
            // Holds on to the first picture only, to see later whether that same object changes.
            if (!shown) shown = picture;
        });
        bench.Frame();
        bench.Frame();
    };
    // The steps add up to 0, 59 and 61 minutes. The first asks the server, the second is answered
    // from the kept copy, and the third is past the hour and transfers again: three pictures
    // given, two transfers.
    for (const int minutes : {0, 59, 2}) {
        engine::SetWallClock(engine::WallClock() + minutes * 60'000);
        if (minutes == 2) served["news.png"] = engine::Texture(1, 1, {255, 0, 0, 255}).ToPng();
        ask("news.png");
    }
    EXPECT_EQ(shown->Get(0, 0).r, 255) << "an image that shows the first one gets the new one";
    EXPECT_EQ(given, 3);
    EXPECT_THAT(transfers, ElementsAre("news.png", "news.png"));
    ask("gone.png");
    // The missing file yields no picture, so the count stays at three.
    EXPECT_EQ(given, 3);
}

}  // namespace
