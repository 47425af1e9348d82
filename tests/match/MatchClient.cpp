// One player of an OnlineMatch, in its own process: the conductor tells it when a frame passes and what has arrived.
#include <gmock/gmock.h>

#include <fstream>
#include <random>
#include <sstream>

#include "BusyIsland.h"
#include "MatchBench.h"
#include "OnlineMatch.h"
#include "Packets.h"
#include "SlowPictures.h"
#include "gamedata/match/MapDisplayData.h"
#include "match/bots/BotSystem.h"
#include "match/event/EventService.h"
#include "match/event/EventKey.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/TakeAction.h"
#include "match/relay/Reconnect.h"
#include "match/relay/RoomConnect.h"
#include "match/view/MatchDoors.h"

namespace {

struct Task {
    int file = 0;
    std::int32_t number = 0, clients = 0, seats = 0;
    std::string mode, island, hero;
    std::uint64_t seed = 0;
    bool isSeen = false, isEveryCard = false;
    // The number of the client that plays a changed game, or -1 if there is none. The checks below
    // depend on it: some hold for honest matches, others only when there is a mole.
    std::int32_t mole = -1;
    bool isMoleUnready = false, isFirstSeatFree = false;
};

// Stands in for a real connection. What the link writes is collected and goes to the conductor as
// one packet for each Flush; what the conductor sends waits in a queue until the link takes it.
// The conductor hears 'O' when a line opens, 'P' for a packet and 'C' when it closes.
class ConductedLine : public online::Line {
public:
    ConductedLine(Pipe& p, std::uint64_t i, const std::string& user) : pipe(p), id(i) {
        // Run finds the line for a packet here. The map owns nothing, so the destructor has to
        // take the entry out again.
        all[id] = this;
        pipe.Say({.kind = 'O', .line = id, .text = user});
    }
    ~ConductedLine() override {
        all.erase(id);
        pipe.Say({.kind = 'C', .line = id});
    }
    void Write(std::string_view bytes) override { packet += bytes; }
    void Flush() override {
        pipe.Say({.kind = 'P', .line = id, .text = std::exchange(packet, {})});
    }
    // Empty means that nothing has arrived yet. A broken line comes through the same queue, so the
    // link first sees what arrived before the break.
    std::optional<online::LineEvent> Take() override {
        if (arrived.empty()) return {};
        online::LineEvent e = std::move(arrived.front());
        arrived.pop_front();
        return e;
    }
    static inline std::map<std::uint64_t, ConductedLine*> all;
    std::deque<online::LineEvent> arrived;

private:
    Pipe& pipe;
    std::uint64_t id;
    std::string packet;
};

class MatchClient {
public:
    explicit MatchClient(const Task& t) : task(t), pipe(t.file) {
        // The bench has just set the game to offline, and this match goes over a relay.
        GameSetting::setting().isGameOffline = false;
        OnlineMatch::dress(task.number);
        // The limit is only stored here. WatchLoading counts it down in the conductor's seconds,
        // and onArenaReady takes it away once the match can begin.
        MatchDoors::Get().startLoadingLimit = [this](float seconds) { loadingLimit = seconds; };
        MatchDoors::Get().reconnectSign.timedOut = [this] { pipe.Say({.kind = 'G'}); };  // the player gives up
        MatchDoors::Get().onArenaReady = [this] { loadingLimit.reset(); };
        // Gives each client its own random sequence: seed 3 and client 2 make 50. With up to 16
        // clients, no two matches with different seeds share a number.
        engine::SeedRandom(task.seed * 16 + std::uint64_t(task.number));
        link = std::make_shared<online::RelayLink>([this](const std::string&, const std::string& token) {
            // The client's number fills the upper 32 bits and a running count the lower ones, so
            // the first line of client 1 is 4294967297. A line opened after a break gets a new
            // number, and packets for the old one can't reach it.
            return std::make_unique<ConductedLine>(pipe, std::uint64_t(task.number) << 32 | ++lines, token);
        });
        // Receiving at the start of a frame and flushing at its end sends what one frame wrote
        // together. Both ask for the link, because this work stays registered after the destructor
        // has reset it.
        engine::AddFrameWork(engine::Phase::sample, [this] { link ? link->Receive(now) : void(); });
        engine::AddFrameWork(engine::Phase::frameEnd, [this] { link ? link->Flush() : void(); });
        RoomConnect::UseLink(link, [this] { return "player" + std::to_string(task.number); });
        link->findApp = [](const std::string&) { return "relay:1"; };
        row = PlayModeData::GetPlayModeData(task.mode);
        PlayModeData::SetupCurrentPlayModeData(row);
        if (task.isEveryCard) MatchBench::DropEveryCard();
        if (isDrawn()) Map::MapData::drawnMap = [isHosts = task.number == 0](std::string_view name) { return DrawnMap(name, isHosts); };
        const auto hero = PlayingCompact::UserCharacter::FromCatalogue(MatchBench::Cast(task.hero));
        ticket = PlayingCompact::Init({.UserID = "u" + std::to_string(task.number), .NickName = "Player" + std::to_string(task.number)},
                                      hero, task.mode, JoinType::created, RoomPermission::Public, "PANDA", LaunchMode::LaunchType::COMPETE);
        ticket->joinOrCreated = true;
        RoomConnect::Connect({}, {});
        RoomConnect::OnHandleJoinToRoom(ticket, [] { PlayingModel::OnCreatedMyPlayingData(); }, {}, {});
        if (task.isSeen) SlowPictures::Use();
        Pilot::onSaid = [this](std::string_view what, const Service::Formula& about) {
            if (what == "action") CountAction(about[EventKey::seat].ValueInt());
        };
        // Drops what was logged so far, so that Tell starts with lines from after the joining.
        match.bench.TakeLog();
    }
    // The arena closes while the link still works. The frame after CloseLink gives the link a last
    // Flush, so it can be reset only then.
    ~MatchClient() {
        match.Leave();
        RoomConnect::CloseLink();
        match.bench.Frame();
        link.reset();
    }

    void Run() {
        // The conductor sends 'F' for a frame, 'Q' to quit, and other words for a line. The loop
        // ends when there is nothing more to hear.
        while (const auto word = pipe.Hear()) {
            if (word->kind == 'Q') {
                // Set before the exit, so that Tell reports neither a note nor a winner for a
                // match that was broken off.
                isOver = true;
                match.Turn().OnFixGameOver_bySelfExit();
                continue;
            }
            if (word->kind != 'F') {
                const auto line = ConductedLine::all.find(word->line);
                // A packet may still be on its way when its line has closed here; it is dropped.
                if (line == ConductedLine::all.end()) continue;
                line->second->arrived.push_back(
                    {word->text, word->kind == 'B' ? std::optional(online::LineEnd::broken) : std::nullopt, now});
                continue;
            }
            // The link's clock moves by the full time, the game by a third of a second at most.
            // After a pause of 20 s the link sees 20 s pass and the game 0.33.
            now += std::chrono::duration_cast<std::chrono::steady_clock::duration>(std::chrono::duration<double>(word->seconds));
            match.bench.Frame(std::min(word->seconds, 1 / 3.));  // as the game does after a pause
            if (word->seconds > 1) {
                wasFrozen = true;
                // The wall clock counts milliseconds and leaps too, by 20000 for a pause of 20 s.
                engine::SetWallClock(engine::WallClock() + std::int64_t(word->seconds * 1000), 0);
            }
            Start();
            if (task.number == task.mole) task.isMoleUnready ? HoldUp() : Burrow();
            Tell();
            WatchWalks(word->seconds);
            WatchClock();
            WatchMole();
            WatchLoading(word->seconds);
            // The dot comes last, so that whatever this frame had to say is in the pipe before the
            // conductor takes the frame as done.
            pipe.Say({.kind = '.'});
            pipe.Flush();
        }
    }

private:
    // The host has drawn an island, and each guest another one with the same name.
    bool isDrawn() const { return task.island == "drawn"; }
    static std::string DrawnMap(std::string_view name, bool isHosts) {
        if (name != "lagoon") return {};
        // Same name, different shape: a guest that trusted its own drawing would build 5 by 3
        // where the room says 7 by 4, and its notes would differ from the host's.
        return isHosts ? R"({"information": {"Name": "lagoon", "X": 7, "Y": 4}, "random": {"BlockAmount": 20,
                             "BlockRandomDatas": {"block_lawn": 6, "block_pond": 6, "block_snow_grass": 8}}})"
                       : R"({"information": {"Name": "lagoon", "X": 5, "Y": 3}, "setting": {"GrassBlockID": "block_dry_grass"}})";
    }

    // As a waiting room does it: the host fills up with bots, deals the seats and starts the match.
    void Start() {
        // Asked again in each frame until the arena is there.
        if (ArenaManager::Instant || isOver || !RoomConnect::inRoom()) return;
        const auto people = RoomConnect::players();
        // It is not enough that everybody is in the room: seats are dealt by player ID, and a
        // newcomer's ID may still be empty.
        const bool isComplete = std::int32_t(people.size()) == task.clients &&
                                std::ranges::none_of(people, [](const auto& p) { return RoomLine::PlayerIDOf(p).empty(); });
        if (RoomConnect::isHost() && isComplete && !PlayingRoom::isLetgo.Flag()) LetGo(people);
        // Guests wait here until the host's word has reached them through the room's values.
        if (!PlayingRoom::isLetgo.Flag()) return;
        if (task.isMoleUnready && task.number == task.mole && task.mole == 0) return;  // a host that sends nothing else
        ticket->m_mapDisplay = PlayingRoom::RoomMap::MapDisplayData();  // the client that made the room drew it
        PlayingModel::OnCreatedOtherAllPlayingData();
        ArenaManager::OpenArena(ticket);
        if (task.island != "quiet" && !isDrawn()) BusyIsland::Start(task.island);
    }
    void LetGo(const std::vector<online::RelayPlayerPtr>& people) {
        // The room closes first, so that nobody joins while the seats are dealt.
        RoomConnect::CloseAndPlay();
        // With 2 clients and 4 seats, this adds 2 bots.
        for (std::int32_t i = task.clients; i < task.seats; ++i) BotSystem::Add();
        BotSystem::InitBotPlayer();
        // People come first, then bots: 2 and 2 take seats 0 to 3, or 1 to 4 if the first one
        // stays free. The count set below is one past the last seat, so it is 5 in the second
        // case.
        std::int32_t seat = task.isFirstSeatFree ? 1 : 0;
        for (const auto& p : people) Playing::PlayingInfo(RoomLine::PlayerIDOf(p)).UpdateSeat(seat++);
        for (const auto& bot : BotSystem::BotsPlayingData()) bot->playingInfo().UpdateSeat(seat++);
        PlayingRoom::PlayerCount.Set(seat);
        isDrawn() ? PlayingRoom::RoomMap::SetupMap("lagoon", 7, 4) : PlayingRoom::RoomMap::SetupMap(ticket->mapDisplay()->ID, 0, 0);
        // Comes last, because guests open their arena on this word and need seats, count and map
        // by then.
        PlayingRoom::isLetgo.Set(true);
    }

    void Tell() {
        std::istringstream log(match.bench.TakeLog());
        for (std::string line; std::getline(log, line);) {
            if (std::getenv("LOGS"))
                std::ofstream("/tmp/room-client-" + std::to_string(task.number) + ".log", std::ios::app)
                    << std::chrono::duration<double>(now.time_since_epoch() - std::chrono::hours(1)).count() << ' ' << line << '\n';
            // Without its first letter the word matches "Error" as well as "error".
            if (line.find("event") != line.npos || line.find("rror") != line.npos) pipe.Say({.kind = 'E', .text = line.substr(0, 600)});
            // With a mole in the room such lines are to be expected, and CountAction looks at the
            // actions themselves.
            if (task.mole < 0 && line.find("acts twice") != line.npos) pipe.Say({.kind = 'X', .text = line.substr(0, 600)});
        }
        const PlayerDisplayObj* card = PlayerDisplayObj::displayActive.Get();
        // One note for each turn: the exchange stores the new number and compares it with the old
        // one, so further frames of that turn say nothing. The turn's number travels in the field
        // for the line, which lets the conductor compare the same turn across clients.
        if (card && !isOver && ArenaManager::Instant && std::exchange(noted, card->TurnNumber()) != card->TurnNumber())
            pipe.Say({.kind = 'N', .line = std::uint64_t(noted), .text = MatchBench::Note()});
        // Said once, as the exchange also marks the match as over. The winner travels in the field
        // for seconds.
        if (match.IsOver() && !std::exchange(isOver, true)) pipe.Say({.kind = 'W', .seconds = double(*match.winner)});
    }

    // A changed game that never reports that its board is built.
    void HoldUp() {
        // Written again in each frame, so that a status the game itself has reported doesn't last.
        if (ArenaManager::Instant && PlayingData::player) PlayingData::player->playingInfo().Update({.mapStatus = 0});
    }
    // A changed game: events of every kind, in anybody's name, and values of the room, at any moment.
    void Burrow() {
        // Waits for the first note, which means that a turn is being shown.
        if (noted < 0) return;
        // Gives 0 to end - 1, from a generator of its own, so that the engine's random sequence
        // isn't used up by the mole.
        const auto draw = [this](std::int32_t end) { return std::int32_t(random() % std::uint32_t(end)); };
        const std::int32_t turn = PlayingRoom::TurnRunningNumber.Int(), me = task.number;
        if (draw(20) == 0) GrabFlag();
        if (draw(5) == 0) ActAgain();
        for (int i = 0; i < 3; ++i) {
            // Two out of three events carry the mole's own seat, the others a number from -1 to 4,
            // which includes seats that don't exist.
            PlayerEventData e{.Event = PlayerEventType(draw(17)), .UserSeat = draw(3) ? me : draw(6) - 1, .Uni = std::to_string(random())};
            e.Message = std::array{"DiractWalking", "ChangeFlag", "reconnect", "u0"}[std::size_t(draw(4))];
            e.Amount = std::array{turn, turn + 1, turn - 1, 2147483647, -1, draw(4)}[std::size_t(draw(6))];
            const char* tags[] = {"walk", "openBlock", "readybrakeBlock", ""};
            // Half of the events name one block, the others anything from 0 to 59 of them.
            for (int block = draw(2) ? 1 : draw(60); block > 0; --block) e.Formula.AddFormula("blockID", draw(60)).SetTag(tags[draw(4)]);
            e.Formula.AddFormula("action", "act_" + std::to_string(draw(30)));
            e.Formula.AddFormula("playerEnd", draw(2) ? PlayingRoom::PlayerTurn.Int() : me);
            e.Formula.AddFormula("playerStart", me);
            e.Formula.AddFormula("playerID", draw(2) ? me : draw(4));
            e.Formula.AddFormula("case_of_win", std::array{"kill", "flag", "outofblock"}[std::size_t(draw(3))]);
            // Each round goes on with a chance of two in three, so later seats are hit less often.
            for (std::int32_t seat = 0; seat < task.seats && draw(3); ++seat)
                e.Formula.AddFormula(std::array{"hit", "flagwinner", "desbuff"}[std::size_t(draw(3))], true)
                    .SetTag("eventData")
                    .SetUniID(std::to_string(random()))
                    .AddArg("damage", draw(3))
                    .AddArg("hitSeat", seat);
            link->CallInOrder("Callback", e.PushDataToString());
            const online::Changes values = link->Room() ? link->Room()->properties.All() : online::Changes();
            if (values.empty()) continue;
            const std::string& key = values[std::size_t(draw(std::int32_t(values.size())))].key;
            // Overwrites one of the room's present values, half the time with text where a number
            // may be expected, and adds a key that nobody knows.
            link->Write({{key, draw(2) ? online::Value(draw(100)) : online::Value("x")}, {"new" + std::to_string(random()), "x"}});
            link->WritePlayer(link->Player(), {{"playerID", "x" + std::to_string(random())}});
            link->SetOpen(draw(2));
        }
    }

    // In its own turn, as often as it likes, under the number of any turn.
    void ActAgain() {
        PlayingData* me = PlayingData::player.get();
        ActionData* supplies = ActionData::GetActionData("act_7");
        if (!me || !me->isMyTurn() || !me->block()) return;
        PlayerEventData e{.Event = PlayerEventType::PlayerTakeAction, .UserSeat = me->userSeat(), .Uni = std::to_string(random())};
        // Up to 11 turns back: in turn 30 the event claims a turn from 19 to 30.
        e.Amount = PlayingRoom::TurnRunningNumber.Int() - std::int32_t(random() % 12);
        // The game's own calculation fills the event, so nothing but its number and its repetition
        // is unusual.
        e.Formula.AddFormulas(EventRenderManager::TakeAction::Calculate(*me, *supplies, *me->block()));
        link->CallInOrder("Callback", e.PushDataToString());
    }

    // In its own turn, from wherever it stands: with a walk, or with a card.
    void GrabFlag() {
        PlayingData* me = PlayingData::player.get();
        if (!me || !me->isMyTurn()) return;
        // Half of these events are walks and half are cards; both carry the same content.
        PlayerEventData e{.Event = random() % 4 < 2 ? PlayerEventType::PlayerMove : PlayerEventType::PlayerTakeAction,
                          .UserSeat = me->userSeat(),
                          .Uni = std::to_string(random())};
        e.Amount = PlayingRoom::TurnRunningNumber.Int();
        e.Formula.AddFormula("action", "act_1");
        e.Formula.AddFormula("walk", 0);
        e.Formula.AddFormula("isCheckIn", true);
        // Names the flag's block as the goal of the walk, wherever the player stands, and the flag
        // point is added just below.
        e.Formula.AddFormula("blockID", PlayingRoom::BlockFlagID.Int()).SetTag("walk");
        e.Formula.AddFormula(EventService::CreateEvent::UpdateFlagPoint(*me));
        link->CallInOrder("Callback", e.PushDataToString());
    }

    // A changed game can't act twice in a turn.
    void CountAction(std::int32_t seat) {
        const std::int32_t turn = PlayingRoom::TurnRunningNumber.Int();
        // The set takes each pair of turn and seat once, so a second action of seat 2 in turn 9 is
        // not inserted and gets reported.
        if (task.mole >= 0 && !acted.emplace(turn, seat).second)
            pipe.Say({.kind = 'X', .text = "seat " + std::to_string(seat) + " acts twice in turn " + std::to_string(turn)});
    }

    // A player who walks for this long never arrives.
    void WatchWalks(double step) {
        for (const PlayingData* player : ArenaManager::Instant ? PlayingData::Ready() : std::vector<PlayingData*>()) {
            double& seconds = walking[player->userSeat()];
            // Adds up only while the character walks; standing still for one frame starts again
            // from 0.
            seconds = player->character() && player->character()->IsWalking() ? seconds + step : 0;
            if (seconds > 15) pipe.Say({.kind = 'X', .text = "seat " + std::to_string(player->userSeat()) + " walks for ever"});
        }
    }

    // The game gives up a match that takes longer to begin.
    void WatchLoading(double step) {
        if (Reconnect::IsAway()) secondsAway += step;
        // The order of the conditions matters: time is taken off only while a limit is set and the
        // match isn't over.
        if (!loadingLimit || isOver || (*loadingLimit -= step) > 0) return;
        loadingLimit.reset();
        // Someone who was away for 20 s or more in total can't be expected to begin in time.
        if (secondsAway < 20) pipe.Say({.kind = 'X', .text = "the match has not begun in time"});
    }

    // The others end this player's turn only when its own clock has run out, too.
    void WatchClock() {
        constexpr float tolerance = 3;
        const PlayingData* me = ArenaManager::Instant ? PlayingData::player.get() : nullptr;
        // True while the player's own card shows its turn, the connection stands, and walk and
        // action are not both done.
        const bool isChoosing = me && me->display() && me->display()->IsTurn() && !Reconnect::IsAway() && !match.IsOver() &&
                                !(me->stateData->isWalk.Flag() && me->stateData->isTakeAction.Flag());
        // The card still shows the turn, but the turn has moved on. secondsToChoose holds the
        // value of the frame before, so this has to be asked before it is renewed below.
        if (isChoosing && !me->isMyTurn() && secondsToChoose > tolerance)
            pipe.Say({.kind = 'X', .text = "the turn is taken away with " + std::to_string(secondsToChoose) + " s left"});
        // After a long pause 0 is stored until the turn is over, so such a turn is never
        // complained about.
        secondsToChoose = isChoosing && me->isMyTurn() && !wasFrozen ? me->display()->TimeLeft() : 0;
        if (!isChoosing) wasFrozen = false;
    }

    // A changed game only wins what it could have won honestly: it comes to each flag from nearby, and ends with enough of them or as the
    // last one standing.
    void WatchMole() {
        if (task.mole < 0 || !ArenaManager::Instant) return;
        const auto players = PlayingData::Ready();
        // Found by the user name that the client gave to UseLink, since its seat depends on how
        // the host dealt them.
        const auto found = std::ranges::find_if(players, [this](const PlayingData* p) {
            return p->m_photonplayer && p->m_photonplayer->userId == "player" + std::to_string(task.mole);
        });
        if (found == players.end() || !(*found)->block()) return;
        const PlayingData& mole = **found;
        const BlockObj& block = *mole.block();
        const std::int32_t turn = PlayingRoom::TurnRunningNumber.Int();
        // At a new turn the way starts where the player stands: (5, 6) becomes (6, 6), and a step
        // to 7 then makes it (6, 7).
        if (std::exchange(molesTurn, turn) != turn) molesWay.first = molesWay.second;  // the flag may appear where it stands
        if (block.ID != molesWay.second) molesWay = {molesWay.second, block.ID};
        const BlockObj* from = BlockObj::GetBlock(molesWay.first);
        constexpr std::int32_t inBoots = 2;
        const bool isFar = from && BlockAreaSystem::FindIndexRoundOfAround(*from, block) > inBoots &&
                           !BlockAreaSystem::Filter_CanMove(BlockAreaSystem::Around(*from, 0, 1)).empty();  // else it is flown somewhere
        const std::int32_t flags = mole.stateData->WinnerPoint.CountPoint();
        // The exchange stands before the &&, so the number of flags is kept up to date even when
        // the player isn't far away. The first flag from afar is forgiven, the second is reported.
        if (flags > std::exchange(molesFlags, flags) && isFar)
            if (++molesFarFlags > 1) pipe.Say({.kind = 'X', .text = "the changed game takes flags from afar"});
        if (!match.Turn().IsGameOver()) isMoleStanding = mole.hasHeartLeft();  // hits that come later take no victory away
        const bool isLast = std::ranges::none_of(
            players, [&](const PlayingData* p) { return !p->isTeamOf(mole) && p->isAlive() && p->hasHeartLeft(); });
        // Winning is fine with enough flags, or as the last one standing who still had a heart
        // when the game ended.
        if (match.winner == mole.userTeam() && !mole.stateData->HasFlagsToWin() && !(isLast && isMoleStanding))
            pipe.Say({.kind = 'X', .text = "the changed game wins what it could not"});
    }

    // Declared before the generator below, which takes its seed from it.
    const Task task;
    MatchBench match;
    // Each line keeps a reference to the pipe and says 'C' when it goes, so the pipe has to
    // outlive the link. Being declared before it takes care of that.
    Pipe pipe;
    std::shared_ptr<online::RelayLink> link;
    std::uint64_t lines = 0;
    // Starts at one hour instead of zero; Tell takes the hour off again when it writes times to
    // the log.
    std::chrono::steady_clock::time_point now{std::chrono::hours(1)};
    PlayModeData* row = nullptr;
    std::shared_ptr<PlayingCompact::PreparingData> ticket;
    std::int32_t noted = -1;
    std::minstd_rand random{std::uint32_t(task.seed)};
    float secondsToChoose = 0;  // in the player's own turn
    std::map<std::int32_t, double> walking;  // seconds, by seat
    std::set<std::pair<std::int32_t, std::int32_t>> acted;  // turn and seat
    std::int32_t molesTurn = -1;
    std::pair<std::int32_t, std::int32_t> molesWay{-1, -1};  // the last two blocks where the changed game's player stood in this turn
    bool isMoleStanding = true;
    std::int32_t molesFlags = 0, molesFarFlags = 0;  // a spring may have thrown it to one
    double secondsAway = 0;
    bool isOver = false, wasFrozen = false;
    std::optional<double> loadingLimit;
};

// Only started by OnlineMatch.
TEST(MatchClient, DISABLED_Plays) {
    const char* words = std::getenv("MATCH_CLIENT");
    if (!words) {
        GTEST_SKIP();
    }
    Task task;
    // The words have to come in just this order, with flags as 0 or 1. The hero is last because it
    // may be missing: the read then fails and leaves it empty, which Cast takes as no particular
    // hero.
    std::istringstream(words) >> task.file >> task.number >> task.clients >> task.seats >> task.mode >> task.seed >> task.isSeen >>
        task.isEveryCard >> task.mole >> task.isMoleUnready >> task.isFirstSeatFree >> task.island >> task.hero;
    MatchClient(task).Run();
}

}  // namespace
