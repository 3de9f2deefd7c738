#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Clip.h"
#include "engine/sound/Speaker.h"

/// Plays a clip, as long as its node is shown. Where there is no sound device nothing is heard, and all else is the
/// same: whether it still plays follows the clock.
class Sound : public Component {
public:
	const Clip *clip = nullptr; ///< another one ends what plays
	float volume = 1;           ///< 0 to 1
	float pitch = 1;            ///< 2: an octave higher and twice as fast
	bool loop = false;
	bool start = false; ///< plays by itself whenever it is shown
	FIELDS(clip, volume, pitch, loop, start)

	~Sound() override;

	/// From the beginning, or on from where it was paused.
	void Play();
	void Pause();
	void Stop();
	bool Playing() const { return state == State::Playing && current == clip; }

	void Shown() override;
	void Hidden() override { Stop(); }
	void Frame() override;

private:
	void Speak();
	Speaker::Tone Now() const { return {volume, pitch, loop}; }

	enum class State { Silent, Playing, Paused } state = State::Silent;
	const Clip *current = nullptr; ///< what was started
	double place = 0;              ///< seconds of the clip that have been played
	int voice = 0;                 ///< the speaker's
	Speaker::Tone heard;           ///< as it was last told
};
