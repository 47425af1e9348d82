// What players say to each other in a match, and what they ask about it.
#include "HudBench.h"
#include "core/Utf8.h"
#include "engine/text/Markup.h"
#include "match/player/PlayerDisplayObj.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/chat/MessageChatBar.h"
#include "screens/chat/MessageObj.h"
#include "screens/hud/dead/DeadPing.h"
#include "screens/hud/players/PlayerRow.h"
#include "screens/shared/details/ActionInfoContent.h"
#include "screens/shared/details/ActionItemDetail.h"

namespace {

// Sends chat lines, pings, gifts and questions about blocks into a match of four, and checks the
// stored messages as well as what stands on the screen. Say() sends a line and reads back the
// newest message. FreeBlock() and TapTwice() together open the question over a block, which the
// Confirm3D buttons then answer. An input shows its effect only after some time, so the helpers
// that send one also run the bench.
struct Talk : testing::Test {
    Talk() {
        match.Open("mode_ffa", 4);
        match.FirstTurn();
    }
    // As players read it: without colour tags.
    static std::string Seen(const engine::Label& label) {
        std::string text;
        for (const engine::Letter& letter : engine::ReadMarkup(label.text, label.hasMarks)) core::AppendCodePoint(text, letter.code);
        return text;
    }
    std::string Say(std::string_view text) {
        MessagePage::OnSendMessage(text);
        match.bench.Run(0.2);
        // When a line is dropped, this is still the message before it. A line that wasn't sent
        // therefore has to be told by the number of messages, not by this result.
        return MessagePage::MessageDatas.empty() ? "" : MessagePage::MessageDatas.back().message;
    }
    BlockObj& FreeBlock() const {
        for (BlockObj* block : BlockAreaSystem::GetBlockAvalible())
            if (block->Status() == blockstatus::none && block->Characters().empty()) return *block;
        throw std::runtime_error("every block is marked");
    }
    void TapTwice(const BlockObj& block) {
        // The view given to Tap() doesn't own its text, so the name is kept here until both taps
        // are done.
        const std::string name = HudBench::NodeOf(block);
        match.bench.Tap(std::string_view(name));
        match.bench.Tap(std::string_view(name));
        match.bench.Run(0.3);
    }
    HudBench match;
};

TEST_F(Talk, ArrivesAsPlainText) {
    const auto* strip = engine::FindFirst<MessageChatBar>();
    // Pairs of what is typed and what must arrive. Angle brackets become round ones, commas and
    // colons become spaces, direction marks vanish and a huge line is cut to longestLine. Square
    // brackets, quotes and a typed backslash stay as they are.
    for (const auto& [typed, read] : std::vector<std::pair<std::string, std::string>>{
             {"a<b>,c:d", "a(b) c d"},
             {R"([ff0000]"red"[-] {"x"} \n)", R"([ff0000]"red"[-] {"x"} \n)"},
             {"[b]loud[/b]", "[b]loud[/b]"},
             {"\u202Eback\u202C", "back"},
             {std::string(1'000'000, 'm'), std::string(CommunicationSystem::longestLine, 'm')},
             {"สวัสดี 안녕 你好", "สวัสดี 안녕 你好"},
         }) {
        EXPECT_EQ(Say(typed), read);
        // size() counts bytes: the line in three scripts has 12 code points but 32 bytes, so only
        // its stored message is compared. The 25 bytes of the line with the red tag are passed
        // over in the same way.
        if (read.size() >= 20) continue;
        EXPECT_EQ(Seen(*strip->newest.ui_textMessage), "MOCHI: " + read);
    }
    const std::size_t lines = MessagePage::MessageDatas.size();
    Say("\n\t  ");
    EXPECT_EQ(MessagePage::MessageDatas.size(), lines) << "nothing was said";
}

// Also if the match hides the console while the player types.
TEST_F(Talk, EnterBeginsALineAndSendsItUnlessAQuestionTakesIt) {
    MessageChatBar& strip = *engine::FindFirst<MessageChatBar>();
    // Presses enter and tells whether the entry line is open afterwards: true after a line was
    // begun, false after it was sent or when none could begin.
    const auto enter = [&] {
        match.bench.PressKey(engine::Key::enter);
        match.bench.Run(0.2);
        return strip.trans_entermessage->IsActiveSelf();
    };
    EXPECT_TRUE(enter());
    match.bench.Type("hel");
    // Hides the console and shows it again in the middle of the word. The line has to keep its
    // text and go on taking keys, or the two parts wouldn't make "hello".
    for (const bool isShown : {false, true}) {
        match.Console().EnableUIConsole(isShown);
        match.bench.Run(0.2);
    }
    match.bench.Type("lo");
    EXPECT_FALSE(enter());
    EXPECT_EQ(MessagePage::MessageDatas.back().message, "hello");
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    // The tap on a walk block brings up a question, and the next enter must answer that instead of
    // beginning a line.
    match.bench.Tap(std::string_view(HudBench::NodeOf(*HudBench::Marked(blockstatus::walk))));
    match.bench.Run(0.5);
    EXPECT_FALSE(enter());
    EXPECT_FALSE(ConfirmTakeAction::instance);
    strip.OnCloseExit();
    EXPECT_FALSE(enter()) << "the match is over";
}

TEST_F(Talk, APingIsSeenByAllAndTheLastOneStays) {
    BlockObj& first = FreeBlock();
    TapTwice(first);
    ASSERT_TRUE(ConfirmTakeAction::instance);
    match.bench.Tap("Confirm3D/yes");
    match.bench.Run(0.2);
    ASSERT_EQ(engine::FindAll<MessageObj>().size(), 1U);
    EXPECT_NE(MessagePage::MessageDatas.back().message.find("points at a block"), std::string::npos);
    // Picks a block other than the first: 0, or 1 if the first was 0 itself. One message object
    // before and after means that the new ping has replaced the old.
    CommunicationSystem::OnPing(first.ID == 0 ? 1 : 0);
    match.bench.Run(0.2);
    EXPECT_EQ(engine::FindAll<MessageObj>().size(), 1U);
    // Neither number belongs to a block. Nothing is checked after these calls; they only have to
    // return.
    CommunicationSystem::OnPing(100000);
    CommunicationSystem::OnPing(-1);
}

TEST_F(Talk, OnlyTeammatesGiveCardsThatTheyHoldAndOneAtATime) {
    PlayingData &me = *PlayingData::players[0], &mate = *PlayingData::players[1], &foe = *PlayingData::players[2];
    me.playingInfo().UpdateTeam(0);
    mate.playingInfo().UpdateTeam(0);
    foe.playingInfo().UpdateTeam(1);
    const auto takes = [&](PlayingData& giver, const char* card) {
        // Time passes between the cases, so that a refusal comes from the case itself and not from
        // the gifts sent just before.
        match.bench.Run(1.5);
        const std::size_t held = me.stateData->ActionItems.List().size();
        Service::Formula gift("type", "gift");
        gift.AddFormula("to", me.userSeat());
        gift.AddFormula("actionID", card);
        for (int i = 0; i < 20; ++i) CommunicationSystem::Callback(giver.userSeat(), gift);
        match.bench.Run(3);
        // The difference is unsigned: a hand that had shrunk would give a huge number and fail the
        // comparison too.
        return me.stateData->ActionItems.List().size() - held;
    };
    me.stateData->ActionItems.SetList({});
    // Both hold the card, so the foe can be refused only for the team, and the mate's first
    // refusal only for naming a card that isn't held.
    for (PlayingData* giver : {&mate, &foe}) giver->stateData->ActionItems.SetList({"act_1"});
    EXPECT_EQ(takes(mate, "act_2"), 0u) << "the giver has no such card";
    EXPECT_EQ(takes(foe, "act_1"), 0u) << "of the other team";
    EXPECT_EQ(takes(me, "act_1"), 0u);
    EXPECT_EQ(takes(mate, "act_1"), 1u) << "twenty at once are one";
}

TEST_F(Talk, ABlockCanBeExplainedAndPinned) {
    BlockObj& block = FreeBlock();
    TapTwice(block);
    match.bench.Tap("Confirm3D/view");
    match.bench.Run(0.5);
    ASSERT_TRUE(ActionItemDetail::Instant);
    EXPECT_FALSE(ActionItemDetail::Instant->ui_textheader->text.empty());
    ActionItemDetail::Instant->ClosePage();
    match.bench.Run(0.5);
    TapTwice(block);
    match.bench.Tap("Confirm3D/pin");
    EXPECT_TRUE(block.look->IsPin());
    EXPECT_FALSE(ConfirmTakeAction::instance);
    TapTwice(block);
    match.bench.Tap(engine::Vec2{5, 715});
    EXPECT_FALSE(ConfirmTakeAction::instance) << "a tap beside it means no";
}

TEST_F(Talk, DeadPlayersMarkABlockForTheLiving) {
    // The player has to die first, as the button tapped next belongs to the dead.
    PlayingData::player->display()->OnDead(nullptr);
    match.bench.Run(0.5);
    match.bench.Tap("deadAction");
    match.bench.Run(0.2);
    BlockObj* marked = HudBench::Marked(blockstatus::deadping);
    ASSERT_TRUE(marked);
    match.bench.Tap(std::string_view(HudBench::NodeOf(*marked)));
    match.bench.Run(0.2);
    match.bench.Tap("Confirm3D/yes");
    match.bench.Run(0.2);
    EXPECT_TRUE(DeadPing::isMarked(marked->ID));
    EXPECT_NE(MessagePage::MessageDatas.back().message.find("Hit here!"), std::string::npos);
    match.bench.Tap("deadAction");
    match.bench.Run(0.2);
    EXPECT_FALSE(HudBench::Marked(blockstatus::deadping)) << "the next one takes a while";
}

TEST_F(Talk, AnAbilityTellsWhatItDoes) {
    // Points without tapping: the text must be there after a second and be gone soon after the
    // pointer has moved away.
    match.bench.Point("ability0/button");
    match.bench.Run(1);
    ASSERT_TRUE(engine::FindFirst<ActionInfoContent>());
    match.bench.Point(engine::Vec2{600, 400});
    match.bench.Run(0.3);
    EXPECT_FALSE(engine::FindFirst<ActionInfoContent>());
}

}  // namespace
