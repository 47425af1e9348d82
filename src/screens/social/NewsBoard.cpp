/*
 * Shows the news as a list or as one super item alone, and carries out what a tap on an item asks
 * for. One super item is picked for each player in a run; only its ID is kept, and it is looked up
 * again among the available news whenever it is needed. OpenPage decides between the two views and
 * OnInit builds the one it finds in m_type. Both views mark what they show as read and then
 * refresh the badge in the menu.
 */
#include "screens/social/NewsBoard.h"

#include <algorithm>

#include "engine/Device.h"
#include "engine/Random.h"
#include "foundation/settings/PlayerConfigs.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/progression/daily/DailyLoginPage.h"
#include "screens/shop/ShopPage.h"
#include "screens/social/NewsData.h"
#include "screens/social/Surroundings.h"
#include "ui/lists/FillList.h"
#include "ui/popups/PopupPage.h"

using Key = PlayerConfigs::key;
using Specific = PlayerConfigs::Specific;

namespace {

// Chosen once in a run, for each player.
struct SuperNews {
    std::string player, newsID;
    bool isShown = false;
};
// The pick holds until another player ID is current. The first unread super item wins; if all have
// been read, one is drawn by chance, unless the player has asked not to see them again.
SuperNews& OfThisRun() {
    static SuperNews news;
    const std::string player = Specific::current_UserID();
    if (news.player == player) return news;
    news = {.player = player};
    const NewsData::List all = NewsData::GetNewsAvailableSuper();
    const auto unread = std::ranges::find_if(all, [](const NewsData* each) { return !each->isRead(); });
    const NewsData* chosen = nullptr;
    if (unread != all.end()) {
        chosen = *unread;
        // An unread item cancels the player's earlier wish not to be shown super news, so that
        // wish only covers what has been read.
        Specific::Set(Key::newsDontShow, false);
    } else if (!Specific::GetBoolValue(Key::newsDontShow)) {
        chosen = engine::AnyOf(all);
    }
    // The ID is kept and not the pointer, because loading the news anew clears NewsDatas and would
    // leave a pointer dangling.
    if (chosen) news.newsID = chosen->newsID;
    return news;
}

void DirectToUI(const NewsData& news) {
    using To = NewsData::DirectUI;
    // The target is captured by value, so the inner function doesn't depend on this call still
    // running.
    const auto openShop = [](std::optional<ShopPage::Diract> direct) {
        MainMenuPage::LeaveMenu([direct] { return ShopPage::OpenPage(direct); });
    };
    switch (news.directUI) {
        case To::none: return;
        case To::shop: return openShop({});
        case To::shopExchange: return openShop({{ShopMenu::accessories, news.define}});
        case To::shopCharacter: return openShop({{ShopMenu::champions, news.define}});
        case To::shopSkin: return openShop({{ShopMenu::skins, news.define}});
        case To::character: return MainMenuPage::LeaveMenu([] { return CustomCharacterPage::OpenPage({}); });
    }
}

}  // namespace

// ---- what others ask

NewsBoard* NewsBoard::OpenPage() {
    NewsBoard* page = Screen::OpenPage();
    // The super view needs both a pick that is still available and one not yet shown in this run;
    // otherwise the page opens with the list.
    if (page) page->m_type = GetSuperNews() && !OfThisRun().isShown ? NewsType::super : NewsType::list;
    return page;
}

// Gives null if nothing was picked, or if the pick has expired or its occasion has ended since.
const NewsData* NewsBoard::GetSuperNews() {
    for (const NewsData* each : NewsData::GetNewsAvailableSuper())
        if (each->newsID == OfThisRun().newsID) return each;
    return nullptr;
}

// Counts only news that the player can get to see.
std::int32_t NewsBoard::GetNewsUnreadCount() {
    // An unread item that is hidden from the list counts only if it is the pick. With one listed,
    // one hidden and picked, and one hidden but not picked, all unread, the count is 2.
    return std::int32_t(std::ranges::count_if(NewsData::GetNewsAvailable(), [](const NewsData* each) {
        return !each->isRead() && (!each->isHideFromNewsPage || each == GetSuperNews());
    }));
}
void NewsBoard::UpdateNotifOnMainMenu() {
    if (ResourcePage::IsReady()) ResourcePage::Instant->subMenu.menu_news->UpdateNotifCount(GetNewsUnreadCount());
}

// The link is followed first and the gift comes after it, so an item can have either, both or
// none. The message about the gift appears only when there was one to claim.
void NewsBoard::SelectNews(const NewsData& news) {
    if (news.direct == NewsData::DirectType::ui) DirectToUI(news);
    if (news.direct == NewsData::DirectType::url) engine::GetDevice().openAddress(news.pathDir);
    if (!news.isCanClaimReward()) return;
    news.ClaimReward();
    PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadName("news_gift")});
}

// ---- the page

void NewsBoard::OnInit() {
    using enum GameResource::ResourceType;
    Surroundings::Show(*this, *behind, {Coin, Gem});
    ShowDaily();
    const NewsData* super = GetSuperNews();
    // The super item is looked up again here, since it may have ended after OpenPage chose the
    // view; then the list takes its place.
    m_type == NewsType::super && super ? ShowSuper(*super) : ShowList();
}

void NewsBoard::ShowList() {
    m_type = NewsType::list;
    t_newslist->SetActive(true);
    t_newsuper->SetActive(false);
    const NewsData::List all = NewsData::GetNewsAvailableOnNewsBoard();
    t_empty->SetActive(all.empty());
    FillList(*table_News, p_NewsObj, all, [this](NewsBoardObj& cell, const NewsData* news) {
        cell.Init(*news, [this](NewsBoardObj& tapped) { Select(tapped.newsData()); });
        // Filling the list marks every item in it as read, whether or not it is scrolled into
        // view. The badge must therefore be counted after this loop.
        news->Read();
    });
    scroll->ScrollToStart();
    UpdateNotifOnMainMenu();
}

void NewsBoard::ShowSuper(const NewsData& news) {
    // From now on OpenPage chooses the list for the rest of the run.
    OfThisRun().isShown = true;
    t_newslist->SetActive(false);
    t_newsuper->SetActive(true);
    t_empty->SetActive(false);
    ui_toggle_dontshow->Set(Specific::GetBoolValue(Key::newsDontShow));
    newsobj_superpost->Init(news, [this](NewsBoardObj& tapped) { Select(tapped.newsData()); });
    news.Read();
    UpdateNotifOnMainMenu();
}

void NewsBoard::Select(const NewsData& news) {
    SelectNews(news);
    // A link into the game leads away from this page, so it closes. Otherwise the same view is
    // built again, as m_type hasn't changed.
    if (news.direct == NewsData::DirectType::ui) ClosePage();
    else OnInit();  // its gift has gone
}

void NewsBoard::ShowDaily() {
    daily->SetActive(Owner::User != nullptr);
    // The daily check is only made when a player's record is loaded.
    dailyNews->SetActive(Owner::User && DailyLoginPage::AutoCheckOpenDaily());
}
void NewsBoard::OnDailyBonus() {
    // The mark is worked out again once the daily page has closed, as the bonus may have been
    // taken there.
    if (Page* page = DailyLoginPage::OpenPage()) page->AfterClose.Add("news", true, engine::Bound(this, [this] { ShowDaily(); }));
}

// Leaving the super item leads to the list first; only from the list does it close the page.
void NewsBoard::OnDes() { m_type == NewsType::super ? ShowList() : ClosePage(); }
// Lasts until OfThisRun finds an unread super item and clears it.
void NewsBoard::OnDontShowAgain() { Specific::Set(Key::newsDontShow, ui_toggle_dontshow->IsOn()); }

std::vector<Page::Sample> NewsBoard::GetSamples() {
    static const std::vector<NewsData> all = NewsData::NewsDatas;  // the sample without news leaves none to the next one
    const auto with = [this](NewsType type) {
        return [this, type] {
            NewsData::NewsDatas = all;
            m_type = type;
        };
    };
    return {{"", with(NewsType::list)}, {"super", with(NewsType::super)}, {"empty", [] { NewsData::NewsDatas.clear(); }}};
}
