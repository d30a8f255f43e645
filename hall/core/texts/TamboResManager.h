// The hall's own texts, by number, from the file that comes with the app. ResManager.h tells how they look.
//
//     CallGameUICmd(GAMEUICMD_ERROR_TEXT, GetTamboHallStringByFormat(48, {errorCode}));
#pragma once

#include "hall/core/modules/Modules.h"
#include "hall/platform/files/ResManager.h"

namespace SorvGame {

class CTamboResManagerImp final : public ITamboObject {
public:
    static constexpr auto ModuleId = eumMODULEID::ResMgr;

    bool Initialize() override;  // without the file all texts are empty, and the hall works on
    void Unitialize() override { texts_.Finalize(); }
    const CResManagerImp& texts() const { return texts_; }

private:
    CResManagerImp texts_;
};

// Empty when there is no such text, or no hall.
std::string GetTamboHallStringByFormat(std::uint32_t id,
                                       std::initializer_list<ZKGPlatform::PlaceholderValue> values = {});

}  // namespace SorvGame
