#pragma once
#include <map>

#include "characters/looks/ModelPreviews.h"
#include "core/NorwendBehaviour.h"

class WindowBase;

// Loads the models that a window shows into numbered slots. A new load into a slot takes the place of the one that
// still runs; a hidden window gets none any more.
//
//     loader->Initialize(1000, {this, &UIAvatarWindow::OnModel});
//     loader->LoadAvatar(0, characterCode, gender, {.avatar = codes});
class UIModelLoader : public NorwendBehaviour {
public:
    using Codes = std::vector<std::uint64_t>;
    using Parts = Norwend::Zoz::ModelPreviews::Parts;
    using OnRootObject = Norwend::Zoz::ModelPreviews::OnRootObject;

    struct LoadInfo : Tracked {
        std::uint32_t ObjectID = 0, Index = 0;
        RoutineHandle ModelLoadRoutine;
        bool IsLoading() const { return ModelLoadRoutine.IsRunning(); }
    };
    // Avatars, costumes that are tried on and the characters of events are all loaded with this.
    struct Look {
        Codes avatar{}, weapons{};
        std::uint64_t costumeCode = 0;
        std::uint32_t convertGroupCode = 0;
        bool isHideWeapons = false, isHideWeponLeft = false, isHideWeponRight = false;
        Norwend::Zoz::ModelPreviews::PlayerOptions options{};
    };

    void Initialize(std::uint32_t baseObjectID, const Callback<std::uint32_t, SceneObject*, Component*>& onLoadEnd);
    bool IsInitialized() const { return baseObjectID_ != 0; }
    bool IsLoading(std::uint32_t index) const;
    Ref<LoadInfo> GetInfo(std::uint32_t index) const;  // null for a free slot
    void Clear();                                      // nothing that is on its way arrives any more

    // ---- Characters; one that the tables don't know loads nothing
    void LoadAvatar(std::uint32_t index, std::uint64_t characterCode, std::uint32_t gender, const Look& look);
    void LoadAvatar(std::uint32_t index, Ptr<const NorwendData::CharacterData> character, const Look& look);
    void LoadPlayer(std::uint32_t index, const Norwend::Zoz::PlayerModelData& model,
                    const Norwend::Zoz::ModelPreviews::PlayerOptions& options);
    void LoadBattleAvatar(std::uint32_t index, std::uint64_t characterCode, const Codes& avatar);  // gender first
    void LoadFieldNpc(std::uint32_t index, std::uint64_t npcCode, const std::string& addActionPath, bool isFromDrama);
    void LoadFieldNpc(std::uint32_t index, const Norwend::Zoz::BuildModelData& model, const std::string& addActionPath,
                      bool isFromDrama);
    void LoadMob(std::uint32_t index, std::uint32_t id, const std::string& addActionPath, bool isFromDrama);
    void LoadMob(std::uint32_t index, const Norwend::Zoz::BuildModelData& model, const std::string& addActionPath);

    // ---- Bosses of the library
    SceneObject* LoadLibraryBoss(std::uint32_t index, std::uint64_t fieldNpcCode, const std::string& addActionPath,
                                 Ref<WindowBase> detailWindow);  // its root, when that is there at once
    void LoadBossRootObjectCallback(std::uint32_t index, std::uint64_t fieldNpcCode, const std::string& addActionPath,
                                    const OnRootObject& onRootObject, Ref<WindowBase> detailWindow);
    void LoadLibraryBossParts(std::uint32_t index, std::uint64_t fieldNpcCode, const std::string& addActionPath,
                              SceneObject& rootObject);

    // ---- The Norwend
    void LoadNorwend(std::uint32_t index, std::uint64_t norwendCode, std::uint64_t coverCode, const Parts& parts,
                     const std::string& addActionPath);
    void RepairNorwend(SceneObject& view, std::uint32_t index, const Parts& parts);  // parts that it lacks
    void LoadNorwendFacility(std::uint32_t index, std::uint32_t modelId);

    // ---- Parts of an avatar that is there
    static void ReplaceAvatarHairModel(SceneObject& model, std::uint64_t characterCode, std::uint32_t gender,
                                       const Codes& avatar);
    static void ReplaceAvatarFaceModel(SceneObject& model, std::uint64_t characterCode, std::uint32_t gender,
                                       const Codes& avatar);
    static void ReplaceAvatarFaceEyeTexture(SceneObject& model, std::uint64_t characterCode, std::uint32_t gender,
                                            const Codes& avatar);

private:
    using OnBuilt = Norwend::Zoz::ModelPreviews::OnBuilt;

    void OnHidden() override { Clear(); }
    Shared<LoadInfo> MakeInfo(std::uint32_t index);
    OnBuilt AnswerOf(LoadInfo& info);
    template <class Make>
    void Load(std::uint32_t index, Make make);
    void OnLoad(std::uint32_t index, SceneObject* model, Component* motionController);
    void CountSlot();

    std::map<std::uint32_t, Shared<LoadInfo>> loadList_;  // the busy ones
    std::uint32_t baseObjectID_ = 0;
    Callback<std::uint32_t, SceneObject*, Component*> onLoadEnd_;
    bool stopCountToReleaseResources_ = false;
    static inline int sCountToReleaseResources = 0;  // new slots of all loaders
};
