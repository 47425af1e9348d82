/*
 * Reads the news from the configuration, picks out what is on now, and keeps track of what has
 * been read and which gifts have been claimed. The lists it hands out point into NewsDatas, so
 * they hold only until InitDataFromFomula runs again. Reading and claiming are both recorded under
 * Mark, which ties an item to one round of its occasion.
 */
#include "screens/social/NewsData.h"

#include <algorithm>
#include <cstdio>

#include "engine/Log.h"
#include "foundation/formula/Formula.h"
#include "foundation/text/StringDefine.h"
#include "foundation/time/Time.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/Occasion.h"
#include "player/api/BucketUserData.h"
#include "player/save/NewBadges.h"
#include "player/tools/UtilsEventReward.h"
#include "player/tools/UtilsMail.h"
#include "player/views/Account.h"

using LocalUtility::UserNewestItemLocal;

namespace {

// An entry without text has its value written out as a whole number, so 2.0 is passed on as "2".
template <class Choice> Choice ReadChoice(const Service::FormulaData& entry) {  // its name or its number
    return Service::String::ToEnum(entry.Text.empty() ? std::to_string(std::int64_t(entry.Value)) : entry.Text, Choice());
}

// Throws if the item can't be used; InitDataFromFomula catches that, logs it and goes on with the
// next one.
NewsData Read(const Service::Formula& formula) {
    NewsData news;
    formula.PassToClass(static_cast<NewsText&>(news));
    if (news.newsID.empty()) throw std::runtime_error("it has no newsID");
    news.direct = ReadChoice<NewsData::DirectType>(formula["dir"]);
    // For a link into the game pathDir names the place to open; for a web link it stays the
    // address.
    if (news.direct == NewsData::DirectType::ui) news.directUI = ReadChoice<NewsData::DirectUI>(formula["pathDir"]);
    int width = 0, height = 0;
    if (!news.imageRatio.empty()) {
        // Both numbers must be there and at least 1, because the width is divided by later: "16x9"
        // passes, "16" and "0x9" don't. An empty ratio keeps the default of 4x3.
        if (std::sscanf(news.imageRatio.c_str(), "%dx%d", &width, &height) != 2 || width < 1 || height < 1)
            throw std::runtime_error("imageRatio is not a width and height like 4x3");
        news.Ratio = {float(width), float(height)};
    }
    if (formula["reward"].isHave) news.rewardData = GameReward::RewardData(formula["reward"].SubFormula());
    return news;
}

// Keeps the order of NewsDatas, and leaves out what isn't available before it asks isWanted.
template <class F> NewsData::List Filter(F isWanted) {
    NewsData::List found;
    for (const NewsData& each : NewsData::NewsDatas)
        if (each.isAvailable() && isWanted(each)) found.push_back(&each);
    return found;
}

}  // namespace

void NewsData::InitDataFromFomula(const std::vector<Service::Formula>& items) {
    NewsDatas.clear();
    // The try is inside the loop, so one bad item costs only itself.
    for (const Service::Formula& item : items) try {
            NewsDatas.push_back(::Read(item));
        } catch (const std::exception& e) {
            engine::LogError("news " + item["newsID"].Text + ": " + e.what() + "; left out");
        }
}

NewsData::List NewsData::GetNewsAvailable() {
    return Filter([](const NewsData&) { return true; });
}
NewsData::List NewsData::GetNewsAvailableOnNewsBoard() {
    return Filter([](const NewsData& each) { return !each.isHideFromNewsPage; });
}
NewsData::List NewsData::GetNewsAvailableSuper() {
    return Filter([](const NewsData& each) { return each.isSuperNews; });
}

bool NewsData::isAvailable() const {
    // The occasion and the expiry must both allow it. At the very second of expire the item is
    // already over.
    return Occasion::IsOn(during) && (expire < 1 || expire > Service::Time::TimeServer::master.UnixTime());
}
// An item "snow" whose occasion ends in 2031 is remembered as "snow-2031", so a year later it is
// unread again and its gift can be claimed anew. Without an end the ID alone is used, and both
// happen just once.
std::string NewsData::Mark() const {
    const auto end = Occasion::EndOf(during);
    return end ? newsID + '-' + std::to_string(end->Year()) : newsID;
}
std::string NewsData::Header() const {
    // Getting the ID back is taken to mean that there is no translation; the header from the
    // configuration is used then.
    const std::string known = LanguageTools::LoadName(newsID);
    return known == newsID ? header : known;
}
// True once Read has recorded the mark, whatever isNewest sounds like.
bool NewsData::isRead() const { return UserNewestItemLocal::isNewest(*this, Mark()); }
void NewsData::Read() const {
    if (!isRead()) UserNewestItemLocal::AddNewest(*this, Mark());
}

// The order matters: Tools is only reached when a player's record is loaded.
bool NewsData::isCanClaimReward() const { return rewardData && Owner::User && !Owner::Tools()->EventReward->IsClaimed(Mark()); }

// The letter has a fixed ID, so there is only one, even if the game is killed before the record is saved.
void NewsData::ClaimReward() const {
    if (!isCanClaimReward()) return;
    const std::string letter = "news-" + Mark() + "@localmail";
    const auto& mails = Owner::User->Account->MailsBox;
    // A letter left by an attempt that broke off is kept, and only the claim is then made up for.
    if (std::ranges::none_of(mails, [&](const auto& mail) { return mail.InstantID() == letter; }))
        Owner::Tools()->Mail->AddLocal({.InstantID = letter,
                                        .Header = header,
                                        .From = "command",
                                        .LanguageKey = newsID,
                                        .Reward = {core::ToJson(rewardData->ToRaw())}});
    // The claim is recorded after the letter is in the box; the other way round, a break in
    // between would lose the gift.
    Owner::Tools()->EventReward->ClaimEventReward(Mark());
    Bucket::UserData::PrivateSave();
}
