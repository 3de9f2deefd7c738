/*
 * Dismisses whatever dialog lies over a screen until that screen is on top, and throws if it is
 * gone.
 */
#include "game/world/guide/GuidePanel.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Screens.h"

using namespace Finger;

void StayOn(const std::string &screen) {
	auto liesOver = [&] {
		std::string top = Screens::TopDialog();

		return !top.empty() && top != screen;
	};
	// Ends once nothing has covered the screen for 2 seconds, after 60 tries, or as soon as a
	// guide is there.
	for (int tries = 0; !GuidePanel::Me && tries < 60 && WaitFor(liesOver, 2); tries++) {
		std::string top = Screens::TopDialog();
		if (top == "DailyBuffSelectPanel")
			TakeLuck();
		else
			Screens::Dismiss(top, tries);
	}
	if (!See(screen)) throw Interrupted(screen + " does not stay open");
}
