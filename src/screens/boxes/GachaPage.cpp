/*
 * Shows what a box or chest can hold and what it costs, then hands over to GachaAction to open it.
 * OnInit builds the list of chances once and leaves the cost to ShowRequest, which a countdown can
 * repeat by itself. The page keeps a pointer to the GachaData given to OpenPage, so that data has
 * to outlive the page.
 */
#include "screens/boxes/GachaPage.h"

#include <algorithm>

#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "gamedata/language/Language.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/shop/ItemBagData.h"
#include "player/tools/AllTools.h"
#include "screens/shared/opening/ChestService.h"
#include "screens/shared/opening/GachaAction.h"
#include "ui/lists/FillList.h"
#include "ui/popups/PopupPage.h"
#include "ui/widgets/TimeCountDown.h"

using Gacha::GachaData, Gacha::GachaType;

namespace {

constexpr std::int32_t mostHeight = 900, aroundRows = 140;

}  // namespace

GachaPage* GachaPage::OpenPage(const GachaData& gacha, Finish finish) {
    GachaPage* page = OpenAnew();
    if (!page) return nullptr;
    page->m_gachaData = &gacha;
    page->m_onfinish = std::move(finish);
    return page;
}

void GachaPage::OnInit() {
    if (!m_gachaData) return onClose();
    OnSendToTop();
    PlaySfx(Sound::Playlist().sfx_paper());
    // A box that already exists is reused if OnInit runs again. Create may yield none, which the
    // next line and Removed both allow for.
    if (!box) box = GachaOpeningBox::Create(m_gachaData->ID, *ui_imgGachaIcon);
    if (box) box->stand->SetActive(true);
    lb_GachaName->text = m_gachaData->Name();
    lb_DescriptionName->text = m_gachaData->Description();
    lb_Amount->text = LanguageTools::LoadName("gacha_count", std::to_string(m_gachaData->Count));

    const std::int32_t limit = m_gachaData->LimitPerDay;
    lb_limitperday->GetNode()->SetActive(limit > 0);
    // Held at zero: with a limit of 5 and 7 opened today, it reads 0/5 and not -2/5. A limit of 0
    // hides the label.
    lb_limitperday->text = LanguageTools::LoadName("gachalimit_remain") + ' ' +
                           std::to_string(std::max(limit - m_gachaData->OpenedCountOfDay(), 0)) + '/' + std::to_string(limit);

    // Works on a copy, since dropping and sorting entries would otherwise change the game data
    // itself.
    std::vector<GachaData::ChanceData> chances = m_gachaData->ChanceDatas;
    std::erase_if(chances, [](const auto& each) { return each.chance <= 0; });
    // The rarest come first, and entries with equal chances keep their order from the data.
    std::ranges::stable_sort(chances, {}, &GachaData::ChanceData::chance);
    FillList(*grid, bar, chances, [this](GachaBarObj& row, const auto& chance) { row.Init(chance, GachaDetailDatas); });
    // The tray grows with the list up to a limit: with cells 100 high, 5 rows give 140 + 500 =
    // 640, while 8 rows would give 940 and are held at 900.
    tray->SetHeight(std::min(aroundRows + std::int32_t(chances.size()) * std::int32_t(grid->cellHeight), mostHeight));
    ShowRequest();
}

// Shows how many keys or items for it are in the bag. A chest that fills by itself shows the time until the next one while it is empty.
void GachaPage::ShowRequest() {
    const ChestService chest(*m_gachaData);
    const bool isChest = m_gachaData->GachaType == GachaType::Chest;
    // ChestService decides for a chest. Other boxes can be opened when they are free or the player
    // has enough for the request.
    const bool isEnough = isChest ? chest.isEnough() : m_gachaData->isFree() || GameReward::RewardData::IsEnough(m_gachaData->Request());
    const ChestService::Request request = chest.GetRequest();
    btn_Open->isEnabled = isEnough;
    btn_notEnough->SetActive(!isEnough);
    ui_imgIcon->texture = request.Icon;
    lb_amount->text = function_string::WithGroups(request.Has);
    if (isChest) lb_amount->text += '/' + std::to_string(request.Needs);
    // The remaining time replaces the amount written just above, so it has to be set last. When it
    // runs out, ShowRequest reads the chest anew.
    if (chest.isTime() && !isEnough)
        TimeCountDown::InitLabelTimeExpire(lb_amount.Get(), chest.timeNext(), engine::Bound(this, [this] { ShowRequest(); }));
}

void GachaPage::OnOpenGacha() {
    if (!isPageActive()) return;
    const GachaData& opened = *m_gachaData;
    // The callback leaves the page before it closes and goes on to the opening, which calls for it
    // later. Closing without opening drops it unused.
    const Finish finish = std::exchange(m_onfinish, {});
    onClose();
    GachaAction::OpenGacha(opened, finish);
}

void GachaPage::OnNotEnough() {
    const LanguageTools::Row text = LanguageTools::LoadLanguage(m_gachaData->notEnoughKey());
    PopupContent content{.Message = LanguageTools::LoadDescription(text, {m_gachaData->Request().Information().Name()}),
                         .targetTransform = btn_notEnough,
                         .anchorSide = engine::Side::Top};
    if (text->TextColors()) content.ParagraphColors = *text->TextColors();
    PopupPage::Open(PopupType::Information, std::move(content));
}

void GachaPage::Removed() {
    // OnInit created the box for this page, so it is destroyed along with it.
    if (box) engine::Destroy(box->GetNode());
}

std::vector<Page::Sample> GachaPage::GetSamples() {
    const auto show = [this](const char* id) { return [this, id] { m_gachaData = GachaData::GetGachaData(id); }; };
    const auto none = [this, show] {
        // The chest has to be switched first, because the key to use up is read from the new
        // m_gachaData.
        show("chest_gold")();
        const auto* key = m_gachaData->Request().ItemBagData;
        Owner::Tools()->ItemBag->UseItemBag(*key, key->UserItemBag());
    };
    const auto limited = [this, show] {
        show("box_pocket")();
        auto& box = *GachaData::GetGachaData("box_pocket");
        box.LimitPerDay = 5;
        // The limit is set in the game data itself, not in a copy, so it is put back to 0 once the
        // page has shown it.
        engine::Later(this, [&box] { box.LimitPerDay = 0; });
    };
    return {
        {"toy", show("box_toy")}, {"limited", limited}, {"costume", show("box_costume")}, {"wood", show("chest_wood")}, {"nokey", none}};
}
