/*
 * Holds one rectangle from DrawRectangle until the next Draw, which uses up the request and paints
 * four lines inside its edges.
 */
#include "game/ui/widgets/GLDrawLine.h"

#include "engine/draw/Painter.h"

void GLDrawLine::DrawRectangle(Rect rect, int width, Color color) {
	drawLineRect = rect;
	lineWidth = width;
	lineColor = color;
	rectangle = true;
}

void GLDrawLine::Draw(Painter &painter, const Matrix &) {
	if (!rectangle) return;
	rectangle = false;
	const Rect &r = drawLineRect;
	float thick = float(lineWidth), middle = thick / 2, right = r.x + r.w, top = r.y + r.h;
	// Lines are placed by their middle, so a width of 3 moves them in by 1.5. The upright ones
	// leave out the thickness at both ends, so that no corner is painted twice.
	painter.Line({r.x, r.y + middle}, {right, r.y + middle}, thick, lineColor);
	painter.Line({r.x, top - middle}, {right, top - middle}, thick, lineColor);
	painter.Line({r.x + middle, r.y + thick}, {r.x + middle, top - thick}, thick, lineColor);
	painter.Line({right - middle, r.y + thick}, {right - middle, top - thick}, thick, lineColor);
}
