#include "screens/progression/StartProgression.h"

#include "screens/flow/FlowParts.h"
#include "screens/progression/daily/DailyLoginPage.h"

namespace {

// Part of the way into the menu: it goes on when the page has closed, however that was.
void ShowDailyLogin(const FlowParts::Done& done) {
    Page* page = DailyLoginPage::AutoCheckOpenDaily() ? DailyLoginPage::OpenPage() : nullptr;
    if (!page) return done();
    page->AfterClose.Add("menu", true, done);
}

}  // namespace

void StartProgression() {
    engine::AddBehaviourKinds<DailyLoginPage, DailyObj>();
    FlowParts::Get().screens.ShowDailyLogin = ShowDailyLogin;
}
