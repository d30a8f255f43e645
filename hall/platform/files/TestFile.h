// For tests: the path of a file in a folder of this process's own, which goes when the process ends.
#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>
#include <string_view>

inline std::string TestFile(std::string_view name) {
    struct Folder {
        std::filesystem::path path =
            std::filesystem::temp_directory_path() / ("zozuv-test-" + std::to_string(getpid()));
        Folder() { std::filesystem::create_directory(path); }
        ~Folder() { std::filesystem::remove_all(path); }
    };
    static const Folder folder;
    return folder.path / name;
}
