#pragma once
#include "core/NorwendBehaviour.h"

class Texture;
class TextureWidget;

// A large picture that a template names by its number.
class ReferenceTextureBase : public NorwendBehaviour {
public:
    Bound<TextureWidget> uiTexture{"uiTexture", Absent};
    Setting<bool> loadOnStart{"loadOnStart"};

    void LoadTexture();
    void SafeAddUITexture();  // where there is none yet
    void RemoveTextureReference();
    void InputReferenceTextureData();  // the numbers of what is shown now
    std::string CurrentTextureName() const;

protected:
    virtual std::string TexturePath() const = 0;
    virtual void InitializeUITexture(TextureWidget& widget) const = 0;
    virtual void UpdateTextureData(const std::string& name) = 0;

private:
    void OnFirstFrame() override;
    void OnLoaded(Shared<Texture> texture);
};

class ReferenceTextureDescription : public ReferenceTextureBase {
public:
    Setting<int> descriptionId{"descriptionId"};

private:
    std::string TexturePath() const override;
    void InitializeUITexture(TextureWidget& widget) const override;
    void UpdateTextureData(const std::string& name) override;
};

class ReferenceTextureIcon : public ReferenceTextureBase {
public:
    Setting<unsigned> iconType{"iconType"}, iconCode{"iconCode"};

private:
    std::string TexturePath() const override;
    void InitializeUITexture(TextureWidget& widget) const override;
    void UpdateTextureData(const std::string& name) override;
};
