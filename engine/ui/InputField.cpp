#include "engine/ui/InputField.h"

#include "engine/base/Texts.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Video.h"
#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"

#include <cmath>
#include <limits>

void InputField::Created() { ShowText(); }

void InputField::SetQuiet(std::string next) {
	text = std::move(next);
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
	if (!secret)
		widget->text = text;
	else
		for (size_t i = Length(text); i > 0; i--) widget->text += "•";
	// Of a line that is too long the end is seen, where the player types.
	widget->wrap = lines;
	if (!usual) usual = widget->align;
	bool tooLong = !lines && widget->PreferredWidth() > shown->Size().x;
	widget->align = tooLong ? Align::MiddleRight : *usual;
}

void InputField::Click(const PointerEvent &event) {
	if (!usable || readOnly) return;
	if (editing) return SetCaret(event.screen);
	editing = true;
	caret = int(Length(text));
	Rect box = node->Box();
	Matrix place = node->ToWorld();
	Vec2 low = Canvas::ToScreen(place.Apply({box.x, box.y})),
	     high = Canvas::ToScreen(place.Apply({box.x + box.w, box.y + box.h}));
	Video::TextEntry(true, {low.x, low.y, high.x - low.x, high.y - low.y});
}

void InputField::Insert(std::string_view typed) {
	std::string fits = Replace(std::string(typed), "\r", "");
	if (!lines) fits = Replace(fits, "\n", "");
	if (most > 0) fits = Substring(fits, 0, size_t(std::max(0, most - int(Length(text)))));
	if (fits.empty()) return;
	text = Substring(text, 0, size_t(caret)) + fits + Substring(text, size_t(caret));
	caret += int(Length(fits));
}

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
	std::string before = text;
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
	if (text != before) {
		ShowText();
		changed(text);
	}
	if (done) End();
}

void InputField::End() {
	if (!editing) return;
	editing = false;
	Video::TextEntry(false);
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
	size_t inked = 0, blanks = 0;
	for (char32_t code : ToCodes(before)) {
		bool blank = code == ' ' || code == 0x3000 || code == '\n';
		inked += !blank;
		blanks = blank ? blanks + 1 : 0;
	}
	const auto &letters = widget.Laid().letters;
	if (inked > 0 && inked <= letters.size()) {
		Vec2 pen = letters[inked - 1].place;
		pen.x += letters[inked - 1].width + MeasureWidth(Substring(before, Length(before) - blanks), widget.Style());
		return pen;
	}
	if (!letters.empty()) return letters.front().place;
	Rect box = widget.node->Box();
	Vec2 factors = ToFactors(widget.align);
	return {factors.x * box.w, (factors.y - 1) * (box.h - widget.size) - widget.size * 0.85f};
}

/// Between the two letters where the player taps, as he wants to mend something there.
void InputField::SetCaret(Vec2 tapped) {
	auto shown = node->Child("Text");
	auto widget = shown ? shown->Get<Text>() : Ref<Text>();
	if (!widget) return;
	Rect box = shown->Box();
	Vec2 point = shown->ToWorld().Inverse().Apply(Canvas::ToWorld(tapped)) - Vec2{box.x, box.y + box.h};
	constexpr float LineFirst = 1000;
	float nearest = std::numeric_limits<float>::max();
	for (int place = 0, most = int(Length(text)); place <= most; place++) {
		Vec2 away = PenAt(*widget, place) + Vec2{0, widget->size * 0.4f} - point;
		float distance = std::abs(away.y) * LineFirst + std::abs(away.x);
		if (distance < nearest) nearest = distance, caret = place;
	}
}

void InputField::DrawEnd(Painter &painter, const Matrix &place) {
	NodeRef shown = editing && std::fmod(Clock::Real(), 1.0) < 0.6 ? node->Child("Text") : NodeRef();
	if (auto widget = shown ? shown->Get<Text>() : Ref<Text>()) {
		Rect box = shown->Box();
		Vec2 pen = PenAt(*widget, caret);
		Matrix inField = place * node->ToWorld().Inverse() * shown->ToWorld();
		painter.Plain(inField, {box.x + pen.x, box.y + box.h + pen.y - widget->size * 0.15f, 2, widget->size * 1.1f},
		              widget->color);
	}
	Control::DrawEnd(painter, place);
}
