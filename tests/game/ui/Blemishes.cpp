/*
 * Walks the widgets below a panel and collects one line of text for each fault it finds. The
 * checks return nothing themselves: they report through a callback from NotingIn, which appends to
 * a list owned by Misprints or Blemishes, so one fault does not end the search. What holds in a
 * window of any size is checked once; places on the screen are checked now and again after each
 * resize. The window is shared state: InOtherWindows really changes it and has to put it back at
 * the end.
 */
#include "tests/game/ui/Blemishes.h"

#include "engine/Engine.h"
#include "engine/base/Texts.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Video.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Text.h"
#include "game/save/FileSaveData.h"
#include "tests/game/ui/Readable.h"

#include <algorithm>
#include <cmath>

namespace {

// Both are in canvas units, not pixels, so the same limit holds however large the window is.
constexpr float SmallestButton = 44, SmallestLetters = 13;
constexpr Vec2 UsualWindows[] = {{1024, 768},  {1366, 768}, {1920, 1080}, {2400, 1080},
                                 {2560, 1080}, {1440, 960}, {960, 1040}};
constexpr int English = 2;

/// The node's box on the canvas, whose middle is the origin.
Rect OnCanvas(const Node &node) {
	Rect box = node.Box();
	// Two opposite corners are carried over, and the least and the absolute values below make a
	// proper box of them even where an axis is flipped and the second corner lands left of or
	// below the first.
	Vec2 a = Canvas::FromScreen(Canvas::ToScreen(node.ToWorld().Apply({box.x, box.y})));
	Vec2 b = Canvas::FromScreen(Canvas::ToScreen(node.ToWorld().Apply({box.x + box.w, box.y + box.h})));
	return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

bool IsInList(NodeRef node) {
	// The search begins with the node itself, so a Scroll counts as being in a list too. What lies
	// in a list may well be scrolled out of sight, so its place on the screen proves nothing.
	for (; node; node = node->Parent())
		if (node->Get<Scroll>()) return true;
	return false;
}

bool IsBeyondEdge(const Node &node) {
	Vec2 half = Canvas::Size() / 2;
	Rect box = OnCanvas(node);
	// One unit of slack absorbs rounding. On a canvas 1000 wide the edges are at -500 and 500, so
	// a box that ends at 501 still passes and one that ends at 502 does not.
	return box.x < -half.x - 1 || box.y < -half.y - 1 || box.x + box.w > half.x + 1 || box.y + box.h > half.y + 1;
}

/// Characters, and the punctuation that goes with them.
bool IsChinese(const TextLayout::Letter &letter) {
	// The first range starts just after the ideographic space and runs through the punctuation to
	// the end of the common characters; the second holds the full-width forms of the ASCII signs.
	return (letter.code >= 0x3001 && letter.code <= 0x9FFF) || (letter.code >= 0xFF01 && letter.code <= 0xFF5E);
}

bool IsPlaceholder(const Sprite *sprite) {
	// A sprite without a name is no fault. One with a name is, if no picture is found under that
	// name and the sprite is the very placeholder kept for it.
	return sprite && !sprite->name.empty() && !Pictures::Find(sprite->name) &&
	       sprite == Pictures::Placeholder(sprite->name);
}

Complain NotingIn(std::vector<std::string> &found, const std::string &where = "") {
	// The list is held by reference and must outlive the callback, while the ending is copied and
	// may be a temporary.
	return [&found, where](const Node &node, const std::string &what) {
		found.push_back(node.Path() + " " + what + where);
	};
}

/// A bar is as long as the numbers on it say, such as "770/850" or "15%". Of several on one ground that is the first.
void CheckBar(const Image &bar, const Complain &complain) {
	constexpr float Tolerance = 0.02f;
	NodeRef ground = bar.node->Parent();
	auto isFilled = [](const NodeRef &node) {
		auto image = node->Get<Image>();
		return image && image->fill.way != Fill::Way::All;
	};
	if (!ground) return;
	// Kept in a variable because the iterator found next points into it.
	const auto all = ground->Children();
	auto first = std::ranges::find_if(all, isFilled);
	if (first == all.end() || *first != bar.node) return;
	for (const NodeRef &beside : ground->Children()) {
		auto text = beside->Visible() ? beside->Get<Text>() : Ref<Text>();
		if (!text) continue;
		std::vector<std::string> numbers = Split(text->text, "/");
		bool isPercent = numbers.size() == 1 && text->text.ends_with("%");
		auto part = ReadFloat(isPercent ? text->text.substr(0, text->text.size() - 1) : numbers[0]);
		// "770/850" gives 770 and 850, "15%" gives 15 and 100. A plain "15" or a text of three
		// parts has no whole and is passed over, like anything that is not a number.
		auto whole = isPercent ? 100 : numbers.size() == 2 ? ReadFloat(numbers[1]) : std::nullopt;
		if (!part || !whole || *whole <= 0) continue;
		// Both sides are clamped, so "900/850" agrees with a full bar. "770/850" is about 0.906: a
		// fill of 0.9 passes, one of 0.88 is reported.
		if (std::abs(std::clamp(*part / *whole, 0.0f, 1.0f) - std::clamp(bar.fill.amount, 0.0f, 1.0f)) > Tolerance)
			complain(*bar.node, Format("is filled to {0}, and says {1}", bar.fill.amount, text->text));
	}
}

/// What is wrong in a window of any size.
void CheckContent(Node &panel, const Complain &complain) {
	bool isEnglish = FileSaveData::Me->GSystem.language == English;
	for (auto &text : panel.All<Text>()) {
		if (!text->Active()) continue;
		if (isEnglish && std::ranges::any_of(text->Laid().letters, IsChinese))
			complain(*text->node, "is Chinese: " + text->text);
		// A laid out '<' was not taken as markup. It is reported only if the text also has a
		// closing tag, so a plain "less than" sign passes.
		if (std::ranges::count(text->Laid().letters, U'<', &TextLayout::Letter::code) &&
		    text->text.find("</") != std::string::npos)
			complain(*text->node, "shows a tag: " + text->text);
		// The '#' parts the languages of a text, so two of them left on the screen mean that none
		// was chosen. A single one may be meant.
		if (std::ranges::count(text->Laid().letters, U'#', &TextLayout::Letter::code) > 1)
			complain(*text->node, "speaks every language at once: " + text->text);
		// Starting from the limit lets a text without letters pass.
		float smallest = SmallestLetters;
		for (const TextLayout::Letter &letter : text->Laid().letters) smallest = std::min(smallest, letter.size);
		if (smallest < SmallestLetters - 0.1f)
			complain(*text->node, Format("has letters of {0}: {1}", int(smallest), text->text));
		// The closing brace is left out of the search, so that a gap with a format after its
		// number is found too.
		for (const char *gap : {"{0", "{1", "{2"})
			if (text->text.find(gap) != std::string::npos) complain(*text->node, "was not filled in: " + text->text);
	}
	for (auto &image : panel.All<Image>()) {
		if (!image->Active()) continue;
		if (IsPlaceholder(image->sprite)) complain(*image->node, "has no picture " + image->sprite->name);
		CheckBar(*image, complain);
	}
	for (auto &button : panel.All<Button>()) {
		if (!button->Active()) continue;
		// The qualified call runs Control's own version even where Button overrides it, and puts
		// the button into its held look so that the sprite can be read.
		button->Control::PointerDown({});
		const Sprite *held = Control::StateLook(*button->node);
		if (held && !std::ranges::count(Pictures::Folder(held->name), held))
			complain(*button->node, "turns into " + held->name + " while it is held");
		// Without this the button would stay held during the checks that follow.
		button->Control::PointerUp({});
	}
}

void CheckPlaces(Node &panel, float smallestButton, const Complain &complain) {
	for (auto &text : panel.All<Text>()) {
		if (!text->Active() || text->text.empty()) continue;
		if (!text->Fits()) complain(*text->node, "does not fit its box: " + text->text);
		// A text in a list must still fit its box, but it may lie beyond the edge.
		if (!IsInList(text->node) && IsBeyondEdge(*text->node)) complain(*text->node, "leaves the screen");
	}
	for (auto &control : panel.All<Control>()) {
		const Node &node = *control->node;
		if (!control->Active() || IsInList(control->node)) continue;
		Rect box = OnCanvas(node);
		if (box.w < smallestButton - 0.5f || box.h < smallestButton - 0.5f)
			complain(node, Format("is too small for a finger: {0} x {1}", int(box.w), int(box.h)));
		if (IsBeyondEdge(node)) complain(node, "leaves the screen");
		// Only the middle is tried. A hit on something inside the control counts as its own, so a
		// label on a button does not cover it.
		NodeRef top = Input::HitTop(Canvas::ToScreen(node.ToWorld().Apply(node.Box().Center())));
		if (!top || !top->Inside(node)) complain(node, "lies under " + (top ? top->Path() : "nothing, and is not hit"));
	}
}

/// The window is dragged to that size, and the screens follow. No time passes.
void Resize(Vec2 window) {
	Video::Open({.headless = true, .width = int(window.x), .height = int(window.y)});
	// A step of zero lets the layout take up the new size while animations stay where they are.
	Engine::Step(0);
}

} // namespace

void InOtherWindows(const std::function<void(int width)> &look) {
	// Read before the first resize, since afterwards it would be the size of the window being
	// tried.
	Vec2 present = Canvas::ScreenSize();
	for (Vec2 window : UsualWindows) {
		if (window == present) continue;
		Resize(window);
		look(int(window.x));
	}
	Resize(present);
}

std::vector<std::string> Misprints(NodeRef panel) {
	std::vector<std::string> found;
	CheckContent(*panel, NotingIn(found));
	return found;
}

std::vector<std::string> Blemishes(NodeRef panel) {
	// These do not depend on the window, so they are not repeated in the loop of windows below.
	std::vector<std::string> found = Misprints(panel);
	CheckPlaces(*panel, SmallestButton, NotingIn(found));
	CheckContrast(*panel, NotingIn(found));
	CheckOverlaps(*panel, NotingIn(found));
	CheckLists(*panel, NotingIn(found));
	CheckLetterSizes(*panel, NotingIn(found));
	InOtherWindows([&](int width) {
		// High dialogs shrink in a wide window, but no button may take less of its height than in the narrow one.
		float smallest = SmallestButton * std::min(Canvas::Size().y / Canvas::Height, 1.0f);
		// Each resize runs an engine step, in which the panel may go away, so the reference is
		// tested every time.
		if (panel) CheckPlaces(*panel, smallest, NotingIn(found, Format(" (in a window {0} wide)", width)));
	});
	return found;
}
