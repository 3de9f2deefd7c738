// Turns the texts of content/sounds into sound files. docs/sounds.md tells how they are written.
//   soundpacker FOLDER NAME OUT.ogg       plays FOLDER/NAME.txt
//   soundpacker RECORDING OUT.ogg         packs a recording of any kind

#include "tools/sounds/Render.h"

#include <sndfile.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <iostream>
#include <malloc.h>
#include <stdexcept>

static constexpr double Quality = 0.3; ///< of the packed file, from 0 to 1

static void Write(const std::string &path, const std::vector<float> &samples, int channels, int rate) {
	std::string next = path + ".new";
	SF_INFO info{0, rate, channels, SF_FORMAT_OGG | SF_FORMAT_VORBIS, 0, 0};
	SNDFILE *file = sf_open(next.c_str(), SFM_WRITE, &info);
	if (!file) throw std::runtime_error(next + ": " + sf_strerror(nullptr));
	double quality = Quality;
	sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
	sf_count_t frames = sf_count_t(samples.size()) / channels, done = 0;
	while (done < frames) {
		sf_count_t wrote =
		    sf_writef_float(file, samples.data() + done * channels, std::min<sf_count_t>(2048, frames - done));
		if (wrote <= 0) break;
		done += wrote;
	}
	if (sf_close(file) != 0 || done < frames) throw std::runtime_error("cannot write " + next);
	std::filesystem::rename(next, path);
}

static void Play(const std::string &folder, const std::string &name, const std::string &to) {
	Samples played = Render(Score::Read(folder, name));
	bool mono = played.left == played.right;
	std::vector<float> samples;
	for (size_t i = 0; i < played.Count(); i++) {
		samples.push_back(played.left[i]);
		if (!mono) samples.push_back(played.right[i]);
	}
	Write(to, samples, mono ? 1 : 2, SampleRate);
}

static void Pack(const std::string &from, const std::string &to) {
	SF_INFO info{};
	SNDFILE *file = sf_open(from.c_str(), SFM_READ, &info);
	if (!file) throw std::runtime_error(from + ": " + sf_strerror(nullptr));
	std::vector<float> samples(size_t(info.frames * info.channels));
	samples.resize(size_t(sf_readf_float(file, samples.data(), info.frames) * info.channels));
	sf_close(file);
	Write(to, samples, info.channels, info.samplerate);
}

int main(int count, char **arguments) {
	// Notes come and go by the megabyte: keep their memory instead of asking the system for each.
	mallopt(M_MMAP_THRESHOLD, 1 << 30);
	mallopt(M_TRIM_THRESHOLD, 1 << 30);
	try {
		if (count == 4)
			Play(arguments[1], arguments[2], arguments[3]);
		else if (count == 3)
			Pack(arguments[1], arguments[2]);
		else
			throw std::runtime_error("usage: soundpacker FOLDER NAME OUT.ogg, or RECORDING OUT.ogg");
	} catch (const std::exception &error) {
		std::cerr << "sounds/" << error.what() << "\n";
		return 1;
	}
	return 0;
}
