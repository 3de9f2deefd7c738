/*
 * Turns a text of sections and keys into nested ordered maps and back. Load hands the file's text
 * to parse, which fills the maps line by line; the typed getters convert what FindValue returns,
 * and the typed setters pass their value as text to SetValue. Setters change memory only, until
 * Save or Write puts it into a file. Write first lets IsReadBackFrom parse the new text into a
 * second ConfigFile and compare the names.
 */
#include "game/app/ConfigFile.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/Log.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

namespace {

/// Takes the first line off the text, whichever way it ends.
std::string_view NextLine(std::string_view &text) {
	size_t end = text.find_first_of("\r\n");
	std::string_view line = text.substr(0, end);
	// A "\r\n" counts as one ending: from "a\r\nb" the line is "a", and three characters go,
	// leaving "b".
	if (end == std::string_view::npos)
		text = {};
	else
		text.remove_prefix(end + (text.substr(end).starts_with("\r\n") ? 2 : 1));
	return line;
}

// Names are trimmed before the check, so "a" and " a " count as the same. The throw passes through
// parse to its caller; Load and IsReadBackFrom both catch it.
template<class Map> auto &AddOnce(Map &map, std::string_view name, typename Map::Entry::second_type value) {
	std::string key(Trim(name));
	if (!map.Add(key, std::move(value))) throw std::runtime_error("repeated name: " + key);
	return map[key];
}

} // namespace

bool ConfigFile::Load(const std::string &path) {
	// Kept before the file is looked for, so Save has a path even after a load that found nothing.
	m_path = path;
	if (!Files::Exists(path)) return false;
	try {
		auto text = Files::Read(path);
		if (!text) throw std::runtime_error("no readable file");
		if (parse(*text)) return true;
		Log::Error("failed to parse config: {0}", path);
	} catch (const std::exception &error) {
		Log::Error("{0}", error.what());
		Log::Error("failed to read config file: {0}", path);
	}
	return false;
}

bool ConfigFile::parse(std::string_view text) {
	// The byte order mark takes three bytes in UTF-8; left in, it would hide the '[' of the first
	// line.
	if (text.starts_with("\uFEFF")) text.remove_prefix(3);
	std::optional<std::string> section;
	while (!text.empty()) {
		std::string_view line = NextLine(text);
		line = line.substr(0, line.find('#'));
		if (line.empty()) continue;
		if (line.front() == '[') {
			if (line.size() < 3 || line.back() != ']') return false;
			// The name ends at the next bracket of either kind: in "[ab]" that is at 3, so 2
			// characters are taken.
			std::string_view name = line.substr(1, line.find_first_of("[]", 1) - 1);
			AddOnce(m_SelectList, name, {});
			section = std::string(Trim(name));
			continue;
		}
		size_t equals = line.find('=');
		// Exactly one '=', with at least one character on each side. "a=" fails, but "a = " passes
		// and gives an empty value, which is how Write puts one down.
		bool whole = equals != std::string_view::npos && equals > 0 && equals + 1 < line.size() &&
		             line.find('=', equals + 1) == std::string_view::npos;
		Section *current = section ? m_SelectList.Find(*section) : nullptr;
		if (!whole || !current) return false;
		AddOnce(*current, line.substr(0, equals), std::string(Trim(line.substr(equals + 1))));
	}
	return true;
}

bool ConfigFile::Write(const std::string &path) {
	std::string text;
	for (auto &[name, section] : m_SelectList) {
		text += "[" + name + "]\n";
		for (auto &[key, value] : section) text += key + " = " + value + "\n";
	}
	if (path.empty())
		Log::Error("no file to write to");
	else if (!IsReadBackFrom(text))
		Log::Error("a name or value holds a character that has a meaning in the file");
	else if (Files::Write(path, text))
		return true;
	Log::Error("failed to write config file: {0}", path);
	return false;
}

/// Whether this text would give the same sections and keys.
bool ConfigFile::IsReadBackFrom(std::string_view text) const {
	// Only names are compared, not values, and the written ones are trimmed first, as parse trims
	// what it reads.
	auto sameName = [](auto &written, auto &read) { return Trim(written.first) == read.first; };
	ConfigFile copy;
	try {
		if (!copy.parse(text)) return false;
	} catch (const std::runtime_error &) {
		return false;
	}
	return std::equal(m_SelectList.begin(), m_SelectList.end(), copy.m_SelectList.begin(), copy.m_SelectList.end(),
	                  [&](auto &written, auto &read) {
		                  return sameName(written, read) &&
		                         std::equal(written.second.begin(), written.second.end(), read.second.begin(),
		                                    read.second.end(), sameName);
	                  });
}

std::string ConfigFile::FindValue(const std::string &section, const std::string &key,
                                  const std::string &default_value) const {
	const Section *known = m_SelectList.Find(section);
	const std::string *value = known ? known->Find(key) : nullptr;
	return value ? *value : default_value;
}

int ConfigFile::GetInt(const std::string &section, const std::string &key, int default_value) const {
	return ToInt(FindValue(section, key, ""), default_value);
}

uint32_t ConfigFile::GetUInt32(const std::string &section, const std::string &key, uint32_t default_value) const {
	// Read with 64 bits so that numbers out of range are seen and not wrapped: "-1" and
	// "4294967296" both give the default.
	int64_t value = ReadInt64(FindValue(section, key, "")).value_or(default_value);
	return value >= 0 && value <= UINT32_MAX ? uint32_t(value) : default_value;
}

float ConfigFile::GetFloat(const std::string &section, const std::string &key, float default_value) const {
	return ToFloat(FindValue(section, key, ""), default_value);
}

bool ConfigFile::GetBool(const std::string &section, const std::string &key, bool default_value) const {
	std::string value = ToLower(FindValue(section, key, ""));
	// Whatever is neither of the two words, in capitals or not, gives the default.
	return value == "true" || (value != "false" && default_value);
}

void ConfigFile::SetValue(const std::string &section, const std::string &key, const std::string &define_value) {
	m_SelectList[section][key] = define_value;
}

void ConfigFile::SetInt(const std::string &section, const std::string &key, int define_value) {
	SetValue(section, key, AsText(define_value));
}

void ConfigFile::SetUInt32(const std::string &section, const std::string &key, uint32_t define_value) {
	SetValue(section, key, AsText(define_value));
}

void ConfigFile::SetFloat(const std::string &section, const std::string &key, float define_value) {
	SetValue(section, key, AsText(define_value));
}

void ConfigFile::SetBool(const std::string &section, const std::string &key, bool define_value) {
	SetValue(section, key, define_value ? "true" : "false");
}
