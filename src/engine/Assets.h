#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "Ref.h"

class SceneObject;

// Something that was loaded: shared by whoever uses it, gone with the last of them.
class Asset : public Tracked {
public:
    virtual ~Asset() = default;
    std::string name;  // the path that it was asked by
};

class TextAsset : public Asset {
public:
    explicit TextAsset(std::string bytes) : bytes(std::move(bytes)) {}
    std::string bytes;
};

// A tree of objects to be made again and again: a window, a character, an effect.
class Prefab : public Asset {
public:
    // Awake, and active unless asked otherwise.
    virtual SceneObject& Make(SceneObject& parent, bool active = true) const = 0;
};

// Where assets come from: first the files that ship with the program, then what is made for a kind of path. A store
// with downloaded bundles asks for the two one by one, with the bundles between. A path from outside never leads out of
// its folder.
class Assets {
public:
    using Factory = std::function<Shared<Asset>(std::string_view path)>;

    static Shared<Asset> Load(std::string_view path);  // null when there is none
    static Shared<Asset> LoadFile(std::string_view path);
    static Shared<Asset> MakeStandIn(std::string_view path);
    // `prefix` and `suffix` tell which paths the factory is asked for; it may answer with nothing.
    static void AddFactory(std::string prefix, std::string suffix, Factory factory);
    // An asset of the kind that the path's ending tells.
    static Shared<Asset> FromBytes(std::string_view path, std::string bytes);
};
