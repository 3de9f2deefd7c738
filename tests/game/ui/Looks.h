#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

/// What a player would stumble over on a screen as it is now, one line for each, with the widget's path: texts that do
/// not fit, were not filled in, are Chinese in the English game or can't be read (Readable.h), missing pictures, also of
/// what is held down, bars that differ from their numbers, buttons too small for a finger, under others or beyond the
/// edge. It is also tried in windows of four usual sizes, for which no time passes.
std::vector<std::string> Blemishes(NodeRef panel);
/// Of those, the faults of texts and pictures alone: for maps, which reach beyond the screen and under its buttons.
std::vector<std::string> Misprints(NodeRef panel);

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

/// Looks in each of those windows that is not the present one. No time passes.
void InOtherWindows(const std::function<void(int width)> &look);

/// Writes what is on the screen into the folder that the environment variable GALLERY names, if it does: a picture
/// for each of those windows.
void TakePicture(const std::string &name);
