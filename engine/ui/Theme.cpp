#include "engine/ui/Theme.h"

#include "engine/base/Texts.h"

#include <algorithm>
#include <set>

namespace {

constexpr int MostNested = 60; ///< of elements in each other; more means that one is made of itself

/// A place given anew replaces the old one whole: a left edge takes the place of a right one.
void Override(Markup &base, const Markup::Attribute &next) {
	static constexpr std::string_view Axes[2][3] = {{"left", "right", "x"}, {"top", "bottom", "y"}};
	for (auto &axis : Axes)
		if (std::find(std::begin(axis), std::end(axis), next.name) != std::end(axis))
			for (std::string_view name : axis) base.Drop(name);
}

void Merge(Markup &base, const Markup &over);

/// A part with the same name, or the same component, is changed; others are added at the end.
void MergeChild(std::vector<Markup> &children, const Markup &child) {
	std::string_view name = child.Get("name");
	for (Markup &own : children) {
		bool same =
		    child.IsComponent() ? own.tag == child.tag : !name.empty() && !own.IsComponent() && own.Get("name") == name;
		if (!same) continue;
		Merge(own, child);
		if (child.tag != "node") own.tag = child.tag;
		return;
	}
	children.push_back(child);
}

void Merge(Markup &base, const Markup &over) {
	for (const auto &attribute : over.attributes) Override(base, attribute);
	static constexpr std::string_view Spans[2][3] = {{"left", "right", "width"}, {"top", "bottom", "height"}};
	for (auto &[first, last, length] : Spans) {
		if (over.Find(first) && over.Find(last)) base.Drop(length);
		if (over.Find(length) && base.Find(first) && base.Find(last)) base.Drop(first), base.Drop(last);
	}
	for (const auto &attribute : over.attributes) base.Set(attribute);
	for (const Markup &child : over.children) MergeChild(base.children, child);
}

/// Replaces "{name}" in the parts of a look by what the element says, and remembers which of its words were used.
void FillIn(Markup &part, const Markup &from, std::set<std::string> &used) {
	for (size_t i = 0; i < part.attributes.size();) {
		std::string &value = part.attributes[i].value;
		bool missing = false;
		for (size_t at = 0; (at = value.find('{', at)) != std::string::npos;) {
			size_t end = value.find('}', at);
			if (end == std::string::npos) break;
			std::string name = value.substr(at + 1, end - at - 1);
			const Markup::Attribute *word = from.Find(name);
			missing |= !word;
			used.insert(name);
			std::string text = word ? word->value : "";
			value.replace(at, end - at + 1, text);
			at += text.size();
		}
		if (missing)
			part.attributes.erase(part.attributes.begin() + ptrdiff_t(i));
		else
			i++;
	}
	for (Markup &child : part.children) FillIn(child, from, used);
}

/// Where a look keeps what a layout puts into the element; none: simply behind its own parts.
std::vector<Markup> *FindPlaceForChildren(std::vector<Markup> &parts, size_t &index) {
	for (size_t i = 0; i < parts.size(); i++) {
		if (parts[i].tag == "children") {
			index = i;
			return &parts;
		}
		if (auto *inside = FindPlaceForChildren(parts[i].children, index)) return inside;
	}
	return nullptr;
}

} // namespace

void Theme::Read(const Markup &file) {
	for (const Markup &entry : file.children) {
		if (entry.tag == "names") {
			for (const auto &name : entry.attributes) names[name.name] = name.value;
			continue;
		}
		definitions[{entry.tag, std::string(entry.Get("style"))}] = entry;
	}
}

const std::string *Theme::Named(std::string_view name) const {
	auto found = names.find(name);
	return found == names.end() ? nullptr : &found->second;
}

Markup Theme::Look(const std::string &element, std::string_view styles, const Markup &used, Complaints &complaints,
                   int depth) const {
	Markup look;
	look.tag = element;
	if (depth > MostNested) {
		complaints.Add(used.place, "<" + element + "> is made of itself");
		return look;
	}
	auto lay = [&](const Markup &definition) {
		if (std::string_view like = definition.Get("like"); !like.empty()) {
			size_t blank = std::min(like.find(' '), like.size());
			look = Look(std::string(like.substr(0, blank)), like.substr(blank), used, complaints, depth + 1);
		}
		if (definition.Find("anew")) look.attributes.clear(), look.children.clear();
		Merge(look, definition);
		look.Drop("anew");
		look.Drop("like");
		look.Drop("style");
	};
	if (auto plain = definitions.find({element, ""}); plain != definitions.end()) lay(plain->second);
	for (const std::string &style : Split(Trim(styles), " ")) {
		if (style.empty()) continue;
		auto found = definitions.find({element, style});
		if (found != definitions.end())
			lay(found->second);
		else
			complaints.Add(used.place, "<" + element + "> has no style \"" + style + "\"");
	}
	return look;
}

Markup Theme::Expand(const Markup &used, Complaints &complaints, int depth) const {
	if (depth > MostNested) {
		complaints.Add(used.place, "<" + used.tag + "> is made of itself");
		return used;
	}
	Markup look = Look(used.tag, used.Get("style"), used, complaints, 0);
	look.place = used.place;

	std::vector<Markup> parts = std::move(look.children);
	look.children.clear();
	Markup own = used;
	own.children.clear();
	Merge(look, own);
	std::set<std::string> words;
	for (Markup &part : parts) FillIn(part, look, words);
	words.insert("style");
	for (const std::string &word : words) look.Drop(word);

	// What the layout puts in changes a part of the same name; the rest has its place in the look.
	std::vector<Markup> added;
	for (const Markup &child : used.children) {
		std::string_view name = child.Get("name");
		bool isPart =
		    child.IsComponent() || (!name.empty() && std::any_of(parts.begin(), parts.end(), [&](const Markup &part) {
			    return !part.IsComponent() && part.Get("name") == name;
		    }));
		if (isPart)
			MergeChild(parts, child);
		else
			added.push_back(child);
	}
	size_t index = parts.size();
	auto *place = FindPlaceForChildren(parts, index);
	if (!place)
		place = &parts;
	else
		place->erase(place->begin() + ptrdiff_t(index));
	place->insert(place->begin() + ptrdiff_t(index), added.begin(), added.end());

	for (Markup &part : parts) look.children.push_back(part.IsComponent() ? part : Expand(part, complaints, depth + 1));
	return look;
}
