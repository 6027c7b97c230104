/*
 * Fills a texture widget from a resource path; if either is missing, the widget is left alone.
 */
#pragma once
#include "engine/Component.h"

class TextureWidget;

class UILocalizedTexture : public Component {
public:
    Bound<TextureWidget> uiTexture{"uiTexture", Absent};
    Setting<std::string> texturePath{"texturePath"};
    bool IsDataSet() const { return uiTexture && !texturePath->empty(); }

private:
    void OnFirstFrame() override;
};
