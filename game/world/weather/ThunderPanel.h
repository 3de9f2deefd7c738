#pragma once

#include "engine/ui/Panel.h"

/// A flash of lightning, which closes by itself.
class ThunderPanel : public Panel {
public:
	void FirstFrame() override;
	void Frame() override;

private:
	double ST = 0; ///< game time at which the picture changed
};
