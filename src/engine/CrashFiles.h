#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// What the program leaves behind when it crashes, or when its main loop stands still: a file that the signal's handler
// writes, with nothing but what a handler may do. CrashRecord reads it.
namespace CrashFiles {

struct Wishes {
    bool crashes = true;
    bool hangs = true;  // of more than some seconds
};
// From now on, in this folder; called by the main thread. Does nothing where somebody else answers to crashes already,
// as the sanitizers do.
void Watch(const std::filesystem::path& folder, Wishes wishes);
void StopWatching();
bool Beat();  // the main loop goes on. True when it had stood still, and there is a file about it now

// ---- What such a file tells besides. Nothing of it may be secret.
void SetFacts(std::string_view facts);  // "NAME VALUE" in each line, in place of those before
void Note(std::string_view line);       // the latest ones are kept; from any thread
std::vector<std::string> Notes();       // the oldest first

}  // namespace CrashFiles
