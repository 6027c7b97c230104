#include "app/NorwendSceneManager.h"
#include "characters/looks/CharacterModels.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "core/LayerUtility.h"
#include "direction/cameras/PostEffectCamera.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Interface.h"
#include "engine/Screen.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Viewport.h"
#include "engine/WallClock.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/widgets/UIFingerNavigation.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIModelView.h"
#include "ui/windows/LocalSeasonLoading.h"

using namespace Norwend::Zoz;

class ModelViewTest : public WindowGame {
public:
    void OnGuide(UIFingerNavigation& guide) { guides.emplace_back(guide); }
    void Note() { ++notes; }

protected:
    std::vector<Ref<UIFingerNavigation>> guides;
    int notes = 0;
};

TEST_F(ModelViewTest, ViewsStandApart) {
    auto& row = Build<UIModelViewRootController>(ui, "Views");
    UIModelView* views[3];
    for (auto& view : views) {
        view = row.AddUIModelView();
        ASSERT_TRUE(view);
        view->GetCamera()->farPlane = 100;
    }
    const float width = UIModelViewRootController::GetCameraSightWidth(*views[0]->GetCamera());
    EXPECT_NEAR(width, 2 * 100 * std::tan(30 * Maths::kDegreesToRadians) * 1920 / 1080, 0.1f);
    row.Reposition(*views[0]);
    EXPECT_NEAR(views[2]->GetObject().Position().x, 4 * width, 1);
    views[1]->GetObject().SetActive(false);
    row.Reposition(*views[0]);
    EXPECT_NEAR(views[2]->GetObject().Position().x, 2 * width, 1);
    auto& model = ui.AddChild("Model");
    views[0]->AddModel(model);
    EXPECT_EQ(views[0]->GetCamera()->layers, 1 << model.layer);  // nothing of the world around them
    EXPECT_EQ(model.layer, Norwend::Zoz::LayerUtility::UiModel.Layer());
    EXPECT_EQ(model.GetParent(), views[0]->ModelRoot.Get());
    row.ClearUIModelView();
    Frames();
    EXPECT_FALSE(scene.FindObject("Model"));
}

TEST_F(ModelViewTest, TheScreensColoursCoverTheModelsWhileOneWantsIt) {
    auto& object = scene.Root().AddChild("PostEffect");
    object.Add<Camera>().depth = 1;
    object.Add<PostEffectCamera>();
    auto& row = Build<UIModelViewRootController>(ui, "Views");
    UIModelView *first = row.AddUIModelView(), *second = row.AddUIModelView();
    first->UsePostEffect(true);
    second->UsePostEffect(true);
    first->UsePostEffect(false);
    EXPECT_EQ(object.Get<Camera>().depth, 3);
    second->GetObject().DestroyNow();
    EXPECT_EQ(object.Get<Camera>().depth, 1);
}

TEST_F(ModelViewTest, AZoomTurnsWhereItIs) {
    auto& object = ui.AddChild("View");
    auto& viewport = object.Add<Viewport>();
    viewport.fullSize = 3;
    auto& zoom = object.Add<ModelViewCameraZoom>();
    zoom.m_ViewModel.Set(&object.AddChild("Model"));
    zoom.OnZoomoutStart = {this, &ModelViewTest::Note};
    Frames(2);
    zoom.RequestZoomOut();
    EXPECT_EQ(notes, 0);
    zoom.RequestZoomIn();
    Wait(0.3f);
    const float size = viewport.fullSize;
    EXPECT_NEAR(size, 2.4f, 0.1f);
    zoom.RequestZoomOut();
    Frames();
    EXPECT_NEAR(viewport.fullSize, size, 0.1f);
    EXPECT_EQ(notes, 1);
    zoom.RequestZoomIn();
    Wait(1.1f);
    EXPECT_EQ(zoom.State(), ModelViewCameraZoom::ZOOMSTATE::ZOOM);
    EXPECT_FLOAT_EQ(viewport.fullSize, 1);
    Wait(6.2f);
    EXPECT_EQ(zoom.State(), ModelViewCameraZoom::ZOOMSTATE::DEFAULT);
    EXPECT_FLOAT_EQ(viewport.fullSize, 3);
}

TEST_F(ModelViewTest, ACameraFollowsOneThatComesLater) {
    auto& own = scene.Root().AddChild("Own").Add<Camera>();
    own.GetObject().Add<ImitationCamera>().m_cameraName = "Other";
    Wait(1);
    auto& other = scene.Root().AddChild("Other").Add<Camera>();
    other.fieldOfView = 20;
    other.GetObject().SetLocalPosition({1, 2, 3});
    Wait(1);
    EXPECT_NE(own.fieldOfView, 20);
    Wait(1.5f);
    EXPECT_EQ(own.fieldOfView, 20);
    EXPECT_EQ(own.GetObject().LocalPosition(), Vector3(1, 2, 3));
}

TEST_F(ModelViewTest, EachRequestBringsAFingerOfItsOwn) {
    auto& button = ui.AddChild("Button");
    button.layer = 9;
    UIFingerNavigation::LoadNavigation(40, button, {this, &ModelViewTest::OnGuide});
    UIFingerNavigation::LoadNavigation(41, button, {this, &ModelViewTest::OnGuide});
    Frames(5);
    ASSERT_EQ(guides.size(), 2u);
    EXPECT_EQ(guides[1]->fingerSprite->depth, 41);
    EXPECT_EQ(guides[0]->circleSprite->GetObject().layer, 9);
    EXPECT_EQ(guides[0]->GetObject().GetParent(), &button);
}

TEST_F(ModelViewTest, LoadingScreensShowThePictureOfTheSeason) {
    const MasterData data(R"({"PartialData": {"LocalSeasonLoadingTable": [
        {"seasonName": "Spring", "beginTime": "2020-03-01", "endTime": "2020-04-01"}]}})");
    auto& manager = scene.Root().AddChild("Scenes").Add<Norwend::Zoz::NorwendSceneManager>();
    auto& screen = Build<Norwend::LocalSeasonLoading>(ui, "Loading");
    const auto usual = Shared<Texture>::Make(1, 1, std::vector<std::uint32_t>{0}),
               spring = Shared<Texture>::Make(*usual);
    auto& store = *Norwend::Zoz::ResourceStore::Instance();
    store.SaveResourceToCache("UI/Parts_Load/Texture/NorwendLoading.png", usual);
    store.SaveResourceToCache("UI/Parts_Load/Texture/NorwendLoadingSpring.png", spring);
    for (const auto& [month, picture] : {std::pair(2, usual), {3, spring}, {4, usual}}) {
        const WallClock::Fixed clock(DateTime::Of(2020, month, 1));
        manager.OnPlayLoading.Raise();
        Frames(2);
        EXPECT_EQ(screen.backgroundTexture->texture, picture) << month;
        EXPECT_TRUE(screen.backgroundTexture->IsShown());
    }
}

class ModelLoaderTest : public ModelViewTest {
public:
    void OnModel(std::uint32_t index, SceneObject* model, Component*) {
        arrived.push_back(index);
        models.emplace_back(model);
    }

protected:
    ModelLoaderTest() { loader.Initialize(1000, {this, &ModelLoaderTest::OnModel}); }

    const MasterData data{kSampleWorld};
    UIModelLoader& loader = Build<UIModelLoader>(ui, "Loader");
    std::vector<std::uint32_t> arrived;
    std::vector<Ref<SceneObject>> models;
};

TEST_F(ModelLoaderTest, ASlotHasOneModelOnItsWay) {
    loader.LoadAvatar(2, 1, 0, {});  // nobody knows this character
    EXPECT_FALSE(loader.GetInfo(2));
    loader.LoadAvatar(3, 60000000103, 0, {});
    const auto first = loader.GetInfo(3);
    EXPECT_EQ(first->ObjectID, 1003u);
    EXPECT_TRUE(loader.IsLoading(3));
    loader.LoadAvatar(3, 60000000203, 0, {});
    EXPECT_FALSE(first);  // what it still brings reaches nobody
    Wait(1);
    EXPECT_EQ(arrived, std::vector<std::uint32_t>{3});
    EXPECT_FALSE(loader.IsLoading(3));
    loader.LoadAvatar(4, 60000000103, 0, {});
    loader.GetObject().SetActive(false);
    Wait(1);
    EXPECT_EQ(arrived.size(), 1u);
}

TEST_F(ModelLoaderTest, AnAvatarWearsWhatItOwns) {
    loader.LoadAvatar(0, 60000000103, 1, {.avatar = {1, 0, 0, 0, 0, 0, 1000000001}});
    Wait(1);
    ASSERT_EQ(models.size(), 1u);
    const auto* settings = models[0]->Find<CharacterBaseModelSetting>();
    ASSERT_TRUE(settings);
    using Part = CharacterBaseModelSetting::Part;
    for (const auto part : {Part::Body, Part::Face, Part::Hair, Part::MainWeapon})
        EXPECT_TRUE(settings->GetPart(part)) << static_cast<int>(part);
    const Ref<SceneObject> hair = settings->GetPart(Part::Hair);
    UIModelLoader::ReplaceAvatarHairModel(*models[0], 60000000103, 1, {1});
    EXPECT_FALSE(hair);
    EXPECT_TRUE(settings->GetPart(Part::Hair));
}

TEST_F(ModelLoaderTest, ANorwendGetsThePartsThatItLacks) {
    Norwend::Network::mission_protocol::equip_norwend_parts_struct cannon;
    cannon.code = 21000000001;
    cannon.serial = 7;
    cannon.grid.bone = "X_F_Weapon";
    loader.LoadNorwend(0, 20000000001, 0, {}, "");
    Wait(1);
    ASSERT_EQ(models.size(), 1u);
    loader.RepairNorwend(ui.GetScene().Root(), 0, {cannon});
    const auto* part = models[0]->FindDescendant("NorwendParts_7");
    ASSERT_TRUE(part);
    EXPECT_EQ(part->Position(), models[0]->FindDescendant("X_F_Weapon")->Position());
    EXPECT_TRUE(part->Get<MeshCollider>().GetMesh());         // a finger meets it
    loader.RepairNorwend(ui.GetScene().Root(), 0, {cannon});  // nothing is missing
    EXPECT_EQ(models.size(), 2u);
}

TEST_F(ModelLoaderTest, AFingerMeetsEachFacility) {
    std::uint32_t count = 0;
    for (const auto& row : AllRows(Tables().NorwendFacilityTable))
        loader.LoadNorwendFacility(count++, row->facilityModel);
    Wait(1);
    ASSERT_EQ(arrived.size(), count);
    for (std::size_t i = 0; i < count; ++i)
        EXPECT_TRUE(models[i]->FindBelow<Collider>()) << arrived[i];
}

TEST_F(ModelLoaderTest, ANorwendChangesItsBodyAlone) {
    using Part = CharacterBaseModelSetting::Part;
    const NorwendModelData look(NorwendTableHelper::GetDefaultTableData());
    auto& norwend = *CharacterModels::Make(look);
    const auto& settings = CharacterBaseModelSetting::Of(norwend);
    const Ref<SceneObject> body = settings.GetPart(Part::Body), eye = settings.GetPart(Part::Face);
    EXPECT_EQ(CharacterModels::RecreateBodyModel(norwend, look), settings.GetPart(Part::Body));
    Frames();
    EXPECT_FALSE(body);
    EXPECT_TRUE(eye);
    EXPECT_NE(CharacterModels::CreateBodyModelCustomer(norwend, look), settings.GetPart(Part::Body));
}

TEST_F(ModelLoaderTest, AFaceMayStandAlone) {
    using Part = CharacterBaseModelSetting::Part;
    PlayerModelData look;
    look.SetCharacterDataFromEditor(*CharacterTableHelper::GetCharacterData(60000000103), false, {1});
    using enum CharacterModels::CreationType;
    for (const auto type : {BodyOnly, FaceOnly}) {
        const auto& settings = CharacterBaseModelSetting::Of(*CharacterModels::Make(look, type));
        EXPECT_EQ(settings.GetPart(Part::Body) != nullptr, type == BodyOnly);
        EXPECT_EQ(settings.GetPart(Part::Face) != nullptr, type == FaceOnly);
        EXPECT_EQ(settings.GetPart(Part::Hair) != nullptr, type == BodyOnly);
    }
}

TEST_F(ModelLoaderTest, AViewportShowsWhatItsCameraSees) {
    const Screen screen("test", {160, 90});
    auto& view = Build<UIModelView>(ui, "View");
    auto& viewport = Build<Viewport>(ui, "Viewport");
    viewport.sourceCamera.Set(&view.GetCamera()->GetObject());
    const auto empty = screen.TakePicture().Pixels();
    loader.LoadFieldNpc(0, 1, "", false);
    Wait(1);
    ASSERT_EQ(models.size(), 1u);
    view.AddModel(*models[0]);
    view.GetCamera()->GetObject().SetPosition(view.ModelRoot->Position() + Vector3{0, 1, -3});
    EXPECT_NE(screen.TakePicture().Pixels(), empty);
}
