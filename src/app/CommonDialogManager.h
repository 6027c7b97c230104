#pragma once
#include <optional>

#include "core/Instances.h"
#include "engine/Callback.h"

// Shows the one common dialog: notices, questions and choices of every feature.
class CommonDialogManager : public ComponentInstance<CommonDialogManager> {
public:
    using ResultAction = Callback<>;

    static void Open_OkCancel(const std::string& text, const ResultAction& ok_action,
                              const ResultAction& cancel_action = {}, bool isDisplayCommonLayer = false,
                              std::optional<int> okSe = {}, std::optional<int> cancelSe = {}, bool useScroll = false);
};
