#include "PictureHead.h"

using namespace std::string_view_literals;

static unsigned Number(std::string_view file, std::size_t at, std::size_t bytes) {
    unsigned number = 0;
    for (const char byte : file.substr(at, bytes))
        number = number << 8 | static_cast<unsigned char>(byte);
    return number;
}

// The sizes stand in the first segment that begins a frame.
static std::optional<PictureHead> ReadJpeg(std::string_view file) {
    constexpr unsigned kFrame = 0xC0, kLastFrame = 0xCF, kHuffman = 0xC4, kExtension = 0xC8, kArithmetic = 0xCC;
    constexpr unsigned kRestart = 0xD0, kEnd = 0xD9, kPadding = 0xFF;
    for (std::size_t at = 2; at + 9 <= file.size() && file[at] == '\xFF';) {
        const unsigned kind = Number(file, at + 1, 1);
        if (kind == kPadding) {
            ++at;
            continue;
        }
        if (kind < kFrame || (kind >= kRestart && kind <= kEnd))
            return {};  // these have no length: what follows would be misread, and a picture pass for a small one
        if (kind >= kFrame && kind <= kLastFrame && kind != kHuffman && kind != kExtension && kind != kArithmetic)
            return PictureHead{Number(file, at + 7, 2), Number(file, at + 5, 2)};
        at += 2 + Number(file, at + 2, 2);
    }
    return {};
}

std::optional<PictureHead> PictureHead::Read(std::string_view file) {
    constexpr std::size_t kPngHead = 24;
    if (file.starts_with("\x89PNG\r\n\x1a\n"sv) && file.size() >= kPngHead)
        return PictureHead{Number(file, 16, 4), Number(file, 20, 4)};
    return file.starts_with("\xFF\xD8"sv) ? ReadJpeg(file) : std::nullopt;
}
