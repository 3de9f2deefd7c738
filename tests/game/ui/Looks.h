#pragma once

#include "tests/game/ui/Blemishes.h"

#include <functional>
#include <string>

/// A panel with the kind of content that the game gives it.
struct Exhibit {
	const char *panel, *name;
	std::function<void()> fill;
	double wait = 0.5; ///< seconds until it has settled
};

/// Opens it, takes its picture under that name, expects no blemishes and closes it again.
void LookAt(const Exhibit &exhibit, const std::string &picture);

/// The game goes on in a window of that size; what is opened from now on speaks that language.
void UseScreen(int width, int height, int language);

/// Writes what is on the screen into the folder that the environment variable GALLERY names, if it does: a picture
/// for each of those windows.
void TakePicture(const std::string &name);
