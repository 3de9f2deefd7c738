#pragma once

#include "game/app/Singleton.h"

/// Draws the outline of a rectangle over everything else. Ask for it in every frame in which it is to be seen.
class GLDrawLine : public Singleton<GLDrawLine> {
public:
	/// The rectangle is in pixels of the screen; lines grow inwards.
	void DrawRectangle(Rect rect, int lineWidth = 3, Color color = {1, 0, 0, 1});

	void Draw(Painter &painter, const Matrix &) override;

private:
	bool rectangle = false;
	int lineWidth = 3;
	Color lineColor;
	Rect drawLineRect;
};
