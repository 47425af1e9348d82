/*
 * Dresses one card of the daily row from the status, day and reward that the page works out. The
 * day's kind decides the size, and being open, that is today and not yet taken, brings the ring,
 * the rays and the green ground. Init sets everything anew and keeps nothing.
 */
#include "screens/progression/daily/DailyObj.h"

#include "foundation/text/function_string.h"
#include "gamedata/language/LanguageTools.h"

namespace {

constexpr engine::Size usual{196, 308}, today{240, 372}, big{288, 372};
constexpr std::int32_t around = 156;  // the height of a card without its icon

engine::Asset<engine::Paint> PaintOf(DailyObj::Status status, bool isOpen) {
    // Being open wins over being big: the last day is "sun" while it waits, "leaf" when its turn
    // has come and "well" once taken.
    const bool isBig = status == DailyObj::Status::bigbonus;
    return engine::Load<engine::Paint>(isOpen ? "leaf" : isBig ? "sun" : "well");
}

}  // namespace

void DailyObj::Init(const DailyLoginData& day, Status status, bool isToday, const GameReward::RewardData* reward) {
    const bool isTaken = status == Status::claimed || status == Status::claimedbig, isOpen = isToday && !isTaken;
    const engine::Size size = day.isBigBonus() ? big : isToday ? today : usual;
    auto* card = GetNode()->Get<engine::Piece>();
    card->SetSize(size.width, size.height);
    card->ring = isOpen ? 10 : 0;
    ground->paint = PaintOf(status, isOpen);
    ground->patternColor =
        ground->paint == engine::Load<engine::Paint>("well") ? engine::Color{0.48f, 0.31f, 0, 0.08f} : engine::Color{1, 1, 1, 0.14f};
    rays->SetActive(isOpen);
    check->SetActive(isTaken);

    ui_textDay->text = isToday ? LanguageTools::LoadName("daily_today") : LanguageTools::LoadName("daily_day", std::to_string(day.Day()));
    // A single piece is called by its name, since a count of one would say little.
    ui_textAmount->text = !reward || isTaken ? ""
                          : reward->Amount > 1 ? function_string::Times(reward->Amount)
                                               : reward->Information().Name();
    engine::Texture* own = day.SpecificRewardIcon();
    ui_imgIcon->texture = own ? own : reward ? reward->Information().Icon() : nullptr;
    // The icon is square and grows with the card: 308 - 156 = 152 on a usual day, 372 - 156 = 216
    // on a tall one.
    ui_imgIcon->SetSize(size.height - around, size.height - around);
    ui_imgIcon->SetAlpha(isTaken ? 0.5f : 1);
}
