/*
 * Turns a result code into words and shows them in a dialog. TellRefusal looks for a text only
 * once NetworkManager has called the code an error, while TellIfOffline needs no code: it checks
 * the connection before anything is sent.
 */
#include "ResultTexts.h"

#include "app/NetworkQualityComponent.h"
#include "core/NetworkManager.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonDialogTemplate.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

std::string TextOfResult(std::uint32_t result, ResultTexts texts, const char* defaultKey) {
    for (const ResultText& text : texts)
        if (text.result == result)
            return Zoz::TextOf(text.key);
    // A default key ends the search, so the shared text of the error is reached only when the
    // caller gave none.
    if (defaultKey)
        return FormatText(Zoz::TextOf(defaultKey), result);
    const std::string shared = StringTableHelper::Get(Zoz::CommonDialogTemplate::TextKey(result));
    return shared.empty() ? Zoz::TextOf("DIC_ERROR_COMMUNICATION") : shared;  // an error that has no name
}

bool TellRefusal(std::uint32_t result, ResultTexts texts, const char* defaultKey) {
    const bool isRefused = Zoz::NetworkManager::IsError(result);
    if (isRefused)
        CommonDialogManager::Open_Ok(TextOfResult(result, texts, defaultKey));
    return isRefused;
}

bool TellIfOffline() {
    if (Zoz::NetworkManager::ExistSender() && NetworkQualityComponent::CheckNetworkReachability())
        return false;
    CommonDialogManager::Open_Ok(Zoz::TextOf("DIC_ERROR_COMMUNICATION"));
    return true;
}

}  // namespace Norwend::Models
