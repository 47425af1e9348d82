#include "OnlineMatch.h"

#include <fcntl.h>

#include <algorithm>
#include <cstdlib>

OnlineMatch::OnlineMatch(const Options& o) : options(o), clients(std::size_t(o.clients)) {
    for (std::size_t i = 0; i < clients.size(); ++i) {
        int ends[2];
        if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends)) throw std::runtime_error("no pipe");
        const std::string task = std::to_string(ends[1]) + ' ' + std::to_string(i) + ' ' + std::to_string(o.clients) + ' ' +
                                 std::to_string(o.seats) + ' ' + o.mode + ' ' + std::to_string(o.seed) + ' ' + std::to_string(o.isSeen) +
                                 ' ' + std::to_string(o.isEveryCard) + ' ' + std::to_string(o.mole) + ' ' +
                                 std::to_string(o.isMoleUnready) + ' ' + (o.island.empty() ? "quiet" : o.island) + ' ' + o.hero;
        clients[i].process = ::fork();
        if (clients[i].process == 0) {
            ::fcntl(ends[1], F_SETFD, 0);  // only his own end lives on in him
            ::setenv("MATCH_CLIENT", task.c_str(), 1);
            for (const char* share : {"GTEST_TOTAL_SHARDS", "GTEST_SHARD_INDEX"}) ::unsetenv(share);  // he plays, whoever watches
            ::execl("/proc/self/exe", "test_match", "--gtest_filter=MatchClient.*", "--gtest_also_run_disabled_tests", "--gtest_brief=1",
                    nullptr);
            ::_exit(127);
        }
        ::close(ends[1]);
        clients[i].pipe = std::make_unique<Pipe>(ends[0]);
    }
}

OnlineMatch::~OnlineMatch() {
    for (Client& c : clients) c.pipe.reset();  // each ends by itself
    for (Client& c : clients) ::waitpid(c.process, nullptr, 0);
}

void OnlineMatch::Kill(std::size_t client) {
    Client& c = clients[client];
    c.isGone = true;
    c.pipe = std::make_unique<Pipe>(-1);
    for (const LineId line : std::exchange(c.lines, {})) hall.Lost(line, Now());
}

void OnlineMatch::Quit(std::size_t client) {
    clients[client].isOver = true;
    clients[client].pipe->Say({.kind = 'Q'});
}

void OnlineMatch::Cut(std::size_t client, double seconds) {
    Client& c = clients[client];
    constexpr double givenUp = 57;  // then the game tries no more, and his seat goes
    if (time > c.cutUntil + 4) c.cutSince = time;  // he tries every 3 s
    c.cutUntil = std::max(c.cutUntil, time + seconds);
    c.isOver |= c.cutUntil - c.cutSince > givenUp;
    c.awaySince = turn;
    c.strangeUntil = 0;
    for (const LineId line : std::exchange(c.lines, {})) {
        hall.Lost(line, Now());
        std::erase_if(underWay, [line](const auto& p) { return p.second.line == line; });
        underWay.emplace(time, Parcel{line, false, true, {}});
    }
}

void OnlineMatch::Deliver() {
    while (!underWay.empty() && underWay.begin()->first <= time) {
        const Parcel p = std::move(underWay.begin()->second);
        underWay.erase(underWay.begin());
        Client* c = Owner(p.line);
        if (!c || c->isGone) continue;
        if (p.isUp) hall.Receive(p.line, p.text, Now());
        else c->pipe->Say({.kind = p.isEnd ? 'B' : 'D', .line = p.line, .text = p.text});
    }
}

void OnlineMatch::Frame() {
    time += step;
    while (!plan.empty() && plan.begin()->first <= time) {
        const auto what = plan.begin()->second;
        plan.erase(plan.begin());
        what();
    }
    Deliver();
    hall.Step(Now());
    Deliver();
    for (Client& c : clients)
        if (!c.isGone) {
            c.pipe->Say({.kind = 'F', .seconds = step});
            c.pipe->Flush();
        }
    for (std::size_t i = 0; i < clients.size(); ++i)
        if (!clients[i].isGone) Hear(i);
}

void OnlineMatch::Hear(std::size_t i) {
    Client& c = clients[i];
    for (;;) {
        const auto word = c.pipe->Hear();
        if (!word) {
            c.isGone = true;
            difference = "client " + std::to_string(i) + " crashed";
            return;
        }
        if (std::int32_t(i) == options.mole && std::string_view("ENXW").find(word->kind) != std::string_view::npos) continue;
        switch (word->kind) {
            case 'O':  // a line of his own numbering, which names him too
                owners[word->line] = i;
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
            case 'W':
                c.isOver = true;
                winners.insert(std::int32_t(word->seconds));
                break;
            default: return;  // his frame is over
        }
    }
}

void OnlineMatch::Compare(std::size_t client, std::int32_t number, const std::string& note) {
    Client& c = clients[client];
    if (std::getenv("NOTES")) std::fprintf(stderr, "%.2f client %zu\n%s", time, client, note.c_str());
    turn = std::max(turn, number);
    if (const std::size_t flag = note.find("[env_flag]");
        flag != note.npos && note.find("[env_flag]", flag + 1) != note.npos && difference.empty())
        difference = "client " + std::to_string(client) + " has two flags:\n" + note;
    // Who was away sees the truth after the first whole turn.
    if (c.awaySince >= 0 && (time < c.cutUntil || number <= c.awaySince + 2)) return;
    if (c.awaySince >= 0 && c.strangeUntil == 0) {
        c.strangeUntil = number + 1;
        return;
    }
    if (number <= c.strangeUntil) return;
    c.awaySince = -1;
    c.strangeUntil = 0;
    const auto [there, isFirst] = notes.try_emplace(number, client, note);
    if (isFirst) return;
    ++comparedTurns;
    if (there->second.second == note || !difference.empty()) return;
    const std::size_t lines = std::size_t(std::ranges::count(heard, '\n'));
    std::size_t from = 0;
    for (std::size_t skip = lines > 30 ? lines - 30 : 0; skip > 0; --skip) from = heard.find('\n', from) + 1;
    difference = "turn " + std::to_string(number) + ", client " + std::to_string(there->second.first) + ":\n" + there->second.second +
                 "client " + std::to_string(client) + ":\n" + note + "last events:\n" + heard.substr(from);
}

bool OnlineMatch::Play(double limit) {
    const auto isDone = [this](const Client& c) { return c.isOver || c.isGone || &c - clients.data() == options.mole; };
    while (time < limit && difference.empty() && !std::ranges::all_of(clients, isDone)) Frame();
    return std::ranges::all_of(clients, isDone);
}
