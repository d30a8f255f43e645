// What packing and unpacking costs. "copies" is the time in plain copies of the same bytes.
#include <benchmark/benchmark.h>

#include "messages/community/DBAssistSvr.h"
#include "messages/room/BexoGameSvr.h"

#if __has_include("ItemList.pb.h")
#include "ItemList.pb.h"
#endif

namespace {

using Clock = std::chrono::steady_clock;
using Bytes = std::vector<std::uint8_t>;

double secondsOf(auto step, std::size_t rounds) {
    auto start = Clock::now();
    for (std::size_t i = 0; i < rounds; ++i) step();
    return std::chrono::duration<double>(Clock::now() - start).count() / static_cast<double>(rounds);
}

double secondsToCopy(const Bytes& bytes) {
    Bytes copy(bytes.size());
    return secondsOf(
        [&] {
            std::memcpy(copy.data(), bytes.data(), bytes.size());
            benchmark::DoNotOptimize(copy.data());
            benchmark::ClobberMemory();
        },
        100'000);
}

void measure(benchmark::State& state, const Bytes& bytes, auto step) {
    double copy = secondsToCopy(bytes);
    auto start = Clock::now();
    for (auto _ : state) step();
    double seconds =
        std::chrono::duration<double>(Clock::now() - start).count() / static_cast<double>(state.iterations());
    state.counters["bytes"] = static_cast<double>(bytes.size());
    state.counters["copies"] = seconds / copy;
}

template <class Record>
void packAndUnpack(benchmark::State& state, const Record& record) {
    Bytes bytes(Record::staticGetMaxNetSize());
    std::size_t size = 0;
    if (record.pack(bytes, &size) != 0) return state.SkipWithError("The record can't be packed.");
    bytes.resize(size);
    auto read = std::make_unique<Record>();
    measure(state, bytes, [&] {
        benchmark::DoNotOptimize(record.pack(bytes));
        benchmark::DoNotOptimize(read->unpack(bytes));
        benchmark::ClobberMemory();
    });
}

void RoomLogin(benchmark::State& state) {
    using namespace BexoGameSvr;
    auto login = std::make_unique<CRequestLoginBXGPara>();
    login->stClientInfo = {.nNickLen = 12, .nOpenIDLen = 32, .nHeadUrlLen = 80};
    login->nTLVNum = 2;
    login->astTLVInfo[0].nType = ETLV_PLAYER_CAPABILITY;
    login->astTLVInfo[1].nType = ETLV_MATCH_ID;
    packAndUnpack(state, *login);
}
BENCHMARK(RoomLogin);

void MoveResult(benchmark::State& state) {
    packAndUnpack(state, BexoGameSvr::CNotifyGameDataBXGPara{.nGameDataLen = 64});
}
BENCHMARK(MoveResult);

constexpr int kItems = 256;

void ItemList(benchmark::State& state) {
    auto items = std::make_unique<DBAssistSvr::TItemBlob>();
    items->nItemCount = kItems;
    for (int i = 0; i < kItems; ++i)
        items->astItem[i] = {.iSeq = i,
                             .iID = 20000 + i,
                             .iCount = 1,
                             .iBuyTime = 1700000000,
                             .iStartTime = 1700000000,
                             .iValidTime = 1800000000,
                             .nReservedLen = 8};
    packAndUnpack(state, *items);
}
BENCHMARK(ItemList);

#if __has_include("ItemList.pb.h")
void ItemListByProtobuf(benchmark::State& state) {
    comparison::ItemList list, read;
    for (int i = 0; i < kItems; ++i) {
        comparison::Item& item = *list.add_items();
        item.set_seq(i);
        item.set_id(20000 + i);
        item.set_count(1);
        item.set_buy_time(1700000000);
        item.set_start_time(1700000000);
        item.set_valid_time(1800000000);
        item.set_reserved(std::string(8, '\0'));
    }
    Bytes bytes(list.ByteSizeLong());
    measure(state, bytes, [&] {
        list.SerializeToArray(bytes.data(), static_cast<int>(list.ByteSizeLong()));
        read.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()));
        benchmark::ClobberMemory();
    });
}
BENCHMARK(ItemListByProtobuf);
#endif

}  // namespace
