#pragma once

#include "engine/ui/Panel.h"

/// A bar that shows that time passes while a service is awaited. It knows nothing of how far that has come.
class ProgressBox : public Panel {
public:
	float step = 0.001f; ///< of its length, each frame
	FIELDS(step)

	void Begin(const std::string &desc, float fill = 0);
	float Fill() const;
	void End() { node->Show(false); }

	void Frame() override;
};

/// Says how that has ended, and why. Its one button hides it.
class ResultBox : public Panel {
public:
	void Tell(const std::string &desc, const std::string &reason, int buttonWord, std::function<void()> then = {});

	void Created() override;

private:
	std::function<void()> next;
};
