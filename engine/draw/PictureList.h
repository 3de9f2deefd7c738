#pragma once

#include "engine/draw/Composition.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The pictures that text files describe: one line for each picture, with its name and its layers. A name may
/// stand for many: "1..20" for numbers, "Map_*" for all that begin so.
class PictureList {
public:
	/// Adds a file's lines. Lines that can't be read are told to `complain` with their number.
	void Add(std::string_view text, const std::function<void(int line, const std::string &error)> &complain);

	/// How to draw the picture of that path; an exact name wins over ranges and patterns, a later line over an
	/// earlier one.
	std::optional<Composition> Find(std::string_view path) const;
	/// Whether a line names exactly this one.
	bool Names(std::string_view path) const { return exact.contains(path); }
	/// The paths that begin with a folder's, without those that only a pattern knows.
	std::vector<std::string> Folder(std::string_view folder) const;

private:
	struct Entry {
		const Composition *frame; ///< what all pictures of a group have in common
		std::string same;         ///< only another name for that picture
		std::vector<Composition::Layer> layers;
	};
	struct Range {
		std::string before; ///< folder and what stands before the number
		int from, to;
		Entry entry;
	};
	struct Pattern {
		std::string before, after;
		Entry entry;
	};
	static Composition Complete(const Entry &entry, std::string_view matched);

	std::vector<std::unique_ptr<Composition>> frames;
	std::map<std::string, Entry, std::less<>> exact;
	std::vector<Range> ranges;
	std::vector<Pattern> patterns;
};
