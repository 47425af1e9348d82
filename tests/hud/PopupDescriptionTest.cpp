// Shows what a player has just picked up, one card after the other.
#include "ui/TestScreen.h"
#include "screens/hud/PopupDescriptionPage.h"

namespace {

// Puts the popup page on the test's root node and leads three pickups through it, one tap at a
// time or all at once. Open() builds and initialises the page before Show() hands it the items,
// and Show() can run again on the same page for a later batch. Closing the page adds to the story,
// which the tests then read.
struct PickedUp : TestScreen {
    PopupDescriptionPage* Open() {
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        engine::Node* made = engine::Instantiate(engine::Load<engine::Template>("pages/PopupDescriptionPage"));
        made->SetParent(root, false);
        auto* popup = made->Get<PopupDescriptionPage>();
        popup->Init();
        Show(*popup);
        return popup;
    }
    void Show(PopupDescriptionPage& popup) {
        PopupDescriptionPage::ItemData energy{.itemType = PopupDescriptionPage::ItemData::ItemType::energy, .Amount = 3}, bomb, shell;
        bomb.property = {.Name = "Bomb"};
        shell.property = {.Name = "Shell"};
        popup.onclose.Add("test", [this] { story += "closed "; });
        popup.init_gotItem({bomb, energy, shell});
        bench.Run(0.3);
    }
};

TEST_F(PickedUp, EachWaitsForItsTurnAndTheStackGetsLower) {
    PopupDescriptionPage* popup = Open();
    for (const char* name : {"Bomb", "Energy Charge", "Shell"}) {
        EXPECT_EQ(popup->ui_textheader->text, name);
        // A deeper layer is on only while enough cards remain: with remainingItems() at 2, layer 1
        // is on and layer 2 is off.
        EXPECT_EQ(popup->multiplePopups[1]->IsActive(), popup->remainingItems() > 1);
        EXPECT_EQ(popup->multiplePopups[2]->IsActive(), popup->remainingItems() > 2);
        EXPECT_EQ(Story(), "");
        bench.Tap("accept");
        bench.Run(0.3);
    }
    EXPECT_EQ(Story(), "closed ");
    EXPECT_FALSE(popup->isActive());
}

TEST_F(PickedUp, TakingAllAlsoTakesLaterCards) {
    PopupDescriptionPage* popup = Open();
    bench.Tap("all");
    bench.Run(4);
    EXPECT_EQ(Story(), "closed ");
    Show(*popup);  // in the next match
    // The choice of all outlives its batch: nothing is tapped from here on, yet the page has to
    // close again.
    EXPECT_TRUE(popup->isClaimAll());
    EXPECT_EQ(popup->ui_textheader->text, "Bomb");
    bench.Run(4);
    EXPECT_EQ(Story(), "closed ");
}

}  // namespace
