#pragma once

#include "engine/draw/Sprite.h"

#include <vector>

/// A piece of a picture's pixels (y down) and the part of the box that shows it.
struct FramePart {
	Rect box;
	int x, y, w, h;
};

/// Where a sprite is seen that is drawn into the box: its shadow reaches out of it.
Rect Covered(const Sprite &sprite, Rect box);

/// How a picture fills a box: in one piece, or in up to nine so that its borders keep their size. What reaches
/// outside lies around the box. Only what falls into `shown` is told, where one is given. `level` says how many
/// times the picture was halved.
std::vector<FramePart> FrameParts(const Sprite &sprite, Rect box, const Rect *shown = nullptr, int level = 0);
