#pragma once
#include <map>

#include "engine/Routine.h"
#include "masterdata/Forward.h"
#include "models/ServerManager.h"

class ActionController;
class CharacterMaterialColorController;
class EventCharacterAttentionController;
class SceneObject;
class UIModelLoader;

namespace Norwend::Models {
class CharacterInventoryInfo;
}

namespace Norwend::Zoz {

class CharacterObjectRootController;

// Where players make their avatars: those that there may be stand in a row, one is tapped, and its window changes the
// look of who stands there. It knows who may be chosen, and tells the field's scene what the player has made.
class AvatarSetupBlockManager : public Models::ServerManager<AvatarSetupBlockManager> {
public:
    enum class SelectMode { Initial, Makeover };  // a new one, or one that the player has
    enum class AvatarSelectionResult {
        Success,
        NoAreaDefined,
        AlreadyCreated,
        NotCreated,
        CustomizableAvatar,  // the player has it; it may have to be unlocked
        CanNotSelectSpecies = 10,
    };

    struct Parameters {
        std::string name;
        std::uint32_t species = 0, gender = 0;
        std::uint64_t hairColor = 0, hairStyle = 0, eyeColor = 0, face = 0, uniform = 0, Slot1 = 0, Slot2 = 0;
        bool IsHeadInvisible = false;
        NorwendData::GENDER Gender() const { return static_cast<NorwendData::GENDER>(gender); }
        std::vector<std::uint64_t> GetAvatarIndexArray() const;  // by enum_avatar_index
    };
    struct CharacterAvatar : Tracked {
        std::uint64_t CharacterCode = 0;
        Ptr<const NorwendData::NewAccountSettingData> Setting;
        Parameters Params;
        Shared<Models::CharacterInventoryInfo> InventoryInfo;  // null unless the player has it
        bool IsCreated = false, IsCanNotSelect = false, IsUnlocked = false;
        bool IsCustomizableAvatar() const { return InventoryInfo != nullptr; }
        std::uint64_t Worn(std::size_t index) const;  // what the player's own has; by enum_avatar_index

        Ref<SceneObject> Model;  // null until it is there
        Ref<ActionController> Action;
        Ref<EventCharacterAttentionController> Attention;
        Ref<CharacterMaterialColorController> ColorController;
        bool IsMotioning = false;  // shows itself
    };

    AvatarSetupBlockManager();
    ~AvatarSetupBlockManager() override;
    void InitializeManager(SelectMode selectMode);
    Routine InitializeAvatarSetupBlockCharacter();  // who stands there
    Routine WaitAllAvatarLoad();
    void InitializeAvatarSetupBlockCamera();
    Routine FinalizeManager();

    SelectMode Mode() const { return mode_; }
    bool IsFirstCreate() const { return isFirstCreate_; }  // the account has no avatar
    std::map<std::uint32_t, Shared<CharacterAvatar>> AvatarList;
    Ref<CharacterAvatar> CurrentFocusedCharacter;
    Event<bool, const CharacterAvatar&> OnAvatarSetupCompletedAction;  // whether it is the first one

    AvatarSelectionResult GetAvatarSelectionResult(const CharacterAvatar& avatar) const;
    void OnAvatarSelected(SceneObject& model);  // it was tapped
    void OpenAvatarItemPurchaseDialog(const NorwendData::AvatarItemData& item);
    static bool IsUnlocked(Ptr<const NorwendData::AvatarItemData> item);

    // ---- For the window of the one that was chosen (AvatarSetupStage.cpp)
    void SetFocusNextIndexAvatar(std::uint32_t currentIndex) { SetFocusBeside(currentIndex, true); }
    void SetFocusPreviousIndexAvatar(std::uint32_t currentIndex) { SetFocusBeside(currentIndex, false); }
    void AttentionToCamera();                   // all look there
    void KeepAttentionToCamera(float seconds);  // again each second, for windows that say so in each frame
    void FocusFace();                           // of the chosen one
    static void ReplaceAvatarHairModel(const CharacterAvatar& avatar);
    static void ReplaceAvatarFaceModel(const CharacterAvatar& avatar);
    static void ReplaceAvatarEyeTexture(const CharacterAvatar& avatar);
    static void ReflectHairColor(const CharacterAvatar& avatar);

private:
    void MakeCandidates();
    Shared<CharacterAvatar> MakeCandidate(const NorwendData::NewAccountSettingData& row) const;
    void OpenSetupWindow(CharacterAvatar& avatar);
    void OnAvatarSetupCompleted(const CharacterAvatar& avatar);
    void OnFlagUpdated();
    static void RequestAvatarItemFlags();

    void LoadAvatar(const CharacterAvatar& avatar);
    void OnLoadEnd(std::uint32_t index, SceneObject* model, Component* motion);
    void SetAvatarMaterialColor(const CharacterAvatar& avatar) const;
    void FocusAvatar(CharacterAvatar& target);
    void UnfocusCharacter();
    void SetFocusBeside(std::uint32_t currentIndex, bool isNext);
    Shared<CharacterAvatar> BesideOf(std::uint32_t index, bool isNext) const;
    Routine PlaySelectedMotion(Ref<CharacterAvatar> target);
    void OnScreenTapped(SceneObject* ui, Vector2 positionOnScreen);
    void OnDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta);
    void FollowInput();

    SelectMode mode_ = SelectMode::Initial;
    bool isFirstCreate_ = false;
    Ref<SceneObject> fieldObjectRoot_, centerObject_;
    Ref<CharacterObjectRootController> characterRoot_;
    Ref<UIModelLoader> loader_;
    RoutineHandle selectedMotion_;
    Vector2 dragAmount_;
    float untilAttention_ = 0;  // seconds
};

}  // namespace Norwend::Zoz
