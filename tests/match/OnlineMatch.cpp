/*
 * Starts one copy of this program for each client and carries their packets to and from a relay
 * that lives here, on a clock that only Frame moves. Each frame runs what is planned, delivers
 * what is due, steps the relay, lets every client that isn't gone or frozen run one frame and
 * reads what it says. Packets in both directions wait in underWay, ordered by arrival, and that is
 * where delays, bursts and cuts take effect. The notes of the clients end in Compare; the first
 * difference stops Play.
 */
#include "OnlineMatch.h"

#include <fcntl.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

OnlineMatch::OnlineMatch(const Options& o) : options(o), clients(std::size_t(o.clients)) {
    for (std::size_t i = 0; i < clients.size(); ++i) {
        int ends[2];
        // Both ends close on exec, so no client inherits the pipes of the others. A copy left open
        // there would keep a pipe alive after its owner has dropped it.
        if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends)) throw std::runtime_error("no pipe");
        // The client gets its task as words between spaces. An empty island would shift the words
        // after it, so it is sent as "quiet"; the hero may be empty because it comes last.
        const std::string task = std::to_string(ends[1]) + ' ' + std::to_string(i) + ' ' + std::to_string(o.clients) + ' ' +
                                 std::to_string(o.seats) + ' ' + o.mode + ' ' + std::to_string(o.seed) + ' ' + std::to_string(o.isSeen) +
                                 ' ' + std::to_string(o.isEveryCard) + ' ' + std::to_string(o.mole) + ' ' +
                                 std::to_string(o.isMoleUnready) + ' ' + std::to_string(o.isFirstSeatFree) + ' ' +
                                 (o.island.empty() ? "quiet" : o.island) + ' ' + o.hero;
        clients[i].process = ::fork();
        // From here on this is the child. If exec fails, _exit ends it without running the
        // destructors and exit handlers it has copied from the test.
        if (clients[i].process == 0) {
            ::fcntl(ends[1], F_SETFD, 0);  // only its own end stays open in the client
            ::setenv("MATCH_CLIENT", task.c_str(), 1);
            for (const char* share : {"GTEST_TOTAL_SHARDS", "GTEST_SHARD_INDEX"}) ::unsetenv(share);  // it plays, whatever the shard
            ::execl("/proc/self/exe", "test_match", "--gtest_filter=MatchClient.*", "--gtest_also_run_disabled_tests", "--gtest_brief=1",
                    nullptr);
            ::_exit(127);
        }
        ::close(ends[1]);
        // The client's end was closed here just before: while this process held a copy, a crashed
        // client would not show as the end of the pipe.
        clients[i].pipe = std::make_unique<Pipe>(ends[0]);
    }
}

OnlineMatch::~OnlineMatch() {
    // All pipes close before the first wait, so the clients end side by side and not one after
    // another.
    for (Client& c : clients) c.pipe.reset();  // each ends by itself
    for (Client& c : clients) ::waitpid(c.process, nullptr, 0);
}

// The relay hears of the loss at once, and the closed pipe ends the process. Since isGone is set,
// nothing is delivered to the client or read from it any more; the destructor still waits for the
// process.
void OnlineMatch::Kill(std::size_t client) {
    Client& c = clients[client];
    c.isGone = true;
    c.pipe = std::make_unique<Pipe>(-1);
    for (const LineId line : std::exchange(c.lines, {})) hall.Lost(line, Now());
}

void OnlineMatch::Quit(std::size_t client) {
    if (time < clients[client].cutUntil + 4) return;  // the client only sees that it is reconnecting
    // The client counts as done for Play but not as gone: it still gets its frames and packets.
    clients[client].isOver = true;
    clients[client].pipe->Say({.kind = 'Q'});
}

void OnlineMatch::Cut(std::size_t client, double seconds) {
    Client& c = clients[client];
    // Of overlapping cuts the later end counts: 12 s from 40 and then 3 s from 45 last until 52,
    // not 48.
    c.cutUntil = std::max(c.cutUntil, time + seconds);
    c.awaySince = turn;
    c.strangeUntil = 0;
    for (const LineId line : std::exchange(c.lines, {})) {
        hall.Lost(line, Now());
        // Packets in both directions are lost with the line. This has to come before the end of
        // the line is added, or that would be erased as well; the end is due now, without the
        // usual delay.
        std::erase_if(underWay, [line](const auto& p) { return p.second.line == line; });
        underWay.emplace(time, Parcel{line, false, true, {}});
    }
}

void OnlineMatch::Freeze(std::size_t client, double seconds) {
    Client& c = clients[client];
    // A second freeze is ignored while one lasts, so frozenSince keeps the beginning and Frame can
    // hand over the whole time at once.
    if (time < c.frozenUntil) return;
    c.frozenSince = time;
    c.frozenUntil = time + seconds;
}

void OnlineMatch::Slow(std::size_t client, double seconds, double apart) {
    clients[client].slowUntil = time + seconds;
    clients[client].apart = apart;
}

void OnlineMatch::Post(Parcel p) {
    // A message travels twice, up to the relay and down to the receiver, so each way takes half
    // the delay.
    double at = time + options.delay / 2;
    if (Client* c = Owner(p.line)) {
        double& last = p.isUp ? c->up : c->down;
        // On a slow line arrivals are rounded up to the next multiple of apart: with 3, what is
        // sent at 7 s arrives at 9 s. Taking the maximum with the last arrival keeps the order of
        // each direction, even when the slowness ends; equal times stay in the order of posting.
        if (time < c->slowUntil) at = std::max(at, std::ceil(time / c->apart) * c->apart);
        at = last = std::max(last, at);
    }
    underWay.emplace(at, std::move(p));
}

void OnlineMatch::Notice(const Parcel& p, Moment moment) {
    const std::size_t client = owners.at(p.line);
    // The count only falls when the moment fits and the packet contains the event in quotes. It
    // stays at zero afterwards, so each entry runs once.
    for (std::size_t i = 0; i < moments.size(); ++i)
        if (moments[i].moment == moment && moments[i].count > 0 && p.text.find(moments[i].event) != p.text.npos && --moments[i].count == 0)
            moments[i].what(client);
}

void OnlineMatch::Deliver() {
    while (!underWay.empty() && underWay.begin()->first <= time) {
        // Taken out before it is handled, because a planned Cut may erase from underWay meanwhile.
        const Parcel p = std::move(underWay.begin()->second);
        underWay.erase(underWay.begin());
        Client* c = Owner(p.line);
        if (!c || c->isGone) continue;
        if (p.isUp) {
            Notice(p, Moment::said);
            // Checked after Notice, which may just have cut this line: then the relay never
            // receives the packet that set off the cut.
            if (!std::ranges::count(c->lines, p.line)) continue;
            hall.Receive(p.line, p.text, Now());
            Notice(p, Moment::heard);
        } else c->pipe->Say({.kind = p.isEnd ? 'B' : 'D', .line = p.line, .text = p.text});
    }
}

void OnlineMatch::Frame() {
    time += step;
    while (!plan.empty() && plan.begin()->first <= time) {
        const auto what = plan.begin()->second;
        // Erased before it runs, since it may plan something itself.
        plan.erase(plan.begin());
        what();
    }
    Deliver();
    hall.Step(Now());
    // Once more, because without a delay the answers of the relay are due in this same frame.
    Deliver();
    const auto isFrozen = [this](const Client& c) { return c.isGone || time < c.frozenUntil; };
    // Everybody is told to run before anybody is listened to, so the processes work at the same
    // time. After a freeze the whole time comes as one long frame.
    for (Client& c : clients)
        if (!isFrozen(c)) {
            c.pipe->Say({.kind = 'F', .seconds = c.frozenSince < 0 ? step : time - std::exchange(c.frozenSince, -1)});
            c.pipe->Flush();
        }
    for (std::size_t i = 0; i < clients.size(); ++i)
        if (!isFrozen(clients[i])) Hear(i);
    // Waiting only counts while somebody could play on: connected, not done, and back for more
    // than 4 s.
    const bool isAnybodyThere = std::ranges::any_of(
        clients, [&](const Client& c) { return !c.isGone && !c.isOver && time > std::max(c.cutUntil, c.frozenUntil) + 4; });
    waiting = isAnybodyThere ? waiting + step : waiting;
    longestWait = std::max(longestWait, waiting);
}

void OnlineMatch::Hear(std::size_t i) {
    Client& c = clients[i];
    for (;;) {
        const auto word = c.pipe->Hear();
        if (!word) {
            c.isGone = true;
            // A crash replaces any difference found earlier.
            difference = "client " + std::to_string(i) + " crashed";
            return;
        }
        // What the mole reports about its match, its errors, notes and winner, is dropped. Its
        // connections and packets are treated like those of the others.
        if (std::int32_t(i) == options.mole && std::string_view("ENXW").find(word->kind) != std::string_view::npos) continue;
        switch (word->kind) {
            case 'O':  // a new connection; its number contains the client's
                owners[word->line] = i;
                // While the client is cut, the relay never learns of the attempt; the client only
                // gets the end of its new line.
                if (time < c.cutUntil) {
                    Post({word->line, false, true, {}});
                } else {
                    c.lines.push_back(word->line);
                    hall.Open(word->line, word->text, Now());
                }
                break;
            case 'P': Post({word->line, true, false, word->text}); break;
            case 'C':
                std::erase(c.lines, word->line);
                hall.Lost(word->line, Now());
                break;
            case 'E':
                if (word->text.find("a write was refused") != word->text.npos && difference.empty())
                    difference = "client " + std::to_string(i) + ": " + word->text;
                heard += "client " + std::to_string(i) + " at " + std::to_string(time) + ": " + word->text + '\n';
                if (word->text.find("event taken over") != word->text.npos)
                    takenOver += "turn " + std::to_string(turn) + ", client " + std::to_string(i) + ": " + word->text + '\n';
                break;
            case 'N': Compare(i, std::int32_t(word->line), word->text); break;
            case 'X':
                if (difference.empty()) difference = "client " + std::to_string(i) + ": " + word->text;
                break;
            case 'G': c.isOver = true; break;
            case 'W':
                c.isOver = true;
                // The number of the winner travels in the field for seconds. Equal reports fall
                // together in the set, so more than one entry means that clients disagree.
                winners.insert(std::int32_t(word->seconds));
                break;
            default: return;  // the client's frame is over
        }
    }
}

void OnlineMatch::Compare(std::size_t client, std::int32_t number, const std::string& note) {
    Client& c = clients[client];
    if (std::getenv("NOTES")) std::fprintf(stderr, "%.2f client %zu\n%s", time, client, note.c_str());
    if (number > begun) {
        begun = number;
        waiting = 0;
    }
    turn = std::max(turn, number);
    if (const std::size_t flag = note.find("[env_flag]");
        flag != note.npos && note.find("[env_flag]", flag + 1) != note.npos && difference.empty())
        difference = "client " + std::to_string(client) + " has two flags:\n" + note;
    // A client that was away has the right state after the first whole turn.
    if (c.awaySince >= 0 && (time < c.cutUntil || number <= c.awaySince + 2)) return;
    // Cut in turn 5, a client that is back has its notes skipped through turn 7. The note of turn
    // 8 sets strangeUntil to 9, turn 9 is skipped too, and turn 10 is the first to be compared.
    if (c.awaySince >= 0 && c.strangeUntil == 0) {
        c.strangeUntil = number + 1;
        return;
    }
    // For a client that was never away strangeUntil is 0, which leaves out the note of turn 0.
    if (number <= c.strangeUntil) return;
    c.awaySince = -1;
    c.strangeUntil = 0;
    // The first note of a turn is the measure for all later ones, whichever client wrote it.
    const auto [there, isFirst] = notes.try_emplace(number, client, note);
    if (isFirst) return;
    // This counts notes and not turns: with four clients a full turn adds three.
    ++comparedTurns;
    if (there->second.second == note || !difference.empty()) return;
    const std::size_t lines = std::size_t(std::ranges::count(heard, '\n'));
    std::size_t from = 0;
    // Skips to the last 30 lines: with 45 lines heard, from ends behind the 15th.
    for (std::size_t skip = lines > 30 ? lines - 30 : 0; skip > 0; --skip) from = heard.find('\n', from) + 1;
    difference = "turn " + std::to_string(number) + ", client " + std::to_string(there->second.first) + ":\n" + there->second.second +
                 "client " + std::to_string(client) + ":\n" + note + "last events:\n" + heard.substr(from);
}

bool OnlineMatch::Play(double limit) {
    // The mole is done from the start, so nobody waits for it; -1 fits no client.
    const auto isDone = [this](const Client& c) { return c.isOver || c.isGone || &c - clients.data() == options.mole; };
    while (time < limit && difference.empty() && !std::ranges::all_of(clients, isDone)) Frame();
    // Also false when a difference ended the loop before everybody was done.
    return std::ranges::all_of(clients, isDone);
}
