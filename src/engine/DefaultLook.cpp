#include "DefaultLook.h"

#include "Label.h"
#include "Panel.h"
#include "ScrollView.h"
#include "Sprite.h"

static constexpr Color kPlate{0.24f, 0.35f, 0.63f, 1}, kPart{0.85f, 0.85f, 0.7f, 1}, kFrame{0.14f, 0.16f, 0.25f, 1};

// Where the program brings no such pictures, plain plates are seen.
static void Shape(Sprite& sprite, const char* picture) {
    sprite.atlas = "Common";
    sprite.spriteName = picture;
    sprite.type = Sprite::Type::Sliced;
}

std::string DefaultLook::CaptionOf(std::string_view name) {
    for (const std::string_view prefix : {"OnClick", "On", "UI"})
        if (name.starts_with(prefix) && name.size() > prefix.size()) {
            name.remove_prefix(prefix.size());
            break;
        }
    std::string caption(name);
    for (std::size_t i = 1; i < caption.size(); ++i)
        if (std::isupper(static_cast<unsigned char>(caption[i])))
            caption.replace(i, 1, {' ', static_cast<char>(std::tolower(caption[i]))});
    if (!caption.empty())
        caption[0] = static_cast<char>(std::toupper(caption[0]));
    return caption;
}

Sprite& DefaultLook::AddPlate(SceneObject& object, std::string_view caption) {
    auto& plate = object.Add<Sprite>();
    plate.color = kPlate;
    Shape(plate, "Button");
    plate.SetSize(240, 44);
    object.Add<HitBox>();
    if (!caption.empty()) {
        auto& label = object.AddChild("Label").Add<Label>();
        label.text = std::string(caption);
        label.SetSize(230, 30);
        label.depth = 1;
    }
    return plate;
}

Sprite& DefaultLook::AddFrame(SceneObject& object, Vector2 size) {
    auto& frame = object.Add<Sprite>();
    frame.color = kFrame;
    Shape(frame, "Plate");
    frame.depth = -1;
    frame.SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
    object.Add<HitBox>();
    return frame;
}

Sprite& DefaultLook::AddPart(SceneObject& object, std::string_view name, int width, int height, int depth) {
    auto& part = object.AddChild(name).Add<Sprite>();
    part.color = kPart;
    part.SetSize(width, height);
    part.depth = depth;
    return part;
}

Panel& DefaultLook::AddScrollView(SceneObject& object, Vector2 size) {
    auto& panel = object.Require<Panel>();
    panel.clips = true;
    panel.staysAboveParent = true;
    panel.SetClipRegion({}, size);
    object.Require<ScrollView>();
    object.Add<HitBox>();
    object.Add<DragForwarder>();
    return panel;
}
