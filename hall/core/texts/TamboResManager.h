// The hall's own texts, by number, from the file that comes with the app. ResManager.h tells how they look.
//
//     hall.part<CTamboResManagerImp>().GetTamboHallStringByFormat(48, {errorCode})
#pragma once

#include "hall/core/TamboHall.h"
#include "hall/platform/files/ResManager.h"

namespace SorvGame {

class CTamboResManagerImp final : public HallPart {
public:
    CTamboResManagerImp();  // without the file all texts are empty, and the hall works on

    std::string GetTamboHallStringByFormat(
        std::uint32_t id, std::initializer_list<ZKGPlatform::PlaceholderValue> values = {}) const {
        return texts_.LoadStringByFormat(id, values);
    }

private:
    CResManagerImp texts_;
};

}  // namespace SorvGame
