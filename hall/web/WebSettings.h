// Where the hall's web services are, and whom it trusts there. The program changes them before it starts the
// hall:
//
//     GetWebSettings().productionBase = "https://127.0.0.1:8443";
//     GetWebSettings().trustedCertificates = "localserver.pem";
//
// Assign {} for the built-in ones.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

namespace SorvGame {

struct WebSettings {
    // Scheme and host, without a path. They hold until a server list names other hosts; the first family's
    // logins always go there.
    std::string productionBase = "https://cgi.zozuv.example";
    std::string testBase = "https://cgi-test.zozuv.example";

    std::string feedbackHost = "https://support.zozuv.example";  // takes what players write to the makers
    std::string referer =
        "http://www.zozuv.example/client";  // where downloads and uploads say they come from
    std::size_t largestAnswer = 64 << 20;   // bytes that the hall's own clients take

    std::filesystem::path trustedCertificates{};  // a PEM file; empty: those of the system

    // The number under which the first messaging service knows the game when a player asks for his own
    // profile.
    std::uint32_t selfProfileAppId = 1000087;
};

WebSettings& GetWebSettings();

}  // namespace SorvGame
