#pragma once

#include <string>
#include <string_view>

/// Texts in the player's language. A stored text holds all languages, separated by '#': simplified Chinese,
/// traditional Chinese, English.
class DescFormat {
public:
	/// A row of the word table; empty, and a line in the log, when there is none. Fill its "{0}" with Format.
	static std::string GetWorldStockDesc(int ID);
	/// A text from any other table. "0" stands for none.
	static std::string GetDesc(std::string_view info, int languageID = 0);
};

/// The word table in short: `StringDefine::Desc(1295)`.
class StringDefine {
public:
	static std::string Desc(int ID) { return DescFormat::GetWorldStockDesc(ID); }
};
