#include "hall/platform/files/LoginInfo.h"

namespace SorvGame {

ZKGLoginInfo& ZKGLoginInfo::GetInstance() {
    static ZKGLoginInfo info;
    return info;
}

}  // namespace SorvGame
