/*
 * Holds an arrow key down for a given time to stand for a leaning device.
 */
#include "engine/draw/KeyCode.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Input.h"

/// `tilt left 0.5`: leans the device to one side for so many seconds.
static std::optional<std::string> Tilt(PlayHand &hand, std::string_view arguments) {
	std::vector<std::string> words = Split(Trim(arguments), " ");
	if (words.size() != 2 || (words[0] != "left" && words[0] != "right"))
		return "tilt takes left or right, and seconds";
	KeyCode key = words[0] == "left" ? KeyCode::Left : KeyCode::Right;
	Input::PressKey(key, true);
	auto problem = hand.Do("wait " + words[1]);
	// The key is let go before the problem is looked at, so a failed wait does not leave it
	// pressed.
	Input::PressKey(key, false);
	return problem ? problem : hand.Do("wait 0.1");
}

static const bool taught = PlayHand::Teach("tilt", Tilt);
