/*
 * Shows the available super news in turn, each centred for a few seconds. Init can be called again
 * and again: it rebuilds the cells only when the set of news has changed. Every centring starts
 * the wait for the next one, which keeps the turns going.
 */
#include "screens/social/NewsWidget.h"

#include <algorithm>

#include "gamedata/progress/FeatureUnlocking.h"
#include "screens/social/NewsBoard.h"
#include "screens/social/NewsData.h"
#include "ui/lists/FillList.h"

void NewsWidget::Init() {
    const NewsData::List all = NewsData::GetNewsAvailableSuper();
    const bool isSeen = !all.empty() && FeatureUnlocking::isUnlockedFeature(FeatureDefine::news);
    GetNode()->SetActive(isSeen);
    // Returns before `shown` is updated, so a later Init still sees a change and makes the cells.
    if (!isSeen || !GetNode()->IsActive()) return;  // behind another page its pictures can't be made
    std::vector<std::string> now;
    for (const NewsData* each : all) now.push_back(each->newsID);
    // With the same IDs in the same order the cells and the running wait are left alone.
    if (std::exchange(shown, now) == now) return;
    FillList(*cells, p_NewsObj, all, [](NewsBoardObj& cell, const NewsData* news) {
        cell.Init(*news, [](NewsBoardObj& tapped) { NewsBoard::SelectNews(tapped.newsData()); });
    });
    scrollViewIndicator->GetNode()->SetActive(all.size() > 1);
    uICenterOnChild->CenterOn(cells->GetArranged().front());  // what was in the middle may be over
    // The listener is added only once, however often the cells are rebuilt.
    if (!std::exchange(isListening, true)) uICenterOnChild->onCenter.push_back([this](engine::Node*) { AutoNext(); });
    AutoNext();
}

// Counts from the last turn, by the player or by itself.
void NewsWidget::AutoNext() {
    // Ends the wait that is still running, so a turn made by hand gets its full time and two waits
    // never compete.
    Service::Timmer::StopAndDelete("autonext");
    if (shown.size() < 2) return;
    Service::Timmer::Wait(time_autoNext, GetNode(), [this] {
        // The cells are looked up when the time is over, not when the wait begins. After the last
        // one, or if the centred one is gone, it starts from the first: A, B, C, A.
        std::vector<engine::Node*> all = cells->GetArranged();
        const auto now = std::ranges::find(all, uICenterOnChild->GetCenteredNode());
        if (!all.empty()) uICenterOnChild->CenterOn(now == all.end() || now + 1 == all.end() ? all.front() : *(now + 1));
    })->ID = "autonext";
}
