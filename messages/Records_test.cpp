// What holds for every record of every list.
#include <gtest/gtest.h>

#include <limits>
#include <random>

#include "messages/AllHeaders.inc"
#include "messages/runtime/RecordLayout.h"

namespace {

using gemlo_pdx::Field;
using gemlo_pdx::Number;
using gemlo_pdx::PdxError;
using gemlo_pdx::PdxReadBuf;
using gemlo_pdx::PdxWriteBuf;
using gemlo_pdx::RecordLayout;
using Block = std::vector<std::uint8_t>;

struct Entry {
    std::string name;
    const RecordLayout* layout;
    std::size_t largest;
    void (*create)(void*);
    int (*pack)(const void*, PdxWriteBuf&);
    int (*unpack)(void*, PdxReadBuf&);
};

template <class Record>
Entry entry(const char* space) {
    return {.name = std::string(space) + "::" + Record::layout.name,
            .layout = &Record::layout,
            .largest = Record::staticGetMaxNetSize(),
            .create = [](void* at) { new (at) Record; },
            .pack = [](const void* record,
                       PdxWriteBuf& out) { return static_cast<const Record*>(record)->pack(out); },
            .unpack = [](void* record, PdxReadBuf& in) { return static_cast<Record*>(record)->unpack(in); }};
}

#define TEXT_OF(name) #name
#define TEXT(name) TEXT_OF(name)
#define RECORD(Name, ...) entry<RECORD_NAMESPACE::Name>(TEXT(RECORD_NAMESPACE)),
#define CLEARED_RECORD RECORD
#define END_RECORD(...)
#define F(...)
#define RESULT(...)
#define SIZE(...)
#define ARRAY(...)
#define SECRET(...)
#define FIXED(...)
#define RECORDS(...)
#define FIXED_RECORDS(...)
#define NESTED(...)
#define NESTED_RESULT(...)
#define STRING(...)
#define SECRET_STRING(...)
#define SELECTED(...)
#define UNION(...)
#define CASE(...)
#define ALSO(...)
#define END_UNION(...)
const Entry allRecords[] = {
#include "messages/AllRecords.inc"
};
#include "messages/runtime/ForgetWords.inc"

// A record of any type, in memory that held something else before.
class Sample {
public:
    explicit Sample(const Entry& entry, std::uint8_t old = 0xA5)
        : entry_(entry), memory_(entry.layout->size, old) {
        entry.create(memory_.data());
    }

    void* memory() { return memory_.data(); }
    int pack(Block& bytes) {
        PdxWriteBuf out(bytes);
        int result = entry_.pack(memory_.data(), out);
        bytes.resize(out.used);
        return result;
    }
    int unpack(gemlo_pdx::BytesView bytes) {
        PdxReadBuf in(bytes);
        return entry_.unpack(memory_.data(), in);
    }
    // Without a bound, for what is larger than its record says.
    Block packed() {
        Block bytes(2 * entry_.largest + 2000);
        EXPECT_EQ(pack(bytes), 0) << entry_.name;
        return bytes;
    }

private:
    const Entry& entry_;
    Block memory_;
};

std::int64_t greatest(Number type) {
    return static_cast<std::int64_t>(~std::uint64_t{0} >> (64 - 8 * widthOf(type) + !isUnsigned(type)));
}

std::size_t largestOf(const RecordLayout* layout) {
    static const auto sizes = [] {
        std::unordered_map<const RecordLayout*, std::size_t> sizes;
        for (const Entry& entry : allRecords) sizes[entry.layout] = entry.largest;
        return sizes;
    }();
    return sizes.at(layout);
}

// Fills a record to its bounds with random numbers.
class Filler {
public:
    std::size_t unreachable = 0;  // bytes that the record has room for, but its count can't express

    void fill(void* record, const RecordLayout& layout) {
        for (const Field& field : layout.fields) fill(record, field, largestOf(&layout));
    }

private:
    void fill(void* record, const Field& field, std::size_t largest) {
        auto at = static_cast<std::uint8_t*>(record) + field.offset;
        auto governor = static_cast<std::uint8_t*>(record) + field.governor;
        std::size_t count = field.capacity;
        if (field.kind == Field::kArray || field.kind == Field::kRecords) {
            count = std::min<std::size_t>(count, greatest(field.governorType));
            writeNumber(governor, field.governorType, count);
        }
        if (field.kind == Field::kString) {
            std::fill_n(at, field.capacity - 1, 'x');
        } else if (field.kind == Field::kUnion) {
            const auto* chosen = &field.members->cases[0];
            for (const auto& other : field.members->cases)
                if (largestOf(other.record) > largestOf(chosen->record) && largestOf(other.record) <= largest)
                    chosen = &other;
            writeNumber(governor, field.governorType, chosen->selector);
            fill(at, *chosen->record);
        } else if (field.record) {
            for (std::size_t i = 0; i < count; ++i) fill(at + i * field.record->size, *field.record);
        } else {
            unreachable += (field.capacity - count) * widthOf(field.type);
            std::generate_n(at, count * widthOf(field.type), std::ref(random_));
        }
    }

    std::independent_bits_engine<std::minstd_rand, 8, std::uint8_t> random_;
};

TEST(Records, FillTheSizeTheyStateAndComeBackTheSame) {
    ASSERT_GE(std::size(allRecords), 528u);
    for (const Entry& entry : allRecords) {
        Sample sample(entry), copy(entry);
        Filler filler;
        filler.fill(sample.memory(), *entry.layout);
        Block bytes = sample.packed();
        EXPECT_EQ(bytes.size(), entry.largest - filler.unreachable) << entry.name;
        EXPECT_EQ(copy.unpack(bytes), 0) << entry.name;
        EXPECT_EQ(copy.packed(), bytes) << entry.name;
    }
}

TEST(Records, RefuseWhatIsCutAnywhere) {
    for (const Entry& entry : allRecords) {
        Sample sample(entry), copy(entry);
        Filler().fill(sample.memory(), *entry.layout);
        Block bytes = sample.packed();
        for (std::size_t size = 0; size < bytes.size(); size += 1 + bytes.size() / 150) {
            Block room(size);
            ASSERT_EQ(sample.pack(room), PdxError::kNoRoom) << entry.name << " into " << size;
            Block cut(bytes.begin(), bytes.begin() + size);
            ASSERT_EQ(copy.unpack(cut), PdxError::kNoData) << entry.name << " from " << size;
        }
    }
}

TEST(Records, RefuseCountsBeyondTheirArrays) {
    for (const Entry& entry : allRecords) {
        Sample sample(entry);
        for (const Field& field : entry.layout->fields) {
            if (field.kind != Field::kArray && field.kind != Field::kRecords) continue;
            auto refused = [&](std::int64_t count) {
                auto at = static_cast<std::uint8_t*>(sample.memory()) + field.governor;
                std::int64_t before = field.governorIn(sample.memory());
                writeNumber(at, field.governorType, count);
                Block bytes(2 * entry.largest);
                int result = sample.pack(bytes);
                writeNumber(at, field.governorType, before);
                return result;
            };
            if (field.capacity < greatest(field.governorType)) {
                EXPECT_EQ(refused(field.capacity + 1), PdxError::kCountTooLarge) << entry.name << field.label;
            }
            if (!isUnsigned(field.governorType)) {
                EXPECT_EQ(refused(-1), PdxError::kNegativeCount) << entry.name << field.label;
            }
        }
    }
}

// Bodies that are right but for a few bytes reach deeper than mere noise. Whatever is accepted must be safe
// to read: a count beyond its array would be refused on packing.
TEST(Records, AcceptNoBodyThatWouldMisleadTheirReader) {
    std::minstd_rand random;
    int bodies = 0, accepted = 0;
    for (const Entry& entry : allRecords) {
        Sample sample(entry), reader(entry);
        Filler().fill(sample.memory(), *entry.layout);
        const Block valid = sample.packed();
        for (int round = 0; round < 200; ++round, ++bodies) {
            Block body(valid.begin(), valid.begin() + std::min<std::size_t>(valid.size(), 3000));
            for (unsigned changes = random() % 8; changes > 0; --changes)
                body[random() % std::min<std::size_t>(body.size(), 64)] =
                    static_cast<std::uint8_t>(random() >> 8);
            if (round % 4 == 0) std::generate(body.begin(), body.end(), [&] { return random() >> 8 & 0x0F; });
            if (reader.unpack(body) != 0) continue;
            ++accepted;
            reader.packed();
        }
    }
    EXPECT_GE(bodies, 100'000);
    EXPECT_GE(accepted, 10'000);
}

TEST(Records, StartFromTheirDefaultsAndHoldNoOldMemory) {
    for (const Entry& entry : allRecords) {
        Sample clean(entry, 0), dirty(entry, 0xA5);
        Block expected(entry.largest), fresh(entry.largest), constructed(entry.largest);
        int result = clean.pack(expected);
        EXPECT_EQ(dirty.pack(fresh), result) << entry.name;
        EXPECT_EQ(fresh, expected) << entry.name;
        gemlo_pdx::construct(dirty.memory(), *entry.layout);
        EXPECT_EQ(dirty.pack(constructed), result) << entry.name;
        EXPECT_EQ(constructed, expected) << entry.name;
    }
}

}  // namespace
