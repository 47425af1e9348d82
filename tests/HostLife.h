// Servers in their own process, for games in others:
//
//     const HostLife host(home.folder / "servers", {.content = PROJECT_FOLDER "/build/content"});
//     const Life player([&] { Player(home.folder, host.address); });
//
// A process that is forked while threads run may inherit a lock that one of them held, and wait for it forever.
#pragma once
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>

#include "Life.h"
#include "services/Host.h"

class HostLife {
public:
    explicit HostLife(const std::filesystem::path& folder, const services::Settings& settings, services::StartMore objectServer = nullptr) {
        int said[2], until[2];
        if (::pipe(said) != 0 || ::pipe(until) != 0) throw std::runtime_error("no pipe");
        stop = until[1];
        life.emplace([&] {
            ::close(until[1]);
            const services::Host host(folder, settings, objectServer);
            (void)!::write(said[1], host.Address().data(), host.Address().size());
            ::close(said[1]);
            char end;
            (void)!::read(until[0], &end, 1);
        });
        ::close(said[1]);
        ::close(until[0]);
        char text[200];
        address.assign(text, std::size_t(std::max<ssize_t>(0, ::read(said[0], text, sizeof text))));
        ::close(said[0]);
    }
    ~HostLife() {
        ::close(stop);
        life.reset();
    }
    HostLife(const HostLife&) = delete;

    std::string address;

private:
    int stop;
    std::optional<Life> life;
};
