#include "AppFolders.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace AppFolders {

namespace {

fs::path HomeFolder(const char* variable, const char* below) {
    if (const char* folder = std::getenv(variable); folder && *folder == '/')
        return fs::path(folder) / "norwend";
    const char* home = std::getenv("HOME");
    return fs::path(home && *home ? home : "/tmp") / below / "norwend";
}

fs::path FindContent() {
    std::error_code error;
    for (fs::path folder = Programs(); folder.has_relative_path(); folder = folder.parent_path())
        if (fs::is_directory(folder / "content", error))
            return folder / "content";
    return "/usr/share/norwend/content";
}

fs::path data, cache, documents;

const fs::path& Made(fs::path& folder, const char* variable, const char* below) {
    if (folder.empty())
        folder = HomeFolder(variable, below);
    std::error_code error;  // whoever writes there says what is wrong
    fs::create_directories(folder, error);
    return folder;
}

}  // namespace

fs::path Programs() {
    std::error_code error;
    return fs::read_symlink("/proc/self/exe", error).parent_path();
}
const fs::path& Content() {
    static const fs::path content = FindContent();
    return content;
}
const fs::path& Data() {
    return Made(data, "XDG_DATA_HOME", ".local/share");
}
const fs::path& Cache() {
    return Made(cache, "XDG_CACHE_HOME", ".cache");
}

fs::path Documents() {
    const char* home = std::getenv("HOME");
    return !documents.empty() ? documents : fs::path(home && *home ? home : "/tmp") / "Documents";
}

void UseFolder(const fs::path& folder) {
    data = folder / "data";
    cache = folder / "cache";
    documents = folder / "documents";
}

bool IsSafe(std::string_view path) {
    if (path.empty() || path[0] == '/' || path.find('\\') != path.npos || path.find('\0') != path.npos)
        return false;
    for (const auto& part : fs::path(path))
        if (part == "..")
            return false;
    return true;
}

}  // namespace AppFolders

namespace Files {

std::string Read(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in || fs::is_directory(file))
        throw std::runtime_error(file.string() + " can't be read");
    std::string bytes((std::istreambuf_iterator<char>(in)), {});
    if (in.bad())
        throw std::runtime_error(file.string() + " can't be read to its end");
    return bytes;
}

void Write(const fs::path& file, std::string_view bytes, bool onlyOwnerMayRead) {
    const auto fail = [&] { throw std::runtime_error(file.string() + " can't be written"); };
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    std::string temporary = file.string() + ".XXXXXX";
    const int descriptor = ::mkstemp(temporary.data());  // for the owner alone
    if (descriptor < 0)
        fail();
    bool good = onlyOwnerMayRead || ::fchmod(descriptor, 0644) == 0;
    for (std::size_t done = 0; good && done < bytes.size();) {
        const ssize_t written = ::write(descriptor, bytes.data() + done, bytes.size() - done);
        good = written > 0;
        done += good ? static_cast<std::size_t>(written) : 0;
    }
    good = ::fsync(descriptor) == 0 && good;
    good = ::close(descriptor) == 0 && good;
    if (!good || ::rename(temporary.c_str(), file.c_str()) != 0) {
        ::unlink(temporary.c_str());
        fail();
    }
}

}  // namespace Files
