/*
 * Wraps one SQLite connection. Run, All and One each make a Statement, which borrows a cached
 * prepared statement, binds the values, steps through the rows and gives it back reset. Errors of
 * SQLite end in Fail, which throws a DatabaseError. The connection is opened without SQLite's own
 * lock, so only one thread may use it at a time.
 */
#include "services/game/storage/Database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

namespace services::game {

Database::Database(const std::filesystem::path& file) {
    ::close(::open(file.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600));  // readable by its owner only, and so are its neighbours
    const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    if (sqlite3_open_v2(file.c_str(), &db, flags, nullptr) != SQLITE_OK) {
        // SQLite hands out a connection even when opening fails: the message must be read from it
        // before it is closed.
        const std::string reason = sqlite3_errmsg(db);
        sqlite3_close(db);
        throw DatabaseError(file.string() + ": " + reason);
    }
    try {
        Execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON; PRAGMA cache_size = -4000;");
    } catch (...) {
        // The destructor doesn't run when a constructor throws, so the connection is closed by
        // hand.
        sqlite3_close(db);
        throw;
    }
    const auto hear = [](void* self, sqlite3*, const char*, int pages) {
        if (const auto& onLog = static_cast<Database*>(self)->onLog) onLog(pages);
        return SQLITE_OK;
    };
    // This hook takes the place of SQLite's automatic checkpoints, so the log is moved into the
    // file only when somebody calls Sweep().
    sqlite3_wal_hook(db, hear, this);
}

Database::~Database() {
    // SQLite refuses to close a connection that still has statements.
    for (const auto& [sql, statement] : statements) sqlite3_finalize(statement);
    sqlite3_close(db);
}

void Database::Fail() const {
    // The low byte is the primary code: 267, a special case of damage, becomes 11, SQLITE_CORRUPT.
    const int kind = sqlite3_errcode(db) & 0xff;
    throw DatabaseError(sqlite3_errmsg(db), kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB);
}

std::vector<std::filesystem::path> Database::FilesOf(const std::filesystem::path& file) {
    return {file, file.string() + "-wal", file.string() + "-shm"};
}

void Database::Execute(const std::string& sql) {
    if (sqlite3_exec(db, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) Fail();
}

// A passive checkpoint moves what it can without waiting for readers or writers; the rest is left
// for the next one.
void Database::Sweep() { sqlite3_wal_checkpoint_v2(db, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr); }

bool Database::IsInTransaction() const { return !sqlite3_get_autocommit(db); }
int Database::Changes() const { return sqlite3_changes(db); }

void Database::SetFull(bool isFull) {
    const auto pages = One<std::int64_t>("PRAGMA page_count");
    Execute("PRAGMA max_page_count = " + std::to_string(isFull && pages ? std::get<0>(*pages) : 1'073'741'823));
}

sqlite3_stmt* Database::Prepare(const char* sql) {
    // The key is the address, not the text. A buffer used again for other SQL would get the old
    // statement.
    sqlite3_stmt*& statement = statements[sql];
    if (!statement && sqlite3_prepare_v3(db, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK) Fail();
    return statement;
}

Database::Statement::~Statement() {
    // An unfinished read would otherwise stay open, and the bound texts, which SQLite did not
    // copy, would be left pointing to memory of the caller.
    sqlite3_reset(s);
    sqlite3_clear_bindings(s);
}

bool Database::Statement::Step() {
    const int result = sqlite3_step(s);
    if (result != SQLITE_ROW && result != SQLITE_DONE) db.Fail();
    return result == SQLITE_ROW;
}

void Database::Statement::Bind(int place, std::int64_t value) {
    if (sqlite3_bind_int64(s, place, value) != SQLITE_OK) db.Fail();
}
void Database::Statement::Bind(int place, std::string_view value) {
    // A null pointer would bind NULL, which NOT NULL columns refuse, so an empty view without data
    // becomes an empty text.
    if (sqlite3_bind_text64(s, place, value.data() ? value.data() : "", value.size(), SQLITE_STATIC, SQLITE_UTF8) != SQLITE_OK) db.Fail();
}

std::int64_t Database::Statement::Read(int column, std::int64_t*) { return sqlite3_column_int64(s, column); }
std::string Database::Statement::Read(int column, std::string*) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(s, column));
    // The length is asked for after the text, so that it is that of the UTF-8 form. NULL reads as
    // an empty string.
    return text ? std::string(text, std::size_t(sqlite3_column_bytes(s, column))) : std::string();
}

}  // namespace services::game
