/*
 * Waits until the game's global setup is finished, then writes a table text into a label, removes
 * itself and raises onChanged. The variant for the site does so in its own build only and
 * elsewhere just removes itself.
 */
#include "StrTableAcquisition.h"

#include "app/GameMainObject.h"
#include "core/settings/PlatformConfigs.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"

COMPONENT(StrTableAcquisition);
COMPONENT(StrTableAcquisitionForOrisonSite);

void StrTableAcquisition::OnFirstFrame() {
    Start(Acquire());
}

Routine StrTableAcquisition::Acquire() {
    co_await Until([&] { return GameMainObject::isValid() && GameMainObject::GetInstance()->IsGlobalSetupFinished(); });
    const Ref<Label> label = textLabel ? textLabel.Get() : GetObject().Find<Label>();
    const std::string text = Norwend::Zoz::TextOf(key);
    // Without a label or text the component stays, and onChanged is not raised.
    if (!label || text.empty())
        co_return;
    BeforeText();
    label->text = text;
    Destroy();
    onChanged();
}

void StrTableAcquisitionForOrisonSite::OnFirstFrame() {
    if (PlatformConfigs::IsOrisonSiteApplication)
        StrTableAcquisition::OnFirstFrame();
    else
        Destroy();
}

// The ordinary text would take its place.
void StrTableAcquisitionForOrisonSite::BeforeText() {
    for (auto* other : GetObject().FindAllBelow<StrTableAcquisition>(true))
        if (other != this)
            other->Destroy();
}
