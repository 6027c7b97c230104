#pragma once
#include "core/assets/ResourcesManager.h"
#include "engine/Ptr.h"
#include "masterdata/IconData.h"

class Sprite;
class TextureWidget;
class Widget;

namespace NorwendData {
struct IconData;
}

// The picture of an IconData with its frame and decoration. Missing pictures show the empty one of their type.
class UIIconSettings : public NorwendBehaviour {
public:
    enum class Size { L, S };  // which part of the picture is cut out
    static constexpr std::uint32_t cEmptyIconCode = 999999999;

    Bound<TextureWidget> iconTexture{"iconTexture"};
    Bound<Sprite> iconSprite{"iconSprite", Absent};  // shows the picture where a layout has no texture for it
    Bound<TextureWidget> frameTexture{"frameTexture"}, decorationTexture{"decorationTexture"};

    void Set(const NorwendData::IconData& data, Size size);
    void SetSize(int width, int height, int depth);
    void SetColor(const Color& color);
    bool IsLoading() const;
    Callback<> OnComplete;  // the picture is there, or there is none

private:
    using Handle = Norwend::Zoz::LoadHandle<Texture>;
    Widget& PictureWidget() const;
    void Load(const NorwendData::IconData& data, Size size, Widget& widget, Handle& handle, bool fallBack);
    void LoadOver(std::uint64_t itemCode, Size size, TextureWidget* widget, Handle& handle);
    void Show(Widget& widget, std::uint32_t type, Size size, Shared<Texture> texture);
    Handle picture_, frame_, decoration_;  // replaced ones answer to nobody
};

// Shows anything that has an icon. What it is made of is loaded at its first use.
class UIIcon : public NorwendBehaviour {
public:
    Setting<UIIconSettings::Size> size{"size"};
    Setting<int> iconWidth{"iconWidth", 100}, iconHeight{"iconHeight", 100}, iconDepth{"iconDepth"};

    // Once with the new parts; never when they were there before.
    void Set(const NorwendData::IconData& data, const Callback<UIIconSettings&>& onLoadIconSettings = {});
    void Set(Ptr<const NorwendData::IconData> data);  // nothing leaves the picture
    void Clear();
    bool IsLoading() const { return !settings_ || settings_->IsLoading(); }
    UIIconSettings* IconSettings() const { return settings_.Get(); }
    const NorwendData::IconData* NowIconData() const { return data_.get(); }

private:
    void OnShown() override;
    void OnDefaultBuild() override;
    void OnLoadIcon(Shared<Prefab> prefab);
    void OnLoadIndicator(Shared<Prefab> prefab);
    void OnComplete();
    void LoadIcon();

    std::shared_ptr<const NorwendData::IconData> data_;
    Ref<UIIconSettings> settings_;
    Ref<SceneObject> loadingObject_;
    bool isLoaded_ = false;
    Callback<UIIconSettings&> onLoadIconSettings_;
    Norwend::Zoz::LoadHandle<Prefab> iconLoad_, indicatorLoad_;
};
