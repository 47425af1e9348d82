// News from the configuration, and the gifts that some of it brings.
#include "screens/social/NewsBoard.h"

#include "foundation/formula/Formula.h"
#include "player/views/Account.h"
#include "screens/social/NewsData.h"
#include "shared/SharedScreen.h"

namespace {

// Feeds news to the game as JSON and checks which items are offered, and that a gift in one
// arrives as a single letter. Tell fills the shared list NewsData::NewsDatas, from which the
// getters choose; Ids turns their answer into one comparable string. As that list outlives a test,
// each test empties it at the end.
struct News : SharedScreen {
    static void Tell(const std::string& json) { NewsData::InitDataFromFomula(Service::Formula::JsonToFormulas(json)); }
    static std::string Ids(const NewsData::List& list) {
        std::string ids;
        for (const NewsData* each : list) ids += each->newsID + ' ';
        return ids;
    }
    static std::size_t Letters() { return Owner::User->Account->MailsBox.size(); }
};

TEST_F(News, LeavesOutWhatCannotBeReadAndWhatIsOver) {
    Tell(R"([{"newsID":"a","dir":"url","pathDir":"https://a.b","imageRatio":"16x9"},
             {"header":"nameless"}, {"newsID":"b","imageRatio":"wide"},
             {"newsID":"c","expire":1}, {"newsID":"e","during":"season_2"},
             {"newsID":"d","isSuperNews":true,"isHideFromNewsPage":true,"dir":2,"pathDir":"shopSkin"}])");
    // Only "a" and "d" are left: one item has no newsID, "b" has a ratio without numbers, "c" has
    // expired, and the period of "e" isn't running. "d" is kept off the board, yet appears among
    // the super news.
    EXPECT_EQ(Ids(NewsData::GetNewsAvailable()), "a d ");
    EXPECT_EQ(Ids(NewsData::GetNewsAvailableOnNewsBoard()), "a ");
    EXPECT_EQ(Ids(NewsData::GetNewsAvailableSuper()), "d ");
    // The direction may be given by name, as here, or by number, as in "d".
    EXPECT_EQ(NewsData::NewsDatas.front().direct, NewsData::DirectType::url);
    EXPECT_EQ(NewsData::NewsDatas.front().Ratio, engine::Vec2(16, 9));
    EXPECT_EQ(NewsData::NewsDatas.back().directUI, NewsData::DirectUI::shopSkin);
    NewsData::NewsDatas.clear();
}

TEST_F(News, ItsGiftIsOneLetterThoughTheGameWasKilledBeforeTheRecordWasSaved) {
    Tell(R"([{"newsID":"gift","header":"A present","dir":"ui","reward":{"Type":"Resource","ID":"coin","Value":5}}])");
    const NewsData& news = NewsData::NewsDatas.front();
    const std::size_t before = Letters();
    ASSERT_TRUE(news.isCanClaimReward());
    news.ClaimReward();
    EXPECT_FALSE(news.isCanClaimReward());
    // Now only the letter itself shows that the gift was given, so the second claim has to notice
    // it there.
    Owner::User->m_userproperty->GameData.Record.EventRewards.clear();  // as when it was last saved
    news.ClaimReward();
    ASSERT_EQ(Letters(), before + 1);
    const auto& letter = Owner::User->Account->MailsBox.back();
    EXPECT_EQ(letter.Header(), "A present");
    EXPECT_EQ(letter.Reward()->Amount, 5);
    // The letter is bound to an entry of the mailbox, so everything about it is checked before it
    // is removed.
    Owner::Tools()->Mail->Remove({letter});
    NewsData::NewsDatas.clear();
}

}  // namespace
