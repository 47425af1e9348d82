// What an operator can set, in a file of lines like "port = 7350"; "#" begins a remark. Every value has a default and a
// missing file is fine. A wrong value stops the start: "servers.conf:3: port: expected a number from 0 to 65535".
#pragma once
#include <filesystem>

#include "core/Fields.h"

namespace services {

struct Settings {
    // Where the servers listen. Port 0 takes a free one. Beyond this machine all connections are encrypted.
    std::string address = "127.0.0.1";
    std::int32_t port = 0;
    std::int32_t connections = 20'000;
    std::int32_t connectionsOfAddress = 200;

    std::string content = "build/content";  // the folder of built content, whose packages games download

    // Sign-in with ids that nobody can check here: tokens of other platforms and custom ids.
    bool uncheckedSignIn = true;
    std::string operators;  // user ids, separated by commas, who may create boards and send mail from inside the game
    std::int32_t newAccountsPerHour = 100;  // from one address
    std::int32_t callsPerMinute = 600;      // of one player
    std::int32_t passwordChecks = 100;      // waiting at one time

    // The server that mails codes, like "smtps://mail.example.org", or a folder on this machine that gets them as files. Empty: no mail.
    std::string mailServer, mailUser, mailPassword, mailFrom;

    bool objectServer = false;  // a second back end beside the game server, in programs that include it

    std::int32_t rooms = 10'000;
    std::int32_t socketRequestsPerSecond = 400, socketKilobytesPerSecond = 1024;  // of one relay connection; above, it is read more slowly

    FIELDS(address, port, connections, connectionsOfAddress, content, uncheckedSignIn, operators, newAccountsPerHour, callsPerMinute,
           passwordChecks, mailServer, mailUser, mailPassword, mailFrom, objectServer, rooms, socketRequestsPerSecond,
           socketKilobytesPerSecond);

    // For other players too: one well-known port, and no sign-in without a check.
    static Settings ForLocalNetwork();

    // Takes the values that the file has. Throws std::runtime_error with file, line and field.
    void Read(const std::filesystem::path&);
};

}  // namespace services
