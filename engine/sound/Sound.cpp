#include "engine/sound/Sound.h"

#include "engine/scene/Clock.h"

#include <algorithm>

COMPONENT_NAME(Sound)

Sound::~Sound() { Speaker::Stop(voice); }

void Sound::Play() {
	if (state == State::Paused && current == clip) {
		state = State::Playing;
		Speaker::Resume(voice);
		return;
	}
	Stop();
	if (!clip) return;
	state = State::Playing;
	current = clip;
	place = 0;
	if (Active()) Speak();
}

void Sound::Speak() { voice = Speaker::Play(*clip, heard = Now()); }

void Sound::Pause() {
	if (!Playing()) return;
	state = State::Paused;
	Speaker::Pause(voice);
}

void Sound::Stop() {
	state = State::Silent;
	Speaker::Stop(voice);
	voice = 0;
}

void Sound::Shown() {
	if (start) Play();
	// A panel that is being created may start the sounds in it before they are shown.
	else if (Playing())
		Speak();
}

void Sound::Frame() {
	if (state == State::Silent) return;
	if (current != clip) return Stop();
	if (heard != Now()) Speaker::Change(voice, heard = Now());
	if (state != State::Playing) return;
	place += double(Clock::RealStep()) * std::max(pitch, 0.0f);
	// The speaker plays the last moments to their end by itself.
	if (place >= clip->seconds && !loop) state = State::Silent;
}
