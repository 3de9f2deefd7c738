#pragma once

struct Clip;

/// The sound device. Opening it, reading recordings and feeding them to it all happen beside the main thread, so that
/// no frame waits for a sound.
namespace Speaker {

/// Has all that plays be heard from now on. Until then, and where there is no device, the rest does nothing.
void Open();

struct Tone {
	float volume = 1, pitch = 1;
	bool loop = false;
	bool operator==(const Tone &) const = default;
};
/// Begins a clip. The number stands for it until it has ended; 0 for none.
int Play(const Clip &clip, Tone tone);
void Change(int voice, Tone tone);
void Pause(int voice);
void Resume(int voice);
void Stop(int voice);
/// Everything goes on, but is not heard.
void Mute(bool isMuted);

} // namespace Speaker
