/*
 * Picks the first daily card whose price reads as free, and skips the offer when there is none.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"

using namespace Finger;

void TakeLuck() {
	enum : int { Free = 2346, Cards = 5 };
	// The panel does not come up every time; without it there is nothing to do.
	if (!WaitFor([] { return bool(See("DailyBuffSelectPanel")); }, 1)) return;
	for (int card = 0; card < Cards; card++) {
		NodeRef shown = See(Format("DailyBuffSelectPanel/Cards/{0}", card));
		if (!shown || shown->Find<Text>("Price")->text != Word(Free)) continue;
		Tap(shown);
		return Tap("DailyBuffSelectPanel/Receive");
	}
	Tap("DailyBuffSelectPanel/Skip");
}
