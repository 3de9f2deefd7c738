#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"

void TakeLuck() {
	if (!Finger::WaitFor([] { return bool(Finger::See("DailyBuffSelectPanel")); }, 1)) return;
	Finger::Tap("DailyBuffSelectPanel/Cards/1");
	Finger::Tap("DailyBuffSelectPanel/Receive");
}
