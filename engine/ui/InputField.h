#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/Control.h"

#include <optional>
#include <string>

enum class Align;
class Text;

/// A line or more that the player types, with the system's text entry. Its child "Text" shows it, its child
/// "Placeholder" is shown while it is empty.
class InputField : public Control {
public:
	bool readOnly = false, secret = false, lines = false;
	int most = 0; ///< characters, 0 for any number
	Signal<std::string> changed, ended;
	FIELDS_AFTER(Control, text, readOnly, secret, lines, most)

	const std::string &Value() const { return text; }
	void Set(std::string next);
	void SetQuiet(std::string next); ///< tells nobody
	bool Editing() const { return editing; }

	void Created() override;
	void Click(const PointerEvent &) override;
	void Frame() override;
	void Hidden() override;
	void DrawEnd(Painter &, const Matrix &place) override;

private:
	void ShowText();
	static Vec2 PenAt(Text &widget, int place);
	void SetCaret(Vec2 tapped);
	void Insert(std::string_view typed);
	void Erase(int from);
	void End();
	std::string text;
	int caret = 0; ///< characters before it
	bool editing = false;
	std::optional<Align> usual; ///< of the text in the layout
};
