/*
 * Draws the clips of a cutscene as coloured bars, one row for each track, and lets a developer
 * copy, remove or move the chosen one. Show is called with the present player and rebuilds the
 * rows when the player changes or an edit has marked them outdated. Clicking a bar chooses its
 * clip, and the edit buttons work on that choice. Edits change the track first and then go through
 * Changed, which tells the actor and asks for new rows.
 */
#include "CutsceneTimeline.h"

#include <algorithm>

#include "direction/cutscenes/ClipData.h"
#include "direction/cutscenes/CutsceneActor.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(CutsceneTimeline);

namespace {

constexpr float kWidth = 1120, kHeight = 26, kNames = 180;

// How a kind of clip appears: its label and the tint of its bar.
struct Look {
    const char* name;
    Color color;
};

// Colours are told as multiples of a brightness.
Look LookOf(const ClipData& clip) {
    // Keyed by the type name without its prefix, and built once at the first call.
    static const std::map<std::string_view, Look> kLooks{
        {"LookLocalTarget", {"CameraTarget注視", {0.5f, 1, 1}}},
        {"LookWorldTarget", {"ターゲット注視", {1, 1, 0.5f}}},
        {"LookMoveDirection", {"移動方向注視", {1, 0.5f, 1}}},
        {"ApplyYUp", {"Ｙアップ反映", {1, 0.7f, 1.2f}}},
        {"SwitchCamera", {"カメラ ⇒ ", {0.5f, 0.5f, 1}}},
        {"DoF", {"被写界深度", {0.5f, 0.7f, 0.9f}}},
        {"MotionBlur", {"モーションブラー", {0.5f, 0.9f, 0.9f}}},
        {"FadeIn", {"フェードイン", {0.7f, 0.7f, 0.7f}}},
        {"FadeOut", {"フェードアウト", {0.7f, 0.7f, 0.7f}}},
        {"Grayscale", {"グレイスケール", {0.5f, 0.9f, 0.9f}}},
        {"Noise", {"ノイズ", {0.46f, 0.33f, 0.15f}}},
        {"VFX", {"エフェクト", {0.7f, 0.4f, 1}}},
        {"Sound", {"SE", {1, 0.7f, 1}}},
        {"PlayBGM", {"BGM再生", {0.7f, 0.7f, 0.7f}}},
        {"PlaySE", {"SE再生", {0.7f, 0.7f, 0.7f}}},
        {"ChangeAudioMixer", {"AudioMixerSnapshot切り替え", {0.7f, 0.7f, 1}}},
        {"Talk", {"トーク", {1, 1.2f, 1}}},
        {"Motion", {"モーション", {1, 0.8f, 1.2f}}},
        {"Facial", {"フェイシャル", {1.2f, 1, 1}}},
        {"EyeStop", {"目パチ停止", {0.5f, 1.2f, 1.2f}}},
        {"Mouth", {"口パク", {1, 1, 1.2f}}},
        {"LookAt", {"視線", {1.2f, 0.7f, 1.2f}}},
        {"IKDisable", {"IK無視", {1, 0.7f, 0.7f}}},
        {"PhysicsDisable", {"物理無視", {1, 0.7f, 0.7f}}},
        {"RimLight", {"リムライト", {0.9f, 0.6f, 0.9f}}},
        {"ActorLightControl", {"ライト影響", {0.7f, 0.7f, 0.7f}}},
        {"ActorTransparency", {"アルファ制御", {0.7f, 0.7f, 0.7f}}},
        {"WeaponHide", {"武器非表示", {0.7f, 0.7f, 0.3f}}},
        {"WeaponAttach", {"武器アタッチ換え", {1, 0.7f, 0.8f}}},
        {"BodyHide", {"体非表示", {0.7f, 0.7f, 0.3f}}},
        {"NorwendBodyHide", {"ノーウェンド下半身非表示", {0.8f, 0.8f, 0.4f}}},
        {"NorwendPartsHide", {"ノーウェンド外装非表示", {0.8f, 0.7f, 0.5f}}},
        {"CharacterStencil", {"シェーダー差し替え", {0.2f, 0.7f, 0.5f}}},
    };
    constexpr std::string_view kPrefix = "ClipData_";
    // Cuts off the nine characters of the prefix: "ClipData_Talk" is looked up as "Talk". Clip
    // types must therefore carry it. A kind missing from the table appears in gray under its full
    // type name.
    const std::string_view kind = std::string_view(clip.Type().name).substr(kPrefix.size());
    const auto found = kLooks.find(kind);
    return found == kLooks.end() ? Look{clip.Type().name, Color::Gray()} : found->second;
}
// Caps each channel at 1, since table values go up to 1.2. At a scale of 0.75 that 1.2 becomes
// 0.9.
Color Shown(const Color& color, float scale) {
    return {std::min(color.r * scale, 1.0f), std::min(color.g * scale, 1.0f), std::min(color.b * scale, 1.0f), 0.8f};
}
std::string NameOf(const ClipData& clip) {
    const std::string path = clip.PreloadPath();
    // Clips with an asset are named after it: "a/b/walk" gives "walk". Without a slash
    // find_last_of returns npos, and adding 1 wraps to 0, so the whole path is kept.
    return path.empty() ? LookOf(clip).name : path.substr(path.find_last_of('/') + 1);
}

}  // namespace

void CutsceneTimeline::Show(CutscenePlayer* player) {
    // exchange clears the mark while reading it, so one edit causes one rebuild. If the player
    // changed, it isn't evaluated and a set mark stays for the next call.
    if (player_ != player || std::exchange(isOutdated_, false)) {
        player_ = player;
        Build();
    }
    GetObject().SetActive(player != nullptr);
}
float CutsceneTimeline::PlaceOf(float frame) const {
    // Maps frames to the space right of the names: frame 300 of 600 lands at 180 + 0.5 * 1120 =
    // 740. The lower bound of 1 avoids a division by zero for an empty cutscene. Needs a player.
    return kNames + frame / static_cast<float>(std::max(player_->LengthFrame.Get(), 1)) * kWidth;
}

void CutsceneTimeline::Build() {
    // Old rows go first, because AddRow derives each position from the number of children. Without
    // a player the timeline simply stays empty.
    UIUtility::DeleteChildren(rows, true);
    bars_.clear();
    chosenLabel->text = "";
    if (!player_)
        return;
    for (auto* actor : player_->GetObject().FindAllBelow<CutsceneActor>(true))
        for (auto* child : actor->GetObject().Children())
            if (auto* track = child->Find<Track>())
                AddRow(actor->GetObject().name, *track);
}
void CutsceneTimeline::AddRow(const std::string& name, Track& track) {
    auto& row = rows->AddChild("Row");
    // The new row is already counted, hence the minus one: the first lies at 0, the second at -30,
    // the third at -60.
    const auto count = static_cast<float>(rows->Children().size() - 1);
    row.SetLocalPosition({0, -count * (kHeight + 4), 0});
    nameTemplate.Copy(row).text = name;
    for (auto* clip : track.Clips()) {
        auto& button = clipTemplate.Copy(row);
        const float from = PlaceOf(static_cast<float>(clip->BeginFrame)),
                    to = PlaceOf(static_cast<float>(clip->EndFrame));
        // The bar is placed by its centre. Frames 0 to 60 of 600 run from 180 to 292, so it sits
        // at 236 and is 110 wide, 2 less to leave a gap. Very short clips still get 8, enough to
        // be clicked.
        button.GetObject().SetLocalPosition({(from + to) / 2, 0, 0});
        auto& bar = button.GetObject().Get<Sprite>();
        bar.SetWidth(std::max(static_cast<int>(to - from) - 2, 8));
        bar.color = Shown(LookOf(*clip).color, 0.75f);
        bars_.push_back({clip, track, button});
    }
}

void CutsceneTimeline::OnFrame() {
    // Only the horizontal place follows the frame; the height stays as laid out.
    if (player_)
        playHead->SetLocalPosition({PlaceOf(player_->CurrentFrame), playHead->LocalPosition().y, 0});
}

// ---- Changes

void CutsceneTimeline::OnClickClip() {
    // All bars share this handler, so the clicked one is found by comparing with Button::current.
    // Choosing also pauses the cutscene at the clip's first frame.
    for (const Bar& bar : bars_)
        if (bar.clip && bar.button == Button::current && player_) {
            chosen_ = bar.clip;
            chosenLabel->text = NameOf(*chosen_) + "  " + std::to_string(chosen_->BeginFrame) + " - " +
                                std::to_string(chosen_->EndFrame);
            player_->PlayerStatus = CutscenePlayer::ePlayerStatus::EdittingMode_Pause;
            player_->CurrentFrame = static_cast<float>(chosen_->BeginFrame);
        }
}
void CutsceneTimeline::Changed(const Track& track) {
    track.GetObject().FindAbove<CutsceneActor>()->OnClipsChanged();
    // The rows aren't rebuilt here but at the next Show.
    isOutdated_ = true;
}
void CutsceneTimeline::OnClickCopy() {
    if (!chosen_)
        return;
    auto& track = chosen_->GetObject().Get<Track>();
    // The copy begins at the current frame, while the original stays chosen.
    track.CreateClip(*chosen_, static_cast<int>(player_->CurrentFrame));
    Changed(track);
}
void CutsceneTimeline::OnClickRemove() {
    if (!chosen_)
        return;
    // The track is found through the clip's object, so it has to be fetched before the clip is
    // removed. Clearing the choice afterwards makes a second click do nothing.
    auto& track = chosen_->GetObject().Get<Track>();
    track.RemoveClip(*chosen_);
    chosen_ = nullptr;
    Changed(track);
}
void CutsceneTimeline::OnClickMove() {
    if (!chosen_)
        return;
    auto& track = chosen_->GetObject().Get<Track>();
    std::vector<Track*> tracks;
    for (auto* child : track.GetObject().GetParent()->Children())
        if (auto* one = child->Find<Track>())
            tracks.push_back(one);
    const auto here = std::find(tracks.begin(), tracks.end(), &track);
    // Moves to the next track under the same parent and from the last back to the first: of three
    // tracks, the third leads to the first.
    track.MoveClip(*chosen_, here + 1 == tracks.end() ? *tracks.front() : *here[1]);
    Changed(track);
}
