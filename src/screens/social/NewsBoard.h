// The news: all of them side by side, or one alone, which comes first once in each run of the game.
//
//     NewsBoard::OpenPage();                     // by the button in the menu
//     NewsBoard::GetNewsUnreadCount()            // its badge
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Toggle.h"
#include "screens/social/NewsBoardObj.h"
#include "ui/Screen.h"

class NewsBoard : public Screen<NewsBoard> {
public:
    static constexpr std::string_view source = "pages/NewsBoard";
    enum class NewsType { list, super };

    engine::Ref<engine::Node> behind, t_empty, t_newslist, t_newsuper, daily, dailyNews;
    engine::Ref<NewsBoardObj> p_NewsObj, newsobj_superpost;
    engine::Ref<engine::Toggle> ui_toggle_dontshow;
    engine::Ref<engine::Grid> table_News;
    engine::Ref<engine::ScrollView> scroll;

    static NewsBoard* OpenPage();
    static std::int32_t GetNewsUnreadCount();
    static void UpdateNotifOnMainMenu();
    static void SelectNews(const NewsData&);  // opens what it links to, and sends its gift
    static const NewsData* GetSuperNews();    // the one of this run, or none

    void OnInit() override;
    void OnDes();
    void OnDontShowAgain();
    void OnDailyBonus();

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, behind, t_empty, t_newslist, t_newsuper, daily, dailyNews, p_NewsObj, newsobj_superpost, ui_toggle_dontshow,
                 table_News, scroll);
    CALLS_AFTER(Page, OnDes, OnDontShowAgain, OnDailyBonus);

private:
    void ShowList();
    void ShowSuper(const NewsData&);
    void Select(const NewsData&);
    void ShowDaily();

    NewsType m_type{};
};
