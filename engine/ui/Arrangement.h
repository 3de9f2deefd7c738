#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "engine/ui/Text.h"

#include <vector>

/// Puts the shown children of its node in places of their own. A child whose anchors stretch it takes the room that
/// the others leave; every other one keeps its size.
class Arrangement : public Component {
public:
	Edges padding;                  ///< kept free at the edges
	Vec2 gap;                       ///< between neighbours
	Align align = Align::UpperLeft; ///< where the children stand in a larger box
	FIELDS(padding, gap, align)

protected:
	std::vector<Node *> Arranged() const;
	/// Puts a child's box there, measured from the upper left corner of this node's own box, y down.
	static void Put(Node &child, Vec2 box, Vec2 corner, Vec2 size);
};

/// One behind the other; see Row and Column.
class Line : public Arrangement {
public:
	void Arrange() override;
	float NaturalWidth() override { return NaturalLength(0); }
	float NaturalHeight(float) override { return NaturalLength(1); }

protected:
	explicit Line(int along) : along(along) {}

private:
	float NaturalLength(int axis) const;
	const int along; ///< 0 from left to right, 1 from top to bottom
};

class Row : public Line {
public:
	Row() : Line(0) {}
};

class Column : public Line {
public:
	Column() : Line(1) {}
};

/// Rows of equal cells. A stretched child fills its cell, every other one stands in the middle of it.
class Grid : public Arrangement {
public:
	int columns = 0; ///< 0: as many as fit
	Vec2 cell;       ///< 0: as large as the first child
	FIELDS_AFTER(Arrangement, columns, cell)

	void Arrange() override;
	float NaturalWidth() override;
	float NaturalHeight(float width) override;

private:
	Vec2 Cell(const std::vector<Node *> &children) const;
	int Columns(float width, Vec2 cell) const;
};

/// Makes its node as wide or high as its content asks for: its text or its arranged children.
class FitSize : public Component {
public:
	bool wide = false, high = false;
	bool full = false; ///< what fits its content is at least as large as its parent
	Edges padding;
	float most = 0; ///< widest, 0 for any width; texts wrap there
	FIELDS(wide, high, full, padding, most)
	void Measure() override;
};

/// Makes its node smaller where the canvas is too small for it.
class FitCanvas : public Component {
public:
	Vec2 margin; ///< around the node's own box
	FIELDS(margin)
	void Arrange() override;

private:
	float factor = 1;
};

/// Moves its node as far as it takes to be seen whole. What is farther off than its own size is meant to be out of sight.
class KeepOnCanvas : public Component {
public:
	float margin = 0; ///< to the edges of the canvas
	FIELDS(margin)
	void Arrange() override;

private:
	Vec2 moved;
};

/// Fades everything in its node, and can keep taps away from it.
class Group : public Component {
public:
	float alpha = 1;
	bool hit = true;
	FIELDS(alpha, hit)
	bool Admits(Vec2) override { return hit; }
	void Draw(Painter &, const Matrix &place) override;
	void DrawEnd(Painter &, const Matrix &place) override;
};

/// Children are drawn, and can be tapped, only inside the box; or only where the node's picture covers them.
class Mask : public Component {
public:
	bool byPicture = false;
	float sides = 0; ///< how far within the left and the right edge it already cuts off
	FIELDS(byPicture, sides)
	bool Admits(Vec2 point) override;
	void Draw(Painter &, const Matrix &place) override;
	void DrawEnd(Painter &, const Matrix &place) override;
};

/// In a layout: "8" for all edges, "8 4" for the sides and for top and bottom, or left, right, top and bottom.
bool FromText(std::string_view text, Edges &value);
