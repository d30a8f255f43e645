// A table of the database: one record for each player, as in a map of them. Whoever asks for one that may change says so by
// []; it finds out whether it has.
//
//     Kept<Days> days_{database, "signIn"};     // in Form.h: what a record may be
//     days_[uin].ofWeek = 3;
//     if (days_.find(uin) == days_.end()) ...
//
// Don't hold on to the reference: what changes after the next commit would not be kept.
#pragma once

#include "localserver/database/Database.h"
#include "localserver/database/Form.h"

namespace localserver {

template <class Record>
class Kept : private Database::Table {
    using Records = std::map<std::uint32_t, Record>;

public:
    Kept(Database& database, std::string name) : Table(database, std::move(name)) {
        for (const auto& [uin, record] : database.found(name_)) read(record, records_[uin]);
    }

    Record& operator[](std::uint32_t uin) {
        touch(uin);
        return records_[uin];
    }
    template <class... First>
    auto try_emplace(std::uint32_t uin, First&&... first) {
        touch(uin);
        return records_.try_emplace(uin, std::forward<First>(first)...);
    }
    auto find(std::uint32_t uin) const { return records_.find(uin); }
    auto begin() const { return records_.begin(); }
    auto end() const { return records_.end(); }

    // Of who has none: one as everybody begins.
    Record get(std::uint32_t uin) const {
        const auto known = find(uin);
        return known == end() ? Record() : known->second;
    }

private:
    Json::Value written(std::uint32_t uin) const override { return localserver::written(records_.at(uin)); }
    void erase(std::uint32_t uin) override { records_.erase(uin); }

    Records records_;
};

}  // namespace localserver
