/*
 * Builds all servers on one data folder and starts them, or, if another program holds the folder's
 * lock, only takes over that program's port. Servers are constructed only after the lock is ours
 * and servers.conf is read. The front then starts before the operators, and the port is written to
 * the folder last. Stop() ends the operators first, then the front with its network thread, and
 * then the game.
 */
#include "services/Host.h"

#include <sys/resource.h>

#include <optional>

#include "core/Files.h"
#include "services/Certificate.h"
#include "services/Clock.h"
#include "services/DamagedFile.h"
#include "services/DataFolder.h"
#include "services/Front.h"
#include "services/Log.h"
#include "services/Operators.h"
#include "services/content/ContentServer.h"
#include "services/game/GameServer.h"
#include "services/game/operators/OperatorCommands.h"
#include "services/relay/Relay.h"

namespace services {

namespace {

bool IsThisMachineOnly(const std::string& address) { return address.starts_with("127.") || address == "::1"; }

}  // namespace

// The servers of this program, in the order in which they are built; they end the other way round.
struct Host::Inside {
    // The order of the members matters: each is built with references to earlier ones, such as the
    // clock, the log and the front, and is destroyed before them.
    struct Servers {
        Servers(const DataFolder&, const Settings&, StartMore objectServer);

        const Settings settings;
        // Must stay above `front`: MakeFrontSettings() fills it while `front` is being built, and
        // its own initialization would otherwise come later and empty it.
        std::string fingerprint;
        Clock clock;
        Log log;
        Front front;
        game::GameServer game;
        relay::Relay relay;
        content::ContentServer content;
        std::shared_ptr<void> objects;  // runs only where the settings ask for it
        Operators operators;

    private:
        std::string Load();
        FrontSettings MakeFrontSettings(const DataFolder&, const Settings&);
    };

    // Declared before the servers, so that the lock is released only after they are gone.
    DataFolder folder;
    // Empty when another program's servers are used; IsOurs() goes by this.
    std::optional<Servers> servers;
    std::uint16_t port = 0;
};

// The parameter `settings` hides the member and ends with the Host constructor. Parts that take
// the settings by reference therefore get this->settings, which lives as long as they do.
Host::Inside::Servers::Servers(const DataFolder& folder, const Settings& settings, StartMore objectServer)
    : settings(settings),
      log(clock, folder / "servers.log"),
      front(MakeFrontSettings(folder, settings), log),
      game(folder, clock, this->settings, log, front),
      relay(clock, log, {.lines = std::size_t(settings.connections), .rooms = std::size_t(settings.rooms)}),
      content(folder, this->settings, clock, log, front),
      objects(settings.objectServer && objectServer ? objectServer(folder, clock, this->settings, log, front) : nullptr),
      operators(folder.path, front) {
    relay.AddTo(front, {.bytesPerSecond = 1024.0 * settings.socketKilobytesPerSecond,
                        .requestsPerSecond = double(settings.socketRequestsPerSecond)});
    game::AddOperatorCommands(operators, game, relay, clock, settings.content);
    content.AddOperatorCommands(operators);
    // Capturing `this` works because the optional builds the Servers in place and they never move.
    operators.Add("show", "", [this](const std::vector<std::string>&, const Operators::Answer& answer) { answer({true, Load()}); });
}

std::string Host::Inside::Servers::Load() {
    rusage used{};
    ::getrusage(RUSAGE_SELF, &used);
    // On Linux ru_maxrss is the peak in kilobytes, so 204800 shows as 200 MB. User and system time
    // are each cut to whole seconds before they are added: 1.9 s and 1.9 s show as 2 s.
    return "connections   " + std::to_string(front.ConnectionCount()) + "\nplayers       " + std::to_string(game.Sockets().Count()) +
           "\nparties       " + std::to_string(game.Sockets().PartyCount()) + "\nrooms         " +
           std::to_string(relay.hall.Rooms().size()) + "\nrelay lines   " + std::to_string(relay.hall.LineCount()) + "\nmemory        " +
           std::to_string(used.ru_maxrss / 1024) + " MB at most\nCPU time      " +
           std::to_string(used.ru_utime.tv_sec + used.ru_stime.tv_sec) + " s";
}

FrontSettings Host::Inside::Servers::MakeFrontSettings(const DataFolder& folder, const Settings& settings) {
    FrontSettings s{.address = settings.address,
                    .port = std::uint16_t(settings.port),
                    .connections = std::size_t(settings.connections),
                    .connectionsOfAddress = std::size_t(settings.connectionsOfAddress)};
    // For a local address the file names stay empty, which makes Front::Start() skip TLS, and so
    // does the fingerprint.
    if (!IsThisMachineOnly(settings.address)) {
        s.certificateFile = folder / "certificate.pem";
        s.keyFile = folder / "key.pem";
        fingerprint = PrepareCertificate(s.certificateFile, s.keyFile);
    }
    return s;
}

Host::Host(std::filesystem::path dataFolder, Settings settings, StartMore objectServer)
    : inside(new Inside{.folder = DataFolder(std::move(dataFolder))}) {
    if (!inside->folder.IsOurs()) {
        inside->port = inside->folder.ReadPort();
        // The lock is taken, but no port appeared within the time that ReadPort() waits.
        if (!inside->port)
            throw std::runtime_error(inside->folder.path.string() + " is in use by another program, whose servers are not running yet");
        return;
    }
    // Only under our own lock, since unfinished files could otherwise belong to a program that is
    // still writing them.
    core::RemoveUnfinishedFiles(inside->folder.path);
    settings.Read(inside->folder / "servers.conf");
    try {
        inside->servers.emplace(inside->folder, settings, objectServer);
    } catch (const game::DatabaseError& e) {
        // Names all files of the database, since they are of use only together. Other database
        // errors pass on unchanged.
        if (e.isDamaged) throw DamagedFile(game::Database::FilesOf(inside->folder / "game.db"), e.what());
        throw;
    }
    try {
        inside->servers->front.Start();
        inside->port = inside->servers->front.Port();
        inside->servers->operators.Start();
        // Written last, so that a program that reads the port finds servers that already answer.
        inside->folder.WritePort(inside->port);
    } catch (...) {
        // The destructor doesn't run when the constructor throws.
        Stop();  // what runs already
        throw;
    }
}

Host::~Host() { Stop(); }

// `servers` stays set, so the destructor goes through all of this again after an explicit Stop();
// each step has to bear a second call.
void Host::Stop() {
    if (!inside->servers) return;
    inside->servers->operators.Stop();
    // Posted before front.Stop() posts its own work, so the relay's lines are dismissed before the
    // sockets close. Stop() also joins the thread, so the captured `this` outlives the handler.
    inside->servers->front.Post(
        [this] { inside->servers->relay.hall.DismissAll(wire::relay::Cause::serverStopping, inside->servers->clock.SteadyNow()); });
    inside->servers->front.Stop();
    // Comes after the network thread has ended, when no handler can call the game any more.
    inside->servers->game.Stop();
}

bool Host::IsOurs() const { return inside->servers.has_value(); }
std::uint16_t Host::Port() const { return inside->port; }
std::string Host::Address() const { return "127.0.0.1:" + std::to_string(inside->port); }
std::string Host::Fingerprint() const { return inside->servers ? inside->servers->fingerprint : std::string(); }
// Throws std::bad_optional_access when the servers belong to another program.
Clock& Host::Time() { return inside->servers.value().clock; }

}  // namespace services
