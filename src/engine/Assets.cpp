#include "Assets.h"

#include <map>
#include <vector>

#include "AnimationClip.h"
#include "AppFolders.h"
#include "AssetSource.h"
#include "LayoutText.h"
#include "Log.h"
#include "Rendering.h"
#include "SceneObject.h"
#include "ShapeText.h"
#include "Sound.h"
#include "Sprite.h"
#include "Texture.h"

namespace {

struct FactoryEntry {
    std::string prefix, suffix;
    Assets::Factory factory;
};
std::vector<FactoryEntry>& Factories() {
    static std::vector<FactoryEntry> factories;
    return factories;
}

// A layout with a mistake is told of once, and then what is made for its path stands in for it.
class LayoutPrefab : public Prefab {
public:
    explicit LayoutPrefab(std::string text) : text_(std::move(text)) {}
    SceneObject& Make(SceneObject& parent, bool active) const override {
        const AssetSource::Scope scope(source_);
        if (!standIn_)
            try {
                if (!layout_)
                    layout_ = std::make_unique<LayoutText>(name, text_);
                auto& made = LoadLayout(parent, *layout_, active);
                if (source_)
                    for (const auto* sprite : made.FindAllBelow<Sprite>(true))
                        FindSprite(sprite->atlas, sprite->spriteName);  // it will be known when it is drawn
                return made;
            } catch (const std::exception& mistake) {
                standIn_ = std::dynamic_pointer_cast<Prefab>(Assets::MakeStandIn(name));
                if (!standIn_)
                    throw;
                Log::Error(mistake.what());
            }
        return standIn_->Make(parent, active);
    }

private:
    const std::string text_;
    const AssetSource::Handle source_ = AssetSource::Current();
    mutable std::unique_ptr<LayoutText> layout_;
    mutable Shared<Prefab> standIn_;
};

// A place has many things of the same shape: it is built once for all who hold it, until its file changes.
Shared<Asset> ShapeOf(std::string_view path, const std::filesystem::path& file) {
    struct Known {
        std::weak_ptr<Asset> shape;
        std::filesystem::file_time_type time;
    };
    static std::map<std::filesystem::path, Known> all;
    Known& known = all[file];
    const auto time = std::filesystem::last_write_time(file);
    Shared<Asset> shape = known.shape.lock();
    if (!shape || known.time != time) {
        shape = Assets::FromBytes(path, Files::Read(file));
        known = {shape, time};
    }
    return shape;
}

Shared<Asset> BuiltIn(std::string_view path) {
    const auto file = AppFolders::Content() / path;
    std::error_code error;
    if (!std::filesystem::is_regular_file(file, error))
        return nullptr;
    return path.ends_with(".mesh") ? ShapeOf(path, file) : Assets::FromBytes(path, Files::Read(file));
}

}  // namespace

Shared<Asset> Assets::FromBytes(std::string_view path, std::string bytes) {
    Shared<Asset> asset;
    if (path.ends_with(".prefab"))
        asset = std::make_shared<LayoutPrefab>(std::move(bytes));
    else if (path.ends_with(".png") || path.ends_with(".jpg"))
        asset = std::make_shared<Texture>(std::move(bytes));
    else if (path.ends_with(".anim"))
        asset = AnimationClip::FromText(bytes);
    else if (path.ends_with(".mesh"))
        asset = ReadShapes(bytes);
    else if (path.ends_with(".ogg") || path.ends_with(".mp3") || path.ends_with(".wav"))
        asset = AudioClip::FromBytes(std::move(bytes));
    else if (path.ends_with(".mixer"))
        asset = AudioMixer::FromText(bytes);
    else if (path.ends_with(".mat"))
        asset = Material::FromText(bytes);
    else
        asset = std::make_shared<TextAsset>(std::move(bytes));
    asset->name = path;
    return asset;
}

void Assets::AddFactory(std::string prefix, std::string suffix, Factory factory) {
    Factories().push_back({std::move(prefix), std::move(suffix), std::move(factory)});
}

Shared<Asset> Assets::Load(std::string_view path) {
    auto asset = LoadFile(path);
    if (const auto source = AssetSource::Current(); !asset && source)
        asset = source->Find(path);
    return asset ? asset : MakeStandIn(path);
}

Shared<Asset> Assets::LoadFile(std::string_view path) {
    if (!AppFolders::IsSafe(path)) {
        Log::Warning("refused as the path of an asset: '" + std::string(path) + "'");
        return nullptr;
    }
    try {
        return BuiltIn(path);
    } catch (...) {
        Log::Caught("asset " + std::string(path));
        return nullptr;
    }
}

Shared<Asset> Assets::MakeStandIn(std::string_view path) {
    for (const FactoryEntry& entry : Factories())
        if (path.starts_with(entry.prefix) && path.ends_with(entry.suffix))
            if (auto asset = entry.factory(path)) {
                asset->name = path;
                return asset;
            }
    return nullptr;
}
