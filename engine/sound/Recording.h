#pragma once

#include <memory>
#include <string>
#include <vector>

/// Reads a sound file piece by piece.
class Recording {
public:
	/// Whatever is wrong with the file, it is then simply not `Good`.
	explicit Recording(const std::string &file);
	~Recording();

	bool Good() const { return channels > 0; }
	int Channels() const { return channels; } ///< 1 or 2
	int Rate() const { return rate; }         ///< samples a second, for each channel
	double Seconds() const { return seconds; }

	/// The next samples, the channels' in turn; fewer than that many seconds' only at the end. Damaged parts are left
	/// out.
	std::vector<short> Read(double seconds);
	void Rewind();

private:
	struct File;
	std::unique_ptr<File> file;
	int channels = 0, rate = 0;
	double seconds = 0;
};
