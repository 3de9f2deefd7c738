/*
 * Copies list templates, reads points from text and shortens texts to their boxes. The two
 * shortening methods lay out or measure the text in the component's own style and set its text
 * only at the end. The one for boxes tries smaller letters before it cuts; the one for a single
 * line only cuts.
 */
#include "game/ui/widgets/PanelUtil.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"

NodeRef PanelUtil::CloneObj(NodeRef obj, NodeRef Parent) {
	NodeRef clone = obj->Clone(Parent);
	clone->scale = {1, 1, 1};
	clone->Show(true);
	return clone;
}

Vec3 PanelUtil::Vector3Parse(std::string_view str) {
	// A comma takes precedence over "_". Without either the result is zero, so "5" does not give
	// 5.
	const char *separator = str.find(',') != std::string_view::npos ? "," : "_";
	if (str.find(*separator) == std::string_view::npos) return {};
	std::string plain = Replace(Replace(std::string(str), "(", " "), ")", " ");
	std::vector<std::string> numbers = Split(plain, separator);
	// Fills up missing numbers and drops those after the third, so that the three below exist.
	numbers.resize(3);
	return {ToFloat(numbers[0]), ToFloat(numbers[1]), ToFloat(numbers[2])};
}

Vec2 PanelUtil::Vector2Parse(std::string_view str) { return Vector3Parse(str); }

void PanelUtil::SetTextWithEllipsis(Ref<Text> textComponent, std::string value, const std::string &end) {
	TextStyle whole = textComponent->Style(), style = whole;
	// Panels let texts run over the bottom of their boxes, but here the box counts.
	style.cutBottom = true;
	Vec2 box = textComponent->node->Size();
	// Compares how many characters show with and without the cut at the bottom; fewer with it
	// means the text does not fit.
	int all = LayOut(value + end, whole, box).visible, visible = LayOut(value + end, style, box).visible;
	// One size at a time down to the least: 20 with a least of 17.5 tries 19, 18 and 17.5. A least
	// of 0 allows no shrinking.
	for (float least = textComponent->least; least > 0 && visible < all && style.size > least;) {
		style.size = std::max(least, style.size - 1);
		visible = LayOut(value + end, style, box).visible;
	}
	if (visible < all) {
		int ending = LayOut(end, whole, box).visible;
		std::string dots = DescFormat::GetDesc("…#…#...");
		auto cut = [&](int count) { return FirstCharacters(value, std::max(0, count)) + dots; };
		// A first guess: 40 visible characters and an end of 5 leave 32. With an end, the loop
		// then drops one more at a time until the cut text, the dots and the end all show.
		int count = visible - 3 - ending;
		// The end may need a line of its own.
		while (ending > 0 && count > 0 &&
		       LayOut(cut(count) + end, style, box).visible < count + int(Length(dots)) + ending)
			count--;
		value = cut(count);
	}
	textComponent->text = value + end;
}

void PanelUtil::SetTextWithEllipsis_OneLine(Ref<Text> textComponent, std::string text) {
	TextStyle style = textComponent->Style();
	float width = textComponent->node->Size().x;
	// A text exactly as wide as the box is shortened too.
	if (width <= MeasureWidth(text, style)) {
		float room = width - MeasureWidth("...", style);
		int count = LayOut(text, style, {}).visible - 1;
		while (count > 1 && room <= MeasureWidth(FirstCharacters(text, count), style)) count--;
		// At least one character stays before the dots, however narrow the box.
		text = FirstCharacters(text, std::max(1, count)) + "...";
	}
	textComponent->text = std::move(text);
}
