#include "FieldNotificationModel.h"

namespace Norwend::Models {

void FieldNotificationModel::Add(const std::string& text) {
    texts_.push_back(text);
    Refresh();
}
std::optional<std::string> FieldNotificationModel::First() const {
    return texts_.empty() ? std::nullopt : std::optional(texts_.front());
}
std::optional<std::string> FieldNotificationModel::Pop() {
    const auto text = First();
    if (text)
        texts_.erase(texts_.begin());
    return text;
}
void FieldNotificationModel::RemoveNotificationByText(const std::string& text) {
    std::erase(texts_, text);
    Refresh();
}

}  // namespace Norwend::Models
