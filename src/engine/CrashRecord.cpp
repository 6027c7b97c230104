#include "CrashRecord.h"

#include <cxxabi.h>
#include <elf.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <memory>
#include <sstream>

#include "AppFolders.h"
#include "ParseText.h"

namespace fs = std::filesystem;

namespace {

struct Frame {
    std::uint64_t address = 0;
    std::string module{};        // the path of its file
    std::uint64_t place = 0;     // in that file, then as the module itself counts
    std::string function{};      // empty: nobody knows
    std::uint64_t distance = 0;  // from the function's beginning
};

std::uint64_t ReadHex(std::string_view text) {
    return TakeNumber<std::uint64_t>(text, 16).value_or(0);
}

// "7f12a000-7f13b000 r-xp 00021000 08:01 1234   /usr/lib/libm.so.6"
void FindModule(const std::string& map, std::vector<Frame>& frames) {
    std::istringstream words(map);
    std::string range, access, offset, device, inode, path;
    words >> range >> access >> offset >> device >> inode;
    std::getline(words >> std::ws, path);
    const std::uint64_t begin = ReadHex(range), end = ReadHex(range.substr(range.find('-') + 1));
    for (Frame& frame : frames)
        if (begin <= frame.address && frame.address < end) {
            frame.module = path;
            frame.place = frame.address - begin + ReadHex(offset);
        }
}

template <class T>
std::vector<T> ReadTable(std::ifstream& file, std::uint64_t offset, std::uint64_t bytes) {
    std::vector<T> table(bytes / sizeof(T));
    file.seekg(static_cast<std::streamoff>(offset));
    if (!file.read(reinterpret_cast<char*>(table.data()), static_cast<std::streamsize>(table.size() * sizeof(T))))
        throw std::runtime_error("a program that ends too early");
    return table;
}

std::string Readable(const char* symbol) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, &status),
                                                      std::free);
    return name ? name.get() : symbol;
}

// The names of functions in one program or library.
void NameFunctions(const std::string& path, const std::vector<Frame*>& frames) {
    std::ifstream file(path, std::ios::binary);
    const auto head = ReadTable<Elf64_Ehdr>(file, 0, sizeof(Elf64_Ehdr)).at(0);
    if (std::memcmp(head.e_ident, ELFMAG, SELFMAG) != 0 || head.e_ident[EI_CLASS] != ELFCLASS64)
        return;
    for (const auto& part : ReadTable<Elf64_Phdr>(file, head.e_phoff, head.e_phnum * sizeof(Elf64_Phdr)))
        if (part.p_type == PT_LOAD && part.p_flags & PF_X)  // there is one
            for (Frame* frame : frames)
                frame->place += part.p_vaddr - part.p_offset;
    auto sorted = frames;
    std::sort(sorted.begin(), sorted.end(), [](const Frame* a, const Frame* b) { return a->place < b->place; });
    const auto sections = ReadTable<Elf64_Shdr>(file, head.e_shoff, head.e_shnum * sizeof(Elf64_Shdr));
    for (const auto& section : sections) {
        if (section.sh_type != SHT_SYMTAB && section.sh_type != SHT_DYNSYM)
            continue;
        const auto& texts = sections.at(section.sh_link);
        const auto names = ReadTable<char>(file, texts.sh_offset, texts.sh_size);
        for (const auto& symbol : ReadTable<Elf64_Sym>(file, section.sh_offset, section.sh_size))
            if (ELF64_ST_TYPE(symbol.st_info) == STT_FUNC && symbol.st_name < names.size())
                for (auto frame = std::lower_bound(sorted.begin(), sorted.end(), symbol.st_value,
                                                   [](const Frame*one, auto place) { return one->place < place; });
                     frame != sorted.end() && (*frame)->place < symbol.st_value + symbol.st_size; ++frame)
                    if ((*frame)->function.empty()) {
                        (*frame)->function = Readable(&names[symbol.st_name]);
                        (*frame)->distance = (*frame)->place - symbol.st_value;
                    }
    }
}

void NameAll(std::vector<Frame>& frames, fs::file_time_type crashed) {
    std::map<std::string, std::vector<Frame*>> modules;
    for (Frame& frame : frames)
        modules[frame.module].push_back(&frame);
    for (const auto& [path, own] : modules)
        try {
            if (path.starts_with('/') && fs::last_write_time(path) < crashed)
                NameFunctions(path, own);
        } catch (const std::exception&) {  // then numbers have to do
        }
}
std::vector<std::string> Describe(std::vector<Frame>& frames, fs::file_time_type crashed) {
    NameAll(frames, crashed);
    std::vector<std::string> lines;
    for (const Frame& frame : frames) {
        std::ostringstream line;
        line << std::hex << fs::path(frame.module).filename().string() << "+0x" << frame.place;
        if (!frame.function.empty())
            line << " " << frame.function << "+0x" << frame.distance;
        lines.push_back(line.str());
    }
    return lines;
}

}  // namespace

CrashRecord CrashRecord::Read(const fs::path& file) {
    std::istringstream text(Files::Read(file));
    CrashRecord record;
    std::vector<Frame> frames;
    bool isMap = false;
    for (std::string line; std::getline(text, line);) {
        const std::size_t space = std::min(line.find(' '), line.size());
        const std::string name = line.substr(0, space), value = line.substr(std::min(space + 1, line.size()));
        if (isMap) {
            FindModule(line, frames);
        } else if (name == "maps") {
            isMap = true;
        } else if (name == "signal") {
            const int signal = std::atoi(value.c_str());
            const char* name = sigabbrev_np(signal);
            record.kind = signal == SIGUSR2 ? Kind::Hang : Kind::Crash;
            record.reason = record.kind == Kind::Hang
                                ? "The main loop stands still"
                                : std::string("SIG") + (name ? name : "?") + ": " + strsignal(signal);
        } else if (name == "time") {
            record.time = std::atoll(value.c_str());
        } else if (name == "note") {
            record.notes.push_back(value);
        } else if (name == "frame") {
            frames.push_back({ReadHex(value) - !frames.empty()});  // where it was called: it returns behind that
        } else {
            record.facts[name] = value;
        }
    }
    if (record.reason.empty())
        throw std::runtime_error(file.string() + " is no record of a crash");
    record.stack = Describe(frames, fs::last_write_time(file));
    return record;
}

void CrashRecord::NameFunctions(std::map<std::uint64_t, std::string>& names) {
    std::vector<Frame> frames;
    for (const auto& [address, name] : names)
        frames.push_back({address});
    std::ifstream maps("/proc/self/maps");
    for (std::string line; std::getline(maps, line);)
        FindModule(line, frames);
    NameAll(frames, fs::file_time_type::clock::now());
    for (const Frame& frame : frames)
        names[frame.address] = frame.function.empty() ? fs::path(frame.module).filename().string() : frame.function;
}
