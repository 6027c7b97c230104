#pragma once
#include "engine/Callback.h"
#include "engine/OrNull.h"
#include "engine/TextFormat.h"

class Button;
class InputField;
class Label;
class Panel;
class ProgressBar;
class Sprite;
class Table;
class Toggle;
class Widget;

namespace Norwend::Zoz {

// Small operations on objects and widgets. Each does nothing when its target is missing, so that callers never test
// before; nothing changes what is already so.
class UIUtility {
public:
    // ---- Activity and layers
    static void SetActive(ObjectOrNull instance, bool state);
    static void SetActiveRecursively(ObjectOrNull instance, bool state) { SetActive(instance, state); }
    template <class Objects>
    static void SetActiveObjects(const Objects& objects, bool active) {
        for (const auto& object : objects)
            SetActive(object, active);
    }
    static void SetActiveObjects(const ListMember& objects, bool active);
    static void SetLayer(ObjectOrNull root, int layer);  // with everything below, unless the root has it already
    static void ChangeLayer(ObjectOrNull sceneObject, int layer) { SetLayer(sceneObject, layer); }
    template <class F>
    static void ExecuteActionRecursively(SceneObject& object,
                                         const F& action) {  // the object first, then each child's tree
        action(object);
        for (std::size_t i = 0, count = object.Children().size(); i < count && i < object.Children().size(); ++i)
            ExecuteActionRecursively(*object.Children()[i], action);
    }

    // ---- Copies and their end. A copy takes the template's name and the parent's layer and stands at the parent's
    // place.
    static SceneObject* Instantiate(ObjectOrNull parent, ObjectOrNull source);
    template <class T>
    static T* Instantiate(ObjectOrNull parent, Template<T>& source) {
        if (!parent || !source)
            return nullptr;
        T& copy = source.Copy(*parent);
        Settle(copy.GetObject(), *parent);
        return &copy;
    }
    template <class T>
    static T* InstantiateGetComponent(ObjectOrNull parent, ObjectOrNull source) {
        return GetInstanceComponent<T>(Instantiate(parent, source));
    }
    template <class T>
    static T* GetInstanceComponent(ObjectOrNull instance) {
        return instance ? instance->Find<T>() : nullptr;
    }
    static void DeleteObject(ObjectOrNull instance);  // hidden and out of its parent at once
    template <class Objects>
    static void DeleteObjects(Objects& list) {
        for (const auto& object : list)
            DeleteObject(object);
        list.clear();
    }
    static void DeleteChildren(ObjectOrNull instance, bool isDestroyImmediate);
    template <class Contents>
    static void ClearTableContents(Contents& contents, ObjectOrNull table) {
        DeleteObjects(contents);
        DetachChildren(table);
    }

    // ---- Widgets
    static void SetLabelText(OrNull<Label> label, const FormatValue& value);
    template <class Labels>
    static void SetLabelsText(const Labels& labels, std::string_view text) {
        for (auto& label : labels)
            SetLabelText(label, text);
    }
    static void SetLabelColor(OrNull<Label> label, const Color& color);
    static void SetLableOutline(OrNull<Label> label, const Color& color);
    static void SetInputValue(OrNull<InputField> input, const FormatValue& value);
    static void SetDepth(OrNull<Widget> widget, int depth);
    static void SetDepth(OrNull<Panel> panel, int depth);
    static void SetSprite(OrNull<Sprite> sprite, const std::string& sprite_name, bool onlyNameChange = false);
    static void SetProgressBarValue(OrNull<ProgressBar> progressBar, float value);
    static void SetToggleValue(OrNull<Toggle> toggle, bool active, bool notify = true);
    static void EnableButton(OrNull<Button> targetButton, bool isEnabled, bool doChangeState = true);
    template <class Badge>
    static void SetVisibleBadge(const Badge& badge, bool active) {
        if (badge)
            badge->SetVisible(active);
    }
    template <class Cell>
    static void SetExplorerRankCell(const Cell& explorerRankCell, unsigned rank) {
        if (explorerRankCell)
            explorerRankCell->Setup(rank);
    }
    static void SwitchToEnableOfChildrenWidgets(ObjectOrNull obj, bool enable);
    static int CalculateNextDepth(ObjectOrNull go);  // above all widgets that are there

    // ---- Places
    static void SetLocalScale(ObjectOrNull instance, Vector3 scale);
    static void ResetPanelPosition(OrNull<Panel> panel, float x = 0, float y = 0, float strength = 15);  // moves there
    static void SetPanelPosition(OrNull<Panel> panel, float x = 0, float y = 0);  // is there at once
    // What the widgets below cover, always with the origin; x and y are its centre.
    static void ApplyMaxRectFromChildren(ObjectOrNull self, Rect& rect, bool shouldIncludeInactive = true);
    // Half a pixel sharpens texts on one system only, which isn't this one.
    static Vector3 ApplyHalfPixelOffset(Vector3 pos, Vector3 /*scale*/) { return pos; }

    // ---- Others
    static Routine waitRoutine(float seconds);
    static float Random(float min, float max);
    static int Random(int min, int max);  // both included
    static void GetTextureParamFromID(int icon_id, int storage_num, int& file_index, int& index);
    // Asks whether to go on without the characters that web pages can't take; false when there are none.
    static bool CheckWebErrorWord(const std::string& word, const Callback<const std::string&>& OnApproval);

private:
    static void Settle(SceneObject& copy, SceneObject& parent);
    static void DetachChildren(ObjectOrNull object);
};

}  // namespace Norwend::Zoz

using Norwend::Zoz::UIUtility;
