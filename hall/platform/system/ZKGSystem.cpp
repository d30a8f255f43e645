#include "hall/platform/system/ZKGSystem.h"

#include "hall/platform/storage/ZKGDir.h"

namespace ZKGPlatform {
namespace {

ZKGSystem* instance = nullptr;

}  // namespace

ZKGSystem::ZKGSystem()
    : before_(std::exchange(instance, this)), textCodec_(ZKGDir::GetAppPath() + "GB2312.dat") {}

ZKGSystem::~ZKGSystem() {
    instance = before_;
}

ZKGSystem* ZKGSystem::CreatZKGSystemInstance() {
    if (!instance) static ZKGSystem system;
    return instance;
}

ZKGSystem* ZKGSystem::GetInstance() {
    return instance;
}

void ZKGSystem::Process() {
    connectionPool_.Process();
    mainRunLoop_.execute();
}

}  // namespace ZKGPlatform
