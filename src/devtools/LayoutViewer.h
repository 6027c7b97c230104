#pragma once
#include <filesystem>

#include "engine/Component.h"

// Shows a window, a part of one or any component by its name, and again as soon as a file of the layouts is saved. What
// a player would complain of stands in the log; texts that nothing has filled show their names.
class LayoutViewer : public Component {
public:
    void Show(const std::string& name);  // of a class, of a layout's file, or its path
    static bool Knows(const std::string& name);

private:
    void OnFrame() override;
    void ShowNow();
    void FillTexts();
    Routine Review();
    static std::string FindLayout(const std::string& name);
    static std::filesystem::file_time_type LastChange();

    std::string name_;
    Ref<SceneObject> shown_;
    std::filesystem::file_time_type change_;
    double nextLook_ = 0;
    RoutineHandle review_;
};
