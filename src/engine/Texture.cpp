#include "Texture.h"

#include <stdexcept>
#include <utility>

#include "AssetSource.h"
#include "Log.h"
#include "PictureFile.h"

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
    try {
        PictureFile picture = PictureFile::Unpack(file);
        width_ = picture.width;
        height_ = picture.height;
        pixels_ = std::move(picture.pixels);
    } catch (const std::runtime_error& error) {
        Log::Error("the picture " + name + " can't be read: " + error.what());
    }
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
