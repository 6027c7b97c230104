#pragma once
#include "field/managers/AvatarSetupBlockManager.h"

namespace Norwend::Zoz {

class FieldScene;

// Where the field makes room for the player's avatars: a new player comes here first, others from a story. What was
// made here goes to the server, and the player to the field.
class AvatarScene : public Models::ServerListener {
public:
    using SelectMode = AvatarSetupBlockManager::SelectMode;

    explicit AvatarScene(FieldScene& scene);
    ~AvatarScene() override;
    static bool IsAvatarScene() { return static_cast<bool>(AvatarSetupBlockManager::GetInstance()); }
    void SettingAvatarCustomScene(SelectMode mode);
    void FinishAvatarScene();       // back to the field
    Routine FinalizeAvatarScene();  // another scene takes its place
    void Stop() { setUp_.Stop(); }

private:
    using Avatar = AvatarSetupBlockManager::CharacterAvatar;
    using Codes = std::vector<std::uint64_t>;

    void OnRecvRequestSettingAvatar();
    void OnRecvCreateAvatar(std::uint32_t result);
    void OnRecvRecreateAvatar(std::uint32_t result);
    void OnDisconnected(const std::string& reason);

    Routine SetUp(SelectMode mode);
    void OnAvatarSetupCompleted(bool isFirstCreate, const Avatar& avatar);
    void Create(bool isFirstCreate, const Avatar& avatar);
    Routine Remake(std::uint32_t serial, std::string name, Codes look);
    static void Refuse(std::uint32_t result, const char* otherKey, const Callback<>& onOk = {});
    Routine Leave();

    FieldScene& scene_;
    RoutineHandle setUp_, remake_, end_;
    bool isCreating_ = false;  // a new one, and not a makeover
};

}  // namespace Norwend::Zoz
