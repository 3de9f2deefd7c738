/*
 * Replaces X11's handlers for a lost connection, so that `lost` is called in place of the
 * program's end; other window systems are left alone.
 */
#include "engine/draw/LostDisplay.h"

#include <SDL_syswm.h>

void LostDisplay::Outlive(SDL_Window *window, void (*lost)()) {
	SDL_SysWMinfo info;
	// SDL wants the version filled in before the query.
	SDL_VERSION(&info.version);
	if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return;
	XSetIOErrorHandler([](Display *) { return 0; }); // the usual one ends the program
	auto tell = [](Display *, void *lost) { reinterpret_cast<void (*)()>(lost)(); };
	XSetIOErrorExitHandler(info.info.x11.display, tell, reinterpret_cast<void *>(lost));
}
