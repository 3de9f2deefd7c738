#include "game/ui/Uncovered.h"

#include "engine/base/Jobs.h"

Global<Signal<>> Uncovered::screens;
static Global<bool> isToldSoon;

void Uncovered::Tell() {
	if (std::exchange(*isToldSoon, true)) return;
	OnMain([] {
		*isToldSoon = false;
		(*screens)();
	});
}
