#include "screens/StartScreens.h"
#include "ui/TestScreen.h"

using namespace engine;

// What all screens are made of, with its galleries.
TEST_F(TestScreen, EveryPartOfTheKitReadsWithoutFaults) {
    StartScreens();
    int count = 0;
    for (const std::string& name : FindAssets("ui/kit/")) {
        if (!name.ends_with(".prefab")) continue;  // saved looks
        EXPECT_NO_THROW(ReadTemplate(name, *ReadAsset(name))) << name;
        ++count;
    }
    EXPECT_GT(count, 40);
}
