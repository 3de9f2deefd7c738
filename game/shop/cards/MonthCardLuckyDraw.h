#pragma once

#include "engine/ui/Panel.h"

class PrizeWheel;

/// A wheel for show, which gives nothing and which nothing opens. The key B pushes it again.
class MonthCardLuckyDraw : public Panel {
public:
	void FirstFrame() override;
	void Frame() override;

private:
	Ref<PrizeWheel> wheel;
};
