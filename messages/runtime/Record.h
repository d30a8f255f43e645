// How messages are declared. A record is a plain structure whose fields travel one after the other,
// big-endian, with no tags in between. Each namespace lists its records in one .def file, a line a field, in
// wire order:
//
//   RECORD(TItem)
//     F(int32, iSeq)                            a number
//     F(int32, iValidTime, -1)                  a number with a default other than 0
//     F(int16, nReservedLen)
//     ARRAY(int8, szReserved, 8, nReservedLen)  room for 8, the field nReservedLen tells how many are used
//   END_RECORD(TItem)
//
//   RECORD(name, size)                          one whose largest packed size is not that of all its fields
//   CLEARED_RECORD(name)                        one whose construct() clears its arrays as well
//   RESULT(type, name [, default])              the number by which a reply tells success (0) or failure
//   SECRET(type, name, capacity, count)         an ARRAY that the text dump never shows
//   RECORDS(Record, name, capacity, count)      an ARRAY of records
//   FIXED(type, name, capacity)                 an array that always travels whole
//   FIXED_RECORDS(Record, name, capacity)       the same of records
//   NESTED(Record, name)                        another record in place
//   NESTED_RESULT(Record, name)                 another record in place, which holds this reply's RESULT
//   STRING(name, capacity)                      a text; the capacity counts its NUL
//   SECRET_STRING(name, capacity)               a text that the dump never shows
//   SELECTED(Union, name, selector)             the member of a union that the field `selector` names
//   SIZE(type, name)                            packed size of the next field; pack() finds it out by itself
//
//   UNION(name)                                 stands before the records that use it
//     CASE(1, TSearchCondition, stCondition)    selector value, record, name
//     ALSO(2, TSearchCondition, stCondition)    another selector value for the same member
//   END_UNION(name)
//
// Types are int8, uint8, int16 ... uint64. What a list uses stands above it. Beside the list BexoGameSvr.def
// stand two files that make code of it:
//
//   BexoGameSvr.h     #pragma once
//                     #define RECORD_NAMESPACE BexoGameSvr
//                     #define RECORD_LIST "messages/room/BexoGameSvr.def"
//                     #include "messages/runtime/DeclareRecords.inc"
//
//   BexoGameSvr.cpp   #include "messages/room/BexoGameSvr.h"
//                     #define RECORD_NAMESPACE BexoGameSvr
//                     #define RECORD_LIST "messages/room/BexoGameSvr.def"
//                     #include "messages/runtime/DefineRecords.inc"
//
// A new record holds its defaults and zeros: CRequestHelloBXGPara hello{.dwTime = now}; is ready to be
// packed. Every record has the operations at the end of this file. To read a reply or to pack a request, use
// Exchange.h, which also deals with what goes wrong. Keep records above 16 KB on the heap (std::make_unique).
//
// A record knows which count belongs to which field. Reading never leaves the field, writing sets the count and
// leaves out what there is no room for:
//
//   guest.nick = login.text_szNick();                         a text, up to its first NUL
//   mail.unpack(entry.bytes_szM_acMsgPara());                 all bytes of a field
//   for (const TItem& item : reply.list_astItem()) ...        records or numbers
//
//   request.set_szOpenID(openId);                             a text is cut between two characters
//   request.set_szPlayData(frame);                            bytes, or a span of numbers
//   request.add_astItem().iSeq = 7;                           a new last record; in a full list it takes the last place
//   unit.choose_stValue(ETLV_MATCH_ID).stTMatchID = match;    a member of a union, from its defaults
#pragma once
#include "messages/runtime/Counted.h"
#include "messages/runtime/PdxBuffers.h"
#include "messages/runtime/PdxError.h"

namespace gemlo_pdx {

// What construct() and the text dump need to know of a record; RecordLayout.h has the details.
struct RecordLayout;
struct UnionLayout;

void construct(void* record, const RecordLayout& layout);
std::size_t largestSize(const RecordLayout& layout);
int visualize(const void* record, const RecordLayout& layout, PdxWriteBuf& out, int indent, char separator);
int visualize(const void* record, const RecordLayout& layout, WritableBytes out, std::size_t* used,
              int indent, char separator);
const char* visualize_ex(const void* record, const RecordLayout& layout, PdxWriteBuf& out, int indent,
                         char separator);
const char* visualize_ex(const void* record, const RecordLayout& layout, WritableBytes out, std::size_t* used,
                         int indent, char separator);

void construct(void* member, const UnionLayout& layout, std::int64_t selector);
int visualize(const void* member, const UnionLayout& layout, std::int64_t selector, PdxWriteBuf& out,
              int indent, char separator);
int visualize(const void* member, const UnionLayout& layout, std::int64_t selector, WritableBytes out,
              std::size_t* used, int indent, char separator);

}  // namespace gemlo_pdx

// The accessors of counted fields. What they call their parameters is no field's name. A structure that no list
// declares can have them too: PDX_BYTES(std::int8_t, szNick, 64, nNickLen).
#define PDX_SET_COUNT(count, value) count = static_cast<decltype(count)>(value)
#define PDX_ROOM(capacity, count) gemlo_pdx::roomFor<decltype(count)>(capacity)

#define PDX_LIST_READER(Type, name, capacity, count)            \
    template <class List = std::span<const Type>>               \
    List list_##name() const {                                  \
        return List(name, gemlo_pdx::countIn(count, capacity)); \
    }
#define PDX_NUMBERS(Type, name, capacity, count)                                                       \
    PDX_LIST_READER(Type, name, capacity, count)                                                       \
    template <class List = std::span<const Type>>                                                      \
    void set_##name(std::type_identity_t<List> newNumbers) {                                           \
        PDX_SET_COUNT(count, gemlo_pdx::putNumbers(name, PDX_ROOM(capacity, count), newNumbers.data(), \
                                                   newNumbers.size(), sizeof(Type)));                  \
    }
#define PDX_BYTES(Type, name, capacity, count)                                                   \
    gemlo_pdx::BytesView bytes_##name() const {                                                  \
        return gemlo_pdx::bytesIn(name, capacity, count);                                        \
    }                                                                                            \
    std::string_view text_##name() const {                                                       \
        return gemlo_pdx::textIn(name, capacity, count);                                         \
    }                                                                                            \
    template <class Value>                                                                       \
    void set_##name(const Value& newValue, std::size_t atMost = capacity) {                      \
        PDX_SET_COUNT(count, gemlo_pdx::put(name, PDX_ROOM(capacity, count), newValue, atMost)); \
    }
#define PDX_RECORDS(Record, name, capacity, count)                                              \
    PDX_LIST_READER(Record, name, capacity, count)                                              \
    template <class New = Record>                                                               \
    New& add_##name() {                                                                         \
        const std::size_t lastPlace = gemlo_pdx::countIn(count, PDX_ROOM(capacity, count) - 1); \
        PDX_SET_COUNT(count, lastPlace + 1);                                                    \
        return name[lastPlace] = New();                                                         \
    }
#define PDX_CHOICE(Union, name, selector)          \
    Union& choose_##name(std::int64_t newMember) { \
        PDX_SET_COUNT(selector, newMember);        \
        name.construct(newMember);                 \
        return name;                               \
    }

#define PDX_ARRAY_int8 PDX_BYTES
#define PDX_ARRAY_uint8 PDX_BYTES
#define PDX_ARRAY_int16 PDX_NUMBERS
#define PDX_ARRAY_int32 PDX_NUMBERS
#define PDX_ARRAY_uint32 PDX_NUMBERS
#define PDX_ARRAY_int64 PDX_NUMBERS

// The forms over a block report through `used` how far they got, after a failure too. A failed unpack leaves
// the record half filled: don't read it. A version is taken for the sake of callers that name one; no record
// has more than one form.
#define PDX_RECORD_OPERATIONS                                                                             \
    static const gemlo_pdx::RecordLayout layout;                                                          \
    static std::size_t staticGetMaxNetSize() {                                                            \
        return gemlo_pdx::largestSize(layout);                                                            \
    }                                                                                                     \
    int construct() {                                                                                     \
        gemlo_pdx::construct(this, layout);                                                               \
        return 0;                                                                                         \
    }                                                                                                     \
    int pack(gemlo_pdx::PdxWriteBuf& out, unsigned version = 0) const noexcept;                           \
    int pack(gemlo_pdx::WritableBytes out, std::size_t* used = nullptr, unsigned version = 0) const;      \
    int unpack(gemlo_pdx::PdxReadBuf& in, unsigned version = 0) noexcept;                                 \
    int unpack(gemlo_pdx::BytesView in, std::size_t* used = nullptr, unsigned version = 0);               \
    int visualize(gemlo_pdx::PdxWriteBuf& out, int indent, char separator) const {                        \
        return gemlo_pdx::visualize(this, layout, out, indent, separator);                                \
    }                                                                                                     \
    int visualize(gemlo_pdx::WritableBytes out, std::size_t* used, int indent, char separator) const {    \
        return gemlo_pdx::visualize(this, layout, out, used, indent, separator);                          \
    }                                                                                                     \
    const char* visualize_ex(gemlo_pdx::PdxWriteBuf& out, int indent, char separator) const {             \
        return gemlo_pdx::visualize_ex(this, layout, out, indent, separator);                             \
    }                                                                                                     \
    const char* visualize_ex(gemlo_pdx::WritableBytes out, std::size_t* used, int indent, char separator) \
        const {                                                                                           \
        return gemlo_pdx::visualize_ex(this, layout, out, used, indent, separator);                       \
    }

// A union needs to be told which member is meant; a selector that names none writes and reads nothing.
#define PDX_UNION_OPERATIONS(Name)                                                                        \
    static const gemlo_pdx::UnionLayout layout;                                                           \
    explicit Name(std::int64_t selector = 0);                                                             \
    int construct(std::int64_t selector) {                                                                \
        gemlo_pdx::construct(this, layout, selector);                                                     \
        return 0;                                                                                         \
    }                                                                                                     \
    int pack(std::int64_t selector, gemlo_pdx::PdxWriteBuf& out, unsigned version = 0) const noexcept;    \
    int pack(std::int64_t selector, gemlo_pdx::WritableBytes out, std::size_t* used = nullptr,            \
             unsigned version = 0) const;                                                                 \
    int unpack(std::int64_t selector, gemlo_pdx::PdxReadBuf& in, unsigned version = 0) noexcept;          \
    int unpack(std::int64_t selector, gemlo_pdx::BytesView in, std::size_t* used = nullptr,               \
               unsigned version = 0);                                                                     \
    int visualize(std::int64_t selector, gemlo_pdx::PdxWriteBuf& out, int indent, char separator) const { \
        return gemlo_pdx::visualize(this, layout, selector, out, indent, separator);                      \
    }                                                                                                     \
    int visualize(std::int64_t selector, gemlo_pdx::WritableBytes out, std::size_t* used, int indent,     \
                  char separator) const {                                                                 \
        return gemlo_pdx::visualize(this, layout, selector, out, used, indent, separator);                \
    }
