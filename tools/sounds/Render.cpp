/*
 * Renders a Score to stereo samples. PlayPart makes each note as a mono signal with PlayNote, or a
 * recorded part in one piece, and Mix places it with its pan and echoes. Render then adds the
 * room, removes what is too low, folds a loop, sets the loudness, limits the peaks and trims the
 * end, and each step works on the result of the one before. Chance comes from seeds that start at
 * a fixed number, so a score gets the same random values each time.
 */
#include "tools/sounds/Render.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
constexpr size_t Block = 16; ///< samples between two looks at what changes slowly

/// Chance that is the same at each packing.
class Dice {
public:
	// An odd factor keeps different seeds different and throws neighbours far apart, such as the
	// seeds of unison voices, which differ by one.
	explicit Dice(uint32_t seed) : state(seed * 2654435761u + 12345) {}
	float Roll() { ///< from -1 to 1
		// An xorshift step; it needs exactly 32 unsigned bits, so that what is shifted out is
		// lost.
		state ^= state << 13, state ^= state >> 17, state ^= state << 5;
		return float(int32_t(state)) / 2147483648.0f;
	}

private:
	uint32_t state;
};

/// Moves slowly and smoothly between random values from -1 to 1.
class Drift {
public:
	// The rate is in new values per second if Next is called once per sample. The dice must be
	// declared before "from" and "to", which are rolled from it here.
	Drift(float rate, uint32_t seed) : step(rate / SampleRate), dice(seed), from(dice.Roll()), to(dice.Roll()) {}
	float Next() {
		place += step;
		if (place >= 1) place -= 1, from = to, to = dice.Roll();
		// Flat at both ends, so that one stretch passes into the next without a kink; a quarter of
		// the way gives 0.16.
		float s = place * place * (3 - 2 * place);
		return from + (to - from) * s;
	}

private:
	float step, place = 0;
	Dice dice;
	float from, to;
};

/// A filter of second order whose frequency may move.
class Filter {
public:
	// Low, band and high come from the same step, and a and b carry the memory to the next sample.
	// Set must have been called before, as a g of 0 lets nothing through the low side. Band is
	// multiplied by k so that its peak stays at 1 whatever the q.
	float Next(float in, Instrument::Filter::Kind kind) {
		float high = (in - (g + k) * a - b) * scale;
		float band = g * high + a, low = g * band + b;
		a = g * high + band, b = g * band + low;
		return kind == Instrument::Filter::Kind::Low ? low : kind == Instrument::Filter::Kind::High ? high : band * k;
	}
	// Leaves a and b alone, so the frequency can move in the middle of a sound without a break.
	void Set(float frequency, float q) {
		// The tangent grows without bound towards half the sample rate, hence the limit at 0.45 of
		// it, 19845 Hz.
		g = std::tan(Pi * std::clamp(frequency, 10.0f, SampleRate * 0.45f) / SampleRate);
		k = 1 / std::max(q, 0.1f);
		scale = 1 / (1 + g * (g + k));
	}

private:
	float g = 0, k = 1, scale = 1, a = 0, b = 0;
};

// Filters work one after the other on the same samples, each with a memory of its own.
void ApplyFilters(std::vector<float> &samples, const Instrument &with, uint32_t seed) {
	for (const Instrument::Filter &filter : with.filters) {
		Filter state;
		// The same seed for each filter, and for the loudness in PlayNote, makes them swing
		// together.
		Drift drift(with.driftRate, seed);
		for (size_t i = 0; i < samples.size(); i++) {
			// Drawn for each sample although used at each 32nd, since the pace of a Drift counts
			// its calls. A drift of 6 dB at its height raises the frequency by exp2(0.5), about
			// 1.41 times.
			float wandering = with.drift > 0 ? drift.Next() : 0;
			// A gust is not only louder but brighter too.
			if (i % 32 == 0)
				state.Set(filter.frequency.At(float(i) / SampleRate) * std::exp2(wandering * with.drift / 12),
				          filter.q);
			samples[i] = state.Next(samples[i], filter.kind);
		}
	}
}

/// The height of one note from its first to its last moment.
class Envelope {
public:
	Envelope(const Instrument &with, double length) : with(with), length(float(length)) {}

	/// How long it is to be heard. What is struck, or has a shape, takes its own time.
	float Seconds() const {
		// A single point is just a constant height and says nothing of time, so it takes two to
		// set the length.
		if (with.shape.points.size() > 1) return with.shape.points.back().second;
		if (with.decay > 0 && with.sustain <= 0) return with.attack + with.decay;
		// A held note of 0.5 seconds with a release of 0.06 is heard for 0.56.
		return length + with.release;
	}
	float At(float second) const {
		float height = with.shape.At(second);
		if (second < with.attack)
			height *= std::sin(second / with.attack * Pi / 2);
		else if (with.decay > 0) {
			// Falls to a thousandth, 60 dB, in the time of the decay. With a sustain of 0.5, half
			// that time leaves 0.5 + 0.5 * 0.032 = 0.516.
			float fallen = std::pow(0.001f, (second - with.attack) / with.decay);
			height *= with.sustain + (1 - with.sustain) * fallen;
		}
		// The end sinks along a quarter of a sine. For a held note that starts just when its
		// length is over; a struck one gets 0.01 seconds against a click.
		float left = Seconds() - second;
		float end = with.decay > 0 && with.sustain <= 0 ? 0.01f : with.release;
		if (left < end) height *= std::sin(std::max(0.0f, left) / end * Pi / 2);
		return height;
	}

private:
	const Instrument &with;
	float length;
};

/// Smooths the jumps of saws and squares, which would otherwise whistle.
float Smooth(float phase, float step) {
	// Acts within one step on either side of the jump: it runs from -1 to 0 after it and from 0 to
	// 1 before it. A saw, from which it is subtracted, so passes through 0 at the jump instead of
	// leaping from 1 to -1.
	if (phase < step) return phase /= step, phase + phase - phase * phase - 1;
	if (phase > 1 - step) return phase = (phase - 1) / step, phase * phase + phase + phase + 1;
	return 0;
}

// Phase must lie from 0 to below 1, and step is the part of a cycle that one sample covers.
// PlayNote handles struck things and noise itself, so the default serves the sine.
float Wave(Instrument::Source source, float phase, float step) {
	switch (source) {
	case Instrument::Source::Triangle:
		return 1 - 4 * std::abs(phase - 0.5f);
	case Instrument::Source::Saw:
		return 2 * phase - 1 - Smooth(phase, step);
	case Instrument::Source::Square: {
		// The square falls in mid-cycle, so the phase is shifted by a half to bring that jump to 0
		// for Smooth.
		float half = phase + 0.5f - std::floor(phase + 0.5f);
		return (phase < 0.5f ? 1.0f : -1.0f) + Smooth(phase, step) - Smooth(half, step);
	}
	default:
		return std::sin(2 * Pi * phase);
	}
}

// Pitch 69 is 440 Hz, and 12 less halves it.
float Frequency(float pitch) { return 440 * std::exp2((pitch - 69) / 12); }

// Makes the raw wave, then drives, filters and at last shapes its height. The height comes last so
// that drive and filters work on a wave of full strength, however soft the note is.
std::vector<float> PlayNote(const Instrument &with, const Note &note, float cents, uint32_t seed) {
	Envelope envelope(with, note.length);
	std::vector<float> made(size_t(std::max(0.0f, envelope.Seconds()) * SampleRate));
	Dice dice(seed);
	// A random start keeps unison voices from beginning as exact copies of each other.
	float phase = (dice.Roll() + 1) / 2, base = Frequency(note.pitch + cents / 100);
	if (with.source == Instrument::Source::Struck) {
		// A struck thing sounds at several frequencies at once, and the higher ones die away sooner.
		for (size_t n = 0; n < with.partials.size(); n++) {
			float ratio = with.partials[n], height = 1 / (1 + 0.8f * float(n));
			// Near half the sample rate a partial would come back as a false lower tone.
			if (base * ratio > SampleRate * 0.45f) continue;
			double place = 0;
			for (size_t i = 0; i < made.size(); i++) {
				float second = float(i) / SampleRate;
				float bend = with.bend.points.size() > 1 ? std::exp2(with.bend.At(second) / 12) : 1;
				// Summed in steps rather than worked out from the second, so that a bend changes
				// the pitch without a jump in the wave.
				place += double(base * ratio * bend) / SampleRate;
				// Comes on top of the envelope: ratio 1 loses nothing more here, while ratio 4
				// falls by another 60 dB within the decay.
				float fading = std::pow(0.001f, second * (std::sqrt(ratio) - 1) / std::max(0.01f, with.decay));
				made[i] += height * fading * std::sin(2 * Pi * float(place - std::floor(place)));
			}
		}
	} else {
		float modulator = 0, step = 0;
		for (size_t i = 0; i < made.size(); i++) {
			if (with.source == Instrument::Source::Noise) {
				made[i] = dice.Roll();
				continue;
			}
			// Powers and sines are costly, so the pitch is looked at once per Block and the step
			// holds until the next look.
			if (i % Block == 0) {
				float second = float(i) / SampleRate, bent = with.bend.At(second);
				if (with.vibratoCents > 0)
					bent += with.vibratoCents / 100 * std::sin(2 * Pi * with.vibratoRate * second);
				step = base * std::exp2(bent / 12) / SampleRate;
			}
			float push = 0;
			if (with.fmDepth > 0) {
				modulator += step * with.fmRatio;
				modulator -= std::floor(modulator);
				// Divided by a full turn because place is in cycles, which makes fmDepth an angle
				// in radians. It shifts where the wave is read but not the phase itself, so the
				// pitch does not run away.
				push = with.fmDepth * std::sin(2 * Pi * modulator) / (2 * Pi);
			}
			phase += step;
			phase -= std::floor(phase);
			float place = phase + push;
			made[i] = Wave(with.source, place - std::floor(place), step);
		}
	}
	// Dividing by the tanh of the drive keeps a sample of 1 at 1.
	if (with.drive > 0)
		for (float &sample : made) sample = std::tanh(sample * with.drive) / std::tanh(with.drive);
	ApplyFilters(made, with, seed);
	// Next is called once per Block here, so the rate is multiplied to keep the pace of
	// ApplyFilters.
	Drift drift(with.driftRate * Block, seed);
	// Moves the drift on, so it has to be called once for each Block and in order of time.
	auto height = [&](size_t i) {
		float second = float(i) / SampleRate, height = envelope.At(second) * note.strength;
		// A tremolo of 0.3 swings between 0.7 and 1, beginning at the low end.
		if (with.tremolo > 0) height *= 1 - with.tremolo * (0.5f + 0.5f * std::cos(2 * Pi * with.tremoloRate * second));
		if (with.drift > 0) height *= std::pow(10.0f, drift.Next() * with.drift / 20);
		return height;
	};
	float from = height(0);
	for (size_t i = 0; i < made.size(); i += Block) {
		// The height goes in a straight line from Block to Block, as steps would be heard as a
		// buzz.
		float to = height(i + Block);
		for (size_t j = 0; j < Block && i + j < made.size(); j++) made[i + j] *= from + (to - from) * float(j) / Block;
		from = to;
	}
	return made;
}

/// What has been played so far: as it is, and what of it reaches the far walls of the room.
struct Mix {
	Samples near, far;

	/// Adds a note, or all notes of a recorded instrument, and its echoes from side to side.
	void Add(std::vector<float> what, double second, float pan, const Instrument &with) {
		float volume = with.volume;
		// Echoes go on until they are 300 times weaker than the first sound. The cap of 0.9 below
		// makes sure they get there, after some 55 rounds at most; a volume of 0 adds nothing.
		while (volume > with.volume / 300) {
			Add(near, what, second, pan, volume);
			if (with.room > 0) Add(far, what, second, pan, volume * with.room);
			if (with.echo <= 0) break;
			volume *= std::min(with.echo, 0.9f);
			second += with.echoSeconds;
			pan = -pan;
			float dull = 0;
			// Each round passes through a soft low filter, so later echoes are duller. That is why
			// the samples are taken as a copy.
			for (float &sample : what) sample = dull += 0.4f * (sample - dull);
		}
	}

private:
	static void Add(Samples &to, const std::vector<float> &what, double second, float pan, float volume) {
		// The second becomes an index and must not be negative.
		size_t begin = size_t(second * SampleRate);
		if (to.Count() < begin + what.size()) to.Resize(begin + what.size());
		// Keeps the power equal across the pan: the middle gives both sides 0.707 * 1.414 = 1, the
		// far left gives 1.41 and 0.
		float angle = (std::clamp(pan, -1.0f, 1.0f) + 1) * Pi / 4, loud = volume * std::numbers::sqrt2_v<float>;
		float left = std::cos(angle) * loud, right = std::sin(angle) * loud;
		for (size_t i = 0; i < what.size(); i++) {
			to.left[begin + i] += what[i] * left;
			to.right[begin + i] += what[i] * right;
		}
	}
};

void PlayPart(const Score::Part &part, uint32_t seed, Mix &mix) {
	const Instrument &with = part.instrument;
	if (with.source == Instrument::Source::Recorded) {
		std::vector<float> made = PlayRecorded(part);
		ApplyFilters(made, with, seed);
		// Starts at 0 because the notes already stand at their seconds within the part.
		return mix.Add(std::move(made), 0, with.pan, with);
	}
	for (const Note &note : part.notes) {
		// A new seed for each note, so that repeated notes differ a little.
		seed = seed * 1664525 + 1013904223;
		Dice dice(seed);
		float cents = dice.Roll() * with.wander, pan = with.pan + dice.Roll() * with.wide;
		Note played = note;
		// Voices with random phases add up by power, so four of them each play at half strength.
		played.strength /= std::sqrt(with.unison);
		for (int n = 0; n < int(with.unison); n++) {
			// Spreads the voices evenly from -1 to 1, three of them at -1, 0 and 1, for detune and
			// pan alike. One voice stays in the middle, where the formula would divide by zero.
			float side = with.unison > 1 ? 2 * float(n) / (with.unison - 1) - 1 : 0;
			mix.Add(PlayNote(with, played, cents + side * with.detune, seed + uint32_t(n)), note.second,
			        pan + side * 0.7f, with);
		}
	}
}

/// A hall: eight delays that feed one another, each a little damped.
void AddRoom(Samples &to, Samples &in, float seconds) {
	// In samples, and all prime, so that their echoes seldom fall on the same moment.
	constexpr std::array<int, 8> Delays = {1423, 1637, 1871, 2053, 2309, 2593, 2861, 3191};
	constexpr std::array<int, 4> Spreads = {142, 379, 107, 277};
	// Silence is added to the input so that the hall has time to ring out after the last sound.
	in.Resize(in.Count() + size_t(std::min(seconds, 12.0f) * SampleRate));
	to.Resize(std::max(to.Count(), in.Count()));
	std::array<std::vector<float>, 8> lines;
	std::array<float, 8> damped{}, gain{};
	for (size_t n = 0; n < 8; n++) {
		lines[n].resize(size_t(Delays[n]));
		// Whatever its delay, a line loses 60 dB in the given seconds: with 2 seconds, 1423
		// samples give a gain of about 0.89 per round.
		gain[n] = std::pow(0.001f, float(Delays[n]) / SampleRate / seconds);
	}
	std::array<std::vector<float>, 8> spread;
	for (size_t n = 0; n < 8; n++) spread[n].resize(size_t(Spreads[n % 4] + (n >= 4 ? 23 : 0)));
	// The hall answers 18 ms late. The loop starts at that sample so that i - before never drops
	// below zero.
	size_t before = size_t(0.018 * SampleRate);
	for (size_t i = before; i < in.Count(); i++) {
		float sides[2] = {in.left[i - before], in.right[i - before]};
		for (size_t side = 0; side < 2; side++)
			for (size_t n = side * 4; n < side * 4 + 4; n++) {
				// All-pass delays smear a click into many without colouring it. The slot holds
				// what was written one length ago and must be read before it is overwritten.
				float &slot = spread[n][i % spread[n].size()];
				float next = sides[side] - 0.6f * slot;
				sides[side] = slot + 0.6f * next;
				slot = next;
			}
		std::array<float, 8> heard;
		float sum = 0;
		for (size_t n = 0; n < 8; n++) {
			float sample = lines[n][i % lines[n].size()];
			// Takes some of the treble in each round, so high tones die away sooner.
			damped[n] += 0.62f * (sample - damped[n]);
			heard[n] = damped[n] * gain[n];
			sum += heard[n];
		}
		// Taking a quarter of the sum from each of eight lines mixes them without changing their
		// power, so gain and damping alone decide how the sound decays.
		for (size_t n = 0; n < 8; n++) lines[n][i % lines[n].size()] = heard[n] - sum / 4 + sides[n % 2] * 0.5f;
		to.left[i] += heard[0] + heard[2] - heard[4] + heard[6];
		to.right[i] += heard[1] - heard[3] + heard[5] + heard[7];
	}
}

/// How loud people hear it: the mean of the louder passages, in dB below full scale (ITU-R BS.1770's weighting).
float Loudness(const Samples &samples) {
	struct Stage {
		double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
		double Next(double x) {
			double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
			x2 = x1, x1 = x, y2 = y1, y1 = y;
			return y;
		}
	};
	// Worked out from the sample rate, since the standard lists its coefficients for 48 kHz.
	double shelf = std::tan(std::numbers::pi * 1681.974 / SampleRate), high = std::pow(10, 3.99984 / 20),
	       mid = std::pow(high, 0.49967);
	double q = 0.70718, a0 = 1 + shelf / q + shelf * shelf;
	Stage lift{(high + mid * shelf / q + shelf * shelf) / a0, 2 * (shelf * shelf - high) / a0,
	           (high - mid * shelf / q + shelf * shelf) / a0, 2 * (shelf * shelf - 1) / a0,
	           (1 - shelf / q + shelf * shelf) / a0};
	double cut = std::tan(std::numbers::pi * 38.1355 / SampleRate), q2 = 0.50033, c0 = 1 + cut / q2 + cut * cut;
	Stage low{1, -2, 1, 2 * (cut * cut - 1) / c0, (1 - cut / q2 + cut * cut) / c0};

	constexpr size_t Block = SampleRate / 10;
	// The spare blocks take the unfinished last one and make sure there is at least one window,
	// however short the sound.
	std::vector<double> blocks(samples.Count() / Block + 5);
	for (const std::vector<float> *side : {&samples.left, &samples.right}) {
		// Fresh copies, so that the right side does not start with the filter memory of the left.
		Stage first = lift, second = low;
		for (size_t i = 0; i < side->size(); i++) {
			double heard = second.Next(first.Next((*side)[i]));
			blocks[i / Block] += heard * heard / Block;
		}
	}
	std::vector<double> windows; // of 0.4 s
	for (size_t i = 0; i + 3 < blocks.size(); i++)
		windows.push_back((blocks[i] + blocks[i + 1] + blocks[i + 2] + blocks[i + 3]) / 4);
	// Counts windows less than 10 dB below the loudest, so pauses do not pull the mean down. In
	// silence no window passes, and the answer is -100.
	double most = *std::max_element(windows.begin(), windows.end()), sum = 0, count = 0;
	for (double window : windows)
		if (window > most / 10) sum += window, count++;
	return count > 0 && sum > 0 ? float(-0.691 + 10 * std::log10(sum / count)) : -100;
}

/// Takes away what is too low to be heard, and a middle that is off zero.
void Centre(std::vector<float> &samples) {
	Filter filter;
	filter.Set(28, 0.7f);
	for (float &sample : samples) sample = filter.Next(sample, Instrument::Filter::Kind::High);
}

/// Keeps peaks below full scale by turning the sound down around them.
void Limit(Samples &samples) {
	constexpr float Ceiling = 0.84f; // packing adds a little to peaks
	constexpr size_t Ahead = SampleRate / 200;
	std::vector<float> gain(samples.Count(), 1);
	for (size_t i = 0; i < samples.Count(); i++) {
		float peak = std::max(std::abs(samples.left[i]), std::abs(samples.right[i]));
		// The gain this sample needs: a peak of 1.68 asks for 0.5.
		if (peak > Ceiling) gain[i] = Ceiling / peak;
	}
	// Takes the needed gain at once and creeps back towards 1. As it never goes above what a
	// sample needs, both passes keep the peaks under the ceiling.
	auto smooth = [&](size_t i, float &now, float back) {
		now = std::min(gain[i], now + (1 - now) * back);
		gain[i] = now;
	};
	float now = 1;
	for (size_t i = 0; i < gain.size(); i++) smooth(i, now, 1.0f / (SampleRate * 0.08f));
	now = 1;
	// Backwards in time, so the sound is already turned down within a few milliseconds before a
	// peak; the pass above lets it recover more slowly afterwards.
	for (size_t i = gain.size(); i-- > 0;) smooth(i, now, 4.0f / Ahead);
	for (size_t i = 0; i < gain.size(); i++) samples.left[i] *= gain[i], samples.right[i] *= gain[i];
}

/// What still sounds after the end of a loop sounds on at its beginning.
void Fold(Samples &samples, size_t length) {
	// A tail longer than the loop wraps round several times. The length must not be 0.
	for (size_t i = length; i < samples.Count(); i++) {
		samples.left[i % length] += samples.left[i];
		samples.right[i % length] += samples.right[i];
	}
	samples.Resize(length);
}

/// Cuts off what nobody hears any more at the end: a channel takes no new sound like this one until it is over.
void Trim(Samples &samples) {
	constexpr float Heard = 0.01f; // of the highest peak: 40 dB below it
	auto height = [&](size_t i) { return std::max(std::abs(samples.left[i]), std::abs(samples.right[i])); };
	size_t end = samples.Count();
	float peak = 0;
	// In silence the peak is 0, and everything is cut off.
	for (size_t i = 0; i < end; i++) peak = std::max(peak, height(i));
	while (end > 0 && height(end - 1) <= peak * Heard) end--;
	samples.Resize(end);
	// What is left fades to zero over at most 0.1 seconds, or an eighth of a shorter sound, as the
	// cut itself could click.
	size_t fade = std::min<size_t>(end / 8, SampleRate / 10);
	for (size_t i = 0; i < fade; i++) {
		float height = float(i) / float(fade);
		samples.left[end - 1 - i] *= height;
		samples.right[end - 1 - i] *= height;
	}
}

} // namespace

Samples Render(const Score &score) {
	Mix mix;
	uint32_t seed = 1;
	// Each part has a seed of its own, so more notes in one do not change the chance in the next.
	for (const Score::Part &part : score.parts) PlayPart(part, seed += 7919, mix);
	Samples &made = mix.near;
	if (made.Count() == 0) return made;
	// Before the loop is folded, so that the hall's tail too goes round to the beginning.
	if (mix.far.Count() > 0) AddRoom(made, mix.far, score.roomSeconds);
	Centre(made.left);
	Centre(made.right);
	if (score.loop) Fold(made, std::max<size_t>(1, size_t(score.seconds * SampleRate)));
	// A wanted -16 against a measured -22 gives 6 dB, about twice the height. Limiting has to
	// follow, as this can push peaks over full scale.
	float gain = std::pow(10.0f, (score.loudness - Loudness(made)) / 20);
	for (std::vector<float> *side : {&made.left, &made.right})
		for (float &sample : *side) sample *= gain;
	Limit(made);
	// A loop must keep its exact length.
	if (!score.loop) Trim(made);
	// Without the move the samples would be copied, since made is a reference into the mix.
	return std::move(made);
}
