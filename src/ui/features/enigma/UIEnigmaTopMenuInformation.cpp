#include "UIEnigmaTopMenuInformation.h"

#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "sound/SoundManager.h"
#include "ui/widgets/ScrollPageController.h"

COMPONENT(UIEnigmaTopMenuInformation);

void UIEnigmaTopMenuInformation::OnShown() {
    Follow(pages->scrollView->onDragStarted, &UIEnigmaTopMenuInformation::OnDragStarted);
}
void UIEnigmaTopMenuInformation::OnDragStarted() {
    Norwend::Zoz::SoundManager::OneShotSE(::Sound::SEID::Swipe);
}

void UIEnigmaTopMenuInformation::SetUp(const std::vector<Norwend::Models::EnigmaTopMenuInformation>& infos) {
    const int page = pages->SelectedIndex();
    std::vector<SceneObject*> objects;
    informationCellList.Show(pages->centerSnap, infoCellBase, infos,
                             [&](UIEnigmaTopMenuInformationCell& cell, const auto& info) {
                                 cell.SetUp(info);
                                 objects.push_back(&cell.GetObject());
                             });
    pages->Initialize(objects);
    if (page > 0)
        pages->ScrollToIndex(page);
}
