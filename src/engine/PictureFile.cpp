#include "PictureFile.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <stdexcept>

PictureFile PictureFile::Unpack(std::string_view file, int largest) {
    // Before the first one: the library doesn't like it when two threads do so.
    [[maybe_unused]] static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;
    const Surface read(IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1), SDL_FreeSurface);
    Surface plain(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr, SDL_FreeSurface);
    if (!plain)
        throw std::runtime_error(SDL_GetError());
    if (const int side = std::max(plain->w, plain->h); largest && side > largest) {
        Surface smaller(
            SDL_CreateRGBSurfaceWithFormat(0, std::max(1, plain->w * largest / side),
                                           std::max(1, plain->h * largest / side), 32, SDL_PIXELFORMAT_ARGB8888),
            SDL_FreeSurface);
        if (!smaller || SDL_SoftStretchLinear(plain.get(), nullptr, smaller.get(), nullptr) != 0)
            throw std::runtime_error(SDL_GetError());
        plain = std::move(smaller);
    }
    PictureFile picture{plain->w, plain->h, {}};
    const auto width = static_cast<std::size_t>(plain->w);
    picture.pixels.resize(width * static_cast<std::size_t>(plain->h));
    for (int y = 0; y < plain->h; ++y)
        std::memcpy(&picture.pixels[static_cast<std::size_t>(y) * width],
                    static_cast<const char*>(plain->pixels) + static_cast<std::ptrdiff_t>(y) * plain->pitch,
                    width * sizeof(std::uint32_t));
    return picture;
}
