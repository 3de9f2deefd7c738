#pragma once

#include <string_view>

/// A dialog that is opened once more before the player has answered it, as when a notice comes by itself, loses
/// nothing: it is put aside, and shown again as soon as the new one has been closed. Each that does so says it beside
/// its name:
///
///     static const PutAside::Question smallHint("SmallHintPanel");
namespace PutAside {

/// While its answer is followed, the next question may take its place.
struct Question {
	explicit Question(std::string_view panel);
};
struct Notice {
	explicit Notice(std::string_view panel);
};

/// Around the call that follows an answer.
struct Following {
	Following();
	~Following();
	Following(const Following &) = delete;
	Following &operator=(const Following &) = delete;
};

/// Whether the open dialog of that name has to be put aside for the next one.
bool IsNeeded(std::string_view panel);
/// Whether one of that name waits for the end of the one that is open.
bool IsWaiting(std::string_view panel);
/// Whether a notice lies there that is still to be read. What is told next waits for that.
bool IsNoticeOpen();

} // namespace PutAside
