/*
 * Shows a question with one button for each answer and reports the pressed text once; a new
 * question first cancels the one still open.
 */
#include "screens/frontend/platform/sdk/StandInPage.h"

#include <utility>

#include "ui/lists/FillList.h"

void StandInPage::Ask(const std::string& question, const std::vector<std::string>& answers, Pressed pressed) {
    if (Instant) {  // an earlier question is cancelled
        const Pressed earlier = std::exchange(Instant->pressed, {});
        if (earlier) earlier(Instant->callOff);
    }
    StandInPage* page = OpenAnew();
    if (!page) return;
    page->title->text = question;
    page->pressed = std::move(pressed);
    // Needs at least one answer, since back() on an empty list is undefined.
    page->callOff = answers.back();
    FillList(*page->list, page->row, answers, [page](engine::Button& each, const std::string& answer) {
        each.GetNode()->name = answer;
        each.GetNode()->FindBelow("caption")->Get<engine::Label>()->text = answer;
        each.click.Set([page, answer] {
            // Taken out first, so a second press finds nothing to call. The page closes before the
            // answer is told, because the callback may ask the next question.
            const Pressed tell = std::exchange(page->pressed, {});
            page->onClose();
            if (tell) tell(answer);
        });
    });
}
