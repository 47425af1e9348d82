// The content service behind "/config": tells games which configuration admits them and hands out its packages; takes
// new packages from publishers. wire/Content.h lists the calls.
//
// Operators can switch its answers, to keep players out for a while or to test how games react to trouble.
#pragma once
#include <future>
#include <map>
#include <unordered_map>

#include "services/Clock.h"
#include "services/Operators.h"
#include "services/Request.h"
#include "services/content/Shelf.h"

namespace services {
class DataFolder;
class Front;
class Log;
struct Settings;
}  // namespace services

namespace services::content {

// How operators have set the answers. Empty texts leave what the configurations say.
struct Switches {
    bool maintenance = false, serversOff = false, buildsOff = false;
    bool noEntry = false;  // as if no configuration had been written for any build
    std::string minVersion, maxVersion, storeUrl;
    FIELDS(maintenance, serversOff, buildsOff, noEntry, minVersion, maxVersion, storeUrl);
};

class ContentServer {
public:
    ContentServer(const DataFolder&, const Settings&, const Clock&, Log&, Front&);
    void AddOperatorCommands(Operators&);

private:
    // What outlives a restart.
    struct State {
        Switches switches;
        std::string publisher;                               // digest of the password
        core::Dict<std::vector<std::int32_t>> published;     // files by configuration; without an entry it has the built packages
        std::vector<wire::content::AssetBundle> bundles;
        FIELDS(switches, publisher, published, bundles);
    };

    void Take(const Request&, const Reply&);
    Answer Open(const Request&);                        // what every game may ask
    Answer Publish(const Request&);                     // with a token
    void TakeUpload(const Request&, const Reply&);

    std::vector<wire::content::ConfigData> Configurations() const;
    wire::content::ConfigData Finish(wire::content::ConfigData) const;
    Answer SendFile(const std::string& id);
    Answer SignIn(const Request&);
    bool IsPublisher(const std::string& token);

    std::string Switch(const std::vector<std::string>& words);
    std::string Describe() const;
    std::string NewPublisher();
    void Save() const;

    const std::filesystem::path built, folder;
    const Clock& clock;
    Log& log;
    Front& front;
    Shelf shelf;
    State state;
    std::unordered_map<std::string, Steady> tokens;     // until when each is good, by its digest
    std::map<std::string, int> cuts;                    // packages whose next downloads break half way
    std::vector<std::future<void>> writing;             // uploads under way
};

}  // namespace services::content
