/*
 * Lets the player edit a text through strokes, taps and a caret. A click opens editing and the
 * system's text entry; from then on Frame applies the strokes of the frame through Insert and
 * Erase until Enter, Back or the loss of the selection leads to End. The caret counts characters,
 * not bytes, and stays between 0 and the length of the text. ShowText copies the state into the
 * child nodes, so it has to run after a change of text or caret.
 */
#include "engine/ui/InputField.h"

#include "engine/base/Texts.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Video.h"
#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"

#include <algorithm>
#include <cmath>
#include <limits>

void InputField::Created() { ShowText(); }

void InputField::SetQuiet(std::string next) {
	text = std::move(next);
	// While the player types, the caret stays where it was unless the new text is shorter;
	// otherwise it goes to the end.
	caret = std::min(caret, int(Length(text)));
	if (!editing) caret = int(Length(text));
	ShowText();
}

void InputField::Set(std::string next) {
	if (text == next) return;
	SetQuiet(std::move(next));
	changed(text);
}

void InputField::ShowText() {
	if (auto placeholder = node->Child("Placeholder")) placeholder->Show(text.empty());
	auto shown = node->Child("Text");
	auto widget = shown ? shown->Get<Text>() : Ref<Text>();
	if (!widget) return;
	widget->text.clear();
	// One dot stands for one character, so the caret counts the same places in the dots as in the
	// hidden text.
	if (!secret)
		widget->text = text;
	else
		for (size_t i = Length(text); i > 0; i--) widget->text += "•";
	// Of a line that is too long that end is seen which is nearer to where the player types, or else its beginning.
	widget->wrap = lines;
	// Taken once, before the first overwriting below; later the widget's own alignment may already
	// be one that was chosen here.
	if (!usual) usual = widget->align;
	bool tooLong = !lines && widget->PreferredWidth() > shown->Size().x;
	// With 10 characters a caret at 5 shows the end and one at 4 the beginning. A read-only field
	// shows the beginning.
	bool isAtEnd = !readOnly && 2 * size_t(caret) >= Length(text);
	widget->align = !tooLong ? *usual : isAtEnd ? Align::MiddleRight : Align::MiddleLeft;
}

void InputField::Click(const PointerEvent &event) {
	if (!usable || readOnly) return;
	// A further tap while editing only moves the caret; the text entry is already open.
	if (editing) return SetCaret(event.screen);
	editing = true;
	caret = int(Length(text));
	ShowText();
	Rect box = node->Box();
	Matrix place = node->ToWorld();
	Vec2 low = Canvas::ToScreen(place.Apply({box.x, box.y})),
	     high = Canvas::ToScreen(place.Apply({box.x + box.w, box.y + box.h}));
	Video::TextEntry(true, {low.x, low.y, high.x - low.x, high.y - low.y});
}

void InputField::Insert(std::string_view typed) {
	std::string fits = Replace(std::string(typed), "\r", "");
	if (!lines) fits = Replace(fits, "\n", "");
	// The limit counts what is there already: with most = 10 and 8 characters, "abc" is cut to
	// "ab". The cut comes after the line breaks are dropped, so these use up no room.
	if (most > 0) fits = Substring(fits, 0, size_t(std::max(0, most - int(Length(text)))));
	if (fits.empty()) return;
	text = Substring(text, 0, size_t(caret)) + fits + Substring(text, size_t(caret));
	caret += int(Length(fits));
}

// Removes the character after the place given. Backspace passes caret - 1, which is -1 at the
// beginning and does nothing, as does Delete at the end.
void InputField::Erase(int from) {
	if (from < 0 || from >= int(Length(text))) return;
	text = Substring(text, 0, size_t(from)) + Substring(text, size_t(from) + 1);
	caret = from;
}

void InputField::Frame() {
	if (!editing) return;
	if (Input::Selected() != node || !usable || readOnly) {
		End();
		return;
	}
	// Kept so that several strokes in one frame are told as one change, and a mere move of the
	// caret is not told at all.
	std::string before = text;
	int caretBefore = caret;
	bool done = false;
	for (const Input::Stroke &stroke : Input::Strokes()) {
		if (stroke.key == KeyCode::None)
			Insert(stroke.text);
		else if (stroke.key == KeyCode::Backspace)
			Erase(caret - 1);
		else if (stroke.key == KeyCode::Delete)
			Erase(caret);
		else if (stroke.key == KeyCode::Left)
			caret = std::max(0, caret - 1);
		else if (stroke.key == KeyCode::Right)
			caret = std::min(int(Length(text)), caret + 1);
		else if (stroke.key == KeyCode::Enter && lines)
			Insert("\n");
		else if (stroke.key == KeyCode::Enter || stroke.key == KeyCode::Back)
			done = true;
	}
	if (text != before || caret != caretBefore) ShowText();
	if (text != before) changed(text);
	if (done) End();
}

void InputField::End() {
	if (!editing) return;
	// Cleared before anyone is told, so that a listener of ended that hides the field comes back
	// here without a second round.
	editing = false;
	Video::TextEntry(false);
	// If another control has been selected meanwhile, it keeps the selection.
	if (Input::Selected() == node) Input::Select({});
	ended(text);
}

void InputField::Hidden() {
	Control::Hidden();
	End();
}

/// From the upper left corner of the box in which the text stands.
Vec2 InputField::PenAt(Text &widget, int place) {
	// Blanks and line breaks have no letter of their own.
	std::string before = Substring(widget.text, 0, size_t(place));
	// Counts the letters before the place and the blanks directly before it. For "ab c" and place
	// 3 that is 2 letters and 1 blank: the pen stands at the right edge of b plus the width of the
	// blank.
	size_t inked = 0, blanks = 0;
	for (char32_t code : ToCodes(before)) {
		bool blank = code == ' ' || code == 0x3000 || code == '\n';
		inked += !blank;
		blanks = blank ? blanks + 1 : 0;
	}
	const auto &letters = widget.Laid().letters;
	bool hasLetter = inked > 0 && inked <= letters.size();
	std::string behind = Substring(before, Length(before) - blanks);
	Rect box = widget.node->Box();
	Vec2 factors = ToFactors(widget.align);
	// Where a first letter would stand, for a text without any. With a height of 40, a size of 20
	// and a factor of 1 this is 17 below the upper edge; with 0 it is 37 below.
	Vec2 pen{factors.x * box.w, (factors.y - 1) * (box.h - widget.size) - widget.size * 0.85f};
	TextStyle style = widget.Style();
	if (auto breaks = std::ranges::count(behind, '\n')) {
		// The difference between two lines and one is the step from line to line.
		float line = MeasureHeight("I\nI", style, box.w) - MeasureHeight("I", style, box.w);
		return {pen.x + MeasureWidth(behind.substr(behind.rfind('\n') + 1), style),
		        (hasLetter ? letters[inked - 1].place.y : pen.y) - float(breaks) * line};
	}
	if (hasLetter) return letters[inked - 1].place + Vec2{letters[inked - 1].width + MeasureWidth(behind, style), 0};
	return letters.empty() ? pen : letters.front().place;
}

/// Between the two letters where the player taps, as he wants to mend something there.
void InputField::SetCaret(Vec2 tapped) {
	auto shown = node->Child("Text");
	auto widget = shown ? shown->Get<Text>() : Ref<Text>();
	if (!widget) return;
	Rect box = shown->Box();
	Vec2 point = shown->ToWorld().Inverse().Apply(Canvas::ToWorld(tapped)) - Vec2{box.x, box.y + box.h};
	// One unit of height weighs as much as 1000 across, so the line is settled first and then the
	// nearest place in it.
	constexpr float LineFirst = 1000;
	float nearest = std::numeric_limits<float>::max();
	for (int place = 0, most = int(Length(text)); place <= most; place++) {
		// 0.4 of the size above the pen is the middle of the bar that DrawEnd paints.
		Vec2 away = PenAt(*widget, place) + Vec2{0, widget->size * 0.4f} - point;
		float distance = std::abs(away.y) * LineFirst + std::abs(away.x);
		if (distance < nearest) nearest = distance, caret = place;
	}
	ShowText();
}

void InputField::DrawEnd(Painter &painter, const Matrix &place) {
	NodeRef shown = editing && std::fmod(Clock::Real(), 1.0) < 0.6 ? node->Child("Text") : NodeRef();
	if (auto widget = shown ? shown->Get<Text>() : Ref<Text>()) {
		Rect box = shown->Box();
		Vec2 pen = PenAt(*widget, caret);
		// Leads from the text's own space through the world into the field's, and from there by
		// the matrix that was handed in.
		Matrix inField = place * node->ToWorld().Inverse() * shown->ToWorld();
		painter.Plain(inField, {box.x + pen.x, box.y + box.h + pen.y - widget->size * 0.15f, 2, widget->size * 1.1f},
		              widget->color);
	}
	Control::DrawEnd(painter, place);
}
