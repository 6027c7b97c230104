#include "ReferenceTexture.h"

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"

using Norwend::Zoz::ResourcesPath;
using Norwend::Zoz::ResourceStore;

COMPONENT(ReferenceTextureBase);
COMPONENT(ReferenceTextureDescription);
COMPONENT(ReferenceTextureIcon);

void ReferenceTextureBase::OnFirstFrame() {
    if (loadOnStart)
        LoadTexture();
}

void ReferenceTextureBase::LoadTexture() {
    if (const auto store = ResourceStore::Instance())
        store->LoadResourceAsync<Texture>(TexturePath(), {this, &ReferenceTextureBase::OnLoaded});
}

void ReferenceTextureBase::OnLoaded(Shared<Texture> texture) {
    if (uiTexture)
        uiTexture->texture = std::move(texture);
}

void ReferenceTextureBase::SafeAddUITexture() {
    if (uiTexture || uiTexture.Set(&GetObject()))
        return;
    InitializeUITexture(GetObject().Add<TextureWidget>());
    uiTexture.Set(&GetObject());
}

void ReferenceTextureBase::RemoveTextureReference() {
    if (uiTexture)
        uiTexture->texture = nullptr;
}

// Of the file, without folder and ending.
std::string ReferenceTextureBase::CurrentTextureName() const {
    if (!uiTexture || !uiTexture->texture)
        return {};
    const std::string& path = uiTexture->texture->name;
    const auto start = path.rfind('/') + 1;
    return path.substr(start, path.rfind('.') - start);
}

void ReferenceTextureBase::InputReferenceTextureData() {
    if (const std::string name = CurrentTextureName(); !name.empty())
        UpdateTextureData(name);
}

static void SetLook(TextureWidget& widget, int size, int depth) {
    widget.SetSize(size, size);
    widget.depth = depth;
}

std::string ReferenceTextureDescription::TexturePath() const {
    return ResourcesPath::GetPictureDescriptionPath(descriptionId);
}
void ReferenceTextureDescription::InitializeUITexture(TextureWidget& widget) const {
    SetLook(widget, 1024, 15);
}
void ReferenceTextureDescription::UpdateTextureData(const std::string& name) {
    int id = 0;
    if (ParseSetting(id, name))
        descriptionId = id;
}

std::string ReferenceTextureIcon::TexturePath() const {
    return ResourcesPath::GetIconTexPath(iconType, iconCode);
}
void ReferenceTextureIcon::InitializeUITexture(TextureWidget& widget) const {
    SetLook(widget, 128, 20);
}
void ReferenceTextureIcon::UpdateTextureData(const std::string& name) {
    unsigned type = 0, code = 0;
    const auto separator = name.find('_');
    if (separator == name.npos || !ParseSetting(type, name.substr(0, separator)) ||
        !ParseSetting(code, name.substr(separator + 1, name.find('_', separator + 1) - separator - 1)))
        return;
    iconType = type;
    iconCode = code;
}
