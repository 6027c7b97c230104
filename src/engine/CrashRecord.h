#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

// Something that went wrong. Read tells it from a file of CrashFiles, whose functions have the names that this
// machine's files give them, as long as these are still the same.
struct CrashRecord {
    enum class Kind { Crash, Hang, Error };
    Kind kind{};
    std::string reason;  // "SIGSEGV: Segmentation fault"
    std::int64_t time = 0;
    std::map<std::string, std::string> facts;
    std::vector<std::string> notes, stack;

    static CrashRecord Read(const std::filesystem::path& file);  // throws std::runtime_error
    // Fills in the functions of the running program by their addresses; the library's name where nobody knows more.
    static void NameFunctions(std::map<std::uint64_t, std::string>& names);
};
