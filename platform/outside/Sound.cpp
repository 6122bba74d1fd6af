/*
 * Plays WAV data from a resource or a file for PlaySound. The data is decoded whole into the one
 * format that the device is opened with, then queued after the queue has been emptied, so a new
 * sound cuts off the old one. With a function from SetPlayer, that gets the sound instead and the
 * device is not touched.
 */
#include "outside/Sound.h"

#include "kernel/WholeFiles.h"
#include "mmsystem.h"

#include <SDL2/SDL.h>

namespace outside {
namespace {

// A frame is two channels of 16 bits, 2 * 2 = 4 bytes. These numbers and AUDIO_S16SYS must change
// together.
constexpr int kRate = 44100, kChannels = 2, kBytesPerFrame = 4;

Player& player()
{
    static Player* const instance = new Player;
    return *instance;
}

// Stays open: a sound that begins again and again would wait for it each time.
SDL_AudioDeviceID loudspeaker()
{
    // Runs once, at the first sound. A failure is kept as well: the device stays 0 and is not
    // tried again.
    static const SDL_AudioDeviceID device = [] {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO))
            return SDL_AudioDeviceID(0);
        SDL_AudioSpec wanted {};
        wanted.freq = kRate;
        wanted.format = AUDIO_S16SYS;
        wanted.channels = kChannels;
        wanted.samples = 1024;
        // No callback is set, so the device plays what is queued. As no changes to the format are
        // allowed, SDL converts for the hardware itself.
        return SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    }();
    return device;
}

// The samples as the loudspeaker takes them.
std::vector<BYTE> decode(std::string_view wave)
{
    SDL_AudioSpec spec;
    BYTE* samples = nullptr;
    Uint32 bytes = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(wave.data(), static_cast<int>(wave.size())), 1, &spec, &samples, &bytes))
        return {};
    std::vector<BYTE> converted;
    SDL_AudioCVT conversion;
    if (SDL_BuildAudioCVT(&conversion, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, kChannels, kRate) >= 0) {
        // SDL converts in place, so the buffer must be large enough for the longest intermediate
        // stage, which len_mult gives. What the result really takes, len_cvt, is known only after
        // the conversion.
        converted.resize(size_t(bytes) * conversion.len_mult);
        memcpy(converted.data(), samples, bytes);
        conversion.buf = converted.data();
        conversion.len = static_cast<int>(bytes);
        if (conversion.needed)
            SDL_ConvertAudio(&conversion);
        converted.resize(conversion.needed ? conversion.len_cvt : bytes);
    }
    SDL_FreeWAV(samples);
    return converted;
}

bool playAloud(const Sound& sound)
{
    const std::vector<BYTE> samples = decode(sound.wave);
    // No samples from an empty wave is the request for silence; no samples from anything else
    // means that it could not be decoded.
    if ((samples.empty() && !sound.wave.empty()) || !loudspeaker())
        return false;
    SDL_ClearQueuedAudio(loudspeaker());
    if (samples.empty())
        return true;
    // SDL opens devices paused; without this the queue would never play.
    SDL_PauseAudioDevice(loudspeaker(), 0);
    if (SDL_QueueAudio(loudspeaker(), samples.data(), static_cast<Uint32>(samples.size())))
        return false;
    // One second is 44100 * 4 = 176400 bytes, so 88200 bytes wait 500 ms.
    if (sound.waits)
        SDL_Delay(static_cast<Uint32>(samples.size() * 1000 / (kRate * kBytesPerFrame)));
    return true;
}

}

void SetPlayer(Player function) { player() = std::move(function); }
}

using namespace outside;

BOOL PlaySound(LPCSTR name, HMODULE module, DWORD flags)
{
    // Without a name the wave stays empty, which ends the sound that plays.
    Sound sound {"", {}, !(flags & SND_ASYNC)};
    // Stands outside the branch because sound.wave only views it and must stay valid until the
    // player returns.
    std::string file;
    // SND_RESOURCE has more than one bit and shares one with SND_MEMORY, so the whole value is
    // compared.
    if (name && (flags & SND_RESOURCE) == SND_RESOURCE) {
        const HRSRC resource = FindResource(module, name, "WAVE");
        if (!resource)
            return FALSE;
        sound.name = IS_INTRESOURCE(name) ? "#" + std::to_string(LOWORD(name)) : name;
        sound.wave = {static_cast<const char*>(LockResource(LoadResource(module, resource))),
                      SizeofResource(module, resource)};
    } else if (name) {
        file = kernel::ReadWholeFile(name);
        if (file.empty())
            return FALSE;
        sound.name = name;
        sound.wave = file;
    }
    return player() ? player()(sound) : playAloud(sound);
}
