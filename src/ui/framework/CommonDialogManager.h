/*
 * Declares static calls for a dialog with fixed buttons, so a caller needs no instance. They
 * return nothing; an answer is meant to come through the actions passed in.
 */
#pragma once
#include <optional>

#include "core/Instances.h"
#include "engine/Callback.h"

// The one dialog with fixed buttons, for every message that waits for an answer.
class CommonDialogManager : public ComponentInstance<CommonDialogManager> {
public:
    using ResultAction = Callback<>;

    static void Open_Ok(const std::string& text, const ResultAction& ok_action = {}, bool isDisplayCommonLayer = false,
                        bool useScroll = false);
    // The action for OK must be given, the one for cancelling may be left out. okSe and cancelSe
    // are optionals, so leaving one out is not the same as passing 0.
    static void Open_OkCancel(const std::string& text, const ResultAction& ok_action,
                              const ResultAction& cancel_action = {}, bool isDisplayCommonLayer = false,
                              std::optional<int> okSe = {}, std::optional<int> cancelSe = {}, bool useScroll = false);
    static void Open_TwoEditedText(const std::string& text, const std::string& leftText, const std::string& rightText,
                                   const ResultAction& yes_action, const ResultAction& no_action = {},
                                   bool isDisplayCommonLayer = false, std::optional<int> yesSe = {},
                                   std::optional<int> noSe = {}, bool useScroll = false);
};
