/*
 * Loads the built content and shows a single template from it. OpenPackages brings in the
 * packages, the language and the tables. Show gives a template only what it lacks: a screen if it
 * has no Root, and a place below that screen if it has no camera.
 */
#include "preview/Screen.h"

#include "engine/Frame.h"
#include "engine/widgets/Root.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/language/Language.h"
#include "gamedata/language/LanguageTools.h"

namespace preview {

void OpenPackages() {
    AssetsBundleHandle::localFolder = "build/content";
    AssetsBundleHandle& packages = *AssetsBundleHandle::Init();
    packages.StreamingAssets = true;
    packages.AssetsBundlePackages.clear();  // it lists a package that doesn't exist yet
    for (const char* name : {"database", "texture", "character", "costume", "environment", "background", "maps"})
        packages.AssetsBundlePackages.push_back({.BandleName = name});
    // The loop after this call runs frames itself until all packages are there; the language and
    // the tables are read only then.
    packages.OnStartDownloading(false, {}, {});
    while (!packages.IsDone()) RunFrame(0.1);
    if (const Language* english = LanguageTools::GetLanguage("EN")) LanguageTools::ChangeLanguage(*english, false);
    GameDataTableManager::InitGameDataTable();
}

Node* OpenScreen() {
    auto* sky = CreateNode("sky")->Add<Camera>();  // behind everything, including worlds opened by screens
    sky->order = -100;
    // Without layers this camera draws no objects, only its background colour.
    sky->layers = 0;
    sky->background = {0.53f, 0.74f, 0.94f, 1};
    Node* screen = CreateNode("screen");
    screen->Add<Root>();
    return screen;
}

Node* Show(const Template& shown) {
    // The template is asked before it is created, so one with its own Root does not get a second.
    Node* screen = shown.GetRoot()->GetBelow<Root>(true) ? nullptr : OpenScreen();
    Node* node = Instantiate(&shown);
    // A template with a camera is a world of its own and stays outside the screen.
    if (screen && !node->GetBelow<Camera>(true)) node->SetParent(screen, false);
    return node;
}

}  // namespace preview
