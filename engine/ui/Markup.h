#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// An element of a layout or of the theme as it was written. Every part knows its file and line, so that a complaint
/// can name them.
struct Markup {
	struct Place {
		std::shared_ptr<const std::string> file;
		int line = 0;
	};
	struct Attribute {
		std::string name, value;
		Place place;
	};
	std::string tag;
	std::vector<Attribute> attributes; ///< the text between the tags is the attribute "text"
	std::vector<Markup> children;
	Place place;

	/// Whether it stands for a component of the node around it, and not for a node.
	bool IsComponent() const { return !tag.empty() && tag[0] >= 'A' && tag[0] <= 'Z'; }
	const Attribute *Find(std::string_view name) const;
	std::string_view Get(std::string_view name) const;
	void Set(const Attribute &attribute);
	void Drop(std::string_view name);
};

/// "ShopPanel.xml:12: …" for each fault.
class Complaints {
public:
	std::vector<std::string> lines;
	void Add(const Markup::Place &place, std::string_view text);
};

/// The text between two tags, whose lines may be wrapped and indented as the file likes it.
std::string JoinLines(std::string_view text);
/// Whether an attribute holds a text that the player reads.
bool IsShownText(std::string_view attribute);

/// The root element. A damaged file gives what could be read of it, and a complaint; one without any element, none.
std::unique_ptr<Markup> ReadMarkup(const std::string &text, const std::string &fileName, Complaints &complaints);
