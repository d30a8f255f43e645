// What the local servers keep of their players, in one file, so that nothing is lost when they end or are killed:
//
//     Database database(folder / "players.db");     // without a file: for as long as it lives
//     Kept<Days> days(database, "signIn");          // Kept.h: a record for each player
//     days[uin].ofWeek = 3;
//     database.commit();                            // all that has changed, or nothing
//
// The servers commit before anything leaves that they say (LinkServer::beforeSending), so whatever a player has been told
// is there after a kill.
#pragma once

#include <json/value.h>

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace localserver {

class Database {
public:
    explicit Database(const std::filesystem::path& file = {});  // throws when another has it open
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;
    ~Database();

    void commit();
    void forget(std::uint32_t uin);  // whatever is kept of him

    // Where the file lies now that stood there and could not be read; empty: there was none.
    const std::filesystem::path& putAside() const { return putAside_; }
    // Of a file that could be read, the records that couldn't, as "coins of 10001". They lie in a table of their own now.
    const std::vector<std::string>& brokenRecords() const { return brokenRecords_; }

    // One kind of record, by player.
    class Table {
    public:
        Table(const Table&) = delete;
        Table& operator=(const Table&) = delete;

    protected:
        Table(Database& database, std::string name);
        virtual ~Table();
        void touch(std::uint32_t uin) { touched_.insert(uin); }

        const std::string name_;

    private:
        friend Database;
        virtual Json::Value written(std::uint32_t uin) const = 0;
        virtual void erase(std::uint32_t uin) = 0;

        Database& database_;
        std::set<std::uint32_t> touched_;              // since the last commit
        std::map<std::uint32_t, std::string> stored_;  // what the file says
    };

    using Records = std::map<std::uint32_t, Json::Value>;
    const Records& found(const std::string& table) { return found_[table]; }  // when it was opened

private:
    class File;

    std::map<std::string, Records> found_;
    std::filesystem::path putAside_;
    std::vector<std::string> brokenRecords_;
    std::unique_ptr<File> file_;
    std::vector<Table*> tables_;
};

}  // namespace localserver
