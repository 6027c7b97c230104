/*
 * Plays the document sound whenever this window of a drama opens.
 */
#include "UIDramaDescription.h"

#include "core/constants/SEID.h"
#include "engine/ComponentType.h"

COMPONENT(UIDramaDescription);

void UIDramaDescription::Open() {
    PlaySE(Sound::SEID::ShowDocument);
    WindowBase::Open();
}
