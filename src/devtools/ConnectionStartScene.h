/*
 * Declares a scene component that other code can reach as an instance and ask for the chosen
 * servers. Its handlers tie named events to methods: most server buttons share one template, while
 * production and the repeated choice have methods of their own. m_type is the state they all work
 * on, and it must be set before Btn_ConnectionSelected runs, which reads it.
 */
#pragma once
#include "app/AccessPoint.h"
#include "core/Instances.h"

class InputField;
class Label;

// Where developers start in place of the title: they choose the servers and the region first.
class ConnectionStartScene : public ComponentInstance<ConnectionStartScene> {
public:
    using AccessPointType = Norwend::Zoz::AccessPointType;
    // Until a button is pressed this is the stored choice of the last time, or Develop if there
    // was none.
    AccessPointType AccessPoint() const { return m_type; }

private:
    // The servers are a template argument because a handler takes a method without parameters;
    // each value thus yields a method of its own to bind.
    template <AccessPointType type>
    void Choose() {
        m_type = type;
        Btn_ConnectionSelected();
    }
    void OnWake() override;
    // Host and port are read anew in each frame, so a change elsewhere shows up without a notice.
    void OnFrame() override { ShowServer(); }
    void OnRemoved() override { RemoveInstance(); }
    void ShowServer();
    void OnClickGoToTitleForProduction();
    void Btn_ConnectionSelected();
    void OnClickAgain();  // the servers of the last time
    void OnOpenDebugMenu();
    void OnCloseDebugMenu();
    void DebugBlockRectShow();
    void DebugShowTimeoutDisplay();
    void DebugPurchaseForceTrip();
    void DebugWorldEntranceCheckBox();

    Bound<SceneObject> m_ConnectionSelect{"m_ConnectionSelect"}, DebugMenuRoot{"DebugMenuRoot"};
    Bound<InputField> hostInput{"hostInput"}, portInput{"portInput"};
    Bound<SceneObject> languageSetting{"languageSetting"};  // a toggle below it for each region, which is its name

    Bound<Label> againLabel{"againLabel"};

    using Scene = ConnectionStartScene;
    Handler again_{"OnClickAgain", this, &Scene::OnClickAgain};
    Handler inhouse_{"OnClickGoToTitleForInhouse", this, &Scene::Choose<AccessPointType::Inhouse>};
    Handler develop_{"OnClickGoToTitleForDevelop", this, &Scene::Choose<AccessPointType::Develop>};
    Handler qa_{"OnClickGoToTitleForQa", this, &Scene::Choose<AccessPointType::QA>};
    Handler staging_{"OnClickGoToTitleForStaging", this, &Scene::Choose<AccessPointType::Staging>};
    Handler stagingOffstage_{"OnClickGoToTitleForStagingOffstage", this,
                             &Scene::Choose<AccessPointType::StagingOffstage>};
    Handler review1_{"OnClickGoToTitleForReview1", this, &Scene::Choose<AccessPointType::Review1>};
    Handler review2_{"OnClickGoToTitleForReview2", this, &Scene::Choose<AccessPointType::Review2>};
    Handler productionOffstage_{"OnClickGoToTitleForProductionOffstage", this,
                                &Scene::Choose<AccessPointType::ProductionOffstage>};
    // Not bound to Choose like its neighbours: the method asks twice first and only then calls
    // Choose for Production.
    Handler production_{"OnClickGoToTitleForProduction", this, &Scene::OnClickGoToTitleForProduction};
    Handler openDebugMenu_{"OnOpenDebugMenu", this, &Scene::OnOpenDebugMenu};
    Handler closeDebugMenu_{"OnCloseDebugMenu", this, &Scene::OnCloseDebugMenu};
    Handler blockRect_{"DebugBlockRectShow", this, &Scene::DebugBlockRectShow, Absent};
    Handler timeout_{"DebugShowTimeoutDisplay", this, &Scene::DebugShowTimeoutDisplay, Absent};
    Handler forceTrip_{"DebugPurchaseForceTrip", this, &Scene::DebugPurchaseForceTrip, Absent};
    Handler worldEntrance_{"DebugWorldEntranceCheckBox", this, &Scene::DebugWorldEntranceCheckBox, Absent};

    // Holds only until OnWake replaces it with the stored value.
    AccessPointType m_type = AccessPointType::Develop;
};
