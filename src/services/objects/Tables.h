// The object server's tables, beside those of accounts. A player's id is that of the "PlayerData"; several users may share it.
#pragma once

namespace services::objects {

inline constexpr const char* tables = R"(
CREATE TABLE objects (id TEXT PRIMARY KEY, class TEXT NOT NULL, player TEXT NOT NULL, updated INTEGER NOT NULL) WITHOUT ROWID;
CREATE INDEX objectsOfPlayer ON objects (player);

CREATE TABLE fields (
    object TEXT NOT NULL REFERENCES objects, key TEXT NOT NULL, value NOT NULL, isFound INTEGER NOT NULL, PRIMARY KEY (object, key)
);
CREATE INDEX found ON fields (key, value, object) WHERE isFound = 1;

CREATE TABLE users (account TEXT PRIMARY KEY REFERENCES accounts, player TEXT NOT NULL REFERENCES objects) WITHOUT ROWID;
CREATE INDEX usersOfPlayer ON users (player);

-- Sessions of players who go on elsewhere: what they still want to save is old.
CREATE TABLE leftSessions (id TEXT PRIMARY KEY REFERENCES sessions ON DELETE CASCADE) WITHOUT ROWID;
)";

}  // namespace services::objects
