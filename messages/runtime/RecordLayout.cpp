/*
 * Initialises, measures and prints records by walking tables of their fields. A field is found by
 * adding its offset to the record's address, and its kind decides what is done there; nested
 * records and unions lead back into the same functions with tables of their own. Counts and union
 * selectors are read out of the enclosing record, so they must be set before the array or union
 * they govern is handled. The dump passes its first error up through the recursion, and the
 * variants for a caller's block also report how much was written.
 */
#include "messages/runtime/RecordLayout.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <string>

#include "messages/runtime/Exchange.h"
#include "messages/runtime/PdxBufUtil.h"
#include "messages/runtime/Steps.h"

namespace gemlo_pdx {
namespace {

// Signed bytes come out in hex, other types in decimal. The mask undoes the sign extension of
// readNumber(): -1 prints as 0xff and not as 0xffffffff.
std::string textOf(Number type, std::int64_t value) {
    if (type == Number::kInt8) {
        char text[8];
        std::snprintf(text, sizeof text, "0x%02x", static_cast<unsigned>(value) & 0xff);
        return text;
    }
    // readNumber() carries a 64-bit unsigned value in a signed one, so from 2^63 on it looks
    // negative until it is cast back. Narrower unsigned types fit without that.
    return type == Number::kUint64 ? std::to_string(static_cast<std::uint64_t>(value))
                                   : std::to_string(value);
}

class Dump {
public:
    Dump(PdxWriteBuf& out, char separator, bool hasBytes = true)
        : out_(out), separator_(separator), hasBytes_(hasBytes) {}

    int record(const void* record, const RecordLayout& layout, int indent) {
        for (const Field& entry : layout.fields) {
            if (!hasBytes_ && countsBytes(entry, layout)) continue;
            if (int error = field(record, entry, indent)) return error;
        }
        return 0;
    }

    // A selector without a case prints nothing and is no error, just as construct() leaves such a
    // member alone.
    int member(const void* member, const UnionLayout& layout, std::int64_t selector, int indent) {
        const UnionLayout::Case* chosen = layout.find(selector);
        if (!chosen) return 0;
        if (int error = PdxBufUtil::printVariable(out_, indent, separator_, chosen->label)) return error;
        return record(member, *chosen->record, deeper(indent));
    }

private:
    // Tells whether a field is the count of a byte array, recognised by its offset. The test for
    // kArray matters: type defaults to kInt8 and governor to 0, so an array of records or a fixed
    // one could otherwise match by its defaults.
    static bool countsBytes(const Field& count, const RecordLayout& layout) {
        return std::ranges::any_of(layout.fields, [&count](const Field& field) {
            return field.kind == Field::kArray && widthOf(field.type) == 1 && field.governor == count.offset;
        });
    }
    // A negative indent stands for flat output and has to stay as it is; adding 1 to -1 would
    // start indenting one level down.
    static int deeper(int indent) { return indent < 0 ? indent : indent + 1; }

    int field(const void* record, const Field& field, int indent) {
        auto at = static_cast<const std::byte*>(record) + field.offset;
        switch (field.kind) {
            case Field::kNumber:
            case Field::kSize:
                return line(field, indent, textOf(field.type, readNumber(at, field.type)));
            // The capacity bounds the search for the NUL, so an array filled to its last character
            // is still read within its limits.
            case Field::kString: {
                std::string text(reinterpret_cast<const char*>(at),
                                 strnlen(reinterpret_cast<const char*>(at), field.capacity));
                return line(field, indent, field.secret ? std::to_string(text.size()) : text);
            }
            case Field::kNested:
                if (int error = PdxBufUtil::printVariable(out_, indent, separator_, field.label))
                    return error;
                return this->record(at, *field.record, deeper(indent));
            case Field::kUnion:
                if (int error = PdxBufUtil::printVariable(out_, indent, separator_, field.label))
                    return error;
                // The selector lies in the enclosing record, not in the union, hence
                // governorIn(record) and not at.
                return member(at, *field.members, field.governorIn(record), deeper(indent));
            case Field::kArray:
            case Field::kFixed:
                if (!hasBytes_ && widthOf(field.type) == 1) return 0;
                return elements(record, field, [&](std::size_t n) { return numbers(at, field, n, indent); });
            case Field::kRecords:
            case Field::kFixedRecords:
                break;
        }
        return elements(record, field, [&](std::size_t n) { return records(at, field, n, indent); });
    }

    // Fixed arrays print their whole capacity. For the others the count comes from the record and
    // is checked before an element is read: a count of 5 with a capacity of 4 ends in
    // kCountTooLarge instead of reading past the array.
    template <class Print>
    static int elements(const void* record, const Field& field, Print print) {
        if (field.kind == Field::kFixed || field.kind == Field::kFixedRecords) return print(field.capacity);
        std::int64_t count = field.governorIn(record);
        int error = CountCheck::check(count, field.capacity);
        return error ? error : print(static_cast<std::size_t>(count));
    }

    // The value travels as an argument of "%s", so a percent sign in a record's text is not taken
    // for a conversion.
    int line(const Field& field, int indent, const std::string& value) {
        return PdxBufUtil::printVariable(out_, indent, separator_, field.label, "%s", value.c_str());
    }

    int numbers(const std::byte* at, const Field& field, std::size_t count, int indent) {
        if (field.secret) return 0;  // the line of its count has told the length
        if (int error =
                PdxBufUtil::printArray(out_, indent, separator_, field.label, static_cast<long long>(count)))
            return error;
        for (std::size_t i = 0; i < count; ++i, at += widthOf(field.type))
            if (int error = out_.textize(" %s", textOf(field.type, readNumber(at, field.type)).c_str()))
                return error;
        return PdxBufUtil::endLine(out_, separator_);
    }

    // Prints a label with the index for each element, then its fields one level deeper. The step
    // is the record's size in memory, which is not its packed size.
    int records(const std::byte* at, const Field& field, std::size_t count, int indent) {
        for (std::size_t i = 0; i < count; ++i, at += field.record->size) {
            auto index = static_cast<unsigned>(i);
            if (int error = PdxBufUtil::printVariable(out_, indent, separator_, field.label, index))
                return error;
            if (int error = record(at, *field.record, deeper(indent))) return error;
        }
        return 0;
    }

    PdxWriteBuf& out_;
    char separator_;
    bool hasBytes_;
};

// A null block returns before used is touched; after that, used is set on failure too. The
// template of the same name in Steps.h needs its Buffer spelled out, so the calls here, which name
// none, can only mean this one.
template <class Visualize>
int overBlock(WritableBytes block, std::size_t* used, Visualize visualize) {
    if (!block.data()) return PdxError::kNullPointer;
    PdxWriteBuf out(block);
    int result = visualize(out);
    if (used) *used = out.used;
    return result;
}

}  // namespace

// Copies the low bytes, which come first on a little-endian machine, then extends the sign by
// shifting up and back. For an int16 of 0xfffe, unusedBits is 48 and the result is -2; for 64-bit
// types the shift is 0.
std::int64_t readNumber(const void* at, Number type) {
    std::int64_t value = 0;
    std::memcpy(&value, at, widthOf(type));
    if (isUnsigned(type)) return value;
    std::size_t unusedBits = 64 - 8 * widthOf(type);
    return value << unusedBits >> unusedBits;
}

// Stores just the low bytes: 300 written as a one-byte number leaves 44.
void writeNumber(void* at, Number type, std::int64_t value) {
    std::memcpy(at, &value, widthOf(type));
}

std::int64_t Field::governorIn(const void* record) const {
    return readNumber(static_cast<const std::byte*>(record) + governor, governorType);
}

// The result points into the table of cases, so it lives as long as that table does; null means
// that no case has this selector.
const UnionLayout::Case* UnionLayout::find(std::int64_t selector) const {
    auto found =
        std::find_if(cases.begin(), cases.end(), [&](const Case& c) { return c.selector == selector; });
    return found == cases.end() ? nullptr : &*found;
}

// Clearing has to come first, since it would wipe the initial values written by the loop. Without
// it, the arrays that the switch passes over keep whatever the memory held.
void construct(void* record, const RecordLayout& layout) {
    if (layout.cleared) std::memset(record, 0, layout.size);
    for (const Field& field : layout.fields) {
        std::byte* at = static_cast<std::byte*>(record) + field.offset;
        switch (field.kind) {
            case Field::kNumber:
            case Field::kSize:
                writeNumber(at, field.type, field.initial);
                break;
            // One NUL in front makes the string empty; the rest of the buffer is left as it was.
            case Field::kString:
                *at = {};
                break;
            // A nested record has the default capacity of 1, so one loop serves both kinds.
            case Field::kNested:
            case Field::kFixedRecords:
                for (std::uint32_t i = 0; i < field.capacity; ++i)
                    construct(at + i * field.record->size, *field.record);
                break;
            // Reads the selector that this same loop has written, so the table must list the
            // selector ahead of its union.
            case Field::kUnion:
                construct(at, *field.members, field.governorIn(record));
                break;
            case Field::kArray:
            case Field::kRecords:
            case Field::kFixed:
                break;
        }
    }
}

std::size_t largestSize(const UnionLayout& layout) {
    std::size_t largest = 0;
    for (const auto& member : layout.cases) largest = std::max(largest, largestSize(*member.record));
    return largest;
}

// Upper bound of the packed size, with arrays at full capacity and unions at their largest member.
// A stated size wins over the sum. A string counts 4 bytes for its length besides its capacity, so
// a 32-bit number and a string of capacity 64 make 4 + 68 = 72.
std::size_t largestSize(const RecordLayout& layout) {
    constexpr std::size_t kLengthOfString = 4;
    if (layout.statedSize > 0) return layout.statedSize;
    std::size_t size = 0;
    for (const Field& field : layout.fields)
        size += field.kind == Field::kString ? kLengthOfString + field.capacity
                : field.members              ? largestSize(*field.members)
                : field.record               ? field.capacity * largestSize(*field.record)
                                             : field.capacity * widthOf(field.type);
    return size;
}

void construct(void* member, const UnionLayout& layout, std::int64_t selector) {
    if (const UnionLayout::Case* chosen = layout.find(selector)) construct(member, *chosen->record);
}

int visualize(const void* record, const RecordLayout& layout, PdxWriteBuf& out, int indent, char separator) {
    return Dump(out, separator).record(record, layout, indent);
}

int visualize(const void* record, const RecordLayout& layout, WritableBytes block, std::size_t* used,
              int indent, char separator) {
    return overBlock(block, used,
                     [&](auto& out) { return visualize(record, layout, out, indent, separator); });
}

int visualize(const void* member, const UnionLayout& layout, std::int64_t selector, PdxWriteBuf& out,
              int indent, char separator) {
    return Dump(out, separator).member(member, layout, selector, indent);
}

int visualize(const void* member, const UnionLayout& layout, std::int64_t selector, WritableBytes block,
              std::size_t* used, int indent, char separator) {
    return overBlock(block, used,
                     [&](auto& out) { return visualize(member, layout, selector, out, indent, separator); });
}

// The result of visualize() is dropped on purpose of the signature: what was written before an
// error is still returned as text. The terminator goes behind it, or onto the last byte if the
// buffer is full.
const char* visualize_ex(const void* record, const RecordLayout& layout, PdxWriteBuf& out, int indent,
                         char separator) {
    if (!out.data || out.capacity == 0) return "";
    visualize(record, layout, out, indent, separator);
    out.data[std::min(out.used, out.capacity - 1)] = 0;
    return reinterpret_cast<const char*>(out.data);
}

// The text lies in the caller's block and lives no longer than it. Without a block or room for a
// terminator, used stays unchanged.
const char* visualize_ex(const void* record, const RecordLayout& layout, WritableBytes block,
                         std::size_t* used, int indent, char separator) {
    if (!block.data() || block.size() == 0) return "";
    PdxWriteBuf out(block);
    const char* text = visualize_ex(record, layout, out, indent, separator);
    if (used) *used = out.used;
    return text;
}

// One line for a log: blanks separate the fields, and byte arrays are left out together with their
// counts. The result of the dump is ignored because running out of the 600 characters merely cuts
// the summary short.
std::string summary(const void* record, const RecordLayout& layout) {
    constexpr std::size_t kLongest = 600;
    constexpr int kNoIndent = -1;
    PdxWriteBuf out(kLongest);
    Dump(out, ' ', false).record(record, layout, kNoIndent);
    return {reinterpret_cast<const char*>(out.data), out.used};
}

}  // namespace gemlo_pdx
