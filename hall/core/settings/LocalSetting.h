// Small numbers that the hall leaves for later in "TamboHallSettings.xml" of the save folder, each as an attribute of its
// section:
//
//     <Settings><MainSvr port="0">0</MainSvr></Settings>
#pragma once

#include <string>

namespace SorvGame {

class CLocalSetting {
public:
    static int GetInt(const std::string& section, const std::string& key, int defaultValue);
    // False when it could not be saved; the file is never created here.
    static bool SetInt(const std::string& section, const std::string& key, int value);
};

}  // namespace SorvGame
