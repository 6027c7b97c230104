#pragma once
#include <string>
#include <string_view>

// The report of a connection's course, for the support: a file of lines, each encrypted on its own. It is written while
// the player has it recorded, and only where the deployment has provided a key. No token ever stands in it.
struct LogReport {
    static void Provision(std::string_view keyBase64, std::string_view ivBase64);  // 32 and 16 bytes; empty for none
    static void Info(std::string_view text);
    static void Warning(std::string_view text);
    static void Error(std::string_view text);
    static void Clear();
    static std::string Decode(std::string_view line);  // what whoever has the key reads
};
