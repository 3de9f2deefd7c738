/*
 * Drives the game from inside as a finger and a keyboard would. Do takes one line, cuts off the
 * command and its target, and passes them to a method such as Tap or WaitFor. Those find the node
 * through Look, and where a finger is put down, Reach first checks that it would land on the
 * target. Between the input events Pass runs frames, so that the game can take notice of them. A
 * result is empty on success, else the reason of the failure.
 */
#include "engine/plays/PlayHand.h"

#include "engine/App.h"
#include "engine/base/Jobs.h"
#include "engine/base/Texts.h"
#include "engine/draw/Video.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"

#include <cmath>
#include <fstream>
#include <map>

namespace {

constexpr double FrameLength = 1 / 60.0;
/// A player's finger is down for a tenth of a second, and half a second goes by before it taps again.
constexpr double TapLength = 0.1, TapPause = 0.5;

/// Whether a name fits a pattern in which '*' stands for any part of it.
bool Fits(std::string_view name, std::string_view pattern) {
	size_t star = pattern.find('*');
	if (star == std::string_view::npos) return name == pattern;
	if (!name.starts_with(pattern.substr(0, star))) return false;
	std::string_view rest = pattern.substr(star + 1);
	// Tries the rest of the pattern at each place, the end of the name too, so '*' may stand for
	// nothing. "Slot*2" fits "Slot12": at 4 "12" is not "2", at 5 it is.
	for (size_t at = star; at <= name.size(); at++)
		if (Fits(name.substr(at), rest)) return true;
	return false;
}

void Collect(Node &below, std::string_view path, std::vector<NodeRef> &found) {
	size_t slash = path.find('/');
	for (auto &child : below.Children()) {
		if (child->name.empty()) {
			Collect(*child, path, found); // there for the look alone
			continue;
		}
		if (!Fits(child->name, path.substr(0, slash))) continue;
		if (slash == std::string_view::npos) found.push_back(child);
		else Collect(*child, path.substr(slash + 1), found);
	}
}

/// As it is read: without tags, every run of blanks and line breaks as one blank.
std::string Readable(std::string_view text) {
	std::string result;
	for (size_t i = 0; i < text.size(); i++) {
		if (text[i] == '<') {
			size_t end = text.find('>', i);
			// Without a closing sign the tag is taken as empty, so the opening one stays as plain
			// text and `end` is not used: "5 < 6" remains as it is.
			std::string_view tag = text.substr(i + 1, end == std::string_view::npos ? 0 : end - i - 1);
			if (tag.starts_with("color") || tag.starts_with("Color") || tag.starts_with("size") || tag.starts_with("/")) {
				i = end;
				continue;
			}
		}
		if (text[i] == ' ' || text[i] == '\n' || text[i] == '\t') {
			if (!result.empty() && result.back() != ' ') result += ' ';
		} else result += text[i];
	}
	if (result.ends_with(' ')) result.pop_back();
	return result;
}

/// Everything that can be read in a node.
std::string TextIn(Node &node) {
	std::string all;
	for (auto &text : node.All<Text>()) {
		if (!text->Active() || text->text.empty()) continue;
		std::string readable = Readable(text->text);
		if (readable.empty()) continue;
		all += (all.empty() ? "" : " ") + readable;
	}
	return all;
}

Vec2 Middle(Node &node) { return Canvas::ToScreen(node.ToWorld().Apply(node.Box().Center())); }

/// Why a node that is there cannot be seen; empty when it can.
std::string Unseen(Node &node) {
	if (!node.Visible()) {
		for (Node *up = &node; up; up = up->Parent().Get())
			if (!up->Shown()) return up == &node ? "hidden" : "hidden with " + up->Path();
		return "hidden";
	}
	for (Node *up = &node; up; up = up->Parent().Get())
		if (up->scale.x == 0 || up->scale.y == 0) return "hidden with " + up->Path() + ", which has no size";
	Vec2 middle = Middle(node), screen = Canvas::ScreenSize();
	if (!Rect{0, 0, screen.x, screen.y}.Contains(middle))
		return "outside the screen, at " + AsText(std::round(middle.x)) + " " + AsText(std::round(middle.y));
	return "";
}

std::string_view Word(std::string_view &rest) {
	rest = Trim(rest);
	size_t end = std::min(rest.find(' '), rest.size());
	std::string_view word = rest.substr(0, end);
	rest = Trim(rest.substr(end));
	return word;
}

// Made at the first call, so that Teach works from static initializers of other files, whatever
// their order.
std::map<std::string, PlayHand::Command> &Taught() {
	static std::map<std::string, PlayHand::Command> commands;
	return commands;
}

/// The player puts the game aside for "90s", "5m", "3h" or "2d".
std::optional<std::string> Later(std::string_view span) {
	constexpr std::pair<char, double> Units[] = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
	for (auto [sign, seconds] : Units) {
		auto count = span.ends_with(sign) ? ReadDouble(span.substr(0, span.size() - 1)) : std::nullopt;
		if (!count || !(*count >= 0)) continue;
		// The pause is told and the work finished before the clock jumps, so the whole span falls
		// between leaving and coming back: "5m" skips 300 seconds.
		App::Paused()(true);
		FinishWork();
		Clock::Skip(*count * seconds);
		App::Paused()(false);
		return {};
	}
	return "how much later? 90s, 5m, 3h or 2d";
}

} // namespace

// A second command of the same name is refused with false. Do looks here before its commands with
// a target, so a taught "tap" would take the place of the built-in one, while "wait" or "back"
// cannot be replaced.
bool PlayHand::Teach(std::string name, Command command) { return Taught().emplace(std::move(name), command).second; }

bool PlayHand::Pass(int frames) {
	while (frames-- > 0 && !App::Ending()) App::Frame(float(FrameLength));
	return !App::Ending();
}

// A started frame counts as a whole one. The small term keeps rounding in the division from adding
// one: 0.1 s is 6 frames, not 7. Mind the overloads: Pass(1) is one frame, Pass(1.0) is sixty.
bool PlayHand::Pass(double seconds) { return Pass(int(std::ceil(seconds / FrameLength - 1e-6))); }

std::optional<PlayHand::Target> PlayHand::TakeTarget(std::string_view &rest) {
	rest = Trim(rest);
	if (rest.empty()) return {};
	// Brackets and quotes let a target hold blanks; without them it ends at the first one. A
	// missing closing sign gives no target.
	char closing = rest[0] == '[' ? ']' : rest[0] == '"' ? '"' : 0;
	if (!closing) return Target{std::string(Word(rest))};
	size_t end = rest.find(closing, 1);
	if (end == std::string_view::npos) return {};
	Target target{std::string(rest.substr(1, end - 1)), closing == '"'};
	rest = Trim(rest.substr(end + 1));
	return target;
}

PlayHand::Found PlayHand::Look(const Target &target) {
	NodeRef canvas = Canvas::Node();
	std::vector<NodeRef> candidates;
	if (target.shownText) {
		std::string wanted = Readable(target.text);
		std::vector<NodeRef> parts;
		for (auto &text : canvas->All<Text>()) {
			std::string readable = Readable(text->text);
			if (readable == wanted) candidates.push_back(text->node);
			else if (readable.find(wanted) != std::string::npos) parts.push_back(text->node);
		}
		// What lies on top is drawn last.
		std::reverse(candidates.begin(), candidates.end());
		// Whole matches come before those that merely contain the text, so "Buy" prefers a button
		// "Buy" to "Buy all", even when that lies on top.
		candidates.insert(candidates.end(), parts.rbegin(), parts.rend());
	} else {
		Collect(*canvas, target.text, candidates);
	}
	if (candidates.empty()) return {{}, "not there"};
	std::string problem;
	for (auto &node : candidates) {
		std::string unseen = Unseen(*node);
		if (unseen.empty()) return {node, ""};
		if (problem.empty()) problem = unseen;
	}
	return {candidates.front(), problem};
}

std::optional<std::string> PlayHand::Reach(const Target &target, Vec2 &place) {
	Found found = Look(target);
	if (!found.problem.empty()) return found.problem;
	place = Middle(*found.node);
	NodeRef top = Input::HitTop(place);
	if (!top) return "nothing there takes taps";
	// Either may hold the other: a label is reached through the button around it, a panel through
	// a button in it.
	if (!top->Inside(*found.node) && !found.node->Inside(*top)) return "covered by " + top->Path();
	return {};
}

std::optional<std::string> PlayHand::Tap(const Target &target, double seconds) {
	Vec2 place;
	if (auto problem = Reach(target, place)) return problem;
	Input::Press(place);
	Pass(seconds);
	Input::Release();
	Pass(TapPause);
	return {};
}

std::optional<std::string> PlayHand::Drag(const Target &from, const Target &to) {
	Vec2 begin;
	if (auto problem = Reach(from, begin)) return problem;
	Found end = Look(to);
	if (!end.problem.empty()) return to.text + ": " + end.problem;
	Vec2 way = Middle(*end.node) - begin;
	Input::Press(begin);
	Pass(TapLength);
	constexpr int Steps = 20;
	for (int step = 1; step <= Steps; step++) {
		Input::Move(begin + way * (float(step) / Steps));
		Pass(1);
	}
	Pass(TapLength);
	Input::Release();
	Pass(TapPause);
	return {};
}

std::optional<std::string> PlayHand::Rub(const Target &target, float share) {
	Vec2 middle;
	if (auto problem = Reach(target, middle)) return problem;
	if (!(share > 0 && share <= 1)) return "the share must be above 0, and 1 at the most";
	constexpr float Gap = 12; ///< units between two strokes
	constexpr int Steps = 6;
	NodeRef node = Look(target).node;
	Rect box = node->Box();
	Matrix toWorld = node->ToWorld();
	// Strokes lie 12 units apart, beginning 6 from the edge at y + h. Height 100 and share 0.5
	// give strokes at 6, 18, 30 and 42; 54 is beyond the 50.
	for (float down = Gap / 2; down < box.h * share; down += Gap) {
		auto along = [&](int step) {
			return Canvas::ToScreen(toWorld.Apply(Vec2{box.x + 1 + (box.w - 2) * float(step) / Steps, box.y + box.h - down}));
		};
		Input::Press(along(0));
		Pass(1);
		for (int step = 1; step <= Steps; step++) {
			Input::Move(along(step));
			Pass(1);
		}
		Input::Release();
		Pass(1);
	}
	Pass(TapPause);
	return {};
}

std::optional<std::string> PlayHand::Pinch(const Target &target, float factor) {
	Vec2 middle;
	if (auto problem = Reach(target, middle)) return problem;
	if (!(factor > 0)) return "the factor must be above 0";
	constexpr int Steps = 20;
	constexpr float Wide = 200, Narrow = 60; ///< pixels between finger and middle
	// Starts so that the fingers end no farther than 200 pixels from the middle: factor 2 goes
	// from 60 to 120, 4 from 50 to 200, 0.5 from 200 to 100.
	float begin = factor > 1 ? std::min(Wide / factor, Narrow) : Wide;
	for (int step = 0; step <= Steps; step++) {
		Vec2 reach{begin * std::pow(factor, float(step) / Steps), 0};
		if (step == 0) {
			Input::Press(middle - reach, 0);
			Input::Press(middle + reach, 1);
		} else {
			Input::Move(middle - reach, 0);
			Input::Move(middle + reach, 1);
		}
		Pass(1);
	}
	Input::Release(0);
	Input::Release(1);
	Pass(TapPause);
	return {};
}

std::optional<std::string> PlayHand::Type(const Target &target, std::string_view text) {
	Found found = Look(target);
	if (!found.problem.empty()) return found.problem;
	auto field = found.node->Get<InputField>();
	if (!field) return "no input field";
	if (auto problem = Tap(target, TapLength)) return problem;
	// One Backspace for each that Length counts, pressed and let go in frames of its own. The tap
	// let frames pass, so the field is tested again before its value is read.
	for (size_t left = field ? Length(field->Value()) : 0; left > 0; left--) {
		Input::PressKey(KeyCode::Backspace, true);
		Pass(1);
		Input::PressKey(KeyCode::Backspace, false);
		Pass(1);
	}
	Input::Type(text);
	Pass(1);
	Input::PressKey(KeyCode::Enter, true);
	Pass(1);
	Input::PressKey(KeyCode::Enter, false);
	Pass(TapPause);
	return {};
}

std::optional<std::string> PlayHand::Check(const Target &target, std::string_view text, bool whole) {
	Found found = Look(target);
	if (!found.problem.empty()) return found.problem;
	// "see" without a text asks just for the node to be visible; "is" without one asks for it to
	// hold no text.
	if (text.empty() && !whole) return {};
	std::string has = TextIn(*found.node), wanted = Readable(text);
	if (whole ? has == wanted : has.find(wanted) != std::string::npos) return {};
	return "its text is \"" + has + "\"";
}

std::optional<std::string> PlayHand::WaitFor(const Target &target, std::string_view rest) {
	// Counted on the real clock, however much game time the frames take; 10 seconds if no number
	// stands there. The number must come before "tapping", since the first word is taken for it.
	double until = Clock::Real() + ReadDouble(Word(rest)).value_or(10);
	std::vector<Target> inTheWay;
	if (!rest.empty() && Word(rest) != "tapping") return "only \"tapping\" can follow the seconds";
	while (auto other = TakeTarget(rest)) inTheWay.push_back(*other);
	while (true) {
		std::string problem = Look(target).problem;
		if (problem.empty()) return {};
		if (Clock::Real() >= until) return problem;
		if (!Pass(1)) return "the game ended meanwhile";
		// Taps in the given order and stops at the first that fails, so a later one is tapped only
		// after all before it in the same round.
		if (!Look(target).problem.empty())
			for (const Target &other : inTheWay)
				if (!Tap(other, TapLength)) break;
	}
}

std::optional<std::string> PlayHand::Shoot(std::string_view file) {
	if (file.empty()) return "no file name";
	auto picture = Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); });
	std::ofstream out{std::string(file), std::ios::binary};
	out << picture->Png();
	out.close();
	if (!out) return "cannot write the picture";
	return {};
}

std::optional<std::string> PlayHand::Do(std::string_view line) {
	std::string_view rest = Trim(line);
	if (rest.empty() || rest[0] == '#') return {};
	if (App::Ending()) return "the game has ended";
	std::string command(Word(rest));

	if (command == "wait") {
		auto seconds = ReadDouble(rest);
		if (!seconds || !(*seconds >= 0)) return "how many seconds?";
		// What had to wait for other work, such as a second save, begins in the last frame.
		Pass(std::max(0.0, *seconds - FrameLength));
		// "wait 2" runs 119 frames, finishes the work, runs the last frame and finishes again;
		// "wait 0" runs none and just finishes the work.
		FinishWork();
		Pass(std::min<double>(*seconds, FrameLength));
		FinishWork();
		return {};
	}
	if (command == "back") {
		Input::PressKey(KeyCode::Back, true);
		Pass(1);
		Input::PressKey(KeyCode::Back, false);
		Pass(TapPause);
		return {};
	}
	if (command == "shot") return Shoot(rest);
	if (command == "later") {
		auto problem = Later(rest);
		if (!problem) Pass(TapPause);
		return problem;
	}
	if (auto taught = Taught().find(command); taught != Taught().end()) return taught->second(*this, rest);

	// Checked before the target, so that a mistyped command is named as the fault. A new command
	// with a target needs its place here and a branch below, or it would be treated as "until" at
	// the end.
	static constexpr std::string_view WithTarget[] = {"until", "tap", "hold", "drag", "rub", "pinch", "type", "see", "is", "gone"};
	if (std::find(std::begin(WithTarget), std::end(WithTarget), command) == std::end(WithTarget))
		return "there is no such command";
	auto target = TakeTarget(rest);
	if (!target) return "which target?";

	if (command == "tap") return Tap(*target, TapLength);
	if (command == "hold") return Tap(*target, ReadDouble(rest).value_or(1));
	if (command == "rub") return Rub(*target, ReadFloat(rest).value_or(1));
	if (command == "pinch") return Pinch(*target, ReadFloat(rest).value_or(0));
	if (command == "type") return Type(*target, rest);
	if (command == "see") return Check(*target, rest, false);
	if (command == "is") return Check(*target, rest, true);
	if (command == "gone") {
		if (Look(*target).problem.empty()) return "still to be seen";
		return {};
	}
	if (command == "drag") {
		auto to = TakeTarget(rest);
		return to ? Drag(*target, *to) : "to which target?";
	}
	return WaitFor(*target, rest);
}
