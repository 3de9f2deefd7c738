#pragma once

#include <string_view>
#include <vector>

/// What sounds together for a while, such as "Am7" or "D/f#". Its tones are counted as musicians do: 1 the root, 3 the
/// third, 8 the octave.
class Chord {
public:
	explicit Chord(std::string_view name);

	/// A tone, with the root no lower than `from`; 0 is the bass.
	float Tone(int number, float from) const;
	/// All its tones within one octave, so that one chord leads gently into the next.
	std::vector<float> All(float from) const;

private:
	int root, bass;         ///< half tones above c
	std::vector<int> steps; ///< half tones from the root to the tones 1 to 7
	std::vector<int> tones; ///< half tones from the root to what belongs to the chord
};
