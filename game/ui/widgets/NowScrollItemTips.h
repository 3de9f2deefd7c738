#pragma once

#include "engine/ui/Scroll.h"

#include <functional>
#include <vector>

/// Lets a sideways scroll view rest on whole pages, its content's children, and tells which one is seen.
class NowScrollItemTips : public Component {
public:
	float smooting = 10; ///< how quickly it settles
	FIELDS(smooting)
	std::function<void(int Tips)> getScrollItemTips;

	void ClickLift();
	void ClickRight();
	/// The buttons that turn the pages: each is hidden where it leads to no further one.
	NodeRef before, next;
	/// The page nearest to a position of the view.
	int GetIndex(float posX) const;
	void Settargethorizontal(float value) { targethorizontal = value; }

	void FirstFrame() override;
	void Frame() override;
	void DragBegin(const PointerEvent &) override { isDrag = true; }
	void DragEnd(const PointerEvent &) override;
	void Wheel(const PointerEvent &event) override;
	void Hidden() override { isDrag = false; }

private:
	void Turn(int pages);
	void SetOut(int pages);
	void Report(float position);
	Ref<Scroll> rect;
	std::vector<float> page; ///< positions of the pages; empty until there are any
	float targethorizontal = 0;
	double wheelTurned = -1;
	bool isDrag = false;
};
