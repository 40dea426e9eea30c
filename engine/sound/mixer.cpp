#include "engine/sound/mixer.h"

#include "engine/application/log.h"
#include "engine/content/content.h"
#include "engine/sound/limiter.h"
#include "engine/sound/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <map>

namespace engine {
namespace {

constexpr int sourceVoices = 16, effectVoices = 40, effectGroup = 1;
constexpr int streamVoice = sourceVoices;  // a tune is read while it plays, so that no scene waits for it
constexpr float longestLoadedSeconds = 12;
constexpr size_t bytesKeptOverScenes = 40'000'000;

bool opened = false;
std::map<std::string, Mix_Chunk*> loaded;
Mix_Music* stream = nullptr;
std::array<bool, sourceVoices> taken{};

std::string fileOf(const std::string& clip) { return Content::folder() + "/sounds/" + clip + ".ogg"; }

int level(float volume) { return static_cast<int>(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME + 0.5f); }

Mix_Chunk* chunk(const std::string& clip) {
    const auto [entry, isNew] = loaded.try_emplace(clip);
    if (isNew && !(entry->second = Mix_LoadWAV(fileOf(clip).c_str()))) warn("sound " + clip + ": " + Mix_GetError());
    return entry->second;
}

bool isPlaying(const Mix_Chunk* sound) {
    for (int voice = 0; voice < sourceVoices + effectVoices; ++voice)
        if (Mix_Playing(voice) && Mix_GetChunk(voice) == sound) return true;
    return false;
}

// The sound after some silence, kept for as long as the voice plays it.
Mix_Chunk* delayed(int voice, const Mix_Chunk& sound, float seconds) {
    static std::array<std::vector<Uint8>, sourceVoices + effectVoices> bytes;
    static std::array<Mix_Chunk, sourceVoices + effectVoices> sounds;
    int rate = 0, speakers = 0;  // the device's own, which need not be those that were asked for
    Uint16 format = 0;
    Mix_QuerySpec(&rate, &format, &speakers);
    bytes[voice].assign(static_cast<size_t>(seconds * static_cast<float>(rate)) * speakers * sizeof(float), 0);
    bytes[voice].insert(bytes[voice].end(), sound.abuf, sound.abuf + sound.alen);
    sounds[voice] = {0, bytes[voice].data(), static_cast<Uint32>(bytes[voice].size()), MIX_MAX_VOLUME};
    return &sounds[voice];
}

// The voices are added as floats, so that a loud moment arrives here whole.
void limit(void*, Uint8* bytes, int count) {
    static Limiter limiter;
    limiter.apply({reinterpret_cast<float*>(bytes), count / sizeof(float)});
}

}  // namespace

void Mixer::open() {
    opened = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_F32SYS, 2, 1024) == 0;
    if (!opened) return warn(std::string("playing without sound: ") + SDL_GetError());
    Mix_SetPostMix(limit, nullptr);
    Mix_AllocateChannels(sourceVoices + effectVoices);
    Mix_GroupChannels(sourceVoices, sourceVoices + effectVoices - 1, effectGroup);
}

void Mixer::close() {
    if (!opened) return;
    stopSource(streamVoice);
    Mix_HaltChannel(-1);
    for (const auto& [clip, sound] : loaded) Mix_FreeChunk(sound);
    loaded.clear();
    Mix_CloseAudio();
    opened = false;
}

void Mixer::sceneChanged() {
    size_t bytes = 0;
    for (const auto& [clip, sound] : loaded) bytes += sound ? sound->alen : 0;
    if (bytes <= bytesKeptOverScenes) return;
    std::erase_if(loaded, [](const auto& entry) {
        if (!entry.second || isPlaying(entry.second)) return false;
        Mix_FreeChunk(entry.second);
        return true;
    });
}

void Mixer::playEffect(const std::string& clip, float volume, float delay) {
    Mix_Chunk* sound = opened ? chunk(clip) : nullptr;
    if (!sound) return;
    int voice = Mix_GroupAvailable(effectGroup);
    if (voice < 0) voice = Mix_GroupOldest(effectGroup);
    if (voice < 0) return;
    Mix_HaltChannel(voice);
    Mix_Volume(voice, level(volume));
    Mix_PlayChannel(voice, delay > 0 ? delayed(voice, *sound, delay) : sound, 0);
}

int Mixer::startSource(const std::string& clip, float volume, bool loop) {
    if (!opened) return noVoice;
    if (Sound::seconds(clip) > longestLoadedSeconds && !stream && (stream = Mix_LoadMUS(fileOf(clip).c_str()))) {
        setVolume(streamVoice, volume);
        Mix_PlayMusic(stream, loop ? -1 : 1);
        return streamVoice;
    }
    const int voice = static_cast<int>(std::find(taken.begin(), taken.end(), false) - taken.begin());
    if (voice == sourceVoices || !chunk(clip)) return noVoice;
    taken[voice] = true;
    setVolume(voice, volume);
    Mix_PlayChannel(voice, chunk(clip), loop ? -1 : 0);
    return voice;
}

void Mixer::setVolume(int voice, float volume) {
    if (!opened || voice == noVoice) return;
    if (voice == streamVoice) Mix_VolumeMusic(level(volume));
    else Mix_Volume(voice, level(volume));
}

void Mixer::stopSource(int voice) {
    if (!opened || voice == noVoice) return;
    if (voice == streamVoice) {
        Mix_FreeMusic(stream);
        stream = nullptr;
    } else {
        Mix_HaltChannel(voice);
        taken[voice] = false;
    }
}

}  // namespace engine
