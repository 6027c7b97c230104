#pragma once
#include "art/StandIns.h"
#include "core/NetworkManager.h"
#include "engine/AppFolders.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/Forward.h"
#include "masterdata/TableCompiler.h"

// The tables of the sample world, and a connection to nobody.
inline void LoadSampleWorld() {
    static const bool once = [] {
        AddStandIns();
        const auto world = NorwendData::CompileTables(AppFolders::Content() / "masterdata");
        Norwend::Zoz::DatabaseAsset::GetInstance().Deserialize(world.norwendData, world.norwendData2);
        using Norwend::Zoz::NetworkManager;
        NetworkManager::SetInstance(Shared<NetworkManager>::Make());
        NetworkManager::GetInstance()->InitializeManager();
        return true;
    }();
    (void)once;
}
