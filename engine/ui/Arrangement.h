#pragma once

#include "engine/scene/Component.h"

/// Puts the shown children of its node in a row or a column, each in its own size.
class Line : public Component {
public:
	bool down = false; ///< a column
	float gap = 0;
	float left = 0, right = 0, top = 0, bottom = 0; ///< kept free at the edges
	Vec2 align{0, 1};       ///< where the line stands in a larger box: 0 left or bottom, 1 right or top
	bool fill = false;      ///< children as wide (in a column) or high (in a row) as the box
	FIELDS(down, gap, left, right, top, bottom, align, fill)
	void Arrange() override;
};

/// Puts them in rows of equal cells.
class Grid : public Component {
public:
	int columns = 0; ///< 0: as many as fit
	Vec2 cell{100, 100}, gap;
	float left = 0, right = 0, top = 0, bottom = 0;
	Vec2 align{0, 1};
	FIELDS(columns, cell, gap, left, right, top, bottom, align)
	void Arrange() override;
};

/// Makes its node as wide or high as what stands in it: its text, its picture or its arranged children.
class FitSize : public Component {
public:
	bool wide = false, high = false;
	FIELDS(wide, high)
	void Measure() override;
};

/// Fades everything in its node, and can keep taps away from it.
class Group : public Component {
public:
	float alpha = 1;
	bool hit = true;
	FIELDS(alpha, hit)
	void Draw(Painter &, const Matrix &place) override;
	void DrawEnd(Painter &, const Matrix &place) override;
};

/// Children are drawn only inside the box, or only where the node's picture covers them.
class Mask : public Component {
public:
	bool byPicture = false;
	FIELDS(byPicture)
	void Draw(Painter &, const Matrix &place) override;
	void DrawEnd(Painter &, const Matrix &place) override;
};
