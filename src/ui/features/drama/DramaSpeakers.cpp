/*
 * Supplies the bodies of those who speak in a drama and loads the motions they will need
 * beforehand. Load hands over a resting model if there is one; otherwise it notes the request in
 * loading_ by side and asks UIModelLoader, whose answer comes to OnLoaded. Return puts a model
 * that is no longer needed under an inactive pool and into resting_, from where Load can take it
 * again. Clear forgets the requests and destroys the resting models.
 */
#include "DramaSpeakers.h"

#include <set>

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/MotionLoader.h"
#include "characters/looks/CharacterModelData.h"
#include "core/LayerUtility.h"
#include "core/SceneObjectExtensions.h"
#include "core/assets/ResourceStore.h"
#include "masterdata/DramaData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/HIDE_EQUIP_SLOT.h"
#include "masterdata/ItemData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Maps.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/widgets/UIModelLoader.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_item_code_token;

static constexpr const char* kAddActionPath = "Action/ACT_CHARA_PREVIEW_DRAMA";

UIModelLoader& DramaSpeakers::Loader() {
    constexpr std::uint32_t kFirstObjectId = 0x80000020;
    auto& loader = drama_.GetObject().Require<UIModelLoader>();
    // Initialized once, at first use; from then on finished models are reported to OnLoaded.
    if (!loader.IsInitialized())
        loader.Initialize(kFirstObjectId, {this, &DramaSpeakers::OnLoaded});
    return loader;
}

// ---- Movements

Routine DramaSpeakers::LoadMotions(Rows<NorwendData::DramaData> rows, Callback<Callback<>> onLoaded) {
    std::vector<std::string> paths;
    std::set<std::uint64_t> known;
    for (const auto& row : rows) {
        const auto action = row->actionLeft ? row->actionLeft : row->actionRight;
        // The insertion comes last in the test, so a row without an action doesn't mark its
        // character as known. If character 5 has none in the first row but one in the second, the
        // second is used.
        if (!row->dramaCharacterCode || !action || !known.insert(row->dramaCharacterCode).second)
            continue;
        const auto npc = FieldNpcTableHelper::GetFieldNpcData(row->dramaCharacterCode);
        if (!npc)
            continue;
        const BuildModelData body(*npc);
        const MotionLoader motions(body);
        ActionFiles files(ActionSet::PreviewMob, body);
        // Load gives bodies the same extra action file, so its motions have to be among those
        // fetched here.
        files.Add(kAddActionPath);
        for (const auto& file : files.paths)
            for (const auto motion : ActionController::GetDramaMotionIds(file, static_cast<std::uint32_t>(*action)))
                paths.push_back(motions.GetMotionPath(motion));
    }
    const auto store = ResourceStore::Instance();
    // With nothing to load the routine simply ends, and onLoaded isn't passed to anyone.
    if (store && !paths.empty())
        co_await store->LoadAssetBundles(paths, onLoaded);
}

// ---- Bodies

void DramaSpeakers::Load(CharacterLoadIndex side, Speaker speaker, const OnModel& onModel) {
    // The side's earlier request lapses even if the new speaker comes from resting_, so its
    // callback won't put the former one there later.
    loading_.erase(side);
    const auto resting = std::find_if(resting_.begin(), resting_.end(),
                                      [&](const auto& entry) { return entry.first == speaker->code && entry.second; });
    if (resting != resting_.end()) {
        // The model is taken out before the entry is erased, which ends the iterator, and the
        // entry goes before onModel runs, so nobody else can be given the same model.
        SceneObject& model = *resting->second;
        resting_.erase(resting);
        return onModel(speaker, model);
    }
    // Noted before the loader is called, so that an answer given during the call already finds its
    // request.
    loading_[side] = {speaker, onModel};
    // Compared after the call: if the info is missing or unchanged, no new load has begun and the
    // request is withdrawn, as no answer would come for it.
    const auto before = Loader().GetInfo(side);
    if (speaker->personData &&
        DataUtility::ToCodeToken(speaker->personData->characterCode) == enum_item_code_token::character)
        LoadOwnCharacter(side, speaker);
    else
        Loader().LoadFieldNpc(side, speaker->code, kAddActionPath, true);
    if (const auto now = Loader().GetInfo(side); !now || now == before)  // he is there, or the tables don't know him
        loading_.erase(side);
}

// A hero looks as the player's own one does, but for his weapons.
void DramaSpeakers::LoadOwnCharacter(CharacterLoadIndex side, Speaker speaker) {
    const auto& person = *speaker->personData;
    UIModelLoader::Look look;
    look.isHideWeapons = true;
    look.options = {.addActionPath = kAddActionPath, .isFromDrama = true, .addEffectCode = speaker->fieldNpcEffectCode};
    // Without a character of that series in the inventory, or if the person doesn't ask for one,
    // the person's own code and the speaker's gender decide the look.
    const auto own =
        person.ShouldCheckForInventory() ? ItemInventoryModel::Get().GetCharacterFromSeries(person.series) : nullptr;
    if (person.ShouldCheckForInventory())
        look.convertGroupCode = person.checkForInventoryType;
    if (!own)
        return Loader().LoadAvatar(side, person.characterCode, static_cast<std::uint32_t>(speaker->gender), look);
    // For each slot the avatar item goes before the equipment, and the one found decides what is
    // hidden. One item is enough to hide a side: SUB hides the left weapon, MAIN the right. A
    // place past the end of the codes counts as 0.
    for (const auto& slot : ItemTableHelper::EquipmentSlotDic) {
        const auto at = [](const auto& codes, std::size_t place) { return place < codes.size() ? codes[place] : 0; };
        auto item = ItemTableHelper::GetEquipment(at(own->Avatars, slot.avatarIndex));
        if (!item)
            item = ItemTableHelper::GetEquipment(at(own->EquipmentIds, static_cast<std::size_t>(slot.equipmentSlot)));
        look.isHideWeponLeft |= item && item->hideForceSlot == NorwendData::HIDE_EQUIP_SLOT::SUB;
        look.isHideWeponRight |= item && item->hideForceSlot == NorwendData::HIDE_EQUIP_SLOT::MAIN;
    }
    look.avatar = own->Avatars;
    look.weapons = own->EquipmentIds;
    Loader().LoadAvatar(side, own->Data, look);
}

void DramaSpeakers::OnLoaded(std::uint32_t index, SceneObject* model, Component*) {
    const auto found = loading_.find(index);
    // The request has been dropped or cleared in the meantime, so nobody would take this model
    // over.
    if (found == loading_.end())
        return model->Destroy();
    SceneObjectExtensions::SetCharacterLayerRecursively(*model, LayerUtility::UiModel.Layer());
    // Copied and erased before the callback, which may itself call Load for this side and change
    // loading_. If the drama has closed since, the model goes to rest instead.
    const Request request = found->second;
    loading_.erase(found);
    if (drama_.IsOpen())
        request.onModel(request.speaker, *model);
    else
        Return(request.speaker, *model);
}

// Made at first need and found by name afterwards. It is inactive, so the models under it aren't
// shown.
SceneObject& DramaSpeakers::Pool() {
    constexpr const char* kName = "characterPoolRoot";
    if (auto* pool = drama_.GetObject().FindChild(kName))
        return *pool;
    auto& pool = drama_.GetObject().AddChild(kName);
    pool.SetActive(false);
    return pool;
}

void DramaSpeakers::Return(Speaker speaker, SceneObject& model) {
    model.SetParent(Pool());
    // One code can have several entries, one for each model returned; Load takes the first that
    // still exists.
    resting_.emplace_back(speaker->code, model);
}

void DramaSpeakers::Clear() {
    // With the requests gone, a model that finishes loading later is destroyed in OnLoaded.
    loading_.clear();
    // resting_ is emptied before anything is destroyed, and models that have already gone are
    // passed over.
    for (const auto& entry : std::exchange(resting_, {}))
        if (entry.second)
            entry.second->Destroy();
}
