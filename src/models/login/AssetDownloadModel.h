#pragma once
#include <optional>

#include "models/Model.h"

namespace Norwend::Models {

// Decides what has to be downloaded before the field, and asks the player.
// Its functions stand in ui/features/login/AssetDownloadModel.cpp.
class AssetDownloadModel : public Model<AssetDownloadModel> {
public:
    enum class PlayMode { LoginSequence, ManualSelected };

    Routine PreloadStarterGetDownloadAssets();  // beside the loading of the master data
    Routine GetDownloadAssets(bool isInBackground);
    // Ends when nothing more is to be done. After a failure the game is on its way to the title, and no login under
    // way.
    Routine DownloadAssetProcess(PlayMode playmode);

    void Reset() override;
    bool IsResetOnDelete() const override { return false; }

private:
    Routine Look();
    Routine CheckNewAssetBundleManifest();
    Routine Download(PlayMode playmode, std::vector<std::string> bundles);
    void OnDownloadFailed();
    bool HasFailed() const;

    std::optional<std::vector<std::string>> missing_;  // none until a look through the content has ended
    RoutineHandle look_;
    struct Process {
        bool hasFailed = false;
    };
    std::weak_ptr<Process> process_;  // held by the one that is under way, however it ends
};

}  // namespace Norwend::Models
