// What every action decides before it is shown. The cases are in ActionCases.txt, a line each: a new action gets its lines
// there. When an action changes, the failure shows what its line would have to say.
#include <gmock/gmock.h>

#include <fstream>
#include <iterator>
#include <sstream>

#include "MatchBench.h"
#include "gamedata/heroes/AbilityData.h"
#include "match/buffs/PassiveManager.h"
#include "match/event/FormulaAdjustment.h"
#include "match/event/TakeAction.h"

namespace {

using Words = std::vector<std::string>;
// Reading with >> drops leading and trailing blanks and treats a run of them as one, so the cases
// may be lined up in columns. An empty text gives no words.
Words Split(const std::string& text) {
    std::istringstream in(text);
    return {std::istream_iterator<std::string>(in), {}};
}

// One match serves all the lines of the case file. SetUp puts the players and the board in place
// for a line, Prepare applies its words one by one, and Tell turns the calculated event into text
// that can be compared with the file.
class ActionCases : public testing::Test {
protected:
    ActionCases() {
        match.Open("mode_ffa", 4, 1, "snow_2");  // the largest island
        match.FirstTurn();
        const Blocks& row = BlockAreaSystem::Board()->blocks2D().front();
        middle = row[row.size() / 2];
        me = PlayingData::player.get();
        // Four players are in the match, so three land here. Their order gives them their names:
        // others[0] is "foe", others[1] "near" and others[2] "far". SetUp, Prepare and NameOf all
        // rely on it.
        for (PlayingData* player : PlayingData::Ready())
            if (player != me) others.push_back(player);
    }

    // The players that an action finds: the actor in the middle of an empty meadow, "foe" on the target, "near" beside it, "far" far away.
    void SetUp(ActionData& action, const Words& how) {
        // The players are shared by all cases, so whatever the line before did to their state,
        // buffs and teams has to be undone first.
        for (PlayingData* player : PlayingData::Ready()) {
            player->stateData->ResetState();
            player->buffs()->OnUpdate();
            // Each seat gets a team of its own, for example seat 0 team 2 and seat 3 team 5.
            // Nobody is on the actor's side until the word "friend" says so.
            player->playingInfo().UpdateTeam(player->userSeat() + 2);
        }
        ClearMeadow();
        const bool isHome = action.ActionLenght.areaType == AreaType::single;
        // The target is two steps away, or nearer if the action cannot reach that far: a maximum
        // of 5 gives 2, a maximum of 1 gives 1. "beside" forces 1.
        const std::int32_t reach = std::ranges::count(how, "beside") > 0 ? 1 : std::min(action.ActionLenght.max, 2);
        BlockObj* from = middle;
        if (std::ranges::count(how, "edge") > 0) from = BlockAreaSystem::GetBlockBorder(0).front();
        // An action with the area type single is aimed at the actor's own block. For the others a
        // reach of 2 asks for Around(from, 1, 2) and takes the last block of it.
        target = isHome ? from : BlockAreaSystem::Around(*from, reach - 1, reach).back();
        // The actor's block is left out, so that "near" is never put on top of the actor.
        const Blocks beside =
            BlockAreaSystem::Filter(BlockAreaSystem::Around(*target, 0, 1), [&](const BlockObj& b) { return &b != from; });
        const Blocks distant = BlockAreaSystem::Around(*target, 3, 9);
        Stand(*me, *from);
        // When the target is the actor's own block, the foe can't stand on it and takes beside[1],
        // because beside[0] belongs to "near". "alone" sends the foe to the far end of the distant
        // blocks, while "far" gets the first of them.
        Stand(*others[0], std::ranges::count(how, "alone") > 0 ? *distant.back() : *(isHome ? beside[1] : target));
        Stand(*others[1], *beside[0]);
        Stand(*others[2], *distant.front());
        // The console is shared, so a "charged" from an earlier line would otherwise still count
        // here.
        PassiveManager::Charge::Console() = {};
        action.debug.isDebug = false;
        core::Json passives = core::Json::Object();
        // Word 0 is the ID of the action, so the preparations start at 1.
        for (std::size_t i = 1; i < how.size(); ++i) {
            const std::string word = how[i];
            // These words take the next one as their argument, and ++i skips it so that it isn't
            // read as a word itself. If the argument is missing, at() throws. "luck" is listed
            // just for the skipping; its number is read in the test.
            const bool isPair = std::ranges::count(std::array{"with", "me", "foe", "on", "over", "own", "drawn", "luck"}, word) > 0;
            Prepare(action, word, isPair ? how.at(++i) : "", passives);
        }
        // This comes after the loop because Prepare collects the passives of the whole line. They
        // are set even when the line has none, which clears those of the line before.
        me->playingInfo().playingCompact.Data = me->playingInfo().playingCompact.Stored();
        me->playingInfo().playingCompact.Data.Passive = passives;
        me->playingInfo().playingCompact.Save();
    }

    // A word without a branch here changes nothing. That is how "edge", "beside", "alone", "aims"
    // and "luck", which are handled elsewhere, pass through; a misspelt word does too.
    void Prepare(ActionData& action, const std::string& word, const std::string& next, core::Json& passives) {
        if (word == "with") Learn(next, passives);
        if (word == "charged") PassiveManager::Charge::Console().isChargeReady = [](auto) { return true; };
        if (word == "friend") others[0]->playingInfo().UpdateTeam(me->userTeam());
        // The argument is either the ID of a buff, known by its "bf_", or the name of a
        // BuffEffect. An unknown effect name makes value() throw.
        if (word == "me" || word == "foe")
            (word == "me" ? *me : *others[0])
                .buffs()
                ->AddBuff(
                    *(next.starts_with("bf_") ? BuffData::GetBuffDataData(next) : BuffData::Find(core::ValueOf<BuffEffect>(next).value())),
                    nullptr);
        // The prefix is added here: "on rock" turns the target into "block_rock".
        if (word == "on") Become(*target, "block_" + next);
        // What lies on the target is put there by the far player, so it belongs to neither the
        // actor nor the foe.
        if (word == "over") target->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData(next), others[2], nullptr);
        // "own" counts from the middle of the meadow, even when "edge" has moved the actor to the
        // border.
        if (word == "own")
            BlockAreaSystem::Around(*middle, 1, 2)
                .front()
                ->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData(next), me, nullptr);
        if (word != "drawn") return;
        action.debug.isDebug = true;  // where a block is picked at random, it is this one
        // The players already stand in their places when this runs, so "foe" finds the foe's final
        // block. With any other argument it is the first available block that nobody stands on.
        const BlockObj& drawn =
            next == "foe" ? *others[0]->block() : *BlockAreaSystem::Filter_NotCharacter(BlockAreaSystem::GetBlockAvalible()).front();
        for (const char* name : {"blockTarget", "BlockID"}) action.debug.Formula.AddOrUpdateFormula(name, double(drawn.ID));
    }
    // "BeetleBump" as far as it goes, "BeetleBump=1" at that level.
    static void Learn(const std::string& passive, core::Json& passives) {
        // In "BeetleBump=1" the sign is at 10, so the name is the first ten letters and the level
        // is read from position 11. Without a sign, find gives npos and substr takes the whole
        // word.
        const std::size_t equals = passive.find('=');
        const AbilityData* row = AbilityData::GetAbilityDataByEffect(core::ValueOf<PassiveAbility>(passive.substr(0, equals)).value());
        // A case with a passive that has no row would otherwise go on without it and test
        // something else.
        if (!row) throw std::runtime_error("nobody can learn " + passive);
        passives.Set(row->ID, equals == std::string::npos ? row->PassiveMaxValue() : std::stod(passive.substr(equals + 1)));
    }

    // Turns a seat in the event into the name used by the case file. A seat that none of the four
    // players has becomes "nobody".
    std::string NameOf(std::int32_t seat) const {
        for (std::size_t i = 0; i < others.size(); ++i)
            if (others[i]->userSeat() == seat) return std::array{"foe", "near", "far"}[i];
        return seat == me->userSeat() ? "me" : "nobody";
    }

    // "hit foe, buff foe stun, 7 blocks": what the event causes. The action's own damage is left out.
    std::string Tell(const ActionData& action, const Service::Formula& event) const {
        // The phrases stay in the order in which they first appear. Equal ones are counted rather
        // than repeated, so two hits on the foe become "hit foe x2".
        std::vector<std::pair<std::string, int>> told;
        for (const auto& entry : event.GetFormulaDatas()) {
            const std::string one = Tell(action, *entry);
            const auto same = std::ranges::find(told, one, &std::pair<std::string, int>::first);
            if (same != told.end()) ++same->second;
            else if (!one.empty()) told.emplace_back(one, 1);
        }
        std::string text;
        // A single shake is left out as a matter of course; two or more are told, as "shake x2".
        for (const auto& [one, count] : told)
            if (one != "shake" || count > 1) text += (text.empty() ? "" : ", ") + one + (count > 1 ? " x" + std::to_string(count) : "");
        return text;
    }
    // Puts one entry into words, and an empty text means that it isn't worth telling. The order of
    // the checks matters: the special cases of "hit", "blockID" and "blockIDs" have to come before
    // the general ones.
    std::string Tell(const ActionData& action, const Service::FormulaData& entry) const {
        const auto arg = [&](const char* name) { return entry.GetArg(name).String(); };
        // The name carries its own leading blank, so an entry without a seat leaves no gap in the
        // text.
        const std::string who = entry.isHaveArg("hitSeat") ? ' ' + NameOf(entry.GetArg("hitSeat").Int()) : "";
        // Healing also arrives as a "hit", so it has to be sorted out before the damage is looked
        // at.
        if (entry.Name == "hit" && entry.isHaveArg("heal")) return "heal" + who;
        if (entry.Name == "hit") {
            const std::int32_t damage = entry.GetArg("damage").Int();
            // A lookup that finds no buff means that nothing was stolen, and the entry goes on as
            // an ordinary hit.
            if (const BuffData* stolen = BuffData::GetBuffDataData(arg("buffsteal")))
                return "steal" + who + ' ' + std::string(core::NameOf(stolen->BuffEffect));
            // The number is told when it is neither 0 nor the action's own value. With a value of
            // 1, damage of 0, 1 and 2 reads "touch foe", "hit foe" and "hit foe for 2".
            return (entry.isHaveArg("effectID") ? "miss"
                    : damage == 0               ? "touch"
                                                : "hit") +
                   who + (damage != 0 && damage != action.Value ? " for " + std::to_string(damage) : "");
        }
        if (entry.Name == "buff" || entry.Name == "desbuff")
            return (entry.Name == "buff" ? "give" : "take") + who + ' ' +
                   std::string(core::NameOf(BuffData::GetBuffDataData(arg("buffID"))->BuffEffect));
        if (entry.Name == "environment")
            return (arg("environment_act_type") == "environment_add" ? "leave " : "remove ") +
                   std::string(core::NameOf(EnvironmentData::GetEnvironmentData(arg("environmentID"))->CallEffect));
        // A block tagged with the action's ID gets past this line and is told as "reach" below.
        if (entry.Name == "blockID" && entry.Tag != action.ID) return "";  // the target
        if (entry.Name == "action" || entry.Name == "splitcount") return "";
        if (entry.Name == "blockIDs" && entry.Tag == "hit") return "shake";
        if (entry.Name == "blockIDs" || entry.Name == "blockID") return "reach";
        // A nested formula is told by its size alone, for example "name of 3".
        if (entry.GetDataType() == Service::Formula::datatype::formula)
            return entry.Name + " of " + std::to_string(entry.SubFormula().Count());
        // A switch that is off says nothing. Everything else shows its bare name, so an entry of a
        // new kind turns up in the failure instead of vanishing.
        return entry.GetDataType() == Service::Formula::datatype::bol && !entry.Status ? "" : entry.Name;
    }

    MatchBench match;
    PlayingData* me = nullptr;
    std::vector<PlayingData*> others;
    BlockObj *middle = nullptr, *target = nullptr;
};

TEST_F(ActionCases, HaveTheOutcomesInTheFile) {
    std::ifstream file(PROJECT_FOLDER "/tests/match/ActionCases.txt");
    int number = 0;
    for (std::string line; std::getline(file, line);) {
        // Blank lines and remarks are counted too, so the number in a failure is the line number
        // in the file.
        ++number;
        if (line.empty() || line[0] == '#') continue;
        const std::size_t colon = line.find(':');
        Words how = Split(line.substr(0, colon));
        ActionData* action = ActionData::GetActionData(how.at(0));
        ASSERT_TRUE(action) << "line " << number << ": " << line;
        SetUp(*action, how);
        const auto luck = std::ranges::find(how, "luck");
        // The seed is set after SetUp, so random numbers drawn there can't shift the outcome. A
        // line without "luck" uses seed 1, and SetUp has already thrown if the number after "luck"
        // is missing.
        engine::SeedRandom(luck == how.end() ? 1 : std::stoull(luck[1]));
        // With "aims" the line is about the choice of targets: it states how many blocks the
        // player may pick, and nothing is calculated.
        const std::string decided = std::ranges::count(how, "aims") > 0
                                        ? std::to_string(BlockAreaSystem::Board()->GetBlockAreaTakeAction(*me, *action).blocks.size()) +
                                              " blocks"
                                        : Tell(*action, EventRenderManager::TakeAction::Calculate(*me, *action, *target));
        const std::string what = std::string(core::Trimmed(std::string_view(line).substr(colon + 1)));
        // EXPECT lets the loop go on, so one run shows every line that has to change.
        EXPECT_EQ(decided, what) << "line " << number << ": " << line;
        // The action is looked up by its ID and not copied, so a "drawn" left switched on would
        // reach later users of it.
        action->debug.isDebug = false;
    }
}

TEST_F(ActionCases, WingsCarryThePlayerToAnotherBlock) {
    ActionData& wings = *ActionData::GetActionData("act_28");
    SetUp(wings, {"act_28"});
    // The block is picked at random, so a single try could miss the player's own block by luck;
    // 300 make that very unlikely.
    for (int i = 0; i < 300; ++i)
        EXPECT_NE(EventRenderManager::TakeAction::Calculate(*me, wings, *middle).GetFormula("blockID", "act_28")->ValueInt(), middle->ID);
}

TEST_F(ActionCases, LinesCrossEveryRingOnTheirWay) {
    for (BlockObj* to : BlockAreaSystem::Around(*middle, 1, 4)) {
        const Blocks line = BlockAreaSystem::Diraction(*middle, *to);
        // The ring of the goal itself is not checked. For a block in ring 3 the steps are 1 and 2,
        // and the line needs at least one block in each.
        for (std::int32_t step = 1; step < BlockAreaSystem::FindIndexRoundOfAround(*middle, *to); ++step)
            EXPECT_FALSE(BlockAreaSystem::Filter_Intersection(line, BlockAreaSystem::Around(*middle, step - 1, step)).empty())
                << step << " on the way to " << to->ID;
    }
}

}  // namespace
