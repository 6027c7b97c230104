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
    // The names of functions of the running program, one for each address; that of a library where nobody knows more.
    static std::vector<std::string> FunctionsAt(const std::vector<std::uint64_t>& addresses);
};
