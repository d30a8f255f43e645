#include "sdk/VersionMgr.h"

namespace {

class NothingNew : public cu::IVersionMgr {
    bool Initialize(cu::IVersionMgrCallback&, std::string_view) override { return true; }
    bool CheckAppUpdate() override { return true; }
    bool Poll() override { return false; }
    void Proceed(bool) override {}
    std::uint32_t GetLastError() const override { return 0; }
};

std::function<std::unique_ptr<cu::IVersionMgr>()>& creator() {
    static std::function<std::unique_ptr<cu::IVersionMgr>()> create;
    return create;
}

}  // namespace

std::unique_ptr<cu::IVersionMgr> CreateVersionMgr() {
    return creator() ? creator()() : std::make_unique<NothingNew>();
}

void UseVersionMgr(std::function<std::unique_ptr<cu::IVersionMgr>()> create) {
    creator() = std::move(create);
}
