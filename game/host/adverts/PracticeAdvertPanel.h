#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What a desktop computer shows in place of an advert: a notice from the island, for five real seconds.
class PracticeAdvertPanel : public Dialog<PracticeAdvertPanel> {
public:
	/// Shows one, unless one is on show. `ended` hears once whether it was watched to its end; one that `breaks` stops
	/// half-way.
	static void Play(bool breaks, std::function<void(bool isWatched)> ended);

	void Created() override;
	void Frame() override;
	void Hidden() override;

private:
	std::function<void(bool)> ended;
	double start = 0;
	bool breaks = false, isWatched = false;
};
