// A back end of C++ functions in place of the Java side, for the desktop program and for tests:
//
//     auto table = std::make_shared<host::FunctionTable>();
//     table->add("com/zankgame/SorvSDK/SorvHelper", "GetGameVersion", [] { return std::string("1.46.2.0");
//     }); host::use(table);
//
// As on the phone, a method is found only under its exact signature, which follows from the function's types.
#pragma once

#include <filesystem>
#include <map>
#include <mutex>

#include "host/Host.h"

namespace host {

class FunctionTable : public Backend {
public:
    // Replaces the function that stood there under the same class, name and signature.
    void add(std::string_view owner, std::string_view name, Function function);
    std::optional<Value> call(const Method& method, std::span<const Value> arguments) override;

private:
    std::mutex lock_;
    std::map<std::string, Function, std::less<>> functions_;
};

// What the desktop program knows about its surroundings.
struct Desktop {
    // Holds all that the game keeps; empty: "zozuv" below the user's data and cache folders.
    std::filesystem::path folder{};
    std::string version = "1.46.2.0";
    std::int32_t screenWidth = 0;  // pixels
    std::int32_t screenHeight = 0;
    std::filesystem::path resources{};  // what comes packaged with the app
};

// A table that answers as the phone's Java side does: real folders (made when missing), versions, language,
// network.
std::shared_ptr<FunctionTable> desktop(const Desktop& desktop);

// Puts that table behind the seam and hands over the folders, as the Java side does when the app starts.
std::shared_ptr<FunctionTable> startDesktop(const Desktop& desktop);

}  // namespace host
