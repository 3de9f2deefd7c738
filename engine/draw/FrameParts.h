#pragma once

#include "engine/draw/Sprite.h"

#include <vector>

struct Fill;

/// A piece of a picture's pixels (y down) and the part of the box that shows it.
struct FramePart {
	Rect box;
	int x, y, w, h;
};

/// Where a sprite is seen that is drawn into the box: its shadow reaches out of it.
Rect Covered(const Sprite &sprite, Rect box);

/// The part of the box that is covered; all of it for a fill that goes round.
Rect Filled(Rect box, const Fill &fill);

/// The box of a frame that fills a part of another. It has room for both ends, so it may reach beyond that part.
Rect FilledFrame(Rect box, const Fill &fill, const Edges &border);

/// How a picture fills a box: in one piece, or in up to nine so that its borders keep their size. What reaches
/// outside lies around the box. Only what falls into `shown` is told, where one is given. `level` says how many
/// times the picture was halved.
std::vector<FramePart> FrameParts(const Sprite &sprite, Rect box, const Rect *shown = nullptr, int level = 0);
