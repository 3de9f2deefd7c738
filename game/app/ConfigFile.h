#pragma once

#include "engine/base/OrderedMap.h"

#include <cstdint>
#include <string>
#include <string_view>

/// A text file of settings that people edit: sections in square brackets, lines of a key, '=' and a value under them,
/// comments from '#' on.
class ConfigFile {
public:
	using Section = OrderedMap<std::string, std::string>;

	/// Adds what the file holds. False when it is missing, silently, or damaged; what stood before the damage stays.
	bool Load(const std::string &path);
	/// The same from a text. Throws when a section or key is repeated.
	bool parse(std::string_view text);
	/// Writes to the file that was loaded last.
	bool Save() { return Write(m_path); }
	/// Refuses names and values that could not be read again. A value ends at its first '#' when it is.
	bool Write(const std::string &path);

	std::string FindValue(const std::string &section, const std::string &key, const std::string &default_value) const;
	std::string GetString(const std::string &section, const std::string &key, const std::string &default_value) const {
		return FindValue(section, key, default_value);
	}
	/// Each gives the default for a missing or empty value, and for a text of another kind.
	int GetInt(const std::string &section, const std::string &key, int default_value) const;
	uint32_t GetUInt32(const std::string &section, const std::string &key, uint32_t default_value) const;
	float GetFloat(const std::string &section, const std::string &key, float default_value) const;
	bool GetBool(const std::string &section, const std::string &key, bool default_value) const;

	void SetValue(const std::string &section, const std::string &key, const std::string &define_value);
	void SetString(const std::string &section, const std::string &key, const std::string &define_value) {
		SetValue(section, key, define_value);
	}
	void SetInt(const std::string &section, const std::string &key, int define_value);
	void SetUInt32(const std::string &section, const std::string &key, uint32_t define_value);
	void SetFloat(const std::string &section, const std::string &key, float define_value);
	void SetBool(const std::string &section, const std::string &key, bool define_value);

private:
	bool IsReadBackFrom(std::string_view text) const;

	OrderedMap<std::string, Section> m_SelectList;
	std::string m_path;
};
