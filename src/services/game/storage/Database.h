// An SQLite file, safe against kills: what is committed is on the disk.
//
//     db.Run("UPDATE accounts SET avatarUrl = ? WHERE id = ?", url, id);
//     if (auto row = db.One<std::string, std::int64_t>("SELECT email, banned FROM accounts WHERE id = ?", id)) {
//         const auto& [email, isBanned] = *row;
//
// Statements are prepared once, so their text must be a literal. Values never become part of it.
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <unordered_map>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace services::game {

struct DatabaseError : std::runtime_error {
    explicit DatabaseError(const std::string& what, bool isDamaged = false) : std::runtime_error(what), isDamaged(isDamaged) {}
    const bool isDamaged;  // the file is damaged
};

class Database {
public:
    explicit Database(const std::filesystem::path&);
    ~Database();
    Database(const Database&) = delete;

    // The file itself, then those beside it that are of no use without it.
    static std::vector<std::filesystem::path> FilesOf(const std::filesystem::path&);

    // Several statements without values, which need not be literals.
    void Execute(const std::string& sql);

    template <class... A> int Run(const char* sql, const A&... values) {  // returns the number of rows changed
        Statement s(*this, sql, values...);
        while (s.Step()) {}
        return Changes();
    }
    template <class... T, class... A> std::vector<std::tuple<T...>> All(const char* sql, const A&... values) {
        std::vector<std::tuple<T...>> rows;
        Statement s(*this, sql, values...);
        while (s.Step()) rows.push_back(s.template Row<T...>(std::index_sequence_for<T...>()));
        return rows;
    }
    template <class... T, class... A> std::optional<std::tuple<T...>> One(const char* sql, const A&... values) {
        Statement s(*this, sql, values...);
        if (!s.Step()) return {};
        return s.template Row<T...>(std::index_sequence_for<T...>());
    }

    // An error on the disk may have undone the transaction already.
    bool IsInTransaction() const;
    // What is committed goes into a log first. Sweep() moves it into the file, while other connections go on working.
    void Sweep();
    std::function<void(int pages)> onLog;  // how long the log is, after each commit

    // For tests and drills: the "disk" takes no more pages.
    void SetFull(bool);

private:
    class Statement {
    public:
        template <class... A> Statement(Database& d, const char* sql, const A&... values) : db(d), s(d.Prepare(sql)) {
            int i = 0;
            (Bind(++i, values), ...);
        }
        ~Statement();
        bool Step();
        template <class... T, std::size_t... i>
        std::tuple<T...> Row(std::index_sequence<i...>) {
            return {Read(int(i), static_cast<T*>(nullptr))...};
        }

    private:
        void Bind(int place, std::int64_t);
        void Bind(int place, std::string_view);  // texts and bytes alike
        std::int64_t Read(int column, std::int64_t*);
        std::string Read(int column, std::string*);
        Database& db;
        sqlite3_stmt* s;
    };
    sqlite3_stmt* Prepare(const char* sql);
    int Changes() const;
    [[noreturn]] void Fail() const;

    sqlite3* db = nullptr;
    std::unordered_map<const char*, sqlite3_stmt*> statements;
};

}  // namespace services::game
