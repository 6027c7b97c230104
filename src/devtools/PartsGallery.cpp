/*
 * Builds a wall of sample widgets and models in code, section by section, at fixed places. OnWake
 * lays the background and OnFirstFrame calls the Show methods, which place their parts through
 * Put, PutItem, Add and PutAvatar. Presses on status icons and game buttons end in message_, and
 * the OnClick methods change the line-up, the costume or the locks afterwards. Models come by
 * callback, and only then are their cameras placed.
 */
#include "PartsGallery.h"

#include "GalleryWorld.h"
#include "core/input/ScreenInputController.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/DefaultLook.h"
#include "engine/Panel.h"
#include "engine/Scene.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Viewport.h"
#include "masterdata/IconData.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/GameButton.h"
#include "ui/widgets/ScrollViewReadMoreArrow.h"
#include "ui/widgets/SpriteFrameAnimation.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIFingerNavigation.h"
#include "ui/widgets/UIHonorIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UILabelCopyText.h"
#include "ui/widgets/UILabelEffect.h"
#include "ui/widgets/UILineUp.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIModelViewManager.h"

using namespace Norwend::Zoz;

COMPONENT(PartsGallery);

static Label& Caption(SceneObject& parent, const std::string& text, float y, int width = 150) {
    auto& label = parent.AddChild("Caption").Add<Label>();
    label.text = text;
    label.fontSize = 18;
    label.SetSize(width, 22);
    // Always in the parent's middle column. Callers that want it elsewhere, or above a plate,
    // change the label that they get back.
    label.GetObject().SetLocalPosition({0, y, 0});
    return label;
}

// Without the frame that the default build puts behind its parts.
static SceneObject& Bare(SceneObject& object) {
    if (auto* frame = object.Find<Sprite>())
        frame->SetEnabled(false);
    return object;
}

template <class T>
T& PartsGallery::Put(float x, float y, const char* caption) {
    // The object is named after its type. Large views are put without a caption, since Frame
    // writes one inside them.
    T& part = Build<T>(GetObject(), TypeOf<T>().name);
    part.GetObject().SetLocalPosition({x, y, 0});
    if (*caption)
        Caption(part.GetObject(), caption, -66);
    return part;
}

void PartsGallery::OnWake() {
    // Done on waking, since OnFirstFrame already looks up items and uses the UIModelViewManager.
    GalleryWorld::Require(*GetObject().GetParent());
    auto& background = GetObject().AddChild("Background");
    auto& plate = background.Add<Sprite>();
    plate.color = Color{0.1f, 0.11f, 0.16f, 1};
    plate.SetSize(1900, 1060);
    // Behind all other parts, which lie at -1 or above, so that its HitBox gets the presses that
    // miss them.
    plate.depth = -100;
    background.Add<HitBox>();
}

void PartsGallery::OnFirstFrame() {
    // The first of all, as ShowTexts makes a label that copies it and the press handlers write to
    // it. Caption puts it at x = 0, so it is moved afterwards.
    message_ = Caption(GetObject(), "Press an icon", -490, 800);
    message_->GetObject().SetLocalPosition({560, -490, 0});
    message_->fontSize = 24;
    ShowItemIcons();
    ShowStatusIcons();
    ShowBadges();
    ShowButtons();
    ShowLineUp();
    ShowTexts();
    ShowModels();
}

// ---- Icons

UIItemDataIcon& PartsGallery::PutItem(const char* caption) {
    // Icons stand 126 apart in one row: the first at -880, the tenth, with items_ at 9, at 254.
    auto& icon = Put<UIItemDataIcon>(-880 + 126 * static_cast<float>(items_), 455, caption);
    ++items_;
    icon.ShowCollider = true;
    return icon;
}

void PartsGallery::ShowItemIcons() {
    const auto sword = ItemTableHelper::GetItemData(1000000003);
    auto& owned = PutItem("level, worn");
    // What an icon may show is chosen before its item is set. Numbers, arrows and warnings that
    // lie upon it follow after that.
    owned.ShowLevel = owned.ShowLockIcon = owned.ShowEquipmentIcon = true;
    owned.SetupWithLevel(sword, 12);
    auto& leader = PutItem("leader");
    leader.ShowLeaderIcon = true;
    leader.Setup(ItemTableHelper::GetItemData(60000000203));
    const auto ore = ItemTableHelper::GetItemData(2000000001);
    PutItem("none left").SetupWithPossessionCount(ore, 0);
    PutItem("received").SetupWithReceiveCount(ore, 25);
    auto& chosen = PutItem("chosen");
    chosen.ShowManuallySelectFrame = true;
    chosen.Setup(ore);
    chosen.SetupSelectNumber(3);
    auto& better = PutItem("better");
    better.Setup(sword);
    better.SetArrowState(1);
    auto& worse = PutItem("worse");
    worse.Setup(sword);
    worse.SetArrowState(-1);
    auto& unknown = PutItem("unknown");
    unknown.IsShowQuestionMark = true;
    unknown.Setup(sword);
    auto& warned = PutItem("warning");
    warned.Setup(sword);
    warned.ShowWarningObject(true);
    PutItem("title").Setup(ItemTableHelper::GetItemData(6000000001));
    // No UIItemDataIcon, so PutItem can't make it. It counts itself in items_ and stands at 380,
    // right after the ten others.
    Put<UIIcon>(-880 + 126 * static_cast<float>(items_++), 455, "icon")
        .Set(NorwendData::IconData{.type = 1, .code = 1030});
}

void PartsGallery::Add(UIStatusIcon& icon, float row) {
    // A new row begins at column 0, and the same row goes on where it stopped. So a row has to be
    // filled without another in between, or its later icons would cover the first ones.
    if (row != std::exchange(lastRow_, row))
        column_ = 0;
    auto& object = Bare(icon.GetObject());
    object.SetLocalPosition({-900 + 62 * column_++, row, 0});
    icon.icon->SetSize(56, 56);
    icon.icon->GetObject().SetLocalPosition({});
    icon.icon->GetObject().Require<HitBox>();
    // The callback is read when the press comes, not now, which is why it may be set one line
    // later.
    icon.icon->GetObject().Require<Button>().onClick.Set(Callback<>(&icon, [&icon] { icon.OnClickStatusIcon(icon); }));
    icon.OnClickStatusIcon = {this, &PartsGallery::OnStatusIcon};
}

void PartsGallery::ShowStatusIcons() {
    auto& object = GetObject();
    for (int i = 0; i < 8; ++i) {
        auto& icon = Build<UIElementIcon>(object, "Element");
        icon.SetAttribute(i);
        Add(icon, 340);
    }
    // Counts from 1, as the value 0 is left out. These five follow the eight elements in the same
    // row, so the first stands at -900 + 62 * 8 = -404.
    for (int i = 1; i < 6; ++i) {
        auto& icon = Build<UIElementIcon>(object, "CardAttribute");
        icon.SetCardAttribute(static_cast<NorwendData::CardAttribute>(i));
        Add(icon, 340);
    }
    for (int i = 0; i < 9; ++i) {
        auto& icon = Build<UIRollIcon>(object, "Roll");
        icon.SetRoll(static_cast<UIRollIcon::Roll>(i));
        Add(icon, 278);
    }
    for (int i = 0; i < 3; ++i) {
        auto& icon = Build<UIHeightTypeIcon>(object, "Height");
        icon.SetHeightType(static_cast<UIHeightTypeIcon::HeightType>(i));
        Add(icon, 278);
    }
    for (int i = 0; i < 8; ++i) {
        auto& icon = Build<UIResistIcon>(object, "Resist");
        // Four types with two steps each: i = 5 is type 2 with step 2.
        icon.SetResistType(static_cast<UIResistIcon::ResistType>(i / 2), i % 2 + 1);
        Add(icon, 216);
    }
    for (int i = 1; i < 9; ++i) {
        auto& icon = Build<UIRaceIcon>(object, "Race");
        icon.SetRace(static_cast<UIRaceIcon::Race>(i));
        Add(icon, 216);
    }
    // Beyond the sixteen icons of this row, of which the last stands at 30. It doesn't go through
    // Add, so a press on it tells nothing.
    auto& cost = Put<UICostIcon>(160, 216);
    Bare(cost.GetObject());
    cost.costLabel->color = Color::White();
    cost.SetCost(12);
}

void PartsGallery::OnStatusIcon(UIStatusIcon& icon) {
    // An icon without a description tells the name of its object instead.
    message_->text = icon.Description().empty() ? icon.GetObject().name : icon.Description();
}

// ---- Badges, buttons

void PartsGallery::ShowBadges() {
    GetObject().Require<UIBadgeHeartbeat>();
    // A coloured plate to carry a badge. Its edges are 45 from its middle, so a badge at 30, 34
    // sits in a corner.
    const auto plate = [this](float x, const char* caption) -> SceneObject& {
        auto& sprite = Put<Sprite>(x, 120, caption);
        sprite.color = Color{0.24f, 0.28f, 0.42f, 1};
        sprite.SetSize(90, 90);
        return sprite.GetObject();
    };
    auto& mark = *Build<UINotificationBadgeController>(plate(-850, "new"), "Badge").Badge();
    mark.SetType(UINotificationBadge::BadgeType::Special);
    mark.badgeSprite->SetSize(40, 40);
    Bare(mark.GetObject()).SetLocalPosition({30, 34, 0});
    const auto corner = [](SceneObject& object, std::string_view kind) -> SceneObject& {  // as windows have them
        auto& badge = *DefaultLook::AddKitPart(object, "Badge", kind, {{"x", "30"}, {"y", "34"}}, false);
        badge.SetActive(true);
        return badge;
    };
    corner(plate(-730, "number"), "NumberMark").Get<UINumberBadgeController>().SetNumber(7);
    corner(plate(-610, "text"), "TextMark").Get<UIStringBadgeController>().SetText("NEW");
}

// One sprite for each of its states.
void PartsGallery::ShowButtons() {
    auto& group = GetObject().Require<GameButtonGroup>();
    int place = 0;
    for (const char* caption : {"button", "selected", "locked"}) {
        auto& sprite = Put<Sprite>(-460 + 130 * static_cast<float>(place), 120, caption);
        sprite.SetSize(90, 90);
        auto& object = sprite.GetObject();
        object.Add<HitBox>();
        auto& button = object.Add<GameButton>();
        button.m_spriteTarget.Set(&object);
        button.m_spriteNames = std::vector<std::string>{"water", "wind", "fire", "light", "none"};
        button.m_messageTarget.Set(&GetObject());
        // The button finds its receiver by this name, on the object set above. It has to be the
        // same as in the handler onGameButton_.
        button.m_functionName = "OnGameButton";
        group.AddGroup(&button);
        // Place 0 stays as it is, 1 is selected and 2 is locked, in the order of the captions.
        button.SetButtonSelect(place == 1);
        button.SetButtonLock(place == 2);
        ++place;
    }
}

void PartsGallery::OnGameButton() {
    message_->text = "Pressed: " + std::to_string(++presses_);
}

void PartsGallery::OnClickLock() {
    // Each button gets the opposite of its own state, not one state for all.
    for (auto* button : GetObject().FindAllBelow<GameButton>())
        button->SetScriptLock(!button->IsLock());
}

// ---- Line-up, texts

void PartsGallery::ShowLineUp() {
    auto& object = GetObject().AddChild("Line-up");
    object.SetLocalPosition({-700, -60, 0});
    auto& lineUp = object.Add<UILineUp>();
    // Five items don't fill two lines of three, and their widths grow from 60 to 140, so that
    // centering can be seen.
    lineUp.m_maxPerLine = 3;
    lineUp.m_itemSpaceX = lineUp.m_itemSpaceY = 8;
    lineUp.m_centeringX = lineUp.m_centeringY = true;
    for (int i = 0; i < 5; ++i) {
        auto& plate = Build<Sprite>(object, "Item");
        plate.color = Color{0.25f + 0.12f * static_cast<float>(i), 0.4f, 0.6f, 1};
        plate.SetSize(60 + 20 * i, 50);
        plate.GetObject().Add<UILineUpItem>().SetUp(plate.Width(), plate.Height(), i, 0);
        Caption(plate.GetObject(), std::to_string(i + 1), 0, 40).depth = 1;
    }
    lineUp_ = lineUp;
}

void PartsGallery::OnClickLineUp() {
    // Goes round through the values 0 to 7: after 7 comes (7 + 1) % 8 = 0. The cast needs an
    // arrangement for each of them.
    const int next = (static_cast<int>(lineUp_->arrangement.Get()) + 1) % 8;
    lineUp_->arrangement = static_cast<UILineUp::Arrangement>(next);
    // The items are laid out anew only on request.
    lineUp_->RequestReposition({});
    message_->text = "Arrangement " + std::to_string(next);
}

void PartsGallery::ShowTexts() {
    auto& wheel = Put<Sprite>(-860, -250, "frames");
    wheel.SetSize(90, 90);
    auto& frames = wheel.GetObject().Add<SpriteFrameAnimation>();
    frames.sprite.Set(&wheel.GetObject());
    frames.playList = std::vector<int>{100, 101, 102, 103, 104, 105, 106, 107};

    auto& copy = Caption(GetObject(), "", 0, 500);
    // Switched off while its components are added, so that neither begins before its source and
    // its label are set.
    copy.GetObject().SetActive(false);
    copy.GetObject().SetLocalPosition({-560, -200, 0});
    auto& follower = copy.GetObject().Add<UILabelCopyText>();
    follower.copySource.Set(&message_->GetObject());
    auto& outline = copy.GetObject().Add<UILabelEffect>();
    outline.label.Set(&copy.GetObject());
    outline.effect = Label::Effect::Outline;
    copy.GetObject().SetActive(true);

    auto& list = GetObject().AddChild("Story list");
    list.SetLocalPosition({-560, -330, 0});
    auto& panel = list.Add<Panel>();
    panel.clips = panel.staysAboveParent = true;
    panel.SetClipRegion({}, {420, 160});
    auto& view = list.Add<ScrollView>();
    view.contentPivot = Pivot::Top;
    list.Add<HitBox>();
    list.Add<DragForwarder>();
    auto& text = list.AddChild("Story").Add<Label>();
    // The label grows with its text: 21 lines of size 20 need more than 400 pixels, of which the
    // panel shows 160. That leaves enough to scroll.
    text.overflow = Label::Overflow::ResizeHeight;
    text.fontSize = 20;
    text.SetWidth(400);
    std::string lines = "\u7522\u54c1 \u555f\u52d5 \u7a05\n";  // characters that only one region's font has
    for (int i = 1; i <= 20; ++i)
        lines += "Line " + std::to_string(i) + " of a long story\n";
    text.text = lines;
    // Comes after the text, whose height decides where the top of the content is.
    view.ResetPosition();
    auto& arrow = Put<Sprite>(-560, -430);
    arrow.spriteName = "more";
    arrow.SetSize(40, 40);
    auto& more = GetObject().Add<ScrollViewReadMoreArrow>();
    more.readMoreArrowSprite.Set(&arrow.GetObject());
    more.scrollView.Set(&list);
}

void PartsGallery::OnClickFinger() {
    UIFingerNavigation::LoadNavigation(50, lineUp_->GetObject(), {});
}

// ---- Models

static SceneObject& Frame(SceneObject& object, const char* caption) {
    auto& frame = object.AddChild("Frame").Add<Sprite>();
    frame.color = Color{0.16f, 0.19f, 0.3f, 1};
    frame.SetSize(340, 360);
    // Behind the view that it surrounds, while the caption at depth 1 lies over it, near the upper
    // edge.
    frame.depth = -1;
    Caption(object, caption, 165).depth = 1;
    return object;
}

void PartsGallery::ShowModels() {
    auto& row = UIModelViewManager::GetInstance()->ModelViewRoot();
    Bare(row.GetObject());
    loader_ = GetObject().Add<UIModelLoader>();
    // The callback is given before anything is loaded. Its index is the first argument of each
    // Load call below and picks the view of that place in views_.
    loader_->Initialize(1000, {this, &PartsGallery::OnModel});
    float y = 100;
    // Both views have to be in views_ before the loads begin, as OnModel reads them with at(),
    // which throws for a missing index. They stand at y = 100 and -290.
    for (const char* caption : {"unknown", "Norwend"}) {
        auto* view = row.AddUIModelView();
        Bare(view->GetObject());
        auto& viewport = Put<Viewport>(740, y);
        viewport.SetSize(340, 360);
        viewport.sourceCamera.Set(&view->GetCamera()->GetObject());
        Frame(viewport.GetObject(), caption);
        views_.push_back(view);
        y -= 390;
    }
    loader_->LoadAvatar(0, 60000000303, 0, {.options = {.isSilhouette = true}});
    Norwend::Network::mission_protocol::equip_norwend_parts_struct cannon;
    cannon.code = 21000000001;
    cannon.grid.bone = "X_F_Weapon";
    loader_->LoadNorwend(1, 20000000001, 0, {cannon}, "");

    GetScene().Root().Require<ScreenInputController>();  // tells of the wheel
    // Kept in avatar_ first, because BuildAvatar works on that member.
    avatar_ = PutAvatar(380, 100, "drag, pinch, wheel");
    BuildAvatar(true);
    boss_ = PutAvatar(380, -290, "boss");
    // Set before the build, so that no end of loading is missed.
    boss_->OnAvatarLoaded = {this, &PartsGallery::OnBossLoaded};
    boss_->BuildLibraryBossCharacter({.CharacterCode = 201}, nullptr);
}

void PartsGallery::OnModel(std::uint32_t index, SceneObject* model, Component* /*motionController*/) {
    auto& view = *views_.at(index);
    view.AddModel(*model);
    const bool isNorwend = index == 1;
    // The camera stands relative to the model's root. A Norwend is far larger than a person, so it
    // is seen from 9 away instead of 2.2.
    view.GetCamera()->GetObject().SetPosition(view.ModelRoot->Position() +
                                              (isNorwend ? Vector3{0, 2.5f, -9} : Vector3{0, 0.85f, -2.2f}));
}

// ---- Models that can be turned

UIAvatarComponent& PartsGallery::PutAvatar(float x, float y, const char* caption) {
    auto& avatar = Put<UIAvatarComponent>(x, y);
    // Every widget of the avatar is stretched to the size of the frame. Frame comes after this, or
    // its caption would be stretched as well.
    for (auto* part : avatar.GetObject().FindAllBelow<Widget>())
        part->SetSize(340, 360);
    Frame(avatar.GetObject(), caption);
    return avatar;
}

void PartsGallery::BuildAvatar(bool resetCam) {
    UIAvatarModel model{.CharacterCode = 60000000103,
                        .Avatar = {1, 40000012002, 40000013001, 40000011003, 40000010003, 0, 1000000001}};
    // The second set differs from the first in all but the last two values, so one click changes
    // the whole look and the next brings it back.
    if (isChanged_)  // eyes, hair and a face of other kinds
        model.Avatar = {2, 40000022003, 40000023006, 40000021007, 40000020002, 0, 1000000001};
    model.PersonData = Tables().PersonTable.Find(1011);
    avatar_->OnAvatarLoaded = {this, &PartsGallery::OnAvatarLoaded};
    // Whatever resetCam says, OnAvatarLoaded places the camera once the model is there.
    avatar_->BuildAvatar(model, {}, resetCam);
}
void PartsGallery::OnClickCostume() {
    isChanged_ = !isChanged_;
    BuildAvatar(false);
}

static void LookFrom(const UIAvatarComponent& avatar, Vector3 place) {
    // Only the position is set, as an offset from the model's root; the camera keeps its
    // direction.
    avatar.View->GetCamera()->GetObject().SetPosition(avatar.View->ModelRoot->Position() + place);
}
void PartsGallery::OnAvatarLoaded() {
    LookFrom(*avatar_, {0, 0.85f, -2.2f});
}
void PartsGallery::OnBossLoaded() {
    LookFrom(*boss_, {0, 2, -5.5f});
}
