/*
 * Plays one offline match from a seed and turns its course and outcome into Facts. Play casts the
 * seats, opens the arena and then alternates frames of the bench with Drive, which keeps the books
 * at the start of a turn and chooses the action and the walk for seats that think. Said, Hear and
 * ShowRampage collect what happens meanwhile. Most of this meets in minds, which is indexed by
 * seat and holds a player's cards, runes, gauges and counters. Judge reads it all at the end,
 * while the players still exist.
 */
#include "balance/MatchTrial.h"

#include <algorithm>
#include <set>

#include "balance/Facts.h"
#include "balance/Wishes.h"
#include "engine/Bench.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/match/RampageData.h"
#include "match/ArenaManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/bots/BotData.h"
#include "match/bots/BotSystem.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/event/EventKey.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/TakeAction.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingModel.h"
#include "match/turn/TurnBaseManager.h"

namespace {

int SeatOf(const PlayingData& p) { return p.userSeat(); }

}  // namespace

void MatchTrial::Play() {
    PlayModeData& mode = *PlayModeData::GetPlayModeData(wishes.mode);
    const auto maps = mode.MapDisplayDatas();
    MapDisplayData* map = maps[seed % maps.size()];
    island = map->ID;
    // Seeded before the ticket and the players are set up, so that what they draw from the engine
    // follows from the seed as well.
    engine::SeedRandom(seed);
    const auto ticket = PlayingCompact::Init({.UserID = "me", .NickName = "Mochi", .Lv = 10},
                                             PlayingCompact::UserCharacter::FromCatalogue(*Heroes().front()), wishes.mode,
                                             JoinType::offline, RoomPermission::Private, "", LaunchMode::LaunchType::PRACTICE);
    ticket->m_mapDisplay = map;
    PlayModeData::SetupCurrentPlayModeData(ticket->modeData);
    PlayingModel::PlayerOffline(mode.MaxPlayer, *ticket);
    // Cast takes a reference into minds by seat, so the vector needs its full size first and must
    // not grow during the match.
    minds.resize(std::size_t(mode.MaxPlayer));
    for (const auto& player : PlayingData::players) Cast(*player);
    ArenaManager::OpenArena(ticket);
    // Game time limits the match, not real time. One that isn't over after 4000 counts as hanging
    // and is not judged, so it adds nothing to the win rates.
    for (double limit = engine::GameTime() + 4000; !isOver && engine::GameTime() < limit;) {
        bench.Frame(0.1);
        Drive();
    }
    // The hang is noted with the default value 1 and only when it happens, so its mean is 1 and
    // its number of samples is what tells. Judge needs the players and their state, hence its
    // place before the arena closes and they are cleared.
    isOver ? Judge() : Facts::Note("match/hangs");
    ArenaManager::CloseArena();
    bench.Frame();
    PlayingData::OnClearAll();
    RoomKey::ForgetAll();
}

void MatchTrial::Said(std::string_view event, const Service::Formula& f) {
    const int seat = f["seat"].ValueInt();
    if (event == "damage") ++minds[std::size_t(seat)].hits;
    if (event == "flag") {
        minds[std::size_t(seat)].used.emplace_back("flag taken", true);
        // The exchange clears the mark on the first flag taken, so later flags leave firstFlag
        // alone.
        if (std::exchange(isFlagFresh, false)) firstFlag = seat;
    }
    if (event == "action") minds[std::size_t(seat)].used.emplace_back(f["action"].Text, false);
    if (event == "dead") {
        const int round = PlayingData::OfSeat(seat)->stateData->CountOfTurnRound.Int();
        // A negative firstDeath means that nobody has died yet. Later deaths change nothing; the
        // turn is counted over the whole match, the round is the victim's own.
        if (firstDeath < 0) {
            firstDeath = turns;
            firstDeathRound = round;
        }
    }
}

void MatchTrial::ShowRampage(const RampageData& row, PlayingData& player, BlockObj*) {
    // A value of 0 adds nothing to the sum; it makes the row exist even if the match is never
    // judged. The real count gathers in feats, and Judge notes it once.
    Facts::Note("feat, each match/" + row.ID, 0);
    ++feats[row.ID];
    if (row.RampageType == RampageType::Hit_1) GiveEnergy(player, PassiveAbility::HitEnergy);
    GiveEnergy(player, PassiveAbility::RampageSpark);
}

// Hits stand either directly in the event or inside the run of a game activity. The latter are
// passed on with the activity's name as their cause, which HearRecord prefers to whatever the
// record itself names.
void MatchTrial::Hear(const PlayerEventData& e) {
    for (const auto& record : e.Formula.GetTag(EventKey::eventData)) HearRecord(*record);
    if (e.Formula[EventKey::GameActivity::gameActivity_run].isHave) {
        const Service::Formula run = e.Formula[EventKey::GameActivity::gameActivity_run].SubFormula();
        ++happened["event, each match/" + run[EventKey::Header::gameActivity].Text];
        for (const auto& record : run.GetTag(EventKey::eventData)) HearRecord(*record, run[EventKey::Header::gameActivity].Text);
    }
}

// An empty wish selects the whole catalogue. Otherwise both sides are wrapped in commas, so that
// cha_1 is not found in "cha_10,cha_2". The list must have no blanks and must match at least one
// hero, since Play takes the first and Cast divides by the number of them.
std::vector<Character::CharacterData*> MatchTrial::Heroes() {
    std::vector<Character::CharacterData*> all;
    for (auto* hero : Character::CharacterData::CharacterDatas.All())
        if (wishes.heroes.empty() || (',' + wishes.heroes + ',').find(',' + hero->ID + ',') != std::string::npos) all.push_back(hero);
    return all;
}

// Uses draw() in a fixed order: the hero, then one draw for each ability above two, then the kind
// of player if both are wanted. Another draw in between would shift the ones after it. A draw of
// 1000 among 7 heroes gives 1000 / 64 = 15, and 15 % 7 picks index 1.
void MatchTrial::Cast(PlayingData& player) {
    const auto heroes = Heroes();
    auto hero = PlayingCompact::UserCharacter::FromCatalogue(*heroes[draw() / 64 % heroes.size()]);
    std::vector<AbilityData*> open;
    for (AbilityData* ability : Character::CharacterData::CharacterDatas.Find(hero.CharacterID)->AbilityDatas())
        if (ability->AbilityType == AbilityType::Active && ability->action()) open.push_back(ability);
    while (open.size() > 2) open.erase(open.begin() + std::ptrdiff_t(draw() / 64 % open.size()));
    Mind& mind = minds[std::size_t(SeatOf(player))];
    mind.abilities = open;
    // With "both" each seat tosses a coin, with "bots" no seat thinks, and with any other value
    // all do.
    mind.isThinking = wishes.players == "both" ? draw() / 64 % 2 == 0 : wishes.players != "bots";
    hero.AbilityUsing.clear();
    for (const AbilityData* ability : open) hero.AbilityUsing.push_back(ability->ID);
    PlayingCompact::SetupCharacter(player.playingInfo().playingCompact, hero);
    // Thinking seats are marked as bots too, which is why Act has to stop the game's bot before it
    // acts itself.
    player.playingInfo().Update({.isBot = true});
}

// Adds energy, or takes it if the number is negative. The affect blocks gains only, so costs are
// still paid under it. The result stays between 0 and the hero's maximum: 90 + 30 with a maximum
// of 100 gives 100, and 10 - 25 gives 0.
void MatchTrial::Gain(PlayingData& player, int energy) {
    if (energy > 0 && player.buffs() && player.buffs()->IsAffect(Affect::reduceregen)) return;
    const int most = player.playingInfo().playingCompact.Stored().MaxEnergy;
    player.stateData->EnergyCharge.Set(std::clamp(player.stateData->EnergyCharge.Int() + energy, 0, most));
    player.localdata.botData->energy = player.stateData->EnergyCharge.Int();  // where the rules look for it
}

void MatchTrial::GiveEnergy(PlayingData& player, PassiveAbility passive) {
    if (PassiveManager::isHave(passive, player)) Gain(player, int(PassiveManager::Calculate(passive, 0, player)));
}

// Energy is credited at once, while a card raises its count in the bag. Dug cards are also listed
// in found, which keeps them after they are played or recycled, so that JudgePlayer can still
// relate them to the result.
void MatchTrial::Keep(PlayingData& player, const ArenaReward::Drops& drops, bool isDug) {
    Mind& mind = minds[std::size_t(SeatOf(player))];
    for (const auto& drop : drops) {
        if (drop.itemType == ItemDrop::ItemData::ItemType::energy) Gain(player, drop.Amount);
        if (!drop.action) continue;
        ++mind.bag[drop.action];
        if (isDug) mind.found.push_back(drop.action);
    }
}

// Counts a hit of at least 1 damage on a living player under the first name available: the cause
// passed in, the action, the environment, then the record's own name. The last one counted stays
// in lastHit, for matches that nobody wins.
void MatchTrial::HearRecord(const Service::FormulaData& record, const std::string& cause) {
    if (record.Name != EventKey::Header::hit || !record.isHaveArg(EventKey::damage) || record.GetArg(EventKey::damage).Int() < 1) return;
    const PlayingData* hit = PlayingData::OfSeat(record.GetArg(EventKey::hitSeat).Int());
    if (!hit || !hit->isAlive()) return;
    std::string by = cause;
    if (by.empty() && record.isHaveArg(EventKey::action)) by = record.GetArg(EventKey::action).String();
    if (by.empty() && record.isHaveArg(EventKey::Environment::environmentID))
        by = record.GetArg(EventKey::Environment::environmentID).String();
    if (by.empty()) by = record.GetArg(EventKey::name).String();
    ++happened["hits, each match/" + by];
    lastHit = by;
}

// Called after each frame, and does nothing until a living player is on the board and at turn. A
// changed turn number first settles the previous walk and then starts the new turn, for bots as
// well. A thinking player acts once after a short wait, and walks when the action has finished
// playing.
void MatchTrial::Drive() {
    TurnBaseManager* turn = TurnBaseManager::Get();
    PlayingData* player = turn && turn->IsReady() && !turn->IsGameOver() ? turn->ThisPlayingTurn() : nullptr;
    if (!player || !player->isAlive() || !player->block() || !player->display() || !player->display()->IsTurn()) return;
    Mind& mind = minds[std::size_t(SeatOf(*player))];
    if (const int number = PlayingRoom::TurnRunningNumber.Int(); number != seenTurn) {
        seenTurn = number;
        begin = engine::GameTime();
        isActed = false;
        EndOfWalk();
        StartTurn(*player, mind);
    }
    if (!mind.isThinking) return;
    if (!isActed && engine::GameTime() - begin > 0.55) {
        isActed = true;
        Act(*player, mind);
    } else if (isActed && !EventRenderManager::TakeAction::IsPlaying() && player->isAlive() && player->block()) {
        // This can run in several frames of a turn, and the latest choice counts. The gifts are
        // noted down now but handed over by EndOfWalk, and only if the walker really arrives.
        if (BlockObj* to = Thinker(*player, mind).Walk()) {
            player->localdata.botData->SetCurrentStep({.walkBlockID = to->ID});
            walker = player;
            goal = to->ID;
            gain = GiftsOn(*to);
        }
    }
}

void MatchTrial::StartTurn(PlayingData& player, Mind& mind) {
    ++turns;
    ++mind.rounds;
    player.localdata.botData->StepDatas.clear();
    if (player.isSelf()) {
        player.stateData->isWalk.Set(true);
        player.stateData->isTakeAction.Set(true);
    }
    // One snapshot for each turn, from which JudgeHalf takes the middle one. The dead count as 0
    // hearts. The entries follow the order of PlayingData::Ready(), as do starts and neighbours
    // below, while JudgePlayer looks those two up by seat, so both orders have to agree.
    Standing now;
    for (const PlayingData* p : PlayingData::Ready()) {
        now.hearts.push_back(p->isAlive() ? p->stateData->Hp.RemainPoint() : 0);
        now.flags.push_back(p->stateData->WinnerPoint.CountPoint());
    }
    history.push_back(now);
    RollRune(player, mind);
    // Distances are measured on the first turn only, before a thinking player has acted. A start
    // of -1 means that there was no flag or no block to measure from; a neighbour of 99 means no
    // foe.
    if (turns > 1) return;
    const BlockObj* flag = BlockObj::GetBlock(PlayingRoom::BlockFlagID.Int());
    for (const PlayingData* p : PlayingData::Ready())
        starts.push_back(flag && p->block() ? Steps(*p->block(), *flag) : -1);
    for (const PlayingData* p : PlayingData::Ready()) {
        int near = 99;
        for (const PlayingData* foe : Foes(*p)) near = std::min(near, Steps(*p->block(), *foe->block()));
        neighbours.push_back(near);
    }
}

// Runes in the red zone go first, which can make room under MaxRuneCount. With RunePercents at 30,
// the draws 0 to 29 let a new one appear, on one of up to three border blocks nearest to the
// player, never on their own.
void MatchTrial::RollRune(const PlayingData& player, Mind& mind) {
    const PlayModeData& mode = *PlayModeData::CurrentPlayModeData();
    std::erase_if(mind.runes, [](const Mind::Rune& rune) { return BlockObj::GetBlock(rune.blockID)->BlockStatusData.isRedZone; });
    if (int(mind.runes.size()) >= mode.MaxRuneCount || engine::RandomWhole(0, 100) >= mode.RunePercents) return;
    Blocks edge = BlockAreaSystem::Filter_CanMove(BlockAreaSystem::GetBlockBorderisAvailableOnly());
    std::erase(edge, player.block());
    edge = BlockAreaSystem::Filter_NearestSorting(*player.block(), edge);
    edge.resize(std::min(edge.size(), std::size_t(3)));
    if (const BlockObj* at = engine::AnyOf(edge)) mind.runes.push_back({engine::RandomWhole(0, 4), at->ID});
}

// Looks only among the player's own runes. Kind 2 gives energy, kind 3 a random item, and the
// others just vanish here. Gain and Keep don't touch the runes, so the iterator is still valid for
// the erase.
void MatchTrial::TakeRune(PlayingData& player, Mind& mind, int blockID) {
    const auto rune = std::ranges::find(mind.runes, blockID, &Mind::Rune::blockID);
    if (rune == mind.runes.end()) return;
    if (rune->kind == 2) Gain(player, 30);
    if (rune->kind == 3) Keep(player, ArenaReward::RandomItems(1), false);
    mind.runes.erase(rune);
}

ArenaReward::Drops MatchTrial::GiftsOn(const BlockObj& block) const {
    ArenaReward::Drops drops;
    for (const EnvironmentData* there : block.EnvironmentInBlock.GetEnvironmentData()) {
        if (there->CallEffect == CallEffect::airdrop) drops = ArenaReward::AirDrop(*there);
        const int energy = there->CallEffect == CallEffect::flagwinner                             ? there->Formula()["energy"].ValueInt()
                           : there->Formula()["gift"].Text == EventKey::Gift::energyCharge ? there->Formula()["value"].ValueInt()
                                                                                             : 0;
        if (energy > 0) drops.push_back({.itemType = ItemDrop::ItemData::ItemType::energy, .Amount = energy});
    }
    return drops;
}

// Settles the walk of the turn before. Gifts and rune require the walker to be alive and on the
// goal, but the energy buffs count wherever the walker ended up. Their value is added as it
// stands, so it takes a negative one to drain energy. Clearing walker and gain keeps them from
// being paid out twice.
void MatchTrial::EndOfWalk() {
    if (walker && walker->isAlive() && walker->block() && walker->block()->ID == goal) {
        Keep(*walker, gain, false);
        TakeRune(*walker, minds[std::size_t(SeatOf(*walker))], goal);
    }
    if (walker && walker->buffs())
        for (const BuffData* buff : walker->buffs()->GetBuffData())
            if (buff->BuffEffect == BuffEffect::energybooster || buff->BuffEffect == BuffEffect::energyleak)
                Gain(*walker, buff->Formula()["value"].ValueInt());
    walker = nullptr;
    gain.clear();
}

// Chooses a move, pays for it, calculates it and hands it to the game. The order matters: Pay
// fills the gauges that Decide reads, and Harvest needs the calculated event but looks at the
// target before the game is told of it.
void MatchTrial::Act(PlayingData& player, Mind& mind) {
    if (player.buffs()->IsAffect(Affect::skipAction)) return Facts::Note("turns/cannot act", 1);
    Thinker thinker(player, mind);
    Thinker::Idea idea = thinker.Choose();
    // In a share of the turns given by wishes.trying, a random idea replaces the chosen one. Try
    // divides by the number of ideas less one, so there must be at least two.
    if (thinker.ideas.size() > 1 && engine::RandomUnit() < wishes.trying) idea = Try(thinker.ideas, mind);
    // Noted as 0 or 1 on each turn that gets here, so the mean is the share of such turns.
    Facts::Note("turns/cannot act", !idea.action);
    Facts::Note("turns/can hurt a visible player", thinker.isReaching);
    Facts::Note("turns/can pay for an ability", std::ranges::any_of(mind.abilities, [&](const AbilityData* ability) {
             return ability->EnergyCharge <= player.stateData->EnergyCharge.Int();
         }));
    if (!idea.action) return;
    BotSystem::OnGameOverStopBot();  // otherwise the game's bot would act, too
    Pay(player, mind, idea);
    const Service::Formula event = Decide(player, mind, *idea.action, *idea.target);
    Harvest(player, mind, *idea.action, *idea.target, event);
    PlayerEventManager::OnPlayerTakeAction(&player, event);
}

// Weighs the ideas so that the mean in JudgePlayer estimates the wins with a move less the wins
// with another one. With 4 ideas, the drawn one gets 4 and the others -4/3. A move is drawn once
// in 4 times, so its weights average 4/4 - 3/4 * 4/3 = 0.
Thinker::Idea MatchTrial::Try(const std::vector<Thinker::Idea>& ideas, Mind& mind) {
    const std::size_t drawn = std::size_t(engine::RandomWhole(0, int(ideas.size())));
    const double count = double(ideas.size());
    for (std::size_t i = 0; i < ideas.size(); ++i)
        mind.tried.emplace_back(ideas[i].action->ID, i == drawn ? count : -count / (count - 1));
    return ideas[drawn];
}

// Recycles before it pays for the ability, because Gain stops at 0. With 1 energy, a cost of 3 and
// 2 from recycling, the player ends at 0; the other way round, 2 would be left.
void MatchTrial::Pay(PlayingData& player, Mind& mind, const Thinker::Idea& idea) {
    // The cards of least value go first, and each covers at least 1. If 3 is missing and the cards
    // are worth 2 each, two of them go.
    for (int missing = idea.recycled; missing > 0 && !mind.bag.empty();) {
        const auto least = std::ranges::min_element(mind.bag, {}, [](const auto& card) { return card.first->Value; });
        missing -= std::max(least->first->RecyclePoint, 1);
        Gain(player, std::int32_t(PassiveManager::Calculate(PassiveAbility::RecycleBonus, least->first->RecyclePoint, player)));
        if (--least->second < 1) mind.bag.erase(least);
    }
    if (idea.ability) {
        if (!player.buffs()->IsAffect(Affect::freeability)) Gain(player, -idea.ability->EnergyCharge);
        ++mind.abilitiesUsed;
        // Using an ability decides which gauge charges from now on, or none. Line by line below,
        // that gauge rises with this action and with each later one, cards included, until another
        // ability is used.
        mind.charging = core::ValueOf<PassiveAbility>(idea.ability->Formula()["chargeOnuse"].Text).value_or(PassiveAbility::None);
    } else if (const auto card = mind.bag.find(idea.action); card != mind.bag.end() && --card->second < 1) {
        mind.bag.erase(card);
    }
    if (mind.charging != PassiveAbility::None) ++mind.gauges[mind.charging];
}

// Lets the calculation see this player's gauges. The console and PlayingData::player are shared,
// so the acting player is seated only for the call and put back after it, and isChargeReady
// answers false again, lest the gauges count for somebody else. As Pay has already raised the
// gauge, the third charging action is the first that finds it full.
Service::Formula MatchTrial::Decide(PlayingData& player, Mind& mind, ActionData& action, BlockObj& target) {
    constexpr int full = 3;
    const bool isCharged = std::ranges::any_of(mind.gauges, [](const auto& gauge) { return gauge.second >= full; });
    PassiveManager::Charge::Gauges& console = PassiveManager::Charge::Console();
    console.isChargeReady = [&](PassiveAbility p) { return mind.gauges[p] >= full; };
    console.empty = [&](PassiveAbility p) { mind.gauges[p] = 0; };
    const PlayingData::Ptr seated = PlayingData::player;
    if (isCharged) PlayingData::player = PlayingData::players[std::size_t(SeatOf(player))];
    const Service::Formula event = EventRenderManager::TakeAction::Calculate(player, action, target);
    PlayingData::player = seated;
    console.isChargeReady = [](auto) { return false; };
    return event;
}

// Books what the action brings in energy, cards and runes, partly from the action's data and
// partly from the calculated event. Blocks marked notreward yield nothing when dug.
void MatchTrial::Harvest(PlayingData& player, Mind& mind, ActionData& action, BlockObj& target, const Service::Formula& event) {
    const bool isDigging = action.ActionEffect == ActionEffect::Dig || action.Formula["reward"].Status;
    if (isDigging && !target.BlockStatusData.isHaveBlockAndEvirionmentEffect(BlockEffect::notreward))
        Keep(player, ArenaReward::OpenBlock(target, event["bonus"].ValueInt(), player), true);
    if (action.ActionEffect == ActionEffect::Supplies)
        Gain(player, int(PassiveManager::Calculate(PassiveAbility::PowerSupply, action.Value, player)));
    if (action.ID == "act_idle") Gain(player, 1);
    if (action.IsActionDamageAtkType()) TakeRune(player, mind, target.ID);
    if (action.ActionEffect == ActionEffect::EatEv && event["eat"].isHave) Gain(player, action.Formula["energy"].ValueInt());
    // Each victim loses the action's value in energy. Being a loss, it gets past the affect that
    // blocks gains.
    for (const auto& entry : event.GetFormulas("emp"))
        if (PlayingData* victim = PlayingData::OfSeat(entry->ValueInt())) Gain(*victim, -action.Value);
    // The entries are named by the seat of the victim: "2" takes a card from minds[2]. The draw is
    // among different cards, so one held three times is no likelier than one held once.
    if (event["hitsteal"].isHave)
        for (const auto& entry : event["hitsteal"].SubFormula().GetFormulaDatas()) {
            Mind& victim = minds[std::size_t(std::atoi(entry->Name.c_str()))];
            if (victim.bag.empty()) continue;
            const auto card = std::next(victim.bag.begin(), engine::RandomWhole(0, int(victim.bag.size())));
            ++mind.bag[card->first];
            if (--card->second < 1) victim.bag.erase(card);
        }
}

void MatchTrial::Judge() {
    const PlayModeData& mode = *PlayModeData::CurrentPlayModeData();
    const std::vector<PlayingData*> players = PlayingData::Ready();
    const bool isFlag = std::ranges::any_of(players, [](const PlayingData* p) { return p->stateData->HasFlagsToWin(); });
    // Exactly one of these three is 1 in a judged match, so their means add up to 1.
    Facts::Note("end/by flags", isFlag && winner >= 0);
    Facts::Note("end/last one standing", !isFlag && winner >= 0);
    Facts::Note("end/nobody wins", winner < 0);
    if (winner < 0) Facts::Note("nobody wins: who hit last/" + lastHit);
    Facts::Note("island " + island + "/by flags", isFlag && winner >= 0);
    Facts::Note("island " + island + "/nobody wins", winner < 0);
    Facts::Note("island " + island + "/turns", turns);
    Facts::Note("length/turns", turns);
    int rounds = 0;
    for (const Mind& mind : minds) rounds = std::max(rounds, mind.rounds);
    Facts::Note("length/rounds", rounds);
    // The change of turns takes 2 s, an action 1.5 s, a walk 1 s, the end of a person's turn 2 s; plus the time for thinking.
    const auto minutes = [&](double thinking) { return (12 + turns * (6.5 + thinking)) / 60; };
    Facts::Note("length/minutes, when all think for 8 s", minutes(8));
    Facts::Note("length/minutes, when all use up their clock", minutes(mode.TurnDuration()));
    // A turn takes 6.5 + 8 = 14.5 s here, so 20 turns make (12 + 290) / 60 = 5.03 minutes and 32
    // turns 7.93. Matches of 20 to 32 turns are thus within the range.
    Facts::Note("length/5 to 8 minutes, when all think for 8 s", minutes(8) >= 5 && minutes(8) <= 8);
    Facts::Note("fair/somebody out in their first two turns", firstDeath >= 0 && firstDeathRound <= 2);
    Facts::Note("fair/somebody out in their first three turns", firstDeath >= 0 && firstDeathRound <= 3);
    // If the first player dies in turn 25 of 40, they watch for 15 turns. Matches without a death
    // are left out, so they don't lower the mean.
    if (firstDeath >= 0) Facts::Note("fair/turns that the first one out watches", turns - firstDeath);
    for (const auto& [name, count] : feats) Facts::Note("feat, each match/" + name, count);
    for (const auto& [name, count] : happened) Facts::Note(name, count);
    JudgeHalf(players);
    for (const PlayingData* p : players) JudgePlayer(*p);
}

// Scores the snapshot in the middle of the history: a flag counts 2, a heart 1, and a dead player
// gets -9. One flag and 3 hearts make 5. The winning team is represented by its best member.
void MatchTrial::JudgeHalf(const std::vector<PlayingData*>& players) {
    if (history.empty() || winner < 0) return;
    const Standing& half = history[history.size() / 2];
    const auto score = [&](std::size_t seat) { return half.hearts[seat] < 1 ? -9 : half.flags[seat] * 2 + half.hearts[seat]; };
    int best = -99, worst = 99, of = -99;
    for (std::size_t seat = 0; seat < players.size(); ++seat) {
        best = std::max(best, score(seat));
        // The last place is sought among the living only. If all of them are level, worst equals
        // best and the win is no comeback.
        if (half.hearts[seat] > 0) worst = std::min(worst, score(seat));
        if (players[seat]->userTeam() == winner) of = std::max(of, score(seat));
    }
    Facts::Note("fair/whoever leads at half time wins", of == best);
    Facts::Note("fair/a comeback: the last at half time wins", of == worst && worst < best);
}

void MatchTrial::JudgePlayer(const PlayingData& p) {
    const std::size_t seat = std::size_t(SeatOf(p));
    const Mind& mind = minds[seat];
    // As 1 or 0, so that the mean of each row of wins is a win rate.
    const double won = p.userTeam() == winner;
    const std::string hero = p.playingInfo().playingCompact.Stored().CharacterID;
    Facts::Note("wins by hero/" + hero, won);
    Facts::Note("wins by seat/" + std::to_string(seat), won);
    Facts::Note("takes the first flag/seat " + std::to_string(seat), firstFlag == int(seat));
    if (firstFlag == int(seat)) Facts::Note("takes the first flag/and wins", won);
    if (seat < starts.size()) Facts::Note("wins by steps to the flag/" + std::to_string(starts[seat]), won);
    // Distances from 9 up share one row, including the 99 that stands for no foe.
    if (seat < neighbours.size()) Facts::Note("wins by steps to the next foe/" + std::to_string(std::min(neighbours[seat], 9)), won);
    if (seat == 0) Facts::Note("island " + island + "/first seat wins", won);
    for (const AbilityData* ability : mind.abilities)
        Facts::Note("wins with ability/" + hero + " " + ability->ID + " " + ability->ActionID, won);
    if (wishes.players == "both") Facts::Note(mind.isThinking ? "wins by mind/thinking" : "wins by mind/bot", won);
    // The max avoids a division by zero for a player who never had a turn.
    Facts::Note("player/hits taken each round", double(mind.hits) / std::max(mind.rounds, 1));
    Facts::Note("player/hits taken", mind.hits);
    Facts::Note("player/abilities used", mind.abilitiesUsed);
    Facts::Note("player/cards dug up", double(mind.found.size()));
    Facts::Note("player/flags", p.stateData->WinnerPoint.CountPoint());
    if (p.isSelf()) Facts::Note(won > 0 ? "player/stars of a winner" : "player/stars of a loser", p.stateData->RampagePoint.Int());
    // Noted once for each card found, so three finds also count three times under "any card". That
    // row is the average over the same samples as the rows of single cards, which makes them
    // comparable.
    for (ActionData* card : mind.found) {
        Facts::Note("wins of players who found/" + card->ID, won);
        Facts::Note("wins of players who found/any card", won);
    }
    // As the weights from Try average 0, subtracting 0.25 doesn't shift the expected mean, but it
    // makes the samples scatter less. With weight 4, a win adds 3 and a loss -1.
    for (const auto& [what, weight] : mind.tried) Facts::Note("more wins than with another possible move/" + what, (won - 0.25) * weight);
    for (const auto& [what, isFlag] : mind.used) Facts::Note("wins of players who used/" + what, won);
    for (std::size_t i = 0; i < mind.used.size(); ++i) Facts::Note("wins of players who used/any", won);
}
