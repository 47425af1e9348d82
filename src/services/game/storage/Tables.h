// The tables as the first start makes them: those of accounts, which every server with players of its own has, and the game
// server's. Times are in milliseconds.
#pragma once

namespace services::game {

// Two SQL scripts that set up an empty database. Each holds many statements, so they are for
// Database::Execute, as a prepared statement takes only the first. A second run fails on the
// tables that are already there. The game's tables refer to accounts, so they need the first
// script as well. REFERENCES without a column means the primary key, and an account can't be
// deleted while rows still point to it. The partial indexes keep display names and e-mail
// addresses unique but let any number of accounts leave them empty.
inline constexpr const char* accountTables = R"(
CREATE TABLE accounts (
    id TEXT PRIMARY KEY,
    userName TEXT NOT NULL, userNameKey TEXT NOT NULL UNIQUE,
    displayName TEXT NOT NULL DEFAULT '', displayNameKey TEXT NOT NULL DEFAULT '',
    avatarUrl TEXT NOT NULL DEFAULT '', metadata TEXT NOT NULL DEFAULT '{}',
    email TEXT NOT NULL DEFAULT '', emailKey TEXT NOT NULL DEFAULT '',
    salt TEXT NOT NULL DEFAULT '', password TEXT NOT NULL DEFAULT '',
    registration TEXT NOT NULL DEFAULT '',   -- digest of the request that registered the e-mail address
    banned INTEGER NOT NULL DEFAULT 0, created INTEGER NOT NULL
) WITHOUT ROWID;
CREATE UNIQUE INDEX displayNames ON accounts (displayNameKey) WHERE displayNameKey <> '';
CREATE UNIQUE INDEX emails ON accounts (emailKey) WHERE emailKey <> '';

-- A refresh token works once; the one before it (used) a minute longer, in case the answer was lost.
CREATE TABLE sessions (
    id TEXT PRIMARY KEY, account TEXT NOT NULL REFERENCES accounts,
    access TEXT NOT NULL, accessUntil INTEGER NOT NULL,
    refresh TEXT NOT NULL UNIQUE, refreshUntil INTEGER NOT NULL,
    used TEXT NOT NULL DEFAULT '', usedUntil INTEGER NOT NULL DEFAULT 0
) WITHOUT ROWID;
CREATE INDEX sessionsOfAccount ON sessions (account);
CREATE INDEX usedTokens ON sessions (used) WHERE used <> '';

-- What a change was answered with, so that a repeated request changes nothing twice.
CREATE TABLE answers (
    account TEXT, request TEXT, answer TEXT NOT NULL, until INTEGER NOT NULL, PRIMARY KEY (account, request)
) WITHOUT ROWID;
CREATE INDEX answersByAge ON answers (until);

CREATE TABLE memory (name TEXT PRIMARY KEY, value INTEGER NOT NULL) WITHOUT ROWID;
)";

// Boards.cpp and Objects.cpp insert rows by position, so the order of columns in objects and
// records must match their VALUES lists. Their upserts rest on the primary keys here. The ranking
// index follows the sorting of ListBoard. Players can't write to vote and report themselves, since
// isOpen is 0; those grow only through AddToBoard. The three open boards are the ones with an
// entry in broughtByAMatch: another open board without one would accept any score in range.
inline constexpr const char* gameTables = R"(
-- Ids by which a player signs in without a password, as keyed digests. Kinds are those of AccountLink.
CREATE TABLE identities (kind INTEGER, digest TEXT, account TEXT NOT NULL REFERENCES accounts, PRIMARY KEY (kind, digest)) WITHOUT ROWID;
CREATE INDEX identitiesOfAccount ON identities (account);

CREATE TABLE objects (
    owner TEXT NOT NULL REFERENCES accounts, collection TEXT NOT NULL, key TEXT NOT NULL,
    value TEXT NOT NULL, readable INTEGER NOT NULL, writable INTEGER NOT NULL,
    PRIMARY KEY (owner, collection, key)
);

CREATE TABLE boards (name TEXT PRIMARY KEY, rule TEXT NOT NULL, isOpen INTEGER NOT NULL) WITHOUT ROWID;
CREATE TABLE records (
    board TEXT NOT NULL REFERENCES boards, owner TEXT NOT NULL REFERENCES accounts,
    score INTEGER NOT NULL, subscore INTEGER NOT NULL, submissions INTEGER NOT NULL, reached INTEGER NOT NULL,
    PRIMARY KEY (board, owner)
) WITHOUT ROWID;
CREATE INDEX ranking ON records (board, score DESC, reached);
INSERT INTO boards VALUES
    ('vote', 'incr', 0), ('report', 'incr', 0), ('rank', 'best', 1), ('killCount', 'best', 1), ('winCount', 'best', 1);

CREATE TABLE friends (
    owner TEXT NOT NULL REFERENCES accounts, friend TEXT NOT NULL REFERENCES accounts, added INTEGER NOT NULL,
    PRIMARY KEY (owner, friend)
) WITHOUT ROWID;
)";

}  // namespace services::game
