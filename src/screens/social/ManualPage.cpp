/*
 * Shows the guide: a tab fills sections of cells, and the chosen entry fills the details with its
 * words and an example. Control runs from OpenTap or a tapped cell to ViewData and on to
 * LoadExample, which plays a scene, shows a local picture or waits for one from the web. A film is
 * one wide picture with its moments side by side, and Step moves the visible part along it.
 * `example` holds the latest request, so late answers for earlier ones are dropped.
 */
#include "screens/social/ManualPage.h"

#include <algorithm>
#include <cmath>

#include "engine/Time.h"
#include "foundation/sound/Sound.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/manual/ManualData.h"
#include "screens/flow/GameUtility.h"
#include "screens/social/Surroundings.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"

namespace {

// Each moment of a film stays for an eighth of a second.
constexpr double momentsPerSecond = 8;

}  // namespace

void ManualPage::OnInit() {
    using enum GameResource::ResourceType;
    Surroundings::Show(*this, *behind, {Coin, Gem});
    btnsTap->FindBelow("action")->Get<Choice>()->Choose();
    OpenTap("action");
}

void ManualPage::OnOpenTap(const engine::Cause& tapped) { OpenTap(tapped.text); }

// Opens a tab, with its first thing chosen.
void ManualPage::OpenTap(std::string_view name) {
    std::vector<ManualGroup> groups = GroupsOfManual(name);
    // Without empty groups, the calls to front() further down have something to return.
    std::erase_if(groups, [](const ManualGroup& group) { return group.items.empty(); });
    ManualSection* first = nullptr;
    FillList(*grid, section, groups, [&](ManualSection& each, const ManualGroup& group) {
        each.Init(group);
        // Must belong to groups.front(), so that the marked cell and the details show the same
        // entry.
        if (!first) first = &each;
    });
    scroll->ScrollToStart();
    if (!first) return;
    Choice::Choose(*first->cells->GetArranged().front()->Get<ManualCell>());
    ViewData(groups.front().items.front());
}

void ManualPage::ViewData(const ManualItem& item) {
    UIProperty.lb_name->text = item.name;
    UIProperty.lb_description->text = item.description;
    UIProperty.img_icon->texture = item.icon;
    UIProperty.img_large->texture = item.icon;
    UIProperty.ground->paint = engine::Load<engine::Paint>(item.paint);
    bool isFirst = true;
    // Only the first word gets the colour of the entry; the others share a plain one.
    FillList(*UIProperty.gridProperty, UIProperty.pItemProperty, item.words, [&](ManualChip& chip, const std::string& word) {
        chip.word->text = word;
        const auto* paint = engine::Load<engine::Paint>(isFirst ? item.paint : "well");
        chip.GetNode()->Get<engine::Piece>()->paint = const_cast<engine::Paint*>(paint);
        chip.word->color = paint->text;
        isFirst = false;
    });
    GetNode()->Get<engine::Panel>()->Refresh();  // the chips are as wide as their words now
    UIProperty.gridProperty->LayOut();
    // Needs an item with a guide entry. GroupOf sets one for each item it lists, but a default
    // ManualItem has none.
    LoadExample(*item.manual);
}

// ---- the example

void ManualPage::HideExample() {
    // The example and the large icon share the place, so one goes off when the other comes on.
    UIProperty.root_example->SetActive(false);
    UIProperty.img_large->GetNode()->GetParent()->SetActive(true);
}

void ManualPage::ShowExample(engine::Texture* picture, bool isFilm) {
    if (!picture) return HideExample();
    engine::Image& image = *UIProperty.img_example;
    const float shape = float(image.GetWidth()) / float(image.GetHeight());
    const engine::Vec2 size{float(picture->GetWidth()), float(picture->GetHeight())};
    // A strip of 1600 by 100 in an image of 200 by 100 gives 16 / 2 = 8 moments. The lower limit
    // of 1 keeps Step from dividing by zero when a picture is much narrower than the image.
    moments = isFilm ? std::max(1, std::int32_t(std::lround(size.x / size.y / shape))) : 1;
    begun = engine::GameTime();
    image.texture = picture;
    UIProperty.img_exampleLoadingBar->SetActive(false);
    image.GetNode()->SetActive(true);
    // Sets the visible part at once. For a still picture that is the whole of it, which also
    // undoes what an earlier film left behind.
    Step();
}

// An example from the web may come late, or never.
void ManualPage::LoadExample(const ManualData& manual) {
    // Set before anything is loaded, because the answer from the web is compared with it.
    example = manual.m_ExampleUrl;
    scene.Clear();
    if (example.empty()) return HideExample();
    UIProperty.root_example->SetActive(true);
    UIProperty.img_large->GetNode()->GetParent()->SetActive(false);
    if (manual.m_ExampleType == "scene")
        return scene.Play(example, *UIProperty.img_example) ? ShowExample(UIProperty.img_example->texture.Get(), false) : HideExample();
    const bool isFilm = manual.m_ExampleType == "movie";
    // Text without "http" in it is taken as the name of one of the game's own pictures or films.
    if (example.find("http") == example.npos)
        return ShowExample(isFilm ? LoadAssetsCenter::LoadManualVDO(example) : LoadAssetsCenter::LoadManualTexture(example), isFilm);
    UIProperty.img_example->GetNode()->SetActive(false);
    UIProperty.img_exampleLoadingBar->SetActive(true);
    const auto options = std::make_shared<GameUtility::LoadImage::Property>(nullptr, nullptr, GameUtility::Done());
    // The options own this callback, so it holds them only weakly; a shared pointer would make a
    // circle that is never freed.
    options->Callback = engine::Bound(this, [this, asked = example, isFilm, options = std::weak_ptr(options)] {
        const auto answer = options.lock();
        if (asked != example || !answer) return;
        // An incomplete download passes null, which brings the large icon back.
        ShowExample(answer->isComplete ? UIProperty.img_example->texture.Get() : nullptr, isFilm);
    });
    GameUtility::LoadImage::SetImageUITextture(example, UIProperty.img_example.Get(), options);
}

void ManualPage::Step() {
    // With 8 moments, 1.3 seconds after the start give 10 % 8 = 2, so the visible part begins at
    // 0.25 and is 0.125 wide. The position comes from the clock alone, so uneven calls don't
    // change the film's speed.
    const auto now = std::int32_t((engine::GameTime() - begun) * momentsPerSecond) % moments;
    UIProperty.img_example->uv = {float(now) / float(moments), 0, 1 / float(moments), 1};
}

std::vector<Page::Sample> ManualPage::GetSamples() {
    const auto open = [this](const char* tab) {
        return [this, tab] {
            engine::Later(this, [this, tab] {
                btnsTap->FindBelow(tab)->Get<Choice>()->Choose();
                OpenTap(tab);
            });
        };
    };
    const auto rocket = [this] {
        engine::Later(this, [this] {
            for (ManualCell* cell : engine::FindAll<ManualCell>()) {
                if (!cell->item.manual || cell->item.manual->ID != "act_0") continue;
                // Marks the cell and then shows its details, as OpenTap does for the first entry
                // of a tab.
                Choice::Choose(*cell);
                cell->OnSelectMe();
            }
        });
    };
    return {{"", rocket}, {"blocks", open("environment")}, {"events", open("gameactivity")}};
}
