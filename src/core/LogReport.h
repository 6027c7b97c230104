#pragma once
#include <string_view>

// The report of a connection's course, for the support. Written while the player has it recorded; no tokens in it.
struct LogReport {
    static void Info(std::string_view text);
    static void Warning(std::string_view text);
    static void Error(std::string_view text);
};
