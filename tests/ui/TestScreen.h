// A player's screen for tests: the game's own pages on a running interface, and a `story` to write down what happens.
#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Bench.h"
#include "engine/Template.h"
#include "engine/files/Assets.h"
#include "engine/widgets/Root.h"
#include "gamedata/language/LanguageTools.h"
#include "ProjectPaths.h"
#include "ui/Page.h"
#include "ui/StartUi.h"

struct TestScreen : testing::Test {
    engine::Bench bench;
    engine::Node* root = engine::CreateNode("interface");
    std::string story;

    TestScreen() {
        StartUi();
        engine::RemoveAssetSources();
        engine::AddAssetFolder(PROJECT_FOLDER "/content");
        root->Add<engine::Root>();
        LanguageTools::Reset();
        LanguageData::InitDataTable(GameDataTable::ReadData(
            "ID\tName\tDescription\tOption\npopup_reward\t\tgot {$reward}\t\n"));  // other texts are shown as their keys
        Page::Pages.clear();
    }

    std::string Story() { return std::exchange(story, {}); }

    const engine::Node* Read(const std::string& text) {
        templates.push_back(engine::ReadTemplate("test.prefab", text));
        return templates.back()->GetRoot();
    }
    // A live copy of a template on the interface, one frame later.
    engine::Node* Make(const std::string& text) {
        engine::Node* made = engine::Instantiate(Read(text));
        made->SetParent(root, false);
        bench.Frame();
        return made;
    }

private:
    std::vector<std::unique_ptr<engine::Template>> templates;
};
