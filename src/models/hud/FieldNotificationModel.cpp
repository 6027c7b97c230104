/*
 * Keeps texts in a queue: Add appends, Pop takes from the front. Add and RemoveNotificationByText
 * raise the update event, while Pop changes the queue silently.
 */
#include "FieldNotificationModel.h"

namespace Norwend::Models {

void FieldNotificationModel::Add(const std::string& text, const std::string& format) {
    news_.push_back({text, format});
    Refresh();
}
std::optional<std::string> FieldNotificationModel::First() const {
    return news_.empty() ? std::nullopt : std::optional(news_.front().text);
}
std::optional<std::string> FieldNotificationModel::Pop() {
    const auto text = First();
    if (text)
        news_.erase(news_.begin());
    return text;
}
bool FieldNotificationModel::RemoveNotificationByText(const std::string& text) {
    // Removes every match. An empty text must not match by format, or it would remove all news
    // added without one.
    const bool wasThere = std::erase_if(news_, [&](const News& one) {
                              return one.text == text || (!text.empty() && one.format == text);
                          }) > 0;
    Refresh();
    return wasThere;
}

}  // namespace Norwend::Models
