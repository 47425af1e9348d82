/*
 * Serves built content and uploaded packages over HTTP, and lets publishers and operators change
 * what games see. Take() answers reading calls for anyone and sends the others on only with a
 * publisher's token, which SignIn() hands out for a password. Configurations come from the built
 * files on every call; Finish() lays the published packages and the operators' switches over them.
 * What is published or switched lives in `state`, and each change is followed by Save(), so that
 * it is there after a restart. Uploads are written on threads of their own and reach the shelf
 * through the front.
 */
#include "services/content/ContentServer.h"

#include <algorithm>
#include <stdexcept>

#include "core/Digest.h"
#include "core/Files.h"
#include "core/NumberText.h"
#include "services/Clock.h"
#include "services/DamagedFile.h"
#include "services/DataFolder.h"
#include "services/Front.h"
#include "services/Log.h"
#include "services/Settings.h"
#include "services/content/Form.h"
#include "services/game/accounts/Secrets.h"

namespace services::content {
using namespace wire::content;

namespace {

// Take() answers this with 503 and other exceptions with 400. As it is a std::exception too, its
// catch has to come first.
struct NotReady : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Errors in built content are not the caller's fault.
template <class T> void ReadBuilt(std::string_view text, T& record, std::string_view file) {
    try {
        core::FromJson(text, record, {.file = file});
    } catch (const std::runtime_error& e) {
        throw NotReady(e.what());
    }
}

// 512 MiB, allowed only with a publisher's token; see the limit given to AddRoute() in the
// constructor.
constexpr std::size_t maxUpload = 512 << 20;
constexpr auto tokenLife = std::chrono::hours(12);

// Secrets are stored and compared as digests, so that neither a copy of the data nor the time of an answer reveals them.
std::string DigestOf(std::string_view secret) { return core::Hex(core::Sha256(secret)); }

Answer Refusal(int status, std::string_view text) {
    return {.status = status, .body = core::ToJson(core::Json::Object().Set("text", text))};
}
template <class T> Answer Say(const T& record) { return {.body = core::ToJson(record)}; }

// Text that is not a whole number becomes 0, which is then looked up like any other id.
std::int32_t ReadId(std::string_view text) { return core::ReadWhole<std::int32_t>(text).value_or(0); }

// "upload/files/12" gives "12" after "upload/files/"; nothing for another path.
std::string After(const std::string& path, std::string_view start) {
    // A path that ends right after `start` gives an empty text too, so callers treat a missing id
    // like another path.
    return path.starts_with(start) ? path.substr(start.size()) : std::string();
}

bool ReadSwitch(const std::string& word) {
    if (word != "on" && word != "off") throw std::runtime_error("expected on or off");
    return word == "on";
}

}  // namespace

ContentServer::ContentServer(const DataFolder& data, const Settings& settings, const Clock& c, Log& l, Front& f)
    : built(settings.content), folder(data / "content"), clock(c), log(l), front(f), shelf(built / "AssetsBundle", folder / "uploads", c) {
    // Without a state.json `state` keeps its initial values, as on the first start.
    ReadOwnFile(folder / "state.json", [&] {
        if (const auto text = core::ReadFile(folder / "state.json")) core::FromJson(*text, state, {.file = "state.json"});
    });
    front.AddRoute("/config", [this](const Request& request, const Reply& reply) { Take(request, reply); },
                   [this](const std::string& token) { return IsPublisher(token) ? maxUpload : 0; });
}

void ContentServer::Take(const Request& request, const Reply& reply) {
    try {
        // The list of uploads is the one reading call that needs a token, so it falls through to
        // Publish().
        if (request.method == "GET" && request.path != "upload/files") return reply(Open(request));
        if (request.method == "POST" && request.path == "auth/local") return reply(SignIn(request));
        if (!IsPublisher(request.token)) return reply(Refusal(401, "sign in first"));
        // Answers by itself, possibly long after this call has returned, so nothing may be replied
        // here.
        if (request.method == "POST" && request.path == "upload") return TakeUpload(request, reply);
        reply(Publish(request));
    } catch (const NotReady& e) {
        log.Write("content", {}, request.method, e.what());
        reply(Refusal(503, e.what()));
    } catch (const std::exception& e) {
        log.Write("content", {}, request.method, "badInput");
        reply(Refusal(400, e.what()));
    }
}

Answer ContentServer::Open(const Request& request) {
    if (request.path == "configurations") return Say(Configurations());
    if (const std::string id = After(request.path, "configurations/"); !id.empty()) {
        for (const ConfigData& config : Configurations())
            if (config.id == ReadId(id)) return Say(config);
        return Refusal(404, "there is no such configuration");
    }
    if (request.path == "manuals") {
        std::vector<Manual> manuals;
        if (const auto text = core::ReadFile(built / "service/manuals.json")) ReadBuilt(*text, manuals, "service/manuals.json");
        return Say(manuals);
    }
    if (const std::string id = After(request.path, "uploads/"); !id.empty()) return SendFile(id);
    return Refusal(404, "there is nothing here");
}

std::vector<ConfigData> ContentServer::Configurations() const {
    std::vector<ConfigData> list;
    // With entries off the list is empty, so asking for a single configuration gives 404 as well.
    if (state.switches.noEntry) return list;
    const auto text = core::ReadFile(built / "service/configurations.json");
    if (!text) throw NotReady(built.string() + " holds no built content");
    ReadBuilt(*text, list, "service/configurations.json");
    for (ConfigData& config : list) config = Finish(std::move(config));
    return list;
}

// A configuration as written, with its packages and what operators have switched.
ConfigData ContentServer::Finish(ConfigData config) const {
    // Published packages replace the built ones completely, in the order of the list. An empty
    // list therefore means no packages, and an id whose upload was removed since is passed over.
    if (const auto* ids = state.published.Find(std::to_string(config.id))) {
        config.files.clear();
        for (const std::int32_t id : *ids)
            if (const auto item = shelf.Find(id)) config.files.push_back(item->data);
    } else {
        config.files = shelf.BuiltPackages();
    }
    const Switches& s = state.switches;
    // A switch can add maintenance or take the server and the build away, but cannot lift what the
    // file says: a configuration written with maintenance keeps it when the switch is off.
    config.maintenance |= s.maintenance;
    config.serverAvailable &= !s.serversOff;
    config.enable &= !s.buildsOff;
    // Both ends of the range are replaced together, so that a switched minimum is not paired with
    // a written maximum.
    if (!s.minVersion.empty()) {
        config.minVersion = s.minVersion;
        config.maxVersion = s.maxVersion;
    }
    if (!s.storeUrl.empty()) config.meta.storeUrl = s.storeUrl;
    return config;
}

Answer ContentServer::SendFile(const std::string& id) {
    const auto item = shelf.Find(ReadId(id));
    if (!item) return Refusal(404, "there is no such file");
    // The part before the first dash names the package: "maps-12.zip" counts as "maps". A name
    // without a dash is taken whole.
    const std::string package = item->data.name.substr(0, item->data.name.find('-'));
    const auto cut = cuts.find(package);
    const bool isCut = cut != cuts.end();
    // After "cut maps 2" the first download leaves 1, the second removes the entry, and the third
    // is sent whole. `isCut` was read before, so the last one is still cut.
    if (isCut && --cut->second <= 0) cuts.erase(cut);
    log.Write("content", {}, "send", isCut ? "cut" : "done");
    return {.type = item->data.mime, .file = item->path, .isLost = isCut};
}

// ---- Publishers ----

Answer ContentServer::SignIn(const Request& request) {
    Login login;
    core::FromJson(request.body, login);
    // Before the first NewPublisher() there is no digest, and every sign-in is refused.
    if (state.publisher.empty() || login.identifier != "publisher" || DigestOf(login.password) != state.publisher) {
        log.Write("content", {}, "signIn", "wrongLogin");
        return Refusal(401, "this is not the publisher's password");
    }
    // Expired tokens are cleared away at each sign-in, or they would pile up.
    std::erase_if(tokens, [&](const auto& token) { return token.second < clock.SteadyNow(); });
    AuthData answer{.jwt = game::Secrets::NewToken(), .user = {R"({"username":"publisher"})"}};
    // Only the digest is kept, and apart from `state`, so Save() does not write it. The caller
    // gets the token itself this once.
    tokens[DigestOf(answer.jwt)] = clock.SteadyNow() + tokenLife;
    log.Write("content", {}, "signIn", "done");
    return Say(answer);
}

bool ContentServer::IsPublisher(const std::string& token) {
    const auto found = tokens.find(DigestOf(token));
    // The time is compared here too, because an expired token stays in the map until somebody
    // signs in.
    return found != tokens.end() && found->second >= clock.SteadyNow();
}

void ContentServer::TakeUpload(const Request& request, const Reply& reply) {
    const auto file = ReadFormFile(request.Header("Content-Type"), request.body, "files");
    if (!file) return reply(Refusal(400, "expected a form with one file named files"));
    // Publishing tools send the digest as the file's type.
    if (file->type.size() == 32 && file->type.find('/') == std::string::npos && file->type != core::Md5(file->bytes))
        return reply(Refusal(400, "the file was damaged on its way"));
    std::int32_t id = 0;
    // Number and place are settled before the thread starts; the upload is added to the shelf only
    // once its file is written.
    const std::filesystem::path place = shelf.NewPlace(id);
    // The future of std::async waits in its destructor until the thread is done. Removing only
    // finished ones keeps this call from blocking.
    std::erase_if(writing, [](const auto& done) { return done.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    // A large file takes a while; players' calls go on meanwhile.
    auto write = [this, id, place, name = file->name, given = reply, content = std::string(file->bytes)]() mutable {
        const Reply reply = std::move(given);  // `writing` keeps this lambda until the next upload, but not reply and bytes
        const std::string bytes = std::move(content);
        try {
            // A failure is answered straight from this thread, which a Reply allows.
            core::WriteFile(place, bytes);
        } catch (const std::exception& e) {
            return reply(Refusal(507, e.what()));
        }
        // Digest and size are worked out here on the writing thread, as the digest of a large file
        // takes time. Only the change to the shelf is posted to the front.
        front.Post([this, reply, id, name, hash = core::Hex(core::Sha256(bytes)), size = bytes.size()] {
            try {
                reply(Say(std::vector{shelf.Add(id, name, "application/octet-stream", hash, size)}));
            } catch (const std::exception& e) {
                reply(Refusal(507, e.what()));
            }
        });
    };
    // Dropping the future instead would wait for the write right here.
    writing.push_back(std::async(std::launch::async, std::move(write)));
}

// Take() has checked the token before. Malformed JSON throws and becomes its 400.
Answer ContentServer::Publish(const Request& request) {
    const std::string& path = request.path;
    if (request.method == "GET" && path == "upload/files") return Say(shelf.Uploads());
    if (const std::string id = After(path, "upload/files/"); request.method == "DELETE" && !id.empty())
        return shelf.Remove(ReadId(id)) ? Say(core::Json::Object()) : Refusal(404, "there is no such upload");
    if (request.method == "POST" && path == "asset-bundles") {
        AssetBundle bundle;
        core::FromJson(request.body, bundle);
        if (!shelf.Find(bundle.file)) return Refusal(400, "file: there is no such file");
        state.bundles.push_back(bundle);
        Save();
        return Say(bundle);
    }
    if (const std::string id = After(path, "configurations/"); request.method == "PUT" && !id.empty()) {
        FileList list;
        core::FromJson(request.body, list);
        // All ids are checked before anything changes, so a list with one unknown file leaves the
        // published one as it was.
        for (const std::int32_t file : list.files)
            if (!shelf.Find(file)) return Refusal(400, "files: there is no file " + std::to_string(file));
        const auto all = Configurations();
        const auto config = std::ranges::find(all, ReadId(id), &ConfigData::id);
        if (config == all.end()) return Refusal(404, "there is no such configuration");
        // The key is made from the number, not from the path, because Finish() looks it up in that
        // form.
        state.published[std::to_string(config->id)] = list.files;
        Save();
        // The configuration went through Finish() already; a second time refills its files from
        // the new list and leaves the switches' effect the same.
        return Say(Finish(*config));
    }
    return Refusal(404, "there is nothing here");
}

// ---- Operators ----

void ContentServer::AddOperatorCommands(Operators& operators) {
    operators.Add("content",
                  "[maintenance|servers|builds|entries on|off] [versions FROM [TO] | versions any] [store ADDRESS] [cut PACKAGE [TIMES]]",
                  [this](const std::vector<std::string>& words, const Operators::Answer& answer) {
                      // When Switch() throws, `answer` is not called here; Operators::Do() catches
                      // the exception and answers with its text.
                      answer({true, Switch(words)});
                  });
    operators.Add("publisher", "", [this](const std::vector<std::string>&, const Operators::Answer& answer) {
        answer({true, NewPublisher()});
    });
}

// Without words it changes nothing and only describes. Servers, builds and entries are stored the
// other way round: "servers off" sets `serversOff` to true. "store" without an address brings back
// the written one.
std::string ContentServer::Switch(const std::vector<std::string>& words) {
    Switches& s = state.switches;
    const std::string what = words.empty() ? "" : words[0], value = words.size() > 1 ? words[1] : "";
    if (what == "maintenance") s.maintenance = ReadSwitch(value);
    else if (what == "servers") s.serversOff = !ReadSwitch(value);
    else if (what == "builds") s.buildsOff = !ReadSwitch(value);
    else if (what == "entries") s.noEntry = !ReadSwitch(value);
    else if (what == "store") s.storeUrl = value;
    else if (what == "versions" && !value.empty()) {
        // "versions 1.2 1.4" sets both ends, "versions 1.2" leaves the upper one open, and
        // "versions any" empties the minimum, so that Finish() keeps the written range.
        s.minVersion = value == "any" ? "" : value;
        s.maxVersion = words.size() > 2 ? words[2] : "";
    } else if (what == "cut" && !value.empty()) cuts[value] = words.size() > 2 ? ReadId(words[2]) : 1;
    else if (!what.empty()) throw std::runtime_error("content: unknown or incomplete: " + what);
    if (!what.empty()) Save();
    return Describe();
}

std::string ContentServer::Describe() const {
    const Switches& s = state.switches;
    std::string text = "maintenance " + std::string(s.maintenance ? "on" : "off") + "\nservers     " + (s.serversOff ? "off" : "on") +
                       "\nbuilds      " + (s.buildsOff ? "off" : "on") + "\nentries     " + (s.noEntry ? "off" : "on") + "\nversions    " +
                       (s.minVersion.empty() ? "as written" : s.minVersion + " to " + (s.maxVersion.empty() ? "any" : s.maxVersion));
    // Cuts are kept outside `state` and are gone after a restart.
    for (const auto& [package, times] : cuts) text += "\ncut         " + package + ", " + std::to_string(times) + " more";
    return text;
}

std::string ContentServer::NewPublisher() {
    // The password appears only in this answer; afterwards there is just its digest.
    const std::string password = game::Secrets::NewToken().substr(0, 32);
    state.publisher = DigestOf(password);
    // Signs out everyone who came in with the previous password.
    tokens.clear();
    Save();
    return "identifier publisher, password " + password + "\nThe previous password no longer works.";
}

// Writes the whole state each time, for the owner only, since it holds the password's digest.
void ContentServer::Save() const { core::WriteFile(folder / "state.json", core::ToJson(state, {.indent = true}), core::ReadableBy::owner); }

}  // namespace services::content
