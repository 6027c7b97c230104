#pragma once
#include <any>

#include "Callback.h"
#include "Signal.h"
#include "Widget.h"

class Label;

// Shows the chosen one of its items; a click opens the list of them.
class PopupList : public Component {
public:
    Signal onChange{"onChange"};
    Callback<> onOpening;                         // whoever changes the items by what he learns meanwhile does so now
    Bound<Label> textLabel{"textLabel", Absent};  // shows the chosen text
    Setting<std::vector<std::string>> items{"items"};
    std::vector<std::any> itemData;  // beside the items, where they mean something to code

    static inline Ref<PopupList> current;  // the one whose change is being delivered

    void AddItem(const std::string& text, std::any data = {});
    void Clear();
    const std::string& Value() const { return value_; }  // the chosen text
    const std::any& Data() const;                        // of the chosen item; empty without one
    int SelectedIndex() const;                           // -1 when the value is none of the items
    void SetValue(const std::string& text, bool notify = true);
    void Select(int index, bool notify = true);  // also one of several items with the same text

    bool IsOpen() const { return static_cast<bool>(list_); }
    void Show();
    void CloseSelf();
    void OnClick() override;

private:
    void OnDefaultBuild() override;
    void OnWake() override;
    void OnHidden() override { CloseSelf(); }
    void OnTapAnywhere(SceneObject* touched);
    void Change(std::string text, int index, bool notify);

    Setting<std::string> value_{"value"};
    int chosen_ = 0;  // which of the items with this text
    Ref<SceneObject> list_;
};
