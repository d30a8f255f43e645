#include "sdk/WithoutEffect.h"

namespace {

class NothingNew final : public cu::IVersionMgr {
    bool Initialize(cu::IVersionMgrCallback&, std::string_view) override { return true; }
    bool CheckAppUpdate() override { return true; }
    bool Poll() override { return false; }
    void Proceed(bool) override {}
    std::uint32_t GetLastError() const override { return 0; }
};

}  // namespace

std::unique_ptr<cu::IVersionMgr> CreateVersionMgr() {
    return std::make_unique<NothingNew>();
}
