// The game's fixed data: rooms, items, prices, texts. All of it comes in one archive, "config.dat", packaged
// with the program; a newer one may have been downloaded.
//
//     auto& archive = ConfigLoadModel::GetInstance();
//     archive.Init();                            // at launch, and after a download
//     configTable<LanguageCfgLoader>().find(3);  // ConfigTable.h
//
// The newer of the two counts, the downloaded one when they are equal. One that is damaged never counts, and a
// damaged download is removed.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "game/shared/CXSingleton.h"

namespace game {

class ConfigLoadModel : public CXSingleton<ConfigLoadModel> {
public:
    void Init();
    // The entry's bytes, good until the next `Init`; null when there is no such entry.
    std::span<const std::uint8_t> GetConfigFileData(std::string_view name) const;
    std::string GetVersionString() const;        // "1.46.2.0"
    int GetEdition() const { return edition_; }  // another one whenever the entries have been read anew

    static std::string GetConfigFileName();     // where a downloaded archive belongs
    static std::string GetDravoDownLoadPath();  // where updates arrive
    static std::string
    GetDravoResourceUsePath();  // what is installed of them; sought before the packaged files

    // Whether these bytes are a whole archive. Ask before they replace the downloaded one.
    static bool IsValid(std::string_view archive);

private:
    struct Configuration {
        std::int32_t version = 0;
        std::map<std::string, std::string, std::less<>> entries;
    };
    static std::optional<Configuration> Read(std::string_view bytes);
    static std::optional<Configuration> Load(std::string_view name);

    Configuration archive_;
    int edition_ = 0;
};

}  // namespace game
