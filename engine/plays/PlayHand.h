#pragma once

#include "engine/scene/Node.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Plays the game in this process as a player would: looks for things on the screen, puts a finger on them, waits.
/// Carries out the commands of a play, one line at a time (docs/plays.md).
class PlayHand {
public:
	/// Nothing when the command succeeded, else the reason why it did not.
	std::optional<std::string> Do(std::string_view line);

	/// Carries out a command that the engine does not know; it is given the rest of the line.
	using Command = std::optional<std::string> (*)(PlayHand &hand, std::string_view arguments);
	/// Adds one for the whole run: `static const bool taught = PlayHand::Teach("resume", Resume);`
	static bool Teach(std::string name, Command command);

private:
	struct Target {
		std::string text;      ///< a path below the canvas, or a text that is to be seen
		bool shownText = false; ///< it was in double quotes
	};
	struct Found {
		NodeRef node;
		std::string problem; ///< why it cannot be seen, empty when it can
	};

	static std::optional<Target> TakeTarget(std::string_view &rest);
	static Found Look(const Target &target);
	/// Where to put the finger; else why it would not reach the target.
	static std::optional<std::string> Reach(const Target &target, Vec2 &place);

	std::optional<std::string> Tap(const Target &target, double seconds);
	std::optional<std::string> Drag(const Target &from, const Target &to);
	std::optional<std::string> Rub(const Target &target, float share);
	std::optional<std::string> Pinch(const Target &target, float factor);
	std::optional<std::string> Type(const Target &target, std::string_view text);
	std::optional<std::string> Check(const Target &target, std::string_view text, bool whole);
	std::optional<std::string> WaitFor(const Target &target, std::string_view rest);
	std::optional<std::string> Shoot(std::string_view file);
	/// Frames of 1/60 s. False when the game ended meanwhile.
	static bool Pass(double seconds);
	static bool Pass(int frames);
};
