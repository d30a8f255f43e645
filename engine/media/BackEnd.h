// The one implementation at a time that stands behind a service: a silent one until the program brings its
// own.
#pragma once

#include <memory>

#include "engine/base/Single.h"

namespace engine {

template <class Service, class Silent>
class BackEnd {
public:
    static Service& get() {
        if (!held()) record();
        return *held();
    }
    static void use(std::unique_ptr<Service> service) { held() = std::move(service); }
    static Silent& record() {
        auto silent = std::make_unique<Silent>();
        Silent& recorder = *silent;
        use(std::move(silent));
        return recorder;
    }

private:
    static std::unique_ptr<Service>& held() { return single<std::unique_ptr<Service>>(); }
};

}  // namespace engine
