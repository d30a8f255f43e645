// How messages are declared. A record is a plain structure whose fields travel one after the other,
// big-endian, with no tags in between. Each namespace lists its records in one .def file, a line a field, in
// wire order:
//
//   RECORD(TItem, 34)                           name, largest packed size
//     F(int32, iSeq)                            a number
//     F(int32, iValidTime, -1)                  a number with a default other than 0
//     F(int16, nReservedLen)
//     ARRAY(int8, szReserved, 8, nReservedLen)  room for 8, the field nReservedLen tells how many are used
//   END_RECORD(TItem)
//
//   CLEARED_RECORD(name, size)                  a record whose construct() clears its arrays as well
//   RESULT(type, name [, default])              the number by which a reply tells success or failure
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
#pragma once
#include "messages/runtime/PdxBuffers.h"
#include "messages/runtime/PdxError.h"

namespace gemlo_pdx {

// What construct() and the text dump need to know of a record; RecordLayout.h has the details.
struct RecordLayout;
struct UnionLayout;

void construct(void* record, const RecordLayout& layout);
int visualize(const void* record, const RecordLayout& layout, PdxWriteBuf& out, int indent, char separator);
int visualize(const void* record, const RecordLayout& layout, Bytes out, std::size_t* used, int indent,
              char separator);
const char* visualize_ex(const void* record, const RecordLayout& layout, PdxWriteBuf& out, int indent,
                         char separator);
const char* visualize_ex(const void* record, const RecordLayout& layout, Bytes out, std::size_t* used,
                         int indent, char separator);

void construct(void* member, const UnionLayout& layout, std::int64_t selector);

template <class Record>
int packBlock(const Record& record, Bytes block, std::size_t* used) {
    if (!block.data) return PdxError::kNullPointer;
    PdxWriteBuf out(block);
    int result = record.pack(out);
    if (used) *used = out.used;
    return result;
}

template <class Record>
int unpackBlock(Record& record, BytesView block, std::size_t* used) {
    if (!block.data) return PdxError::kNullPointer;
    PdxReadBuf in(block);
    int result = record.unpack(in);
    if (used) *used = in.used;
    return result;
}

}  // namespace gemlo_pdx

// The forms over a block report through `used` how far they got, after a failure too. A failed unpack leaves
// the record half filled: don't read it.
#define PDX_RECORD_OPERATIONS                                                                             \
    static const gemlo_pdx::RecordLayout layout;                                                          \
    void construct() {                                                                                    \
        gemlo_pdx::construct(this, layout);                                                               \
    }                                                                                                     \
    int pack(gemlo_pdx::PdxWriteBuf& out) const noexcept;                                                 \
    int pack(gemlo_pdx::Bytes out, std::size_t* used = nullptr) const {                                   \
        return gemlo_pdx::packBlock(*this, out, used);                                                    \
    }                                                                                                     \
    int unpack(gemlo_pdx::PdxReadBuf& in) noexcept;                                                       \
    int unpack(gemlo_pdx::BytesView in, std::size_t* used = nullptr) {                                    \
        return gemlo_pdx::unpackBlock(*this, in, used);                                                   \
    }                                                                                                     \
    int visualize(gemlo_pdx::PdxWriteBuf& out, int indent, char separator) const {                        \
        return gemlo_pdx::visualize(this, layout, out, indent, separator);                                \
    }                                                                                                     \
    int visualize(gemlo_pdx::Bytes out, std::size_t* used, int indent, char separator) const {            \
        return gemlo_pdx::visualize(this, layout, out, used, indent, separator);                          \
    }                                                                                                     \
    const char* visualize_ex(gemlo_pdx::PdxWriteBuf& out, int indent, char separator) const {             \
        return gemlo_pdx::visualize_ex(this, layout, out, indent, separator);                             \
    }                                                                                                     \
    const char* visualize_ex(gemlo_pdx::Bytes out, std::size_t* used, int indent, char separator) const { \
        return gemlo_pdx::visualize_ex(this, layout, out, used, indent, separator);                       \
    }

// A union needs to be told which member is meant; a selector that names none writes and reads nothing. Who
// changes the selector of a record that exists calls construct() of the union, for the member's defaults.
#define PDX_UNION_OPERATIONS(Name)                                               \
    static const gemlo_pdx::UnionLayout layout;                                  \
    explicit Name(std::int64_t selector = 0);                                    \
    void construct(std::int64_t selector) {                                      \
        gemlo_pdx::construct(this, layout, selector);                            \
    }                                                                            \
    int pack(std::int64_t selector, gemlo_pdx::PdxWriteBuf& out) const noexcept; \
    int unpack(std::int64_t selector, gemlo_pdx::PdxReadBuf& in) noexcept;
