// How callers exchange records with a server: readReply() makes a record of a received body, packRequest()
// makes a body of a record. Both write a line to the log when they fail, and neither lets half a message
// through. Where the replies of older servers end earlier, readShortReply() takes the place of readReply().
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "messages/runtime/Record.h"

namespace gemlo_pdx {

// Where the lines go; nowhere until somebody sets it. Gives back what was set before.
using Log = std::function<void(std::string_view line)>;
Log setLog(Log log);

void logFailure(std::string_view action, const RecordLayout& record, int error);

// What a record says, as far as a line of a log reaches. Bytes stay out: what they carry for others may be secret.
//     "[iResult]: 0 [iLeftDiamond]: 30 [astPrizeList][0] [iID]: 2004000003 [iPara]: 200 "
std::string summary(const void* record, const RecordLayout& layout);
template <class Record>
std::string summary(const Record& record) {
    return summary(&record, Record::layout);
}

// For pushes, and for replies that are worth nothing when they cannot be read: null then.
template <class Record>
std::unique_ptr<Record> readPush(BytesView body) {
    auto record = std::make_unique<Record>();
    int error = record->unpack(body);
    if (!error) return record;
    logFailure("Unpack", Record::layout, error);
    return nullptr;
}

// One that reports failure (result -1) and holds nothing else. Null where the record has no way to say so.
template <class Record>
std::unique_ptr<Record> failedReply() {
    std::unique_ptr<Record> record;
    if constexpr (requires { record->markFailed(); }) {
        record = std::make_unique<Record>();
        record->markFailed();
    }
    return record;
}

// A reply that cannot be read is a failed one.
template <class Record>
std::unique_ptr<Record> readReply(BytesView body) {
    auto record = readPush<Record>(body);
    return record ? std::move(record) : failedReply<Record>();
}

// A reply that may end anywhere behind its result: fields that are not there keep their defaults, and a list
// that is cut counts what has come of it. Without its result, or with a count that cannot be, it is a failed one.
template <class Record>
std::unique_ptr<Record> readShortReply(BytesView body) {
    auto record = failedReply<Record>();  // until the result has been read
    if (!record) record = std::make_unique<Record>();
    const int error = record->unpack(body);
    if (!error) return record;
    logFailure("Unpack", Record::layout, error);
    return error == PdxError::kNoData ? std::move(record) : failedReply<Record>();
}

template <class Record>
std::optional<std::vector<std::uint8_t>> packRequest(const Record& record) {
    PdxWriteBuf out(Record::staticGetMaxNetSize());
    if (int error = record.pack(out)) {
        logFailure("Pack", Record::layout, error);
        return std::nullopt;
    }
    return std::vector(out.data, out.data + out.used);
}

}  // namespace gemlo_pdx
