#include "DefaultLook.h"

#include "Box.h"
#include "Label.h"
#include "Panel.h"
#include "ScrollView.h"
#include "Sprite.h"

static Color Themed(const std::string& name) {
    Color color;
    if (const auto* value = Kit::FindValue(name))
        ParseSetting(color, *value);
    return color;
}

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
    for (const std::string_view suffix : {"Window", "Button"})
        if (name.ends_with(suffix) && name.size() > suffix.size())
            name.remove_suffix(suffix.size());
    std::string caption(name);
    const auto isCapital = [&](std::size_t i) {
        return i < caption.size() && std::isupper(static_cast<unsigned char>(caption[i]));
    };
    for (std::size_t i = 1; i < caption.size(); ++i)
        if (isCapital(i) && !isCapital(i - 1)) {
            if (!isCapital(i + 1))  // else the letters of an abbreviation
                caption[i] = static_cast<char>(std::tolower(caption[i]));
            caption.insert(i++, " ");
        }
    if (!caption.empty())
        caption[0] = static_cast<char>(std::toupper(caption[0]));
    return caption;
}

SceneObject& DefaultLook::AddLabel(SceneObject& parent, std::string_view name) {
    const Color ink = Themed("ink");
    auto& object = parent.AddChild(name);
    auto& label = object.Add<Label>();
    label.SetSize(240, 30);
    label.pivot = Pivot::Left;
    label.color = ink;
    return object;
}

Sprite& DefaultLook::AddPlate(SceneObject& object, std::string_view caption) {
    auto& plate = object.Add<Sprite>();
    plate.color = Themed("accent");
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

void DefaultLook::AddBox(SceneObject& object) {
    const auto* panel = object.Find<Panel>();
    if (object.Find<Box>() || (panel && panel->clips) || !object.FindBelow<Widget>(true))
        return;  // a view has its own order, and things of the world stay where they are
    const bool isDrawn = object.Find<Widget>();
    auto& box = object.Add<Box>();
    box.columns = panel ? 4 : 2;
    box.gap = 10;
    box.margin = {12, 8};
    if (isDrawn)
        return;
    auto& plate = object.Add<Sprite>();
    plate.color = Themed("cell");
    if (panel) {
        plate.SetSize(9000, 9000);
        plate.depth = -100;
        return;
    }
    box.least = {240, 44};  // lists ask a cell how large it is
    Shape(plate, "Cell");
    object.Add<HitBox>();
}

Sprite& DefaultLook::AddPart(SceneObject& object, std::string_view name, int width, int height, int depth) {
    auto& part = object.AddChild(name).Add<Sprite>();
    part.color = Themed("paper");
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
