/*
 * Streams clips to the OpenAL device from a thread of its own. The functions of Speaker only post
 * orders; the thread takes them in turn, applies them to its map of voices, then feeds each voice
 * and drops those that have ended. The order list, guarded by the mutex, is the way from the
 * callers to the voices. The thread handle and the last voice number are used by callers without a
 * lock, so the calls must all come from one thread.
 */
#include "engine/sound/Speaker.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/sound/Clip.h"
#include "engine/sound/Recording.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

namespace {

using Speaker::Tone;

constexpr auto Tick = std::chrono::milliseconds(40); ///< how often the device is fed
constexpr double PieceSeconds = 0.2;                 ///< of a recording, in one buffer
constexpr float MusicFade = 0.8f;                    ///< seconds in which music dies away instead of breaking off

/// A clip on its way to the device. Only the speaker's thread touches it.
class Voice {
public:
	// Runs within an order on the speaker's thread, so the recording is set up there and not in
	// the caller's frame.
	Voice(const std::string &file, Tone tone) : tone(tone), recording(file) {}
	~Voice() { Detach(); }

	Tone tone;
	bool paused = false, stopped = false;

	/// Keeps the device supplied; false once the clip has ended.
	bool Feed() {
		// The source is made here on first use, and again after Detach. A recording that is not
		// good, or a source that cannot be had, ends the voice.
		if (!recording.Good() || (!source && !Attach())) return false;
		bool silent = paused || stopped, unheard = loudness == 0;
		// Only recordings longer than 10 seconds fade. Each pass changes them by 0.04 / 0.8 =
		// 0.05, so full loudness is gone after 20 passes; a shorter clip changes by 1, which is at
		// once.
		float step = recording.Seconds() > 10 ? std::chrono::duration<float>(Tick).count() / MusicFade : 1;
		loudness = std::clamp(loudness + (silent ? -step : step), 0.0f, 1.0f);
		alSourcef(source, AL_GAIN, std::max(0.0f, tone.volume) * loudness);
		alSourcef(source, AL_PITCH, std::clamp(tone.pitch, 0.1f, 8.0f));
		// Both must hold, so that the pass which brings loudness to 0 still sets that gain and the
		// source halts only on the one after. A stopped voice then ends, a paused one stays in the
		// map.
		if (silent && unheard) {
			if (!stopped) alSourcePause(source);
			return !stopped;
		}
		Supply();
		ALint state = 0, waiting = 0;
		alGetSourcei(source, AL_SOURCE_STATE, &state);
		alGetSourcei(source, AL_BUFFERS_QUEUED, &waiting);
		// Starts a new source, resumes a paused one, and restarts one that ran dry because the
		// thread came late.
		if (state != AL_PLAYING && waiting > 0) alSourcePlay(source);
		return waiting > 0;
	}

	/// Lets go of the device; the next Feed takes the present one.
	void Detach() {
		if (!source) return;
		// The source goes first, since OpenAL refuses to delete buffers that are still queued on
		// one.
		alDeleteSources(1, &source);
		alDeleteBuffers(ALsizei(buffers.size()), buffers.data());
		source = 0;
	}

private:
	bool Attach() {
		// Clears any older error, so that the check below speaks of alGenSources alone.
		alGetError();
		alGenSources(1, &source);
		if (alGetError() != AL_NO_ERROR) {
			source = 0;
			return false;
		}
		alGenBuffers(ALsizei(buffers.size()), buffers.data());
		// Relative to the listener and left at the default position, a mono clip is neither panned
		// nor weakened by distance.
		alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
		free.assign(buffers.begin(), buffers.end());
		return true;
	}

	// Refills whatever has been played. Four buffers of 0.2 seconds keep up to 0.8 seconds ahead,
	// so a pass may come well after its 40 milliseconds without a gap.
	void Supply() {
		ALint done = 0;
		alGetSourcei(source, AL_BUFFERS_PROCESSED, &done);
		while (done-- > 0) {
			ALuint buffer = 0;
			alSourceUnqueueBuffers(source, 1, &buffer);
			free.push_back(buffer);
		}
		while (!free.empty()) {
			std::vector<short> piece = Next();
			// At the end the buffer stays free and the queue runs empty, by which Feed knows that
			// the clip is over.
			if (piece.empty()) return;
			alBufferData(free.back(), recording.Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, piece.data(),
			             ALsizei(piece.size() * sizeof(short)), recording.Rate());
			alSourceQueueBuffers(source, 1, &free.back());
			free.pop_back();
		}
	}

	std::vector<short> Next() {
		std::vector<short> piece = recording.Read(PieceSeconds);
		if (!piece.empty() || !tone.loop) return piece;
		recording.Rewind();
		// Read once more only: a looping recording without any samples gives an empty piece here
		// and ends, instead of rewinding forever.
		return recording.Read(PieceSeconds);
	}

	Recording recording;
	float loudness = 1;
	ALuint source = 0;
	std::array<ALuint, 4> buffers{};
	std::vector<ALuint> free;
};

/// The device and the thread that feeds it.
class Output {
public:
	// Destroying a std::thread that is still joinable would terminate the program.
	~Output() { StopThreads(); }

	void Open() {
		if (!thread.joinable()) thread = std::thread([this] { Run(); });
	}
	bool IsOpen() const { return thread.joinable(); }
	void StopThreads() {
		if (!thread.joinable()) return;
		// Set by an order, so only the thread itself touches the flag, and orders posted earlier
		// are still carried out.
		Post([this] { ending = true; });
		thread.join();
	}
	/// Has the thread do this next.
	void Post(std::function<void()> order) {
		std::lock_guard lock(mutex);
		orders.push_back(std::move(order));
		wake.notify_one();
	}
	void Change(int voice, void (*change)(Voice &, Tone), Tone tone = {}) {
		if (!IsOpen() || !voice) return;
		Post([this, voice, change, tone] {
			// A voice that has ended is no longer found, so an old number does no harm.
			if (auto found = voices.find(voice); found != voices.end()) change(found->second, tone);
		});
	}

	/// Each device begins with a gain of its own.
	void SetGain() { alListenerf(AL_GAIN, isMuted ? 0.0f : 1.0f); }

	int lastVoice = 0;
	std::map<int, Voice> voices; ///< the thread's, and so is the next
	bool isMuted = false;

private:
	void Run() {
		if (!OpenDevice()) Report(Severity::Info, "No sound device: the game is silent");
		while (!ending) {
			for (auto &order : TakeOrders()) order();
			if (device && !Connected()) Reopen();
			// Without a device clips are dropped at once, and the thread can go back to sleep.
			if (!device) voices.clear();
			for (auto voice = voices.begin(); voice != voices.end();)
				voice = voice->second.Feed() ? std::next(voice) : voices.erase(voice);
		}
		// Deleting sources needs the current context, so voices go before the device does.
		voices.clear();
		CloseDevice();
	}

	std::vector<std::function<void()>> TakeOrders() {
		std::unique_lock lock(mutex);
		auto ordered = [this] { return !orders.empty(); };
		// With nothing to feed, only an order wakes the thread; otherwise it wakes at least once a
		// Tick.
		if (voices.empty())
			wake.wait(lock, ordered);
		else
			wake.wait_for(lock, Tick, ordered);
		// Taken out under the lock but run after it is released, so callers do not wait for an
		// order to finish.
		return std::exchange(orders, {});
	}

	bool OpenDevice() {
		device = alcOpenDevice(nullptr);
		if (!device) return false;
		context = alcCreateContext(device, nullptr);
		alcMakeContextCurrent(context);
		SetGain();
		return true;
	}
	void CloseDevice() {
		if (!device) return;
		// A context must not be current when it is destroyed, and a device closes only once its
		// contexts are gone.
		alcMakeContextCurrent(nullptr);
		alcDestroyContext(context);
		alcCloseDevice(device);
		device = nullptr;
	}
	bool Connected() const {
		if (!alcIsExtensionPresent(device, "ALC_EXT_disconnect")) return true;
		ALCint connected = 1;
		alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
		return connected;
	}
	/// Goes on elsewhere when, say, the headphones were pulled out.
	void Reopen() {
		for (auto &voice : voices) voice.second.Detach();
		CloseDevice();
		OpenDevice();
	}

	std::thread thread;
	std::mutex mutex;
	std::condition_variable wake;
	std::vector<std::function<void()>> orders;
	bool ending = false;
	ALCdevice *device = nullptr;
	ALCcontext *context = nullptr;
};
Global<Output> output;

} // namespace

void Speaker::Open() { output->Open(); }

int Speaker::Play(const Clip &clip, Tone tone) {
	if (!output->IsOpen()) return 0;
	// Counts from 1, since 0 means no voice.
	int number = ++output->lastVoice;
	output->Post([number, tone, file = clip.file] { output->voices.try_emplace(number, file, tone); });
	return number;
}

void Speaker::Change(int voice, Tone tone) {
	output->Change(
	    voice, [](Voice &changed, Tone next) { changed.tone = next; }, tone);
}
void Speaker::Pause(int voice) {
	output->Change(voice, [](Voice &changed, Tone) { changed.paused = true; });
}
void Speaker::Resume(int voice) {
	output->Change(voice, [](Voice &changed, Tone) { changed.paused = false; });
}
void Speaker::Stop(int voice) {
	output->Change(voice, [](Voice &changed, Tone) { changed.stopped = true; });
}
void Speaker::Mute(bool isMuted) {
	if (!output->IsOpen()) return;
	output->Post([isMuted] {
		output->isMuted = isMuted;
		output->SetGain();
	});
}
