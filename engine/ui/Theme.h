#pragma once

#include "engine/ui/Markup.h"

#include <map>
#include <string>

/// The looks that all panels share. Its file is written like a layout: each element in it says what an element of that
/// name, and of that style, is made of.
///
///     <button style="main"> … </button>      how a layout's <button style="main"> looks
///     <title like="text" size="27"/>         a new element, made from another
///     <button style="bare" anew="true">      shares nothing with the plain <button>
class Theme {
public:
	void Read(const Markup &file);

	/// Puts what the theme says under an element and all in it, down to elements that are widgets.
	Markup Expand(const Markup &used, Complaints &complaints) const { return Expand(used, complaints, 0); }
	/// The value behind a name of the palette, such as "ink"; else none.
	const std::string *Named(std::string_view name) const;

private:
	using Key = std::pair<std::string, std::string>; ///< element and style
	Markup Expand(const Markup &used, Complaints &complaints, int depth) const;
	Markup Look(const std::string &element, std::string_view styles, const Markup &used, Complaints &complaints,
	            int depth) const;

	std::map<Key, Markup> definitions;
	std::map<std::string, std::string, std::less<>> names;
};
