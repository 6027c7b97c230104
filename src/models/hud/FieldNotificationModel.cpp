#include "FieldNotificationModel.h"

namespace Norwend::Models {

void FieldNotificationModel::Add(const std::string& text) {
    texts_.push_back(text);
    Refresh();
}
std::optional<std::string> FieldNotificationModel::Pop() {
    if (texts_.empty())
        return std::nullopt;
    std::string text = std::move(texts_.front());
    texts_.erase(texts_.begin());
    return text;
}
void FieldNotificationModel::RemoveNotificationByText(const std::string& text) {
    std::erase(texts_, text);
    Refresh();
}

}  // namespace Norwend::Models
