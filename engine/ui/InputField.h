#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

#include <string>

/// A line or more that the player types, with the system's text entry. Its child "Text" shows it, its child
/// "Placeholder" is shown while it is empty.
class InputField : public Component {
public:
	bool readOnly = false, secret = false, lines = false;
	int most = 0; ///< characters, 0 for any number
	Signal<std::string> changed, ended;
	FIELDS(text, readOnly, secret, lines, most)

	const std::string &Value() const { return text; }
	void Set(std::string next);

	void Click(const PointerEvent &) override;
	void Frame() override;
	void Hidden() override;

private:
	std::string text;
};
