#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

/// Shows a part of something larger: its child "Viewport" is the window, "Viewport/Content" what moves. It follows the
/// finger and runs out slowly. A drag that it has no use for goes to whoever hears drags around it. Its child "Bar", if
/// there is one, shows by its child "Handle" which part is seen.
class Scroll : public Component {
public:
	bool sideways = false, upright = true;
	bool free = true; ///< off while something in it is dragged
	Signal<Vec2> moved;
	FIELDS(sideways, upright, free)

	/// 0 left or bottom, 1 right or top; 0 1 when everything is seen.
	Vec2 Position() const;
	void SetPosition(Vec2 position);
	NodeRef Content() const;
	/// It runs on so fast that nobody can aim at what is in it: a tap only stops it.
	bool RunsFast() const;

	void LateFrame() override;
	void Hidden() override;
	void DragBegin(const PointerEvent &) override;
	void Drag(const PointerEvent &) override;
	void DragEnd(const PointerEvent &) override;
	void Wheel(const PointerEvent &) override;
	/// Also between the entries.
	bool Covers(Vec2 point) override;

private:
	/// How much of the content does not fit, and how far it is moved from its left and upper end.
	Vec2 Excess() const;
	Vec2 Moved() const;
	void MoveTo(Vec2 moved);
	void ShowBar();
	Vec2 speed, lastPosition{0, 1};
	bool held = false;
	float pace = 0; ///< canvas units a second, while it runs on by itself
};
