/*
 * Plays a whole part through FluidSynth and returns one side of it, counted from the start of the
 * score. Each call makes its own Synth, puts the chosen instrument on all channels and turns the
 * notes into events sorted by time. Then it renders up to each event before it sends it, because
 * the synth obeys at the moment it has reached.
 */
#include "tools/sounds/Render.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <stdexcept>

static constexpr const char *SoundFont = "/usr/share/sounds/sf3/FluidR3Mono_GM.sf3";

namespace {

/// Every note has a channel of its own, so that it can swell and tremble alone.
constexpr int Channels = 128;

struct Synth {
	fluid_settings_t *settings = new_fluid_settings();
	fluid_synth_t *synth = nullptr;
	int font = -1;

	Synth() {
		fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
		fluid_settings_setnum(settings, "synth.sample-rate", SampleRate);
		fluid_settings_setint(settings, "synth.midi-channels", Channels);
		fluid_settings_setint(settings, "synth.polyphony", 512);
		// Mix and AddRoom give echo and room later, as they do for the other instruments.
		fluid_settings_setint(settings, "synth.reverb.active", 0);
		fluid_settings_setint(settings, "synth.chorus.active", 0);
		// Loads the samples of a preset when it is selected, instead of the whole font at once.
		fluid_settings_setint(settings, "synth.dynamic-sample-loading", 1);
		fluid_settings_setnum(settings, "synth.gain", 0.5);
		synth = new_fluid_synth(settings);
		font = fluid_synth_sfload(synth, SoundFont, 0);
		if (font < 0) throw std::runtime_error(std::string("cannot read the instruments of ") + SoundFont);
	}
	~Synth() {
		delete_fluid_synth(synth);
		delete_fluid_settings(settings);
	}

	void Choose(const Instrument &instrument) {
		fluid_sfont_t *sounds = fluid_synth_get_sfont_by_id(synth, font);
		fluid_sfont_iteration_start(sounds);
		while (fluid_preset_t *preset = fluid_sfont_iteration_next(sounds)) {
			int bank = fluid_preset_get_banknum(preset), number = fluid_preset_get_num(preset);
			// True for presets to pass over. With a drum set, bank 128 and number 0 are wanted and
			// the name is ignored; otherwise the name must match exactly.
			if (instrument.drum ? bank != 128 || number != 0 : instrument.recorded != fluid_preset_get_name(preset))
				continue;
			for (int channel = 0; channel < Channels; channel++) {
				fluid_synth_set_channel_type(synth, channel,
				                             instrument.drum ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
				fluid_synth_program_select(synth, channel, font, bank, number);
			}
			return;
		}
		throw std::runtime_error("there is no recorded instrument \"" + instrument.recorded + "\"");
	}
};

struct Event {
	enum class Kind { Swell, Begin, End } kind;
	int channel;
	// Points into the part's notes, which have to stay in place while events are played.
	const Note *note;
	int value; ///< of Swell, 0 to 127
};

} // namespace

std::vector<float> PlayRecorded(const Score::Part &part) {
	const Instrument &with = part.instrument;
	Synth synth;
	synth.Choose(with);
	std::multimap<double, Event> events;
	int channel = 0;
	for (const Note &note : part.notes) {
		// Goes round after 128 notes: the 129th shares channel 1 with the first, and its swells
		// would reach that one too if it still sounded.
		channel = (channel + 1) % Channels;
		// Blown and bowed notes do not begin at their full height, and lean back towards their end.
		double swell = with.attack > 0.02f ? with.attack : 0;
		auto add = [&](double second, double value) {
			events.insert({second, {Event::Kind::Swell, channel, &note, int(std::clamp(value, 0.0, 1.0) * 127)}});
		};
		// Inserted before Begin at the same second: a multimap keeps equal keys in the order they
		// came, so the channel has its height before the note starts.
		add(note.second, swell > 0 ? 0.45 : 1);
		// With an attack of 0.1 the height is 0.45 at first and 0.45 + 0.55 * 0.6 = 0.78 after
		// 0.06 seconds.
		for (double t = 0.02; t <= swell && t < note.length; t += 0.02) add(note.second + t, 0.45 + 0.55 * t / swell);
		// From six tenths of the note on it sinks from 1 towards 0.76, leaving out moments at
		// which the swell is not over yet.
		for (double t = 0.6; swell > 0 && t <= 1; t += 0.05)
			if (note.length * t > swell) add(note.second + note.length * t, 1 - (t - 0.6) * 0.6);
		events.insert({note.second, {Event::Kind::Begin, channel, &note, 0}});
		events.insert({note.second + std::max(0.05, note.length), {Event::Kind::End, channel, &note, 0}});
	}

	constexpr double DyingAway = 4;
	// Four seconds follow the last event, so that released notes can fade out.
	std::vector<float> made(size_t(((events.empty() ? 0 : events.rbegin()->first) + DyingAway) * SampleRate));
	size_t at = 0;
	// Renders in pieces no longer than the buffer for the other side; nothing happens if that
	// moment is already reached.
	auto play = [&](size_t until) {
		float other[4096]; // the right side, which is the same
		while (at < std::min(until, made.size())) {
			size_t count = std::min({until - at, made.size() - at, std::size(other)});
			fluid_synth_write_float(synth.synth, int(count), made.data(), int(at), 1, other, 0, 1);
			at += count;
		}
	};
	for (auto &[second, event] : events) {
		play(size_t(second * SampleRate));
		// Rounds to a whole key, the same way for beginning and end, so that the end finds its
		// note. Strength becomes a velocity of at least 1, because 0 would mean the end of a note
		// in MIDI.
		int key = std::clamp(int(std::lround(event.note->pitch)), 0, 127);
		if (event.kind == Event::Kind::Swell)
			fluid_synth_cc(synth.synth, event.channel, 11, event.value);
		else if (event.kind == Event::Kind::End)
			fluid_synth_noteoff(synth.synth, event.channel, key);
		else
			fluid_synth_noteon(synth.synth, event.channel, key, std::clamp(int(event.note->strength * 110), 1, 127));
	}
	play(made.size());
	return made;
}
