/*
 * Lets the player pick a hero and a mode, then hands both to OfflineManager behind the loading
 * page. OnInit either starts a match at once or fills the grid with heroes; a tap goes through
 * SelectCharacter, which keeps the choice in character and swaps the preview. OnStartGame fixes
 * mode and map in the shared GameSetting, which the match reads later, and Letgo closes the page
 * once the match has been started.
 */
#include "screens/lobby/OfflineConsolePage.h"

#include "engine/Random.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/turn/TurnBaseManager.h"
#include "screens/flow/FlowParts.h"
#include "screens/lobby/OfflineManager.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"
#include "ui/overlays/LoadingPage.h"

using Character::CharacterData;

namespace {

constexpr const char* lastHero = "practice-hero";  // the hero that was played last

}  // namespace

void OfflineConsolePage::OnInit() {
    // Without a parent the island no longer goes away together with the page, so Removed has to
    // destroy it.
    island->SetParent(nullptr, false);
    mainpanel->GetNode()->SetActive(false);
    // With both settings off, null is passed for hero and map, and StartGameOffline fills in its
    // defaults. The panel stays hidden.
    if (const auto& setting = GameSetting::setting(); !setting.isOfflineTesting && !setting.isDebugOffline)
        return Letgo(nullptr, nullptr);
    mainpanel->GetNode()->SetActive(true);
    FlowParts::Get().screens.CloseWelcome();
    LoadingPage::Outer().OnOpenScreen(false, {});
    Objs.clear();
    character = nullptr;
    FillList(*grid, pCharcrer, CharacterData::CharacterDatas_Available(), [this](Obj& button, CharacterData* hero) {
        button.icon->texture = hero->CharacterAvatar();
        // Stored as CharacterData*, and it has to be read back as exactly that type, as OnInit and
        // SelectCharacter do.
        button.dataobject = hero;
        button.Onclick = [this](Obj& clicked) { SelectCharacter(clicked); };
        Objs.emplace_back(&button);
    });
    for (const auto& each : Objs)
        if ((*each->dataobject.Get<CharacterData*>())->ID == PlayerConfigs::GetString(lastHero)) SelectCharacter(*each);
    // If the stored hero is no longer on offer, or none was stored, character is still null here
    // and the first button is chosen instead.
    if (!character && !Objs.empty()) SelectCharacter(*Objs.front());
}

void OfflineConsolePage::Removed() {
    engine::Destroy(island);
    if (m_CharacterPreview) m_CharacterPreview->Close();
}

void OfflineConsolePage::SelectCharacter(Obj& button) {
    Choice::Choose(button);
    const CharacterData* chosen = *button.dataobject.Get<CharacterData*>();
    // The exchange stores the new hero and yields the former one, so a second tap on the same hero
    // leaves its preview running.
    if (std::exchange(character, chosen) == chosen) return;
    txt_name->text = chosen->Name();
    if (m_CharacterPreview) m_CharacterPreview->Close();
    m_CharacterPreview = CharacterPreview::Start(*chosen, "", *img_character, -1);
    if (!m_CharacterPreview) return;
    m_CharacterPreview->FixPreviewScalePerfectSize();
    m_CharacterPreview->SetParentDestory(GetNode());
    Service::GameObj::Created(ground.Get(), m_CharacterPreview->GetNode())->SetActive(true);
    m_CharacterPreview->avatar()->animation->OnAnimForce(AnimState::taunt);
}

// What is fixed for this match is released when the player leaves it.
void OfflineConsolePage::OnStartGame(const std::string& modeId) {
    const PlayModeData* mode = PlayModeData::GetPlayModeData(modeId);
    if (!mode) return;
    auto& setting = GameSetting::setting();
    auto& test = setting.Override;
    test.isFixMap = test.isFixMode = true;
    test.FixModeTest = modeId;
    if (const auto maps = mode->MapDisplayDatas(); !maps.empty())
        test.FixMapTest = engine::AnyOf(maps)->ID;
    setting.isIgnoreArenaIntro = mode->isIgnoreArenaIntro();
    TurnBaseManager::customEvent.ExitGame.Add("offline-console", true, [] {
        auto& used = GameSetting::setting();
        used.Override.isFixMap = used.Override.isFixMode = used.isIgnoreArenaIntro = false;
    });
    PlaySfx(Sound::Playlist().sfx_room_letgo_startgame);
    if (character) PlayerConfigs::SetValue(lastHero, character->ID);
    Letgo(character, nullptr);
}

void OfflineConsolePage::Letgo(const CharacterData* hero, std::shared_ptr<const Map::MapData> map) {
    // Runs later, from the loading page, so it holds hero and map by value and looks the page up
    // through Instant, which may be null by then.
    const auto start = [hero, map = std::move(map)] {
        OfflineManager::StartGameOffline(hero, nullptr, map);
        if (Instant) Instant->onClose();
    };
    LoadingPage::Outer().OnCloseScreen(start, {LoadingPage::Option::Loading, LoadingPage::Option::Tips});
}

void OfflineConsolePage::OnBack() {
    GameSetting::setting().isGameOffline = false;
    onClose();
    FlowParts::Get().screens.OpenWelcome();
}
