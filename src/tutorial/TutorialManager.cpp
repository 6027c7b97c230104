#include "TutorialManager.h"

#include "core/Constants.h"
#include "engine/NotBuilt.h"
#include "models/login/UserFlagModel.h"

namespace Norwend::Zoz {

bool TutorialManager::IsTutorialEnd(std::string_view key) {
    return Models::UserFlagModel::GetCategory(Models::UserFlagKey::CategoryTutorial)->GetFlag(key);
}
void TutorialManager::SendTutorialEnd(std::string_view key) {
    Models::UserFlagModel::Set(Models::UserFlagKey::CategoryTutorial, key, 1);
}
void TutorialManager::StartMenuTutorial(std::string_view) {
    NOT_BUILT("TutorialManager::StartMenuTutorial");
}

}  // namespace Norwend::Zoz
