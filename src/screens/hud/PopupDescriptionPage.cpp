/*
 * Shows a queue of item cards one after another on a single page. init_gotItem adds one callback
 * for each item, and the front entry belongs to the card on screen. onAccept drops that entry and
 * shows the next, or closes the page when none is left. With claim-all on, GoOn calls onAccept
 * after a wait, so the cards advance by themselves.
 */
#include "screens/hud/PopupDescriptionPage.h"

#include "foundation/settings/PlayerConfigs.h"
#include "foundation/sound/Sound.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/EnvironmentData.h"

using engine::Node;
using Item = PopupDescriptionPage::ItemData::ItemType;

// The active state of the switch's picture is the page's own record of claim-all; PlayerConfigs
// keeps it for later.
bool PopupDescriptionPage::isClaimAll() const { return ui_imgTrigger->GetNode()->IsActiveSelf(); }

void PopupDescriptionPage::init_gotItem(const std::vector<ItemData>& items) {
    isFirst = true;
    ui_imgTrigger->GetNode()->SetActive(PlayerConfigs::Specific::GetBoolValue(PlayerConfigs::key::claimAll));
    for (const ItemData& item : items) m_callbackList.emplace_back([this, item] { init(item); });
    if (m_callbackList.empty()) return onClose();
    // Called through a copy, which stays valid even if the queue changes meanwhile.
    const auto show = m_callbackList.front();
    show();
}

void PopupDescriptionPage::init(const ItemData& item) {
    // Entry 0 is left alone. With three cards queued, entries 1 and 2 are shown and later ones
    // hidden.
    for (std::size_t i = 1; i < multiplePopups.size(); ++i) multiplePopups[i]->SetActive(i < m_callbackList.size());
    Describe(item);
    Turn();
}

void PopupDescriptionPage::Describe(const ItemData& item) {
    const bool isEnergy = item.itemType == Item::energy;
    Node& icon = *ui_imgIcon->GetNode();
    icon.SetLocalPosition({icon.GetLocalPosition().x, float(Value[isEnergy ? "posY_energy" : "posY_normal"]), 0});
    t_display_energy->SetActive(isEnergy);
    const auto show = [this](engine::Texture* picture, const std::string& name, const std::string& text) {
        ui_imgIcon->texture = picture;
        ui_textheader->text = name;
        ui_textcontent->text = text;
    };
    if (isEnergy) {
        show(LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::ResourceIcon, "Energy Box"), "Energy Charge",
             "Unleash character’s ability in your action turn using energy charge.");
        ui_textpoint->text = std::to_string(item.Amount);
    }
    if (item.itemType == Item::action && item.action) show(item.action->ActionIcon(), item.action->Name(), item.action->Description());
    if (item.itemType == Item::environment && item.environmentData)
        show(item.environmentData->Icon(), item.environmentData->Name(), item.environmentData->Description());
    // Comes last, so a property replaces whatever picture and texts were set above.
    if (item.property) show(item.property->Icon, item.property->Name, item.property->Description);
}

void PopupDescriptionPage::Turn() {
    GetNode()->SetActive(true);
    if (isFirst) {
        Sound::Play(Sound::Playlist().sfx_movepage);
        Twwen.Replay("openpopup_up");
    } else {
        for (const auto& each : Twwen._Tween)
            if (each.name != "openpopup_up") Twwen.Replay(each.name);
    }
    // The first card can be accepted by hand even with claim-all on.
    t_accept_zone->SetActive(isFirst || !isClaimAll());
    isFirst = false;
    // Without this, the wait of a card accepted by hand would go on and cut the next card short.
    engine::Stop(going);
    if (isClaimAll()) going = Run(GoOn());
}

engine::Routine PopupDescriptionPage::GoOn() {
    co_await engine::RealSeconds(Value["waiting_time_claimall"]);
    going = {};  // so that the next card doesn't stop this routine
    onAccept();
}

bool PopupDescriptionPage::isExecuteNextPage() {
    // The front is the card just seen. With two queued, the first call shows the second card and
    // returns true, the next returns false.
    if (!m_callbackList.empty()) m_callbackList.pop_front();
    if (m_callbackList.empty()) return false;
    const auto show = m_callbackList.front();
    show();
    return true;
}

void PopupDescriptionPage::onAccept() {
    if (!isExecuteNextPage()) onClose();
}

void PopupDescriptionPage::onCliamAll() {
    const bool isAll = !isClaimAll();
    ui_imgTrigger->GetNode()->SetActive(isAll);
    PlayerConfigs::Specific::Set(PlayerConfigs::key::claimAll, isAll);
    engine::Stop(going);
    if (isAll) going = Run(GoOn());
}

void PopupDescriptionPage::onClose() {
    Sound::Play(Sound::Playlist().sfx_select);
    m_callbackList.clear();
    GetNode()->SetActive(false);
    auto waiting = std::exchange(onclose, {});  // the callbacks may open this page again
    waiting.CallAll();
}
