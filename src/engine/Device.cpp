/*
 * Supplies the default functions of Device, which ask SDL, the network interfaces and the data
 * folder. They run when called, not when a Device is constructed, so they see the data folder that
 * is set at that moment. The id and the secret key share one mechanism that creates random bytes
 * once and keeps them in two checked files. The clipboard also works without a window, through a
 * string in this process.
 */
#include "engine/Device.h"

#include <SDL.h>
#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <openssl/rand.h>

#include <array>
#include <stdexcept>

#include "core/CheckedFile.h"
#include "core/Digest.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace engine {
namespace {

// Throws when OpenSSL can't deliver, so that no id or key is ever made of the zeros the string
// starts with.
std::string RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), int(count)) != 1)
        throw std::runtime_error("the machine gives no random numbers");
    return bytes;
}

// Bytes that are created once and saved for this user alone, in two files: either repairs the other. If saving fails, they are
// only valid for this run.
std::string KeptBytes(const std::filesystem::path& file, std::size_t length, std::string (*make)()) {
    // Without this list, each call after a failed save would make different bytes. It is searched
    // by path, so another data folder gets its own.
    static std::vector<std::pair<std::filesystem::path, std::string>> unsaved;
    for (const auto& [path, bytes] : unsaved)
        if (path == file) return bytes;
    const std::array<std::filesystem::path, 2> copies{file, core::CopyOf(file)};
    std::string bytes;
    // The first copy that yields bytes wins; the second is read only if the first gave none.
    for (const auto& copy : copies)
        if (bytes.empty()) bytes = core::ReadChecked(copy, length);
    const bool isNew = bytes.empty();
    if (isNew) bytes = make();
    const std::string text = core::WithCheck(bytes);
    for (const auto& copy : copies) {
        const auto held = core::ReadFile(copy);
        // The usual case: the file is already right and nothing is written.
        if (held == text) continue;
        std::error_code error;
        // A missing file is created without a message. One that holds just the bytes without their
        // check isn't called damaged either, only rewritten.
        if (std::filesystem::exists(copy, error) && (!held || held != bytes)) {
            const auto kept = SetAside(copy);
            LogError(copy.string() + " is damaged; " +
                     (isNew ? "this machine now counts as a new one" : "it was restored from the other copy") +
                     (kept ? ", the old file is kept as " + kept->filename().string() : ""));
        }
        try {
            core::WriteFile(copy, text, core::ReadableBy::owner);
        } catch (const std::exception& e) {
            // Bytes that were read exist in at least one file, so a failed repair loses nothing
            // and the other copy still gets its turn.
            if (!isNew) continue;
            LogError(std::string("this machine will not be recognised next time: ") + e.what());
            unsaved.emplace_back(file, bytes);
            break;
        }
    }
    return bytes;
}

std::string Language() {
    SDL_Locale* locales = SDL_GetPreferredLocales();
    // SDL lists the preferred locale first. "en" and "GB" become "en-GB"; without a country the
    // language stands alone.
    std::string language = locales && locales->language ? locales->language : "";
    if (locales && locales->country) language += std::string("-") + locales->country;
    SDL_free(locales);
    return language;
}

Battery ReadBattery() {
    int percent = -1;
    const SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
    Battery battery;
    // SDL reports -1 for an unknown charge, which is passed on as it is; 87 becomes 0.87. An
    // unknown power state leaves the default status.
    battery.level = percent < 0 ? -1 : float(percent) / 100;
    if (state == SDL_POWERSTATE_CHARGING) battery.status = BatteryStatus::charging;
    if (state == SDL_POWERSTATE_ON_BATTERY) battery.status = BatteryStatus::discharging;
    if (state == SDL_POWERSTATE_NO_BATTERY) battery.status = BatteryStatus::notCharging;
    if (state == SDL_POWERSTATE_CHARGED) battery.status = BatteryStatus::full;
    return battery;
}

// Calls use(name, address) for every active external network interface with an IPv4 address.
template <class F> void ForEachLine(F use) {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all)) return;
    for (const ifaddrs* line = all; line; line = line->ifa_next) {
        const bool isUp = (line->ifa_flags & IFF_UP) && (line->ifa_flags & IFF_RUNNING) && !(line->ifa_flags & IFF_LOOPBACK);
        // An interface may have no address at all, so the pointer is tested before its family is
        // read.
        if (!isUp || !line->ifa_addr || line->ifa_addr->sa_family != AF_INET) continue;
        std::array<char, INET_ADDRSTRLEN> text{};
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(line->ifa_addr)->sin_addr, text.data(), text.size());
        // The name points into the system's list and is only valid during the call; the address is
        // a copy.
        use(std::string_view(line->ifa_name), std::string(text.data()));
    }
    freeifaddrs(all);
}

NetworkKind Network() {
    NetworkKind kind = NetworkKind::none;
    ForEachLine([&](std::string_view name, const std::string&) {
        const bool isCarrier = name.starts_with("wwan") || name.starts_with("ppp") || name.starts_with("rmnet");
        // A local line wins over a carrier in either order: eth0 and wwan0 together give local.
        if (!isCarrier) kind = NetworkKind::local;
        else if (kind == NetworkKind::none) kind = NetworkKind::carrier;
    });
    return kind;
}

std::string OwnAddress() {
    std::string first;
    ForEachLine([&](std::string_view, const std::string& address) {
        if (first.empty()) first = address;
    });
    return first;
}

std::string clipboard;  // without a window the game still copies and pastes within itself
std::string ReadClipboard() {
    // SDL's clipboard needs its video part, which doesn't run without a window.
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return clipboard;
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}
void WriteClipboard(const std::string& text) {
    // Kept in both cases, so the text is still there to paste if video isn't running later.
    clipboard = text;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

bool Open(const std::string& address) {
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    LogWarning("cannot open " + address + ": " + SDL_GetError());
    return false;
}
bool OpenAddress(const std::string& address) {
    for (const std::string_view allowed : {"http://", "https://", "mailto:"})
        if (address.starts_with(allowed)) return Open(address);
    LogWarning("not a web address: " + address);
    return false;
}
bool OpenFolder(const std::filesystem::path& folder) {
    std::error_code error;
    // A missing or unreadable folder gives false instead of an exception. The address needs the
    // absolute path.
    return std::filesystem::is_directory(folder, error) && Open("file://" + std::filesystem::absolute(folder).string());
}

}  // namespace

Device::Device()
    : id([] { return KeptBytes(GetDataFolder() / "device", 32, [] { return core::Hex(RandomBytes(16)); }); }),
      language(Language),
      systemMemory(SDL_GetSystemRAM),
      graphicsMemory([] { return SDL_GetSystemRAM() / 4; }),  // an estimate: the share that integrated graphics may use
      battery(ReadBattery),
      network(Network),
      ownAddress(OwnAddress),
      readClipboard(ReadClipboard),
      writeClipboard(WriteClipboard),
      openAddress(OpenAddress),
      openFolder(OpenFolder),
      secretKey([] { return KeptBytes(GetDataFolder() / "secret", 32, [] { return RandomBytes(32); }); }),
      isPhone([] { return false; }) {}

Device& GetDevice() {
    // Created on first use. Assigning to it replaces the functions within the same object, so
    // references to it stay valid.
    static Device device;
    return device;
}

}  // namespace engine
