/*
 * Runs the page of the map editor, with a start panel for creating or loading a map and an editor
 * panel for painting it. Both ways in end in Edit, which hands the map to the MapEditorManager;
 * from then on the manager holds it, and the page changes it through the selected blocks and
 * born(). The manager reports a new selection through onSelected, which leads to Refresh. Saving
 * and both kinds of test go through Write, and leaving with unsaved changes goes through AskIf.
 * OnInit makes sure that the manager exists, so the other methods need it to have run.
 */
#include "mapeditor/MapEditorInterface.h"

#include <algorithm>

#include "core/NumberText.h"
#include "engine/Device.h"
#include "engine/Scene.h"
#include "engine/text/Markup.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/EnvironmentData.h"
#include "screens/hud/SeatPaint.h"
#include "screens/lobby/OfflineManager.h"
#include "mapeditor/MapFiles.h"
#include "match/turn/TurnBaseManager.h"
#include "screens/flow/GameUtility.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/overlays/PopupInfoService.h"
#include "ui/popups/PopupPage.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"

namespace {

// Gives nothing if the text is no whole number or lies outside least to the largest map size.
// Sides of a map use 1 as the least, the start area 0.
std::optional<std::int32_t> ReadSize(const engine::TextEntry& entry, std::int32_t least) {
    const auto number = core::ReadWhole<std::int32_t>(entry.GetText());
    return number && *number >= least && *number <= Map::MapData::largest ? number : std::nullopt;
}

}  // namespace

void MapEditorInterface::Open() {
    // Runs over a copy, because closing a page may change Pages during the loop. A page that is
    // gone by its turn is skipped.
    for (const auto& page : std::vector(Pages))
        if (page) page->onClose();
    OpenPage();
    LoadingPage::Outer().OnOpenScreen(false, {});
    LoadingPage::Inner().OnOpenScreen(false, {});
}

void MapEditorInterface::OnInit() {
    // Must come before the first use of Manager() below. A manager that is already there is used
    // again.
    if (!MapEditorManager::mapEditorManager) engine::Instantiate(engine::Load<engine::Template>("Prefabs/MapEditor/MapEditorManager"));
    // Escaped, so that characters in the folder's path aren't read as markup.
    pathURL->text = engine::EscapeMarkup(MapFiles::Folder().string());
    Manager().onSelected = engine::Bound(this, [this] { Refresh(); });
    input_name->hint = LanguageTools::LoadName("editor_name");
    // 7 by 4 meets the rule of OnCreate that a map is at least as wide as it is deep.
    input_x->SetText("7");
    input_y->SetText("4");
    tgroupBorn->SetActive(false);
    std::vector<std::int32_t> seats;
    for (std::int32_t seat = 0; seat < std::int32_t(GameSetting::setting().ColorSeats.size()); ++seat) seats.push_back(seat);
    FillList(*grid_seats, pSeat, seats, [this](EditorItem& swatch, std::int32_t seat) {
        // The swatch's template needs a Piece on its own node, as this is used unchecked.
        swatch.GetNode()->Get<engine::Piece>()->paint = SeatPaint(seat);
        swatch.pick = [this, seat] { OnBornColor(seat); };
    });
    // Fills the palette with blocks, so that it isn't empty when the editor panel first appears.
    OnTapBlock();
    ShowStart();
}

void MapEditorInterface::OnClose() {
    // The manager may have been destroyed before the page, and then there is nothing left to
    // close.
    if (!MapEditorManager::mapEditorManager) return;
    // Detached first, so that closing the map can't call Refresh on a page that is going away.
    Manager().onSelected = {};
    Manager().CloseMap();
    engine::Destroy(Manager().GetNode());
}

void MapEditorInterface::ShowStart() {
    t_login->SetActive(true);
    t_editor->SetActive(false);
    t_load->SetActive(false);
    problemPlate->SetActive(false);
    input_name->Select();
}

void MapEditorInterface::Complain(const std::string& textKey) {
    problem->text = LanguageTools::LoadDescription(textKey);
    problemPlate->SetActive(true);
}

// ---- creating and opening

void MapEditorInterface::OnCreate() {
    Map::MapData map;
    map.information.Name = input_name->GetText();
    // Both are read before any check, but the checks below run in the order of the fields, so the
    // first wrong one is selected and explained.
    const auto x = ReadSize(*input_x, 1), y = ReadSize(*input_y, 1);
    const auto refuse = [this](engine::TextEntry& field, const char* why) {
        field.Select();
        Complain(why);
    };
    if (!MapFiles::IsName(map.information.Name)) return refuse(*input_name, "editor_badname");
    // A name known to LoadAssetsCenter is refused outright, whereas one among the editor's own
    // files may be replaced after a question.
    if (LoadAssetsCenter::LoadMap(map.information.Name)) return refuse(*input_name, "editor_takenname");
    if (!x) return refuse(*input_x, "editor_badsize");
    // The test for a missing number comes first, since *y is valid only after it. 7 by 4 passes; 4
    // by 7 is refused at the second field.
    if (!y || *y > *x) return refuse(*input_y, "editor_badsize");
    map.information.X = *x;
    map.information.Y = *y;
    const bool isThere = std::ranges::count(MapFiles::LoadList(), map.information.Name) > 0;
    // Agreeing merely opens the new map. The old file stays as it is until Write saves under the
    // same name.
    AskIf(isThere, "editor_replace", [this, map = std::move(map)] { Edit(map); });
}

void MapEditorInterface::OnLoadList() {
    t_load->SetActive(!t_load->IsActiveSelf());
    // Read anew at each call, so that maps saved in the meantime appear.
    FillList(*grid_File, pItemFile, MapFiles::LoadList(), [this](EditorItem& row, const std::string& name) {
        row.caption->text = name;
        // The name is captured by value, because the list it came from no longer exists when the
        // row is tapped. A file that can't be read leaves the start panel open with a message.
        row.pick = [this, name] {
            if (auto map = MapFiles::Load(name)) Edit(std::move(*map));
            else Complain("editor_badfile");
        };
    });
}

void MapEditorInterface::OpenURL() {
    // Created first, as the folder may not exist before the first map is saved.
    std::filesystem::create_directories(MapFiles::Folder());
    engine::GetDevice().openFolder(MapFiles::Folder());
}

void MapEditorInterface::Edit(Map::MapData map) {
    t_login->SetActive(false);
    t_load->SetActive(false);
    problemPlate->SetActive(false);
    // The editor panel appears only when the manager calls back, because Refresh and RefreshBorn
    // read the loaded map.
    Manager().LoadMap(std::move(map), engine::Bound(this, [this] {
                          t_editor->SetActive(true);
                          Refresh();
                          RefreshBorn();
                      }));
}

// ---- painting

template <class Rows, class F> void MapEditorInterface::FillPalette(const Rows& rows, F choose) {
    // The tap handler outlives this call, so it copies choose and the row's pointer. The data
    // behind the pointer must stay in place as long as the palette shows it.
    FillList(*grid_palette, pItem, rows, [&](EditorItem& item, auto* row) {
        item.picture->texture = row->Icon();
        item.caption->text = row->Name();
        PopupInfoService::InitPopupInfoService(row->ID, item.GetNode());
        item.pick = [this, choose, row] {
            EachSelect([&](MapEditorBlockObj& block) { choose(block, *row); });
            // Painting ends the selection, so the next choice from the palette doesn't repaint the
            // same blocks.
            Manager().SelectAll(false);
        };
    });
}

void MapEditorInterface::OnTapBlock() {
    Choice::Choose(*btn_tap_block);
    FillPalette(BlockData::BlockDatas.All(), [](MapEditorBlockObj& block, BlockData& type) { block.SetBlock(type); });
}
void MapEditorInterface::OnTapEnvorionment() {
    Choice::Choose(*btn_tap_env);
    FillPalette(EnvironmentData::EnvironmentDataType(SummonType::natural),
                [](MapEditorBlockObj& block, EnvironmentData& thing) { block.SetEnv(&thing); });
}

void MapEditorInterface::Refresh() {
    const auto selected = Manager().GetBlockSelects();
    btn_clear->GetNode()->SetActive(!selected.empty());
    text_btn_clear->text = std::to_string(selected.size()) + "  " + LanguageTools::LoadName("editor_clear");
    // With several blocks selected, the level shown is that of the last in the list; the others
    // may differ.
    text_hight->text = selected.empty() ? "-" : std::to_string(selected.back()->Data().HighLevel);
}

void MapEditorInterface::OnClearSelect() { Manager().SelectAll(false); }
void MapEditorInterface::OnSelectAll() { Manager().SelectAll(true); }
void MapEditorInterface::OnEnvRotate() {
    // Each block turns on from its own rotation, so blocks that differ before still differ
    // afterwards.
    EachSelect([](auto& block) { block.SetRotate(); });
}
void MapEditorInterface::OnEnvRandom() {
    EachSelect([](auto& block) { block.SetRandom(); });
}
void MapEditorInterface::OnEnvDelete() {
    EachSelect([](auto& block) { block.SetEnv(nullptr); });
}
void MapEditorInterface::OnBlockUp() {
    // Relative to each block's own level, so steps between the selected blocks are kept.
    EachSelect([](auto& block) { block.SetHight(block.Data().HighLevel + 1); });
}
void MapEditorInterface::OnBlockDown() {
    // SetHight stops at 0: blocks at levels 0 and 2 become 0 and 1.
    EachSelect([](auto& block) { block.SetHight(block.Data().HighLevel - 1); });
}

void MapEditorInterface::OnOpenBlockIDs() {
    if (!Manager().OnOpenBlockIDs()) Complain("editor_choose");
}

// A map has only one flag.
void MapEditorInterface::OnEnvFlag() {
    EnvironmentData* flag = EnvironmentData::FlagWinner();
    // Clears before it sets; the other way round, the loop would remove the new flag as well.
    for (MapEditorBlockObj* each : Manager().Blocks())
        if (each->Data().environmentData == flag) each->SetEnv(nullptr);
    // Of several selected blocks only the first gets the flag. With none selected, the map is left
    // without one.
    if (const auto selected = Manager().GetBlockSelects(); !selected.empty()) selected.front()->SetEnv(flag);
}

// ---- start positions

void MapEditorInterface::OpenBorn() { tgroupBorn->SetActive(!tgroupBorn->IsActiveSelf()); }

void MapEditorInterface::StartBorn(Map::BornType type) {
    // Replaces the whole record, so the area and the shuffling fall back to their defaults, even
    // if the same type is chosen again.
    Manager().born() = {.bornType = type};
    RefreshBorn();
}
void MapEditorInterface::OnBorn_Random() { StartBorn(Map::BornType::RandomPosition); }
void MapEditorInterface::OnBorn_Fix() { StartBorn(Map::BornType::FixPosition); }

void MapEditorInterface::OnChangeShuffle() {
    Manager().born().isSeatShuffle = !Manager().born().isSeatShuffle;
    RefreshBorn();
}

void MapEditorInterface::ChangeValueBorn() {
    // 0 is allowed here, unlike for the sides of a map. A refused value leaves the old one in
    // force.
    const auto area = ReadSize(*ui_value, 0);
    if (!area) return Complain("editor_badsize");
    problemPlate->SetActive(false);
    Manager().born().AreaValue = *area;
    // The entry already shows the new value, so updating the board is enough and RefreshBorn isn't
    // needed.
    Manager().UpdateBorn();
}

void MapEditorInterface::OnBornColor(std::int32_t seat) {
    SeatBornFocus = seat;
    // A seat starts at one block, the first selected. With none selected, only the focus moves to
    // this seat.
    if (const auto selected = Manager().GetBlockSelects(); !selected.empty()) Manager().SetBorn(seat, selected.front()->Data().ID);
    RefreshBorn();
    Manager().SelectAll(false);
}

// Brings board and tools in line with the start data; whatever changes more than the area's value
// ends here. The seat tools are shown only for fixed positions.
void MapEditorInterface::RefreshBorn() {
    const Map::BornData& born = Manager().born();
    const bool isFixed = born.bornType == Map::BornType::FixPosition;
    Manager().UpdateBorn();
    toolsBorn->SetActive(isFixed);
    ui_value->SetText(std::to_string(born.AreaValue));
    Choice::Choose(isFixed ? *btn_fix : *btn_random);
    t_isShuffle->SetActive(born.isSeatShuffle);
}

// ---- saving and playing

bool MapEditorInterface::Write() {
    const auto fault = MapFiles::Save(Manager().mapcompleted());
    if (!fault) {
        Manager().NoteSaved();
        return true;
    }
    // This is finished text and not a key, so it can't go through Complain, and it is escaped
    // because it may contain markup characters.
    problem->text = engine::EscapeMarkup(*fault);
    problemPlate->SetActive(true);
    return false;
}

void MapEditorInterface::OnSave() {
    if (!Write()) return;  // the map couldn't be saved, so the board stays open
    Manager().CloseMap();
    ShowStart();
}
// Runs goOn at once if nothing would be lost, otherwise only after the player confirms. It may
// thus return before goOn has run, so callers put everything that depends on the answer inside it.
// The question is the key of both the header and the message.
void MapEditorInterface::AskIf(bool isLoss, const std::string& question, std::function<void()> goOn) {
    if (!isLoss) return goOn();
    PopupPage::Open(PopupType::Confirm, {.Header = LanguageTools::LoadName(question),
                                         .Message = LanguageTools::LoadDescription(question),
                                         .ButtonText = LanguageTools::LoadName("yes"),
                                         .Confirm = engine::Bound(this, std::move(goOn))});
}
void MapEditorInterface::OnBack() {
    AskIf(Manager().IsChanged(), "editor_unsaved", [this] {
        Manager().CloseMap();
        ShowStart();
    });
}
void MapEditorInterface::OnLeave() {
    AskIf(Manager().IsChanged(), "editor_unsaved", [this] {
        // The page is closed before the scene changes, while its manager is still there to be
        // cleaned up by OnClose.
        ClosePage();
        GameUtility::SceneLoading(true);
    });
}

void MapEditorInterface::OnlineTest() {
    if (!Write()) return;
    // Kept in a static as a copy of its own, so it doesn't depend on this page or its manager.
    Map::MapData::map_test_online = std::make_shared<const Map::MapData>(Manager().mapcompleted());
    GameSetting::setting().Clean();
    GameUtility::RestartGame();
}

// The settings changed for the test are reset after it.
void MapEditorInterface::OnPlayTest() {
    if (!Write()) return;
    // Taken before ClosePage, since OnClose closes the map and destroys the manager that holds it.
    const auto map = std::make_shared<const Map::MapData>(Manager().mapcompleted());
    ClosePage();

    GameSetting& setting = GameSetting::setting();
    // exchange sets both settings to true and returns what they were. If isDebugOffline was false,
    // before.first is false and is written back when the match is left.
    const auto before = std::make_pair(std::exchange(setting.isDebugOffline, true), std::exchange(setting.isIgnoreArenaIntro, true));
    // Registered before the match starts. It captures the old values by copy and nothing of the
    // page, which is closed by the time it runs.
    TurnBaseManager::customEvent.ExitGame.Add("map-test", true, [before] {
        GameSetting::setting().isDebugOffline = before.first;
        GameSetting::setting().isIgnoreArenaIntro = before.second;
    });
    OfflineManager::StartGameOffline(nullptr, nullptr, map);
}

std::vector<Page::Sample> MapEditorInterface::GetSamples() {
    const auto draw = [this](bool isStarts) {  // once the page is initialised
        engine::Later(this, [this, isStarts] {
            // Opens a 7 by 4 map directly, past the checks and the question of OnCreate.
            Edit({.information = {"lagoon", 7, 4}});
            t_editor->SetActive(true);  // screenshots don't wait for the board
            if (!isStarts) return;
            OnBorn_Fix();
            // OpenBorn toggles, and OnInit hid the group, so this one call shows it.
            OpenBorn();
        });
    };
    return {{"begin"}, {"drawing", [draw] { draw(false); }}, {"starts", [draw] { draw(true); }}};
}
