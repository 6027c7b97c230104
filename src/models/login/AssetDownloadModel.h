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
    // Ends normally when nothing more is to be done; after a failure the game is on its way to the title.
    Routine DownloadAssetProcess(PlayMode playmode);

    void Reset() override;
    bool IsResetOnDelete() const override { return false; }

private:
    Routine Look();
    Routine CheckNewAssetBundleManifest();
    Routine Download(PlayMode playmode, std::vector<std::string> bundles);
    void OnDownloadFailed();

    std::optional<std::vector<std::string>> missing_;  // none until a look through the content has ended
    RoutineHandle look_;
    std::weak_ptr<int> process_;  // held by the one that is under way, however it ends
};

}  // namespace Norwend::Models
