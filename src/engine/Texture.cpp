#include "Texture.h"

#include <SDL2/SDL_image.h>

#include <cstring>
#include <stdexcept>
#include <utility>

#include "AssetSource.h"
#include "Log.h"

int Texture::Width() const {
    Unpack();
    return width_;
}

int Texture::Height() const {
    Unpack();
    return height_;
}

const std::vector<std::uint32_t>& Texture::Pixels() const {
    Unpack();
    return pixels_;
}

void Texture::SetPixels(std::vector<std::uint32_t> pixels) {
    if (pixels.size() != Pixels().size())
        throw std::invalid_argument("a picture of another size");
    pixels_ = std::move(pixels);
    ++changes_;
}

void Texture::Unpack() const {
    if (file_.empty())
        return;
    const std::string file = std::exchange(file_, {});
    using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;
    const Surface read(IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1), SDL_FreeSurface);
    const Surface plain(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr,
                        SDL_FreeSurface);
    if (!plain) {
        Log::Error("the picture " + name + " can't be read: " + SDL_GetError());
        return;
    }
    width_ = plain->w;
    height_ = plain->h;
    const auto width = static_cast<std::size_t>(width_);
    pixels_.resize(width * static_cast<std::size_t>(height_));
    for (int y = 0; y < height_; ++y)
        std::memcpy(&pixels_[static_cast<std::size_t>(y) * width],
                    static_cast<const char*>(plain->pixels) + static_cast<std::ptrdiff_t>(y) * plain->pitch,
                    width * sizeof(std::uint32_t));
}

Shared<Texture> FindSprite(const std::string& atlas, const std::string& name) {
    static std::unordered_map<std::string, Shared<Texture>> known;  // the missing ones too
    if (name.empty())
        return nullptr;
    const std::string path = "Sprites/" + (atlas.empty() ? "" : atlas + "/") + name + ".png";
    const auto found = known.find(path);
    if (found != known.end() && (found->second || !AssetSource::Current()))
        return found->second;
    return known[path] = std::dynamic_pointer_cast<Texture>(Assets::Load(path));
}
