// A game at start-up: the authored settings, an empty scene with the connection to the content service, and no packages yet.
#pragma once
#include <gmock/gmock.h>

#include "engine/Asset.h"
#include "engine/Bench.h"
#include "engine/Scene.h"
#include "engine/files/Assets.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/StartGameData.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/delivery/ResourcesHandle.h"
#include "gamedata/delivery/StrapiService.h"
#include "ProjectPaths.h"

class DeliveryBench : public testing::Test {
protected:
    DeliveryBench() {
        StartGameData();
        engine::RemoveAssetSources();
        engine::AddAssetFolder(PROJECT_FOLDER "/content");
        build = ZarnikSetting::Instance();
        ZarnikSetting::Instance().BuildData().StrapiDomian = "http://content";
        ResourcesHandle::showDownload = [this] { isOpened = true; };
        AssetsBundleHandle::showWarning = [this](std::string_view key) { warning = key; };
        service = engine::CreateNode("StrapiService")->Add<StrapiService>();
    }
    ~DeliveryBench() override {
        ZarnikSetting::Instance() = build;
        engine::RemoveAssetSources();
        engine::UnloadResources();
    }

    engine::Bench bench;
    ZarnikSetting build;
    StrapiService* service = nullptr;
    bool isOpened = false;  // the page with the progress of downloads
    std::string warning;    // what the player reads
};
