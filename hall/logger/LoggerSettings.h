// Where the game's makers take logs. The program changes it before it starts the hall:
//
//     GetLoggerSettings().uploadAddress = "https://127.0.0.1:8443/reportfile.php";
//
// Assign {} for the built-in ones.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

namespace ZKGLoggerSystem {

struct LoggerSettings {
    std::string uploadAddress = "https://log.zozuv.example/reportfile.php";
    std::filesystem::path trustedCertificates{};  // a PEM file; empty: those of the system

    // The logging server, which asks for logs and hands out settings. Without a name there is none.
    std::string serverHost{};
    std::uint16_t serverPort = 443;
    std::string sealingKey = "ZozuvLog";  // what it shares with its clients; 16 bytes at most
};

LoggerSettings& GetLoggerSettings();

}  // namespace ZKGLoggerSystem
