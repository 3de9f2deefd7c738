/*
 * Decodes mono or stereo files to 16-bit samples through libsndfile.
 */
#include "engine/sound/Recording.h"

#include <sndfile.h>

struct Recording::File {
	SNDFILE *handle = nullptr;
	~File() {
		if (handle) sf_close(handle);
	}
};

Recording::Recording(const std::string &path) : file(std::make_unique<File>()) {
	SF_INFO info{};
	file->handle = sf_open(path.c_str(), SFM_READ, &info);
	// Returning early leaves `channels` at 0, which is what makes Good() false.
	if (!file->handle || info.frames <= 0 || info.channels < 1 || info.channels > 2) return;
	if (info.samplerate < 4000 || info.samplerate > 192000) return;
	channels = info.channels;
	rate = info.samplerate;
	seconds = double(info.frames) / rate;
}

Recording::~Recording() = default;

std::vector<short> Recording::Read(double length) {
	if (!Good()) return {};
	// Half a second at 44100 in stereo is 22050 frames, so 44100 values.
	std::vector<short> samples(size_t(length * rate) * size_t(channels));
	sf_count_t frames = sf_readf_short(file->handle, samples.data(), sf_count_t(samples.size()) / channels);
	// The library counts frames, not values; the cut removes the unfilled rest at the end.
	samples.resize(size_t(std::max<sf_count_t>(frames, 0)) * size_t(channels));
	return samples;
}

void Recording::Rewind() {
	if (Good()) sf_seek(file->handle, 0, SEEK_SET);
}
