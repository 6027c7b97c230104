#include "SoundOutput.h"

#include <SDL2/SDL.h>

#include "Camera.h"
#include "Log.h"
#include "Movie.h"
#include "Scene.h"
#include "Sound.h"

SoundOutput::SoundOutput(Scene& scene, bool opensDevice) : scene_(scene) {
    scene.onScreen.Add(this, &SoundOutput::Update);
    if (opensDevice)
        Open();
}
SoundOutput::~SoundOutput() {
    if (device_) {
        SDL_CloseAudioDevice(device_);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
}

void SoundOutput::Open() {
    SDL_AudioSpec wanted{};
    wanted.freq = SoundMixer::kFrequency;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = &mixer_;
    wanted.callback = [](void* mixer, std::uint8_t* bytes, int size) {
        static_cast<SoundMixer*>(mixer)->Mix(
            {reinterpret_cast<float*>(bytes), static_cast<std::size_t>(size) / sizeof(float)});
    };
    // Asked first: opening one where there is none fills the terminal with complaints.
    const bool isReady = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (isReady && SDL_GetNumAudioDevices(0) > 0)
        device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device_)
        return SDL_PauseAudioDevice(device_, 0);
    Log::Warning("there is no sound device: the game is silent");
    if (isReady)
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// How loud it is from here, without a wall in between.
static float Nearness(const AudioSource& source, float distance) {
    const float nearest = std::max(source.minDistance.Get(), 0.01f),
                furthest = source.maxDistance * source.distanceScale;
    if (distance <= nearest)
        return 1;
    if (source.rolloff.Get() == AudioSource::Rolloff::Logarithmic)
        return nearest / std::min(distance, std::max(furthest, nearest));
    return distance >= furthest ? 0 : (furthest - distance) / (furthest - nearest);
}

static std::uint64_t NumberOf(const Tracked& player) {
    const Life life = player.GetLife();
    return std::uint64_t{life.slot} << 32 | life.generation;
}

SoundOutput::Way SoundOutput::Follow(const AudioSource& source, float distance) const {
    constexpr float kSoundSpeed = 343, kFastest = 100;  // metres a second; what is faster has been put there
    constexpr float kEased = 0.25f;                     // else one would hear each frame
    const auto known = ways_.find(NumberOf(source));
    const float seconds = scene_.GetClock().unscaledDelta;
    Way way = known == ways_.end() ? Way{distance, source.time} : known->second;
    if (source.time < way.time && !source.loop)  // it plays anew
        way.ahead = 0;
    const float speed = seconds > 0 ? (distance - way.distance) / seconds : 0;
    const float shift = std::abs(speed) < kFastest ? speed * source.dopplerLevel * source.spatialBlend : 0;
    way.pitch = Maths::Lerp(way.pitch, kSoundSpeed / std::max(kSoundSpeed + shift, kSoundSpeed / 2), kEased);
    way.ahead += static_cast<double>((way.pitch - 1) * source.pitch * seconds);
    way.distance = distance;
    way.time = source.time;
    return way;
}

void SoundOutput::Update() {
    auto* desk = AudioMixer::Current();
    if (desk)
        desk->Advance(scene_.GetClock().unscaledDelta);
    const Camera* ears = Camera::Main();
    const float walls = desk ? desk->Echo() : 0;
    std::vector<SoundMixer::Voice> voices;
    std::map<std::uint64_t, Way> ways;
    for (AudioSource* source : AudioSource::AllShown()) {
        const auto clip = source->clip.Get();
        if (!clip || &source->GetScene() != &scene_ || !source->IsPlaying() || !source->HasStarted())
            continue;
        auto samples = clip->Sound();
        if (!samples) {
            if (clip->IsComing())  // it waits, so that no beginning is lost
                source->time = std::max(0.0f, source->time - scene_.GetClock().unscaledDelta * source->pitch);
            continue;
        }
        float volume = source->volume * (desk ? desk->Volume(source->mixerGroup) : 1), pan = source->stereoPan;
        float pitch = source->pitch;
        double time = source->time;
        if (const float blend = source->spatialBlend; blend > 0 && ears) {
            const Vector3 way = source->GetObject().Position() - ears->GetObject().Position();
            const float distance = way.Length();
            volume *= Maths::Lerp(1, Nearness(*source, distance), blend);
            const float side = distance > 0.01f ? Dot(way, ears->GetObject().Right()) / distance : 0;
            // Half a circle is heard from both sides alike, a whole one from the other side.
            const float narrow = std::cos(source->spread * Maths::kPi / 360);
            pan = Maths::Lerp(pan, side * narrow, blend);
            const Way& moved = ways.emplace(NumberOf(*source), Follow(*source, distance)).first->second;
            pitch *= moved.pitch;
            time = std::max(time + moved.ahead, 0.0);
        }
        voices.push_back({NumberOf(*source), std::move(samples), time, pitch, volume * std::min(1.0f, 1 - pan),
                          volume * std::min(1.0f, 1 + pan), source->loop, source->reverbZoneMix * walls});
    }
    ways_.swap(ways);
    for (const Movie* movie : Movie::All())
        if (auto samples = movie->IsPlaying() && movie->Sound() ? movie->Sound()->Sound() : nullptr)
            voices.push_back(
                {NumberOf(*movie), std::move(samples), movie->time, 1, Movie::volume, Movie::volume, false});
    mixer_.SetVoices(std::move(voices));
}
