/*
 * Reads a text list of pictures and answers which composition of layers belongs to a path. Add
 * goes through the text line by line and files each picture under an exact name, a number range or
 * a pattern with a star, together with the frame of the group it stands in. Find tries these three
 * kinds in that order, and Complete joins the entry's layers with its frame and fills in the
 * stars. Folder lists the paths that can be counted out.
 */
#include "engine/draw/PictureList.h"

#include "engine/base/Texts.h"

namespace {

/// "80x100" as a size, "80x100@1" with its pixels to a unit.
bool ReadSize(std::string_view text, Composition &frame) {
	size_t at = text.find('@'), cross = text.find('x');
	if (cross == text.npos) return false;
	auto width = ReadFloat(text.substr(0, cross));
	auto height = ReadFloat(text.substr(cross + 1, at == text.npos ? at : at - cross - 1));
	auto pixels = at == text.npos ? 2.0f : ReadFloat(text.substr(at + 1));
	auto within = [](std::optional<float> value, float least, float most) {
		return value && *value >= least && *value <= most;
	};
	// A number that could not be read fails here too, and `frame` is written only after all three
	// have passed.
	if (!within(width, 1, 4096) || !within(height, 1, 4096) || !within(pixels, 0.1f, 4)) return false;
	frame.size = {*width, *height};
	frame.pixelsPerUnit = *pixels;
	return true;
}

/// "[Folder/Name] 80x80 = Theme/Head + * 80%": size and common layers may be missing.
bool ReadGroup(std::string_view line, std::string &folder, Composition &frame, std::string &error) {
	size_t end = line.find(']');
	if (end == line.npos) {
		error = "no ]";
		return false;
	}
	folder = std::string(Trim(line.substr(1, end - 1)));
	if (!folder.empty()) folder += '/';
	std::string_view rest = Trim(line.substr(end + 1));
	size_t equals = rest.find('=');
	// Without an equals sign this takes the whole rest, so "[Theme] 80x80" gives a size and falls
	// back to "*" for the layers below.
	std::string_view size = Trim(rest.substr(0, equals));
	if (!size.empty() && !ReadSize(size, frame)) {
		error = "\"" + std::string(size) + "\" is no size";
		return false;
	}
	return frame.Read(equals == rest.npos ? "*" : Trim(rest.substr(equals + 1)), error);
}

} // namespace

void PictureList::Add(std::string_view text, const std::function<void(int, const std::string &)> &complain) {
	std::string folder, error;
	const Composition *frame = nullptr;
	auto begin = [&](Composition group) {
		// Entries keep a bare pointer to their frame. Each frame is allocated on its own, so the
		// pointer stays good while the vector grows.
		frames.push_back(std::make_unique<Composition>(std::move(group)));
		frame = frames.back().get();
	};
	// Pictures before the first group header use this frame.
	Composition plain;
	plain.Read("*", error);
	begin(plain);

	auto lines = Split(text, "\n");
	for (size_t i = 0; i < lines.size(); i++) {
		int number = int(i) + 1;
		// A long picture goes on in lines that begin with a plus.
		std::string whole(Trim(lines[i]));
		while (i + 1 < lines.size() && Trim(lines[i + 1]).starts_with("+ "))
			whole += " " + std::string(Trim(lines[++i]));
		std::string_view line = whole;
		if (line.empty() || line[0] == '#') continue;
		if (line[0] == '[') {
			Composition group;
			if (ReadGroup(line, folder, group, error))
				begin(std::move(group));
			else
				complain(number, error);
			continue;
		}
		size_t blank = line.find_first_of(" \t");
		std::string_view rest = blank == line.npos ? "" : Trim(line.substr(blank));
		Composition picture;
		if (rest.starts_with("= "))
			picture.same = Trim(rest.substr(2));
		else if (rest.empty() || !picture.Read(rest, error)) {
			complain(number, rest.empty() ? "a name without a picture" : error);
			continue;
		}
		std::string name = folder + std::string(line.substr(0, blank));
		Entry entry{frame, std::move(picture.same), std::move(picture.layers)};
		// The search starts behind the folder, so dots or stars in the group's name don't make a
		// range or pattern.
		size_t dots = name.find("..", folder.size()), star = name.find('*', folder.size());
		if (dots != name.npos) {
			// For "Head3..12" the last character before the dots that is no digit is "d", so the
			// range gets "Head", 3 and 12.
			size_t digits = name.find_last_not_of("0123456789", dots - 1) + 1;
			auto from = ReadInt(std::string_view(name).substr(digits, dots - digits));
			auto to = ReadInt(std::string_view(name).substr(dots + 2));
			if (from && to && *from <= *to)
				ranges.push_back({name.substr(0, digits), *from, *to, std::move(entry)});
			else
				complain(number, "\"" + name + "\" is no range");
		} else if (star != name.npos)
			patterns.push_back({name.substr(0, star), name.substr(star + 1), std::move(entry)});
		else
			exact[name] = std::move(entry);
	}
}

Composition PictureList::Complete(const Entry &entry, std::string_view matched) {
	Composition result = entry.frame->With(entry.layers);
	// Stars are replaced after the frame is joined in, so those in the group's common layers are
	// filled too.
	result.same = Replace(entry.same, "*", matched);
	for (auto &layer : result.layers) layer.what = Replace(layer.what, "*", matched);
	return result;
}

std::optional<Composition> PictureList::Find(std::string_view path) const {
	if (auto found = exact.find(path); found != exact.end())
		return Complete(found->second, path.substr(path.rfind('/') + 1));
	// Backwards, so that of several fitting ranges the one added last wins; patterns below do the
	// same.
	for (auto range = ranges.rbegin(); range != ranges.rend(); ++range) {
		if (!path.starts_with(range->before)) continue;
		std::string_view rest = path.substr(range->before.size());
		auto number = ReadInt(rest);
		// The number must be spelled as AsText writes it, which keeps Find in step with the paths
		// that Folder lists.
		if (number && *number >= range->from && *number <= range->to && AsText(*number) == rest)
			return Complete(range->entry, rest);
	}
	for (auto pattern = patterns.rbegin(); pattern != patterns.rend(); ++pattern) {
		const auto &[before, after, entry] = *pattern;
		// The star has to stand for at least one character, and the length test also keeps
		// `before` and `after` from overlapping.
		if (path.size() <= before.size() + after.size() || !path.starts_with(before) || !path.ends_with(after))
			continue;
		std::string_view rest = path.substr(before.size(), path.size() - before.size() - after.size());
		if (rest.find('/') == rest.npos) return Complete(entry, rest);
	}
	return {};
}

std::vector<std::string> PictureList::Folder(std::string_view folder) const {
	std::vector<std::string> paths;
	// The map is sorted, so all names with this beginning lie together and the loop can stop at
	// the first that differs.
	for (auto at = exact.lower_bound(folder); at != exact.end() && at->first.starts_with(folder); ++at)
		paths.push_back(at->first);
	for (const Range &range : ranges)
		if (range.before.starts_with(folder))
			for (int i = range.from; i <= range.to; i++) paths.push_back(range.before + AsText(i));
	return paths;
}
