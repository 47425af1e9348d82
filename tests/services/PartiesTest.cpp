#include "services/game/realtime/Parties.h"

#include <gmock/gmock.h>

namespace services::game {
namespace {

TEST(Parties, WhoeverAskedAndLeftIsNotLetIn) {
    std::string party;
    Parties parties([&](const std::string&, std::string_view event, const std::string& data) {
        if (event == "party") party = core::Json::Parse(data)["id"].Text();
    });
    parties.Create({"fox", "fox's phone", ""}, {.open = false, .max = 2});
    for (const char* user : {"owl", "mole"}) EXPECT_EQ(parties.Join({user, std::string(user) + "'s phone", ""}, {party}), "");
    parties.Leave("owl's phone");
    EXPECT_EQ(parties.Accept("fox's phone", {"owl"}), "this player did not ask");
    EXPECT_EQ(parties.Accept("fox's phone", {"mole"}), "");
}

}  // namespace
}  // namespace services::game
