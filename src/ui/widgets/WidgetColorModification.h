#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Widget.h"

// Keeps a widget, and with `children` all below it, in one colour.
class WidgetColorModification : public NorwendBehaviour {
public:
    enum class UpdateType { Color, Alpha };
    Bound<Widget> m_widget{"m_widget", Absent};
    Setting<Color> color{"color"};
    Setting<UpdateType> m_updateType{"m_updateType"};
    Setting<bool> m_enable{"m_enable"};

protected:
    void OnFirstFrame() override;
    void OnShown() override { OnLateFrame(); }
    void OnLateFrame() override;
    void UpdateWidget(Widget& widget) const;
    virtual void UpdateColor();
};

class ChildWidgetColorModification : public WidgetColorModification {
public:
    BoundList<Widget> m_list{"m_list", 0};  // none: all below
    Setting<bool> m_findUI{"m_findUI"};     // looks for them once more
    bool FindChildWidget();                 // after the children have changed; false, and no more work, without any

private:
    void OnFirstFrame() override;
    void OnLateFrame() override;
    void UpdateColor() override;
    std::vector<Ref<Widget>> widgets_;
};

using SpriteColorModification = WidgetColorModification;
