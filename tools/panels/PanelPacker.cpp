// Takes the panel layouts over into the game's data, with their texts in all languages, and names whatever is wrong in
// them with file and line. Components of the game are unknown here; a test opens all panels with them.
// usage: panelpacker CONTENT_FOLDER OUTPUT_FOLDER

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Markup.h"
#include "tools/tables/RowJson.h"

#include <iostream>
#include <pugixml.hpp>
#include <sstream>

static std::string AllLanguages(const std::string &text, const std::string &english) {
	if (text.empty() || text[0] == '@') return text;
	// What is the same in all languages, such as a number, needs only one.
	if (english.empty() && ToCodes(text).size() == text.size()) return RowJson::StoredText(text);
	Json languages = Json::Object().Set("zh", text);
	if (!english.empty()) languages.Set("en", english);
	return RowJson::StoredText(languages);
}

/// `source` is the whole file: lines that a long tag takes are kept, so that complaints name the right ones.
static void Pack(pugi::xml_node element, const std::string &source) {
	std::string english = element.attribute("en").value();
	element.remove_attribute("en");
	for (auto attribute : element.attributes())
		if (IsShownText(attribute.name())) attribute.set_value(AllLanguages(attribute.value(), english).c_str());
	size_t lines = 0;
	char quote = 0;
	for (size_t i = size_t(std::max<ptrdiff_t>(element.offset_debug(), 0)); i < source.size(); i++) {
		char c = source[i];
		if (c == '\n') lines++;
		if (quote ? c == quote : c == '"' || c == '\'')
			quote = quote ? 0 : c;
		else if (c == '>' && !quote)
			break;
	}
	for (auto child : element.children()) {
		if (child.type() == pugi::node_element)
			Pack(child, source);
		else if (child.type() == pugi::node_pcdata) {
			std::string text = child.value(), shown = JoinLines(text);
			if (shown.empty()) continue;
			std::string before = text.substr(0, text.find_first_not_of(" \t\n"));
			std::string after = text.substr(text.find_last_not_of(" \t\n") + 1);
			size_t inside =
			    size_t(std::count(text.begin(), text.end(), '\n') - std::count(before.begin(), before.end(), '\n') -
			           std::count(after.begin(), after.end(), '\n'));
			child.set_value((before + AllLanguages(shown, english) + std::string(inside, '\n') + after).c_str());
		}
	}
	if (lines > 0) element.prepend_child(pugi::node_pcdata).set_value(std::string(lines, '\n').c_str());
}

static void PackFolder(const std::string &from, const std::string &to) {
	Files::MakeFolder(to);
	for (const std::string &name : Files::FilesIn(from)) {
		if (!name.ends_with(".xml")) continue;
		std::string source = Files::Read(from + "/" + name).value_or("");
		pugi::xml_document document;
		auto result = document.load_buffer(source.data(), source.size(),
		                                   pugi::parse_default | pugi::parse_ws_pcdata | pugi::parse_comments);
		pugi::xml_node root = document.document_element();
		std::stringstream packed;
		packed << source;
		// A damaged file goes as it is, so that the check below names the place.
		if (result && root) {
			packed.str(
			    std::string(size_t(std::count(source.begin(), source.begin() + root.offset_debug(), '\n')), '\n'));
			packed.seekp(0, std::ios::end);
			Pack(root, source);
			root.print(packed, "", pugi::format_raw);
		}
		Files::WriteUnflushed(to + "/" + name, packed.str());
	}
	for (const std::string &folder : Files::FoldersIn(from)) PackFolder(from + "/" + folder, to + "/" + folder);
}

int main(int count, char **arguments) {
	if (count != 3) {
		std::cerr << "usage: panelpacker CONTENT_FOLDER OUTPUT_FOLDER\n";
		return 1;
	}
	std::string to = std::string(arguments[2]) + "/panels";
	Files::Remove(to);
	PackFolder(std::string(arguments[1]) + "/panels", to);
	ListenToReports([](Severity, std::string_view) {}); // pictures and fonts may not be packed yet
	auto faults = Layouts::Check(to, false);
	for (const std::string &fault : faults) std::cerr << "content/panels/" << fault << "\n";
	return faults.empty() ? 0 : 1;
}
