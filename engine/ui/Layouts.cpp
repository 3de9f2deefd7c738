/*
 * Makes node trees from XML layouts and hands out clones of them. Make asks Template for the tree
 * of a path; at first use that lists the folder, reads the file, lets the theme expand it and a
 * LayoutBuilder build it, and then keeps the result. All steps share `state`, where texts given to
 * Define take the place of files with the same name. Texts become what is shown while a file is
 * read, so the kept trees hold one language until Forget, and SetTexts has to come before the
 * first reading.
 */
#include "engine/ui/Layouts.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Choice.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutBuilder.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Theme.h"
#include "engine/ui/Toggle.h"

#include <algorithm>
#include <map>
#include <set>

namespace Layouts {

namespace {

/// Set by static initialisers and the same for every game of the program.
constinit std::string (*numberedText)(int) = nullptr;
constinit std::string (*literalText)(std::string_view) = nullptr;

struct State {
	std::string folder; ///< ends in '/'; empty: the packaged one
	// `listed` guards the one walk through the folder. Forget leaves it set, so a file that is
	// added later is not found.
	bool gameIsThere = true, listed = false;
	std::map<std::string, std::string, std::less<>> files, defined; ///< by resource path: file names, and whole texts
	std::unique_ptr<Theme> theme;
	std::map<std::string, std::unique_ptr<Node>, std::less<>> templates; ///< hidden trees, cloned for each use
};
Global<State> state;

/// The engine's own widgets; the game's components name themselves.
void NameWidgets() {
	// Check empties `state`, after which ListFiles comes here again; the static keeps the names
	// from being given twice.
	static const bool named = [] {
		NameComponent("Button", TypeOf<Button>());
		NameComponent("Choice", TypeOf<Choice>());
		NameComponent("Column", TypeOf<Column>());
		NameComponent("FitCanvas", TypeOf<FitCanvas>());
		NameComponent("FitSize", TypeOf<FitSize>());
		NameComponent("Grid", TypeOf<Grid>());
		NameComponent("Group", TypeOf<Group>());
		NameComponent("Image", TypeOf<Image>());
		NameComponent("InputField", TypeOf<InputField>());
		NameComponent("KeepOnCanvas", TypeOf<KeepOnCanvas>());
		NameComponent("Mask", TypeOf<Mask>());
		NameComponent("Row", TypeOf<Row>());
		NameComponent("Scroll", TypeOf<Scroll>());
		NameComponent("Slider", TypeOf<Slider>());
		NameComponent("Text", TypeOf<Text>());
		NameComponent("Toggle", TypeOf<Toggle>());
		return true;
	}();
	(void)named;
}

std::string Folder() { return state->folder.empty() ? Paths::Packaged() + "/panels/" : state->folder; }

/// What a layout is called: its file's name without folder and ending.
std::string NameOf(std::string_view file) {
	std::string name = Files::NameOf(std::string(file));
	// "shop/ShopPanel.xml" gives "ShopPanel". Without a dot rfind gives npos and the whole name
	// stays, as for a defined "UIPanel/Test".
	return name.substr(0, name.rfind('.'));
}

void ListFolder(const std::string &below) {
	for (const std::string &file : Files::FilesIn(Folder() + below)) {
		if (!file.ends_with(".xml") || file == "theme.xml") continue;
		// Two keys lead to one file: "shop/ShopPanel.xml" is found as "UIPanel/ShopPanel" and as
		// "shop/ShopPanel". Where two folders hold the same name, the first key goes to the file
		// that is listed last.
		state->files["UIPanel/" + NameOf(file)] = below + file;
		state->files[below + NameOf(file)] = below + file;
	}
	for (const std::string &folder : Files::FoldersIn(Folder() + below)) ListFolder(below + folder + "/");
}

/// Panels are found by their names, in whatever folder they lie; everything else by its path.
void ListFiles() {
	if (std::exchange(state->listed, true)) return;
	NameWidgets();
	ListFolder("");
	for (auto &[path, text] : state->defined) state->files[path] = path;
}

// "@111" becomes numberedText(111). Where no number follows the '@', or no function was given, the
// text goes on like any other, and through literalText only when it is packed.
std::string Shown(const std::string &text, bool packed) {
	if (text.starts_with('@'))
		if (auto word = ReadInt(text.substr(1)); word && numberedText) return numberedText(*word);
	return packed && literalText ? literalText(text) : text;
}

void ShowTexts(Markup &element, bool packed) {
	for (auto &attribute : element.attributes)
		if (IsShownText(attribute.name)) attribute.value = Shown(attribute.value, packed);
	for (Markup &child : element.children) ShowTexts(child, packed);
}

// What was defined wins over the folder and is not packed. A file that cannot be read counts as an
// empty text, for which ReadMarkup gives null.
std::unique_ptr<Markup> ReadFile(const std::string &file, Complaints &complaints) {
	auto defined = state->defined.find(file);
	bool packed = defined == state->defined.end();
	auto text = packed ? Files::Read(Folder() + file).value_or("") : defined->second;
	auto markup = ReadMarkup(text, file, complaints);
	if (markup) ShowTexts(*markup, packed);
	return markup;
}

const Theme &GetTheme(Complaints &complaints) {
	// The theme is kept even when its file gave nothing, so its faults are complained of once,
	// with the layout that was read first, and not again for each other one.
	if (!state->theme) {
		state->theme = std::make_unique<Theme>();
		if (auto markup = ReadFile("theme.xml", complaints)) state->theme->Read(*markup);
	}
	return *state->theme;
}

std::unique_ptr<Node> Read(const std::string &file, Complaints &complaints) {
	const Theme &theme = GetTheme(complaints);
	auto markup = ReadFile(file, complaints);
	if (!markup) return nullptr;
	// A panel's class has the name of its layout; a plain node has none.
	std::string name = NameOf(file);
	bool named =
	    std::any_of(markup->children.begin(), markup->children.end(), [&](auto &child) { return child.tag == name; });
	// A layout that writes this element itself, perhaps with fields, keeps its own; otherwise an
	// empty one goes in front of the other children. The root's place serves for complaints about
	// it.
	if (!named && markup->tag != "node" && FindComponentType(name))
		markup->children.insert(markup->children.begin(), Markup{name, {}, {}, markup->place});
	markup->Set({"name", name, markup->place});
	auto node = std::make_unique<Node>();
	LayoutBuilder(theme, complaints, state->gameIsThere).Build(*node, theme.Expand(*markup, complaints));
	return node;
}

// `state` owns the tree. Forget, Check and a Define of the same path free it, so the pointer is
// for use at once and not for keeping.
Node *Template(std::string_view path) {
	ListFiles();
	auto found = state->templates.find(path);
	if (found != state->templates.end()) return found->second.get();
	auto file = state->files.find(path);
	if (file == state->files.end()) {
		ReportOnce("there is no layout " + std::string(path));
		return nullptr;
	}
	Complaints complaints;
	auto node = Read(file->second, complaints);
	for (const std::string &line : complaints.lines) ReportError(line);
	// A failed reading is kept as null too: later calls find it and return null without reading
	// and reporting again.
	return (state->templates[std::string(path)] = std::move(node)).get();
}

} // namespace

NodeRef Make(std::string_view path, NodeRef parent) {
	Node *made = Template(path);
	return made ? made->Clone(parent) : NodeRef();
}

bool Exists(std::string_view path) {
	ListFiles();
	return state->files.contains(path);
}

void Preload(std::string_view path) { Template(path); }

std::vector<std::string> All() {
	ListFiles();
	std::vector<std::string> paths;
	for (auto &[path, file] : state->files)
		if (path.starts_with("UIPanel/")) paths.push_back(path);
	return paths;
}

// The result lets a static initialiser make the call. Both pointers are constinit, so no
// initialiser that runs later sets them back to null.
bool SetTexts(std::string (*numbered)(int), std::string (*literal)(std::string_view)) {
	numberedText = numbered;
	literalText = literal;
	return true;
}

// The theme goes as well, because its texts were turned into what is shown when it was read. The
// list of files and the defined texts stay.
void Forget() {
	state->theme.reset();
	state->templates.clear();
}

void Define(std::string_view path, std::string text) {
	// Every layout is expanded with the theme, so a new one makes all kept trees stale; another
	// path drops only its own tree.
	if (path == "theme.xml") Forget();
	ListFiles();
	std::string name(path);
	state->defined[name] = std::move(text);
	state->files[name] = name;
	state->templates.erase(name);
}

std::vector<std::string> Check(std::string folder, bool gameIsThere) {
	*state = {};
	state->folder = folder + "/";
	state->gameIsThere = gameIsThere;
	ListFiles();
	Complaints complaints;
	std::set<std::string> files;
	// A file stands under two paths; the set has it read once.
	for (auto &[path, file] : state->files) files.insert(file);
	for (const std::string &file : files) Read(file, complaints);
	*state = {};
	return complaints.lines;
}

} // namespace Layouts
