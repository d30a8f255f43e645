/*
 * Keeps the players' records in an SQLite file that is read whole when it is opened; from then on
 * the tables work in memory. Each table registers itself with the database, notes which players
 * were touched, and commit writes those whose text has changed. A file that cannot be read is
 * moved aside and a new one begun, while one in use by somebody else makes the constructor throw.
 * The database must outlive its tables.
 */
#include "localserver/database/Database.h"

#include <json/reader.h>
#include <sqlite3.h>

#include <optional>
#include <stdexcept>

#include "clocks/Clocks.h"
#include "localserver/Json.h"

namespace localserver {
namespace {

constexpr const char* kInMemory = ":memory:";

// Kept apart from other errors because the constructor answers this one by moving the file away,
// which must not happen to a file that is merely in use.
struct Unreadable : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::optional<Json::Value> readRecord(const std::string& text) {
    const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    Json::Value record;
    const bool isWhole = reader->parse(text.data(), text.data() + text.size(), &record, nullptr);
    return isWhole ? std::optional(std::move(record)) : std::nullopt;
}

// Two servers with one file would each write over what the other has kept; the second one waits a little, for the first
// may be about to end.
constexpr const char* kBegin[] = {
    "PRAGMA busy_timeout = 1000",
    "PRAGMA locking_mode = EXCLUSIVE",
    "PRAGMA journal_mode = WAL",
    "BEGIN EXCLUSIVE",
    "CREATE TABLE IF NOT EXISTS kept(what TEXT, player INTEGER, record TEXT, PRIMARY KEY(what, player))",
    "CREATE TABLE IF NOT EXISTS broken(what TEXT, player INTEGER, record TEXT)",
    "COMMIT",
};

}  // namespace

class Database::File {
public:
    explicit File(const std::string& path) {
        sqlite3* file = nullptr;
        const int result = ::sqlite3_open(path.c_str(), &file);
        // Owned before the check, since SQLite can hand out a handle even when opening fails: it
        // has to be closed, and check reads the message from it.
        file_.reset(file);
        check(result);
        // SQLite opens lazily, so a file that is no database shows itself only here. BEGIN
        // EXCLUSIVE takes the lock, and the exclusive locking mode holds it beyond the COMMIT.
        for (const char* order : kBegin) run(order);
        // Can only be prepared once the table exists. The primary key of kind and player makes a
        // new record replace the old one.
        write_ = prepare("INSERT OR REPLACE INTO kept VALUES(?, ?, ?)");
        erase_ = prepare("DELETE FROM kept WHERE player = ?");
    }

    std::map<std::string, Records> readAll(std::vector<std::string>& brokenRecords) const {
        const Statement health = prepare("PRAGMA quick_check");
        if (!step(health) || textAt(health, 0) != "ok") throw Unreadable("a damaged file");
        std::map<std::string, Records> all;
        const Statement rows = prepare("SELECT what, player, record, rowid FROM kept");
        // Collected first and moved after the loop, so that the table does not change under the
        // running SELECT.
        std::vector<std::string> broken;
        while (step(rows)) {
            const std::string what = textAt(rows, 0);
            const auto uin = std::uint32_t(::sqlite3_column_int64(rows.get(), 1));
            if (auto record = readRecord(textAt(rows, 2))) {
                all[what][uin] = *std::move(record);
            } else {
                broken.push_back(textAt(rows, 3));
                brokenRecords.push_back(what + " of " + std::to_string(uin));
            }
        }
        for (const std::string& row : broken) putAside(row);
        return all;
    }

    // Or the next record of that kind would take its place.
    void putAside(const std::string& row) const {
        // One transaction, so that a kill in between neither loses the row nor leaves it in both
        // tables.
        run("BEGIN");
        run(("INSERT INTO broken SELECT what, player, record FROM kept WHERE rowid = " + row).c_str());
        run(("DELETE FROM kept WHERE rowid = " + row).c_str());
        run("COMMIT");
    }

    void run(const char* order) const { step(prepare(order)); }

    // SQLITE_STATIC means that SQLite does not copy the texts; they must live until finish has
    // stepped. Each call binds all three values anew.
    void write(const std::string& table, std::uint32_t uin, const std::string& record) const {
        ::sqlite3_bind_text(write_.get(), 1, table.data(), int(table.size()), SQLITE_STATIC);
        ::sqlite3_bind_int64(write_.get(), 2, uin);
        ::sqlite3_bind_text(write_.get(), 3, record.data(), int(record.size()), SQLITE_STATIC);
        finish(write_);
    }

    void erase(std::uint32_t uin) const {
        ::sqlite3_bind_int64(erase_.get(), 1, uin);
        finish(erase_);
        run(("DELETE FROM broken WHERE player = " + std::to_string(uin)).c_str());
    }

private:
    struct Close {
        void operator()(sqlite3* file) const { ::sqlite3_close(file); }
        void operator()(sqlite3_stmt* statement) const { ::sqlite3_finalize(statement); }
    };
    using Statement = std::unique_ptr<sqlite3_stmt, Close>;

    void check(int result) const {
        // Compares primary result codes, which SQLite returns unless extended ones are switched
        // on.
        if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
        if (result == SQLITE_BUSY)
            throw std::runtime_error("the players' file is in use: the game seems to be open already");
        const std::string why = ::sqlite3_errmsg(file_.get());
        if (result == SQLITE_NOTADB || result == SQLITE_CORRUPT || result == SQLITE_ERROR)
            throw Unreadable(why);
        throw std::runtime_error("the players' file: " + why);
    }
    Statement prepare(const char* order) const {
        sqlite3_stmt* statement = nullptr;
        check(::sqlite3_prepare_v2(file_.get(), order, -1, &statement, nullptr));
        return Statement(statement);
    }
    bool step(const Statement& statement) const {  // whether there is a row
        const int result = ::sqlite3_step(statement.get());
        check(result);
        return result == SQLITE_ROW;
    }
    // Without the reset SQLite would refuse to bind the next values to the statement.
    void finish(const Statement& statement) const {
        step(statement);
        ::sqlite3_reset(statement.get());
    }
    static std::string textAt(const Statement& row, int column) {
        // The text is fetched before its length, because the fetch may convert the column, as it
        // does with the number of a row.
        const auto* text = ::sqlite3_column_text(row.get(), column);
        return {reinterpret_cast<const char*>(text), std::size_t(::sqlite3_column_bytes(row.get(), column))};
    }

    // Declared before the statements and so destroyed after them; sqlite3_close refuses while a
    // statement is still open.
    std::unique_ptr<sqlite3, Close> file_;
    Statement write_, erase_;  // before the file is closed
};

Database::Database(const std::filesystem::path& path) {
    const auto open = [this](const std::string& name) {
        file_ = std::make_unique<File>(name);
        found_ = file_->readAll(brokenRecords_);
    };
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
    try {
        open(path.empty() ? kInMemory : path.string());
    } catch (const Unreadable&) {
        // Closes the file if it was opened before the damage showed, so that it can be renamed.
        file_.reset();
        putAside_ = path.string() + ".unreadable-" + std::to_string(clocks::seconds());
        // The -wal file may hold commits that the main one lacks, and must not lie beside the new
        // database. It keeps its ending, so that SQLite finds it next to the renamed file.
        for (const char* part : {"", "-wal"})
            if (std::filesystem::exists(path.string() + part))
                std::filesystem::rename(path.string() + part, putAside_.string() + part);
        open(path);
    }
}

// Stands here because File is incomplete in the header, and unique_ptr needs its whole type to
// delete it.
Database::~Database() = default;

void Database::commit() {
    bool hasBegun = false;
    for (Table* table : tables_)
        for (const std::uint32_t uin : std::exchange(table->touched_, {})) {
            std::string record = textOf(table->written(uin));
            std::string& stored = table->stored_[uin];
            // Being touched does not mean being changed. If three players were touched and one
            // text differs, one record is written; if none differs, no transaction is begun.
            if (record == stored) continue;
            if (!std::exchange(hasBegun, true)) file_->run("BEGIN");
            file_->write(table->name_, uin, record);
            stored = std::move(record);
        }
    if (hasBegun) file_->run("COMMIT");
}

void Database::forget(std::uint32_t uin) {
    for (Table* table : tables_) {
        table->erase(uin);
        // Otherwise the next commit could write him again. Without the stored text gone too, a
        // later record that reads the same would be taken for unchanged and not be written.
        table->touched_.erase(uin);
        table->stored_.erase(uin);
    }
    file_->erase(uin);
}

Database::Table::Table(Database& database, std::string name) : name_(std::move(name)), database_(database) {
    // Written out again from the parsed record, so that commit compares texts made in the same
    // way.
    for (const auto& [uin, record] : database.found(name_)) stored_[uin] = textOf(record);
    database.tables_.push_back(this);
}

Database::Table::~Table() {
    // commit and forget walk through this list and would otherwise follow a dead pointer.
    std::erase(database_.tables_, this);
}

}  // namespace localserver
