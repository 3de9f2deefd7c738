/*
 * Parses XML with pugixml into a tree of Markup that owns its strings, and gathers complaints that
 * name file and line. ReadMarkup loads the text, Lines turns the parser's offsets into line
 * numbers, and Read copies element after element, so that nothing points into the document when it
 * goes.
 */
#include "engine/ui/Markup.h"

#include "engine/base/Texts.h"

#include <algorithm>
#include <pugixml.hpp>

const Markup::Attribute *Markup::Find(std::string_view name) const {
	for (const Attribute &attribute : attributes)
		if (attribute.name == name) return &attribute;
	return nullptr;
}

// A missing attribute and an empty one look the same here; Find tells them apart. The view holds
// until the attributes change.
std::string_view Markup::Get(std::string_view name) const {
	const Attribute *found = Find(name);
	return found ? std::string_view(found->value) : std::string_view();
}

// Replaces the first attribute of that name where it stands, together with its place, or appends a
// new one.
void Markup::Set(const Attribute &attribute) {
	for (Attribute &own : attributes) {
		if (own.name != attribute.name) continue;
		own = attribute;
		return;
	}
	attributes.push_back(attribute);
}

void Markup::Drop(std::string_view name) {
	std::erase_if(attributes, [name](const Attribute &attribute) { return attribute.name == name; });
}

void Complaints::Add(const Markup::Place &place, std::string_view text) {
	std::string line = (place.file ? *place.file : "") + ":" + AsText(place.line) + ": " + std::string(text);
	// An element may be gone through more than once; the same complaint is kept once.
	if (std::find(lines.begin(), lines.end(), line) == lines.end()) lines.push_back(std::move(line));
}

namespace {

/// Turns offsets into line numbers.
struct Lines {
	std::shared_ptr<const std::string> file;
	std::vector<ptrdiff_t> begins;

	Lines(const std::string &text, const std::string &name) : file(std::make_shared<std::string>(name)) {
		begins.push_back(0);
		for (size_t i = 0; i < text.size(); i++)
			if (text[i] == '\n') begins.push_back(ptrdiff_t(i) + 1);
	}
	Markup::Place At(ptrdiff_t offset) const {
		return {file, int(std::upper_bound(begins.begin(), begins.end(), offset) - begins.begin())};
	}
};

constexpr int MostDepth = 200; ///< of elements in each other; what lies deeper is left out

Markup Read(const pugi::xml_node &node, const Lines &lines, int depth = 0) {
	Markup markup;
	markup.tag = node.name();
	markup.place = lines.At(node.offset_debug());
	for (const auto &attribute : node.attributes())
		markup.attributes.push_back({attribute.name(), attribute.value(), markup.place});
	for (const auto &child : node.children()) {
		if (child.type() == pugi::node_element) {
			if (depth < MostDepth) markup.children.push_back(Read(child, lines, depth + 1));
		} else if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata) {
			std::string text = JoinLines(child.value());
			// Set lets this text win over a written attribute "text", and a later piece over an
			// earlier one: of "one", a child and "two", "two" stays.
			if (!text.empty()) markup.Set({"text", text, lines.At(child.offset_debug())});
		}
	}
	return markup;
}

} // namespace

// "Buy", a line break and an indented "now" become "Buy now". Lines without words add nothing.
std::string JoinLines(std::string_view text) {
	std::string joined;
	for (const std::string &line : Split(text, "\n")) {
		std::string_view words = Trim(line);
		// Chinese needs no blank where a line was wrapped.
		if (!joined.empty() && !words.empty() && !(joined.back() & 0x80) && !(words.front() & 0x80)) joined += ' ';
		joined += words;
	}
	return joined;
}

bool IsShownText(std::string_view attribute) {
	return attribute == "text" || attribute == "hint" || attribute == "items";
}

std::unique_ptr<Markup> ReadMarkup(const std::string &text, const std::string &fileName, Complaints &complaints) {
	pugi::xml_document document;
	auto result = document.load_buffer(text.data(), text.size());
	// load_buffer parses a copy, so `text` still has the line breaks to which the offsets belong.
	Lines lines(text, fileName);
	if (!result) complaints.Add(lines.At(result.offset), result.description());
	pugi::xml_node root = document.document_element();
	if (!root) return nullptr;
	return std::make_unique<Markup>(Read(root, lines));
}
