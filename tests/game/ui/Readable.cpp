/*
 * Finds text that is hard to read and hands it to complain together with its node and the reason.
 * The checks go by where the letters lie on the screen: OnScreen turns a letter's place in its
 * text into pixels, while ListOf and WindowOf tell what a list shows of it. Contrast is measured
 * on two pictures of the canvas, with and without the words; the other checks use the layout
 * alone. TextsIn keeps inactive and empty texts out of all of them.
 */
#include "tests/game/ui/Readable.h"

#include "engine/draw/Video.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Text.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

/// On the screen, in pixels from its lower left corner.
Rect OnScreen(const Node &node, Rect box) {
	Vec2 a = Canvas::ToScreen(node.ToWorld().Apply({box.x, box.y}));
	Vec2 b = Canvas::ToScreen(node.ToWorld().Apply({box.x + box.w, box.y + box.h}));
	// A negative scale swaps the two corners, so the smaller values and absolute differences keep
	// the size positive.
	return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

/// What a letter covers, from the foot of most letters to the head of a capital.
Rect OnScreen(const Text &text, const TextLayout::Letter &letter) {
	Rect box = text.node->Box();
	// Letters are placed from the upper edge of the box, hence its height is added.
	Vec2 foot{box.x + letter.place.x, box.y + box.h + letter.place.y};
	return OnScreen(*text.node, {foot.x, foot.y, letter.width, letter.size * 0.7f});
}

Bitmap Drawn() {
	return Video::Picture(Canvas::ScreenSize(), [](Painter &painter) { Canvas::Draw(painter); })->Pixels();
}

/// How bright an eye finds it: 0 black, 1 white.
float Brightness(Pixel pixel) {
	// The power undoes the coding of the screen values, as shares of light can only be added up
	// when they are linear.
	auto light = [](uint8_t part) { return std::pow(float(part) / 255, 2.2f); };
	return 0.2126f * light(pixel.r) + 0.7152f * light(pixel.g) + 0.0722f * light(pixel.b);
}

/// 1 where both pictures are equal there, 21 for black on white.
float Contrast(const Bitmap &a, const Bitmap &b, Rect box) {
	float most = 1;
	// The box is cut to the picture, as a letter may lie partly or wholly beyond the screen.
	for (int x = std::max(int(box.x), 0); x < std::min(int(box.x + box.w) + 1, a.width); x++)
		for (int y = std::max(int(box.y), 0); y < std::min(int(box.y + box.h) + 1, a.height); y++) {
			// The rows of a bitmap count from above, the box from below: in a picture 768 high, y
			// = 0 is row 767.
			const Pixel &one = a.At(x, a.height - 1 - y), &other = b.At(x, a.height - 1 - y);
			if (one == other) continue;
			float with = Brightness(one), without = Brightness(other);
			// The 0.05 keeps black from dividing by zero: white against black is 1.05 / 0.05 = 21.
			// The strongest pixel decides, because the edges of a letter are always paler.
			most = std::max(most, (std::max(with, without) + 0.05f) / (std::min(with, without) + 0.05f));
		}
	return most;
}

std::vector<Ref<Text>> TextsIn(const Node &node) {
	std::vector<Ref<Text>> texts = node.All<Text>();
	std::erase_if(texts, [](const Ref<Text> &text) { return !text->Active() || text->text.empty(); });
	return texts;
}

/// The list in which a widget stands; lists can lie in lists.
NodeRef ListOf(const Node &widget) {
	// Starts at the parent, so a list is not taken to stand in itself. The result is null for a
	// widget outside any list.
	NodeRef node = widget.Parent();
	while (node && !node->Get<Scroll>()) node = node->Parent();
	return node;
}

/// What a list shows at a time.
Rect WindowOf(const Scroll &list) {
	NodeRef window = list.Content()->Parent();
	return OnScreen(*window, window->Box());
}

/// It has equal rows, unlike chapters that are read on by dragging, and shows one or two.
bool ShowsFewRows(const Scroll &list) {
	constexpr float Few = 2.5f;
	std::vector<float> heights;
	for (const NodeRef &entry : list.Content()->Children())
		if (entry->Visible()) heights.push_back(OnScreen(*entry, entry->Box()).h);
	// One entry alone cannot show whether the rows are equal.
	if (heights.size() < 2) return false;
	auto [low, high] = std::ranges::minmax(heights);
	float window = WindowOf(list).h;
	// In a window 100 high, rows of 50 count as few, since 50 * 2.5 = 125 is more than 100; rows
	// of 30 give 75 and do not.
	return high - low < 2 && high < window && high * Few > window;
}

} // namespace

void CheckContrast(Node &panel, const Complain &complain) {
	// Below Covered a letter left no trace in the picture, for example because something lies over
	// it, and it is not counted at all.
	constexpr float Covered = 1.03f, Least = 1.6f;
	std::vector<Ref<Text>> texts = TextsIn(panel);
	Bitmap with = Drawn();
	std::vector<std::string> words;
	// The words are taken out, not the nodes, so that everything else is drawn alike both times.
	for (auto &text : texts) words.push_back(std::exchange(text->text, ""));
	Bitmap without = Drawn();
	// The words must be back before the letters are measured, since Laid and the complaints need
	// them.
	for (size_t i = 0; i < texts.size(); i++) texts[i]->text = words[i];
	for (auto &text : texts) {
		int seen = 0, pale = 0;
		NodeRef list = ListOf(*text->node);
		for (const TextLayout::Letter &letter : text->Laid().letters) {
			Rect box = OnScreen(*text, letter);
			// Outside the window of its list a letter is not shown, and a difference found there
			// would come from something else.
			if (list && !WindowOf(*list->Get<Scroll>()).Contains(box.Center())) continue;
			float contrast = Contrast(with, without, box);
			seen += contrast > Covered;
			pale += contrast > Covered && contrast < Least;
		}
		// More than half of the letters seen must be pale: 6 of 10 are reported, 5 are not. With
		// none seen, 0 > 0 is false and a covered text is passed over.
		if (pale * 2 > seen) complain(*text->node, "hardly differs from its ground: " + text->text);
	}
}

void CheckOverlaps(Node &panel, const Complain &complain) {
	constexpr float Touching = 2;
	struct Words {
		Ref<Text> text;
		std::vector<Rect> letters;
	};
	// Boxes that merely touch, or share no more than 2 pixels in one direction, do not count.
	auto meet = [](const Rect &a, const Rect &b) {
		return std::min(a.x + a.w, b.x + b.w) - std::max(a.x, b.x) > Touching &&
		       std::min(a.y + a.h, b.y + b.h) - std::max(a.y, b.y) > Touching;
	};
	// What lies below an overlay is not read.
	NodeRef top = Input::HitTop({3, 3});
	// What was hit may be a bare background, whose texts then lie beside it under the same parent.
	if (top && top->Children().empty()) top = top->Parent();
	// If the node hit lies outside the panel, the whole panel is read.
	const Node &readable = top && top->Inside(panel) ? *top : panel;
	std::vector<Words> all;
	for (auto &text : TextsIn(readable)) {
		Words words{text, {}};
		NodeRef list = ListOf(*text->node);
		for (const TextLayout::Letter &letter : text->Laid().letters)
			if (Rect box = OnScreen(*text, letter);
			    letter.code != U' ' && (!list || WindowOf(*list->Get<Scroll>()).Contains(box.Center())))
				words.letters.push_back(box);
		// Only earlier texts are compared, so each pair is met once. Two texts with the same words
		// are left out.
		for (const Words &other : all)
			if (other.text->text != text->text && std::ranges::any_of(words.letters, [&](const Rect &letter) {
				    return std::ranges::any_of(other.letters, [&](const Rect &box) { return meet(letter, box); });
			    }))
				complain(*text->node, "runs into " + other.text->node->Path() + ": " + text->text);
		all.push_back(std::move(words));
	}
}

void CheckLists(Node &panel, const Complain &complain) {
	constexpr float Hairline = 2;
	for (auto &scroll : panel.All<Scroll>()) {
		if (!scroll->Active() || !scroll->Content()) continue;
		Rect window = WindowOf(*scroll);
		float right = window.x + window.w, top = window.y + window.h;
		auto isSeen = [&](Rect box) {
			return box.x < right && box.x + box.w > window.x && box.y < top && box.y + box.h > window.y;
		};
		// Unlike the cut below, going over either edge is enough here.
		auto isCutAside = [&](Rect box) { return box.x < window.x - Hairline || box.x + box.w > right + Hairline; };
		auto isCutBelow = [&](Rect box) {
			return box.y < window.y - Hairline && box.y + box.h > window.y + Hairline;
		};
		// Asked only at position 1, since a list that has been moved may well stop in the middle
		// of a row.
		bool isRowCut = scroll->upright && scroll->Position().y == 1 && ShowsFewRows(*scroll);
		for (auto &text : TextsIn(*scroll->Content())) {
			// Texts of a list within this one are judged against their own window, when the loop
			// comes to that list.
			if (ListOf(*text->node) != NodeRef(scroll->node)) continue;
			std::vector<Rect> letters;
			for (const TextLayout::Letter &letter : text->Laid().letters)
				if (letter.code != U' ' && isSeen(OnScreen(*text, letter))) letters.push_back(OnScreen(*text, letter));
			// A list that moves sideways can bring the rest of such a line into view, so it is not
			// faulted.
			if (!scroll->sideways && std::ranges::any_of(letters, isCutAside))
				complain(*text->node, "is cut at its side: " + text->text);
			else if (isRowCut && std::ranges::any_of(letters, isCutBelow))
				complain(*text->node, "is cut through: " + text->text);
		}
	}
}

void CheckLetterSizes(Node &panel, const Complain &complain) {
	constexpr float Tiny = 0.7f, Usual = 0.9f;
	// How much of the size asked for is left once the text is laid out, by its first letter: 14 of
	// 20 is 0.7. There must be a letter, which the loop below makes sure of.
	auto share = [](const Ref<Text> &text) { return text->Laid().letters[0].size / text->size; };
	// Entries of a list have the same parts.
	std::map<std::pair<const Node *, std::string>, std::vector<Ref<Text>>> kin;
	for (auto &text : TextsIn(panel)) {
		NodeRef entry = text->node->Parent(), list = entry ? entry->Parent() : entry;
		// Texts of the same name two levels below the same node are compared with each other.
		if (list && !text->Laid().letters.empty()) kin[{list.Get(), text->node->name}].push_back(text);
	}
	for (auto &[place, texts] : kin) {
		auto usual = std::ranges::count_if(texts, [&](const Ref<Text> &text) { return share(text) > Usual; });
		// Neighbours count as a measure only if more than half have nearly full size: 3 of 5 do, 2
		// of 5 do not.
		if (size_t(usual) * 2 <= texts.size()) continue;
		for (auto &text : texts)
			if (share(text) < Tiny) complain(*text->node, "has much smaller letters than its neighbours: " + text->text);
	}
}
