/*
 * A wait is shown as a bar that creeps on by itself each frame, its end as a message whose button
 * hides it and runs the stored callback.
 */
#include "game/login/WaitBoxes.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"

COMPONENT_NAME(ProgressBox)
COMPONENT_NAME(ResultBox)

void ProgressBox::Begin(const std::string &desc, float fill) {
	node->Show(true);
	SetText("Desc", desc);
	Find<Image>("Progress/Image")->fill.amount = fill;
}

float ProgressBox::Fill() const { return Find<Image>("Progress/Image")->fill.amount; }

void ProgressBox::Frame() {
	// At the default step an empty bar is full after about 1000 frames and stays at 100%.
	Find<Image>("Progress/Image")->fill.amount = std::min(Fill() + step, 1.0f);
	SetText("Progress/Num", Format("{0}%", int(Fill() * 100)));
}

void ResultBox::Created() {
	OnClick("True", [this] {
		node->Show(false);
		// Emptied before the call, so the callback may itself use Tell.
		if (auto then = std::exchange(next, {})) then();
	});
}

void ResultBox::Tell(const std::string &desc, const std::string &reason, int buttonWord, std::function<void()> then) {
	node->Show(true);
	SetText("Desc", desc);
	SetText("Reason", reason);
	SetText("True/Text", Word(buttonWord));
	next = std::move(then);
}
